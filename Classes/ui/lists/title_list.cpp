/*
 * Draws titles as buttons on a board and reports the selected one. Taps and `show` both go through
 * `TitleList::choose`, which updates the rows and then calls the callback.
 */
#include "Classes/ui/lists/title_list.h"

#include "Classes/ui/layout/layout.h"

using namespace ui;

namespace {

Node* blinking(Size size) {
  Node* light = patch("btn_list_item_inactive.png", size);
  blink(*light);
  return light;
}

}  // namespace

void TitleCell::_updateInfo() {
  const auto& [id, words, sign, grey, blinks] = getData();
  const Size size = getContentSize();
  const char* frame = isChosen() ? "btn_list_item_active.png" : "btn_list_item_inactive.png";
  const Color color = grey && !isChosen() ? kBlack : kBrown;
  // Makes a new label per call, as a blinking entry needs two: one in the button and one above the
  // light that covers it.
  const auto createLabel = [&, &words = words, &sign = sign] {
    constexpr float kSignWidth = 22, kRims = 12;
    Label* label = text(words, {14, color});
    // The label is centred, so a sign at the left costs its width on both sides: a cell 115 wide
    // leaves 71 for the words, or 103 without a sign.
    shrinkTo(*label, size.width - (sign ? 2 * kSignWidth : kRims));
    return label;
  };
  removeAllChildren();
  auto* plate = QZSingleButton::createWithDarkenSelectedEffect(0, patch(frame, size), createLabel());
  plate->setGray(grey);
  lay(*this, {{element(plate), at(kCentre)}});
  if (blinks && !isChosen()) lay(*this, {{blinking(size), at(kCentre)}, {createLabel(), at(kCentre)}});
  if (!sign) return;
  sign->removeFromParent();  // the sign may still belong to another cell
  lay(*this, {{sign, at(14, 14)}});
}

bool TitleList::init(Size view, std::string_view none) {
  constexpr float kRim = 5;
  setContentSize({view.width + 2 * kRim, view.height + 2 * kRim});
  list_ = RecordList<TitleCell>::create(view, none);
  list_->onTap([this](TitleCell* cell, int) { choose(cell->getIndex()); });
  lay(*this, {{patch("frm_board_substrate.png", getContentSize()), at(kCentre)}, {list_, at(kRim, kRim)}});
  return true;
}

void TitleList::show(const std::vector<Title>& titles) {
  list_->show(titles);
  // The list has already found the old selection again. If there was none, -1 becomes 0, the first
  // entry.
  choose(titles.empty() ? -1 : std::max(getChosen(), 0));
}

void TitleList::choose(int index) {
  list_->choose(index);
  chosen_(index);
}
