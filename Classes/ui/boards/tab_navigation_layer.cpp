/*
 * Lays out a row or column of tabs beside a content node and tracks the chosen one. A tap on
 * either version of a tab reaches `tabClicked`, which asks the delegate, switches the tab and then
 * tells the delegate; `setCurrentTab` alone tells nobody. A tab's tag equals its index in
 * `tabItems_`, and the drawing order and the lookup of the visibility rely on that.
 */
#include "Classes/ui/boards/tab_navigation_layer.h"

#include <algorithm>

#include "Classes/ui/layout/layout.h"

using namespace ui;

// --- One tab

namespace {

constexpr int kTitleTag = 43;

}  // namespace

bool QZTabItem::init(int index, QZScale9Sprite* activeBg, QZScale9Sprite* inactiveBg, MenuItem::Handler onTap) {
  activeBg_ = activeBg;
  inactiveBg_ = inactiveBg;
  initialSize_ = activeBg->getContentSize();
  activeItem_ = MenuItem::create(activeBg, nullptr, onTap);
  inactiveItem_ = MenuItem::create(inactiveBg, nullptr, onTap);
  // Both items carry the index too, because `tabClicked` reads the tag of the tapped item, not of
  // the tab around it.
  for (MenuItem* item : {activeItem_.get(), inactiveItem_.get()}) addChild(item, 0, index);
  setTag(index);
  active(false);
  return true;
}

void QZTabItem::active(bool chosen) {
  activeItem_->setVisible(chosen);
  inactiveItem_->setVisible(!chosen);
}

void QZTabItem::addContent(Node* active, Node* inactive, bool upright) {
  constexpr float kRoom = 10;
  // Starts from the size of the bare background, so a shorter new title shrinks the tab again.
  // With a background 80 wide, a title of 90 gives 100, and a title of 60 leaves 80.
  Size size = initialSize_;
  const Size title = active->getContentSize();
  float& along = upright ? size.height : size.width;
  along = std::max(along, (upright ? title.height : title.width) + kRoom);
  const auto put = [&](MenuItem& item, QZScale9Sprite& background, Node* content) {
    item.setContentSize(size);
    background.setPreferredSize(size);
    // Without this, the title of an earlier call would stay beneath the new one.
    background.removeChildByTag(kTitleTag);
    lay(background, {{content, at(kCentre), kTitleTag}});
  };
  put(*activeItem_, *activeBg_, active);
  put(*inactiveItem_, *inactiveBg_, inactive);
}

void QZTabItem::setContentOffset(Point offset) {
  for (Node* background : {activeBg_.get(), inactiveBg_.get()})
    for (const auto& child : background->getChildren()) child->setPosition(child->getPosition() + offset);
}

// --- All tabs

bool QZTabNavigationLayer::init(int tabCount, std::string_view activeBgImg, std::string_view inactiveBgImg,
                                Node* content, Point origin, int tabType) {
  setCascadeColorEnabled(true);
  setCascadeOpacityEnabled(true);
  activeBgImg_ = activeBgImg;
  inactiveBgImg_ = inactiveBgImg;
  tabOrigin_ = origin;
  contentNode_ = content;
  addChild(content);
  // Needs `contentNode_` and `tabOrigin_`, so it must come after both are set.
  setTabType(tabType, {-35, -10});
  _prepareTabItems(static_cast<size_t>(tabCount));
  return true;
}

void QZTabNavigationLayer::_prepareTabItems(size_t count) {
  while (tabItems_.size() < count) {
    const int index = static_cast<int>(tabItems_.size());
    QZTabItem* item =
        QZTabItem::create(index, patch(activeBgImg_), patch(inactiveBgImg_), {this, &QZTabNavigationLayer::tabClicked});
    item->setCascadeColorEnabled(true);
    item->setCascadeOpacityEnabled(true);
    lay(*this, {{item, at(tabOrigin_.x + (item->getTabSize().width + 2) * static_cast<float>(index), tabOrigin_.y)}});
    tabItems_.emplace_back(item);
  }
  // The drawing order depends on the number of tabs, so it is set again after tabs were added.
  setCurrentTab(currentTab_);
}

QZTabItem* QZTabNavigationLayer::setTabContent(unsigned index, Node* active, Node* inactive) {
  // Fills gaps as well: index 4 with two existing tabs creates the tabs 2, 3 and 4.
  _prepareTabItems(index + 1);
  QZTabItem* item = tabItems_[index];
  item->addContent(active, inactive, isUpright());
  _repositionTabItems();
  return item;
}

void QZTabNavigationLayer::_repositionTabItems() {
  // The first visible tab is centred on the origin, and hidden tabs take no room. Widths of 100
  // and 60 in a row put the centres at 0 and 82: 50 for half of the first, 2 for the gap, 30 for
  // half of the second.
  Point cursor = tabOrigin_;
  bool first = true;
  for (const auto& item : tabItems_) {
    if (!item->isVisible()) continue;
    const Size size = item->getTabSize();
    const Point half = isUpright() ? Point{0, -size.height / 2} : Point{size.width / 2, 0};
    const Point gap = isUpright() ? Point{0, -2} : Point{2, 0};
    if (!std::exchange(first, false)) cursor += half;
    item->setPosition(cursor);
    cursor += half + gap;
  }
}

void QZTabNavigationLayer::updateTabVisibleWithAdjustPos(unsigned preferred) {
  const auto isVisible = [this](const QZTabItem* item) {
    return tabVisibility_[static_cast<unsigned>(item->getTag())];
  };
  for (const auto& item : tabItems_) item->setVisible(isVisible(item));
  _repositionTabItems();
  const QZTabItem* chosen = getTabItem(preferred);
  if (!chosen || !isVisible(chosen)) {
    const auto first = std::find_if(tabItems_.begin(), tabItems_.end(), isVisible);
    // With no visible tab, the current one stays as it is and the delegate hears nothing.
    if (first == tabItems_.end()) return;
    chosen = *first;
  }
  setCurrentTab(chosen->getTag());
  // The delegate is told even if the tab hasn't changed, and `tabWillBeClicked` isn't asked.
  if (QZTabNavigationDelegate* delegate = getNavigationDelegate())
    delegate->tabClicked(static_cast<unsigned>(currentTab_));
}

void QZTabNavigationLayer::setTabInvisibleWithAdjustingPos(unsigned index) {
  QZTabItem* item = getTabItem(index);
  if (!item) return;
  if (static_cast<int>(index) == currentTab_ && tabItems_.size() > 1) setCurrentTab(index == 0 ? 1 : 0);
  item->setVisible(false);
  _repositionTabItems();
}

/// The current tab is drawn in front of the content's edge, the others behind it.
void QZTabNavigationLayer::setCurrentTab(int index) {
  currentTab_ = index;
  // Tags end at the count minus one. With three tabs, the content and the chosen tab get 3, the
  // others keep 0 to 2.
  const int top = static_cast<int>(tabItems_.size());
  contentNode_->setZOrder(top);
  for (const auto& item : tabItems_) {
    const bool chosen = item->getTag() == index;
    item->setZOrder(chosen ? top : item->getTag());
    item->active(chosen);
  }
}

void QZTabNavigationLayer::tabClicked(Object* item) {
  const int index = dynamic_cast<Node*>(item)->getTag();
  const auto tab = static_cast<unsigned>(index);
  if (getNavigationDelegate() && !getNavigationDelegate()->tabWillBeClicked(tab)) return;
  setCurrentTab(index);
  if (QZTabNavigationDelegate* delegate = getNavigationDelegate()) delegate->tabClicked(tab);
}

Point QZTabNavigationLayer::getTabPosInWorldSpace(unsigned index) const {
  const QZTabItem* item = getTabItem(index);
  return item ? item->toWorld({}) : Point{};
}

void QZTabNavigationLayer::setTabType(int type, Point offset) {
  tabType_ = type;
  const auto [width, height] = contentNode_->getContentSize();
  // Indexed by `TAB_TYPE`, so the type must be 0 to 3. The offset is meant for tabs above and is
  // turned for the other sides: {-35, -10} with a content height of 265 gives {-35, -275} above,
  // {-35, 10} below and {10, -230} for tabs on the left.
  const Point places[] = {{offset.x, -height + offset.y},
                          {offset.x, -offset.y},
                          {-offset.y, -height - offset.x},
                          {-width + offset.y, -height - offset.x}};
  contentNode_->setPosition(tabOrigin_ + places[type]);
}

void QZTabNavigationLayer::setTabOffset(Point offset) {
  // Moves only the tabs; the content keeps its position.
  tabOrigin_ += offset;
  _repositionTabItems();
}

void QZTabNavigationLayer::setTabBlank(float step) {
  // Tab 0 stays where it is. A later `_repositionTabItems` replaces these positions, so the step
  // must be set after the titles.
  for (size_t i = 1; i < tabItems_.size(); ++i)
    tabItems_[i]->setPosition(tabOrigin_ + Point{step * static_cast<float>(i), 0});
}

void QZTabNavigationLayer::setTabContentOffset(Point offset) {
  for (const auto& item : tabItems_) item->setContentOffset(offset);
}

void QZTabNavigationLayer::setEnabled(bool enabled) {
  for (const auto& item : tabItems_) item->setEnabled(enabled);
}
