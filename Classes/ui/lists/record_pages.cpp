/*
 * Builds a page view with a page counter below it, and brings the counter's text and plate up to
 * date after a reload and when a page has been presented.
 */
#include "Classes/ui/lists/record_pages.h"

#include <algorithm>

using namespace ui;

bool RecordLeaves::init(Size page) {
  setContentSize(page);
  view_ = QZPageView::createWithScrollView(TableView::create(this, page));
  view_->setPageIndicatorVisible(false);
  view_->setPageViewDelegate(this);
  number_ = text("", {12});
  lay(*this, {{view_, at(0, 0)}, {number_, at(kBottom, 0, -15), 0, 1}});
  return true;
}

void RecordLeaves::reload() {
  view_->reloadData();
  updateNumber();
}

void RecordLeaves::updateNumber() {
  // Without records there are 0 pages; the floor of 1 keeps "/0" out of the text.
  const int count = std::max(1, view_->getTotalPageCountsForShow());
  number_->setString(std::to_string(view_->getCurrentPageIndexForShow() + 1) + "/" + std::to_string(count));
  const Size words = number_->getContentSize();
  // Made anew because its width follows the text.
  replaceChild(*this, plate_, patch("frm_pages_bg.png", {words.width + 10, words.height}), at(kBottom, 0, -15));
}
