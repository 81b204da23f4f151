#pragma once
#include <map>
#include <string>
#include <string_view>
#include <vector>

#include "Classes/lib/property.h"
#include "Classes/pictures/scale9_sprite.h"
#include "engine/controls/menu.h"

class QZTabNavigationDelegate : public virtual Watchable {
 public:
  virtual void tabClicked(unsigned index) = 0;
  /// Return false to keep the current tab.
  virtual bool tabWillBeClicked(unsigned /*index*/) { return true; }
};

/// A tab: a title on a background, each in an active and an inactive version.
class QZTabItem : public Menu {
 public:
  static QZTabItem* create(int index, QZScale9Sprite* activeBg, QZScale9Sprite* inactiveBg, MenuItem::Handler onTap) {
    return make<QZTabItem>(index, activeBg, inactiveBg, std::move(onTap));
  }
  using Menu::init;
  bool init(int index, QZScale9Sprite* activeBg, QZScale9Sprite* inactiveBg, MenuItem::Handler onTap);

  void active(bool chosen);
  Size getTabSize() const { return activeBg_->getContentSize(); }
  /// Sets the title. The tab becomes longer if the title needs it.
  void addContent(Node* active, Node* inactive, bool upright);
  void setContentOffset(Point offset);

 private:
  Ref<QZScale9Sprite> activeBg_, inactiveBg_;
  Ref<MenuItem> activeItem_, inactiveItem_;
  Size initialSize_;
};

/// A row or a column of tabs.
class QZTabNavigationLayer : public Layer {
 public:
  enum TAB_TYPE : int { TAB_ABOVE = 0, TAB_BELOW = 1, TAB_LEFT = 2, TAB_RIGHT = 3 };

  static QZTabNavigationLayer* create(int tabCount, std::string_view activeBgImg, std::string_view inactiveBgImg,
                                      Node* content, Point origin, int tabType) {
    return make<QZTabNavigationLayer>(tabCount, activeBgImg, inactiveBgImg, content, origin, tabType);
  }
  using Layer::init;
  bool init(int tabCount, std::string_view activeBgImg, std::string_view inactiveBgImg, Node* content, Point origin,
            int tabType);
  bool hasColor() const override { return true; }

  /// Sets the title of a tab, which is created if necessary.
  QZTabItem* setTabContent(unsigned index, Node* active, Node* inactive);
  void setTabVisible(unsigned index, bool visible) { tabVisibility_[index] = visible; }
  /// Hides all tabs except those that `setTabVisible` has set to visible. Chooses the preferred tab, or the first one
  /// if that is hidden.
  void updateTabVisibleWithAdjustPos(unsigned preferred);

  void setCurrentTab(int index);
  int getCurrentTab() const { return currentTab_; }
  QZTabItem* getTabItem(unsigned index) const { return index < tabItems_.size() ? tabItems_[index].get() : nullptr; }
  size_t getTabCounts() const { return tabItems_.size(); }
  Point getTabPosInWorldSpace(unsigned index) const;

  /// Sets the side of the content on which the tabs lie, and the content's offset from them.
  void setTabType(int type, Point offset);
  void setTabOffset(Point offset);
  void setTabBlank(float step);  ///< the distance between the centres of two tabs
  void setEnabled(bool enabled);

  QZ_PROPERTY(Weak<QZTabNavigationDelegate>, getNavigationDelegate, setNavigationDelegate);

  // --- Public API, unused in this repository
  void setTabInvisibleWithAdjustingPos(unsigned index);
  int getTabType() const { return tabType_; }
  void setTabContentOffset(Point offset);

 private:
  bool isUpright() const { return tabType_ >= TAB_LEFT; }
  void tabClicked(Object* item);
  void _prepareTabItems(size_t count);
  void _repositionTabItems();

  std::map<unsigned, bool> tabVisibility_;
  std::vector<Ref<QZTabItem>> tabItems_;
  std::string activeBgImg_, inactiveBgImg_;
  Ref<Node> contentNode_;
  Point tabOrigin_;
  int currentTab_ = 0, tabType_ = TAB_ABOVE;
};
