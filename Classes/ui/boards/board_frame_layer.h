#pragma once
#include <functional>
#include <string_view>
#include <vector>

#include "Classes/ui/boards/full_board.h"
#include "Classes/ui/boards/tab_content_layer.h"
#include "Classes/ui/windows/wnd_layer_delegate.h"

class QZBoardFrameLayer;
class QZError;
class QZShieldLayer;

/// The page of a tab.
class QZBoardTabContentProtocol : public virtual Watchable {
 public:
  virtual void setSuperBoardFrame(QZBoardFrameLayer*) {}
  virtual QZBoardFrameLayer* getSuperBoardFrame() { return nullptr; }
  virtual void updateContent() = 0;
  /// Updates the whole board that this page belongs to, or only the page if it has no board.
  void noticeSuperBoardToUpdateContent();
};

/// A tab of a board, and its page.
struct Tab {
  /// The picture of the title. "tab_text_bless" stands for tab_text_bless_active.png and …_inactive.png. A * in the
  /// name stands for "active" or "inactive". Any other name that ends with ".png" is used for both states.
  std::string_view title;
  Ref<Node> page;                          ///< usually a `Page`
  std::function<bool()> isOpen = nullptr;  ///< none = always
  std::string_view whyNot = {};      ///< the tip for a tap on a closed tab; if it is empty, a closed tab is hidden
  std::string_view otherTitle = {};  ///< the title of the inactive state, if its name doesn't follow from the first
};

/// The base class of full-screen boards with tabs. Boards override the functions below: their tabs and pages, the
/// request when the board opens, and what happens after the reply.
///   std::vector<Tab> tabs() override {
///     return {{"tab_text_bless", make<BlessPage>(), isBlessOpen, "未开放"}, {"tab_text_help", make<BlessHelp>()}};
///   }
class QZBoardFrameLayer : public FullBoard, public QZTabNavigationDelegate {
 public:
  bool init() override;
  static constexpr int getUselessComponentTag() { return -10000; }
  static constexpr Size kUsualPage{417, 263};

  QZ_PROPERTY(Weak<QZWndLayerDelegate>, getWndDelegate, setWndDelegate);
  void setCurrentTab(int index);
  int getCurrentTabIndex() const { return tabNavigation_->getCurrentTab(); }
  bool isEnabled() const { return enabled_; }
  /// While it is disabled, neither tabs nor pages react to touches.
  virtual void setEnabled(bool enabled);
  /// Updates everything: the open tabs, the board itself, and the visible page.
  void updateContent();
  /// Returns whether the board still waits for its first reply. Pages wait with their own requests until then.
  bool isOpening() const { return opening_; }

  void closeClicked(Object* sender) override;
  virtual void closeDirectly();

  /// Registers a control that still gets touches. A shield blocks all others in the strip above the pages.
  void unshieldUIComponent(Node* control);
  void removeShield();

  void tabClicked(unsigned) override {}
  bool tabWillBeClicked(unsigned index) override;
  void onEnter() override;

 protected:
  virtual std::vector<Tab> tabs() { return {}; }
  /// Creates the tabs and their pages. For boards that need more than the rows of `tabs`.
  virtual void composeTabsAndContents_impl();
  /// Sends the board's request, and returns whether it did. `needWait`: whether the waiting indicator is shown.
  virtual bool requestContentUpdate_impl(bool& needWait) {
    needWait = true;
    return false;
  }
  /// Sends the board's request, and shows the data after the reply. Called when the board opens.
  void load();
  /// Shows the current data. The base class shows the error, if there is one.
  virtual void updateContent_impl(const QZError* error);

  virtual bool checkIfBoardCanRemoveDirectly() { return true; }
  virtual void boardWillBeRemoved() {}

  virtual Size getTabContentLayerSize() { return kUsualPage; }
  virtual Point getTabNavigatorPos();
  virtual const char* getTabNavigatorActiveBgImg() { return "tab_active_bg.png"; }
  virtual const char* getTabNavigatorInActiveBgImg() { return "tab_inactive_bg.png"; }
  virtual int getTabNavigatorType() { return QZTabNavigationLayer::TAB_ABOVE; }

  QZTabNavigationLayer& getTabNavigation() const { return *tabNavigation_; }
  QZTabContentLayer& getTabContent() const { return *tabContent_; }

 private:
  void composeTabsAndContents();
  void showOpenTabs();
  void opened(const QZError* error);

  Ref<QZTabNavigationLayer> tabNavigation_;
  Ref<QZTabContentLayer> tabContent_;
  Ref<QZShieldLayer> shield_;
  std::vector<Tab> tabs_;
  std::vector<bool> openTabs_;
  bool enabled_ = true, opening_ = false;
};
