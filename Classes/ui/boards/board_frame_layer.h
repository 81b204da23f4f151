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

/// A page that belongs to a board.
class QZBoardTabContentProtocol : public virtual Watchable {
 public:
  virtual void setSuperBoardFrame(QZBoardFrameLayer*) {}
  virtual QZBoardFrameLayer* getSuperBoardFrame() { return nullptr; }
  virtual void updateContent() = 0;
  /// All of the board, if there is one.
  void noticeSuperBoardToUpdateContent();
};

/// A tab of a board, and what stands behind it.
struct Tab {
  /// "tab_text_bless" stands for _active.png and _inactive.png, elsewhere a * for these words. Else one serves both.
  std::string_view title;
  Ref<Node> page;                          ///< mostly a `Page`
  std::function<bool()> isOpen = nullptr;  ///< none = always
  std::string_view whyNot = {};            ///< what a tap on a closed one tells; without it, a closed one is hidden
  std::string_view otherTitle = {};        ///< of the inactive one, where no * makes it of the first
};

/// The base of the full-screen boards with tabs. A board says in the hooks below what differs: its tabs and pages, what
/// it asks the server when it opens, and how it shows the answer.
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
  /// Disabled, neither its tabs nor its pages can be touched.
  virtual void setEnabled(bool enabled);
  /// Shows all anew: the tabs that are open now, itself, and the page in view.
  void updateContent();
  /// Its own question is still out; its pages wait with theirs.
  bool isOpening() const { return opening_; }

  void closeClicked(Object* sender) override;
  virtual void closeDirectly();

  /// Above the pages, a shield takes all touches but those on such controls.
  void unshieldUIComponent(Node* control);
  void removeShield();

  void tabClicked(unsigned) override {}
  bool tabWillBeClicked(unsigned index) override;
  void onEnter() override;

 protected:
  virtual std::vector<Tab> tabs() { return {}; }
  /// Fills the tabs and their pages; for boards whose tabs are more than rows.
  virtual void composeTabsAndContents_impl();
  /// Asks for what the board shows, and answers whether a request went out. `needWait`: the player waits for it.
  virtual bool requestContentUpdate_impl(bool& needWait) {
    needWait = true;
    return false;
  }
  /// Shows what there is now. The base reads an error out.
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
