/*
 * Connects pages to the pet selected on their board, and groups pages under small tabs. A page
 * asks its board for the pet at each update, so setSuperBoardFrame must have reached it first;
 * PetPages passes the board on to its pages for this reason. A row's whyClosed guards a page
 * twice: when its tab is tapped, and at an update, when another pet may be selected.
 */
#include "Classes/boards/pets/pet_page.h"

#include "Classes/ui/layout/ask.h"
#include "Classes/ui/layout/layout.h"

using namespace ui;

// Returns null if the page has no board, or one that isn't a PetBoard. Callers then do without a
// pet.
static PetBoard* boardOf(Page& page) { return dynamic_cast<PetBoard*>(page.getSuperBoardFrame()); }

void PetPage::updateContent() {
  if (auto* board = boardOf(*this)) show(board->getSelectedPet());
}

bool PetPages::init(std::string_view title, const std::vector<Row>& pages) {
  constexpr Point kCorner{217, 10}, kFirstTab{265, 247};
  // A single page gets no ground and no tab pictures, but the larger size.
  const bool hasTabs = pages.size() > 1;
  Node* ground = hasTabs ? patch("frm_board_substrate.png", kPage) : Node::create();
  ground->setAnchorPoint(kBottomLeft);
  content_ = QZTabContentLayer::createWithNodeBg(ground);
  content_->setContentSize(hasTabs ? kPage : kSinglePage);
  // The tabs report to the content, and the content to this object, whose tabWillBeClicked can
  // refuse a tap.
  content_->setNavigationDelegate(this);
  tabs_ = QZTabNavigationLayer::create(0, "tab_active_bg_blue.png", "tab_inactive_bg_blue.png", content_, kFirstTab,
                                       QZTabNavigationLayer::TAB_ABOVE);
  tabs_->setNavigationDelegate(content_);
  pages_ = pages;
  for (unsigned i = 0; i < pages.size(); ++i) {
    content_->addLayer(pages[i].page, {});
    if (hasTabs) tabs_->setTabContent(i, picture(pages[i].title), picture(pages[i].title));
  }
  lay(*this, {{tabs_, at(0, 0)}, {picture(title), at(214, 283)}});
  content_->setPosition(kCorner);
  showTabLayer(0);
  return true;
}

void PetPages::showTabLayer(int index) {
  // Both must be set together, or the marked tab wouldn't belong to the visible page.
  tabs_->setCurrentTab(index);
  content_->setVisibleLayer(index);
}

void PetPages::setSuperBoardFrame(QZBoardFrameLayer* board) {
  Page::setSuperBoardFrame(board);
  for (const Row& row : pages_) row.page->setSuperBoardFrame(board);
}

std::string_view PetPages::whyClosed(int index) {
  const auto* board = boardOf(*this);
  const auto why = pages_[static_cast<size_t>(index)].whyClosed;
  return why && board ? why(board->getSelectedPet()) : "";
}

bool PetPages::tabWillBeClicked(unsigned index) {
  const std::string_view why = whyClosed(static_cast<int>(index));
  if (!why.empty()) showTip(why);
  return why.empty();
}

/// Updates the visible page. Shows the first one instead if the selected pet can't use it.
void PetPages::updateContent() {
  // This comes first, so that the update below goes to the page that is now visible. The first
  // page is the fallback and isn't checked itself.
  if (!whyClosed(tabs_->getCurrentTab()).empty()) showTabLayer(0);
  if (auto* page = dynamic_cast<PetPage*>(content_->getVisibleLayer())) page->updateContent();
}
