/*
 * Builds the frame of a board with tabs and keeps tabs, pages and content in step. Opening shows
 * the tabs available, then requests content; the answer updates the board and renews the visible
 * page. Later updates go through updateContent without a request. Since each answer may open or
 * close tabs, the tabs are checked again before content is updated.
 */
#include "Classes/ui/boards/board_frame_layer.h"

#include <algorithm>

#include "Classes/lib/app_core.h"
#include "Classes/ui/boards/page.h"
#include "Classes/ui/frames/frm_board_bg_spr.h"
#include "Classes/ui/layout/ask.h"
#include "Classes/ui/layout/layout.h"
#include "Classes/ui/shields/shield_layer.h"

using namespace ui;

// A page inside a board has the whole board updated, which also reaches the visible page. A page
// on its own updates itself.
void QZBoardTabContentProtocol::noticeSuperBoardToUpdateContent() {
  if (QZBoardFrameLayer* board = getSuperBoardFrame())
    board->updateContent();
  else
    updateContent();
}

bool QZBoardFrameLayer::init() {
  if (!FullBoard::init()) return false;
  auto* frame = QZFrmBoardBgSpr::create(getTabContentLayerSize());
  frame->setAnchorPoint(kBottomLeft);
  tabContent_ = QZTabContentLayer::createWithNodeBg(frame);
  tabContent_->setContentSize(frame->getContentSize());
  tabContent_->setNavigationDelegate(this);
  // Starts with no tabs; composeTabsAndContents adds them. Navigation and content need each other,
  // so the content is created first and gets the navigation as its partner afterwards.
  tabNavigation_ = QZTabNavigationLayer::create(0, getTabNavigatorActiveBgImg(), getTabNavigatorInActiveBgImg(),
                                                tabContent_, getTabNavigatorPos(), getTabNavigatorType());
  tabNavigation_->setNavigationDelegate(tabContent_);

  const auto [width, height] = getContentSize();
  const float pagesEnd = atDesign(0, 272).in(*this).y;
  shield_ = QZShieldLayer::create();
  shield_->setTouchPriority(-1000);
  // Covers the strip from design height 272 to the top, where the tabs lie. Controls there react
  // only if they are unshielded, as the close button and the tabs are.
  shield_->addShieldRegion({0, pagesEnd, width, height - pagesEnd});

  lay(*this, {{tabNavigation_, at(0, 0), -999, -999}, {shield_, at(0, 0)}});
  unshieldUIComponent(getCloseButton());
  composeTabsAndContents();
  return true;
}

Point QZBoardFrameLayer::getTabNavigatorPos() { return atDesign(66, 288).in(*this); }

// --- Tabs

void QZBoardFrameLayer::composeTabsAndContents() {
  composeTabsAndContents_impl();
  // Possible only now that the tabs exist and the shield has been created.
  for (unsigned i = 0; i < tabNavigation_->getTabCounts(); ++i) unshieldUIComponent(tabNavigation_->getTabItem(i));
  tabs_.empty() ? tabNavigation_->updateTabVisibleWithAdjustPos(0) : showOpenTabs();
}

// Finds the picture for a state: "tab_*.png" becomes "tab_active.png", and "tab_bag" becomes
// "tab_bag_active.png". A title that ends in .png without a star serves both states, unless
// otherTitle gives the inactive one.
static QZSprite* titleOf(const Tab& tab, std::string_view state) {
  if (state == "inactive" && !tab.otherTitle.empty()) return picture(tab.otherTitle);
  std::string frame(tab.title);
  if (const size_t star = frame.find('*'); star != frame.npos)
    frame.replace(star, 1, state);
  else if (!frame.ends_with(".png"))
    frame.append("_").append(state).append(".png");
  return picture(frame);
}

void QZBoardFrameLayer::composeTabsAndContents_impl() {
  tabs_ = tabs();
  for (unsigned i = 0; i < tabs_.size(); ++i) {
    tabNavigation_->setTabContent(i, titleOf(tabs_[i], "active"), titleOf(tabs_[i], "inactive"));
    tabContent_->addLayer(tabs_[i].page, {});
    // Lets the page reach this board in noticeSuperBoardToUpdateContent. Pages of other types are
    // simply shown.
    if (auto* page = dynamic_cast<QZBoardTabContentProtocol*>(tabs_[i].page.get())) page->setSuperBoardFrame(this);
  }
}

static bool isOpen(const Tab& tab) { return !tab.isOpen || tab.isOpen(); }

/// Hides closed tabs, except those with a `whyNot`. The current tab stays, unless it has closed.
void QZBoardFrameLayer::showOpenTabs() {
  std::vector<bool> open;
  for (const Tab& tab : tabs_) open.push_back(isOpen(tab));
  // Without a change the navigation is left alone, so frequent calls don't disturb the current
  // tab.
  if (open == openTabs_) return;
  openTabs_ = open;
  for (unsigned i = 0; i < tabs_.size(); ++i) tabNavigation_->setTabVisible(i, open[i] || !tabs_[i].whyNot.empty());
  const auto current = static_cast<unsigned>(getCurrentTabIndex());
  const auto first = static_cast<unsigned>(std::find(open.begin(), open.end(), true) - open.begin());
  // If tab 0 is current and the states become closed, open, open, tab 1 is selected.
  tabNavigation_->updateTabVisibleWithAdjustPos(open[current] ? current : first);
}

bool QZBoardFrameLayer::tabWillBeClicked(unsigned index) {
  // Tabs beyond the list have no condition and can always be clicked. A closed one stays
  // unselected and explains itself with its whyNot.
  if (index >= tabs_.size() || isOpen(tabs_[index])) return true;
  appCore().showTip(std::string(tabs_[index].whyNot));
  return false;
}

void QZBoardFrameLayer::setCurrentTab(int index) {
  // The navigation marks the tab and the content shows its page; both need the same index.
  tabNavigation_->setCurrentTab(index);
  tabContent_->setVisibleLayer(index);
}

void QZBoardFrameLayer::setEnabled(bool enabled) {
  enabled_ = enabled;
  rest(!enabled);
}

void QZBoardFrameLayer::unshieldUIComponent(Node* control) {
  // Null and controls that don't handle touches are ignored.
  if (auto* handler = dynamic_cast<TouchHandler*>(control)) shield_->addUnshieldRegion({}, handler);
}

void QZBoardFrameLayer::removeShield() { shield_->clearAllShieldRegion(); }

// --- Content

void QZBoardFrameLayer::onEnter() {
  opening_ = true;  // pages check it when they enter
  // Conditions may have changed while the board was away, so the tabs are right before the pages
  // enter.
  showOpenTabs();
  FullBoard::onEnter();
  setEnabled(true);
  load();
}

void QZBoardFrameLayer::load() {
  // Set again because a load can also happen without entering anew.
  opening_ = true;
  const auto request = [this]() -> Sent {
    bool needWait = false;
    const bool sent = requestContentUpdate_impl(needWait);
    return {sent, needWait};
  };
  // If nothing needs to be sent, opened still runs, so opening_ doesn't stay set.
  ask(
      *this, request, [this](const QZError* error) { opened(error); }, IfNothingSent::callNow);
}

void QZBoardFrameLayer::opened(const QZError* error) {
  showOpenTabs();
  updateContent_impl(error);
  // Cleared before the page renews, so that the page no longer sees the board as opening.
  opening_ = false;
  auto* page = dynamic_cast<Page*>(tabContent_->getVisibleLayer());
  // A page that isn't on stage, or a failed request, gets no renewal.
  if (page && page->isRunning() && !error) page->renew();
}

void QZBoardFrameLayer::updateContent() {
  showOpenTabs();
  updateContent_impl(nullptr);
  if (auto* page = dynamic_cast<Page*>(tabContent_->getVisibleLayer())) page->updateContent();
}

// By default only errors are shown; boards with content of their own override this.
void QZBoardFrameLayer::updateContent_impl(const QZError* error) { showError(error); }

void QZBoardFrameLayer::closeClicked(Object*) {
  // A subclass can hold the board open through this check; closeDirectly skips it.
  if (checkIfBoardCanRemoveDirectly()) closeDirectly();
}

void QZBoardFrameLayer::closeDirectly() {
  // The owner or the removal may drop the last reference while this method still runs.
  const Ref<Node> alive(this);
  boardWillBeRemoved();
  // The owner is told while the board is still in the scene, and after the board has had its own
  // chance to finish.
  if (QZWndLayerDelegate* owner = getWndDelegate()) owner->onComponentTouchedByTag(this, 0);
  removeFromParent();
}
