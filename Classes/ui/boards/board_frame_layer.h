#pragma once
#include "Classes/ui/boards/board_protocol.h"
#include "Classes/ui/boards/tab_content_layer.h"
#include "Classes/ui/windows/self_control_resources_layer.h"
#include "Classes/ui/windows/wnd_layer_delegate.h"

class QZBoardFrameLayer;
class QZError;
class QZShieldLayer;
class QZSingleButton;

/// A page that belongs to a board.
class QZBoardTabContentProtocol : public virtual Watchable {
 public:
  virtual void setSuperBoardFrame(QZBoardFrameLayer*) {}
  virtual QZBoardFrameLayer* getSuperBoardFrame() { return nullptr; }
  virtual void updateContent() = 0;
  /// All of the board, if there is one.
  void noticeSuperBoardToUpdateContent();
};

/// The base of the full-screen boards with tabs. A board says in the hooks below what differs: its tabs and pages, what
/// it asks the server when it opens, and how it shows the answer.
class QZBoardFrameLayer : public QZSelfControlResourcesLayer, public QZBoardProtocol, public QZTabNavigationDelegate {
 public:
  bool init() override;
  static constexpr int getUselessComponentTag() { return -10000; }

  QZ_PROPERTY(Weak<QZWndLayerDelegate>, getWndDelegate, setWndDelegate);
  void setCurrentTab(int index);
  int getCurrentTabIndex() const { return tabNavigation_->getCurrentTab(); }
  bool isEnabled() const { return enabled_; }
  /// Disabled, neither its tabs nor its pages can be touched.
  virtual void setEnabled(bool enabled);
  void updateContent() { updateContent_impl(nullptr); }

  void closeClicked(Object* sender) override;
  virtual void closeDirectly();

  /// Above the pages, a shield takes all touches but those on such controls.
  void unshieldUIComponent(Node* control);
  void removeShield();

  void tabClicked(unsigned) override {}
  void onEnter() override;

 protected:
  /// Fills the tabs and their pages.
  virtual void composeTabsAndContents_impl() = 0;
  /// Asks for what the board shows, and answers whether a request went out. `needWait`: the player waits for it.
  virtual bool requestContentUpdate_impl(bool& needWait) {
    needWait = true;
    return false;
  }
  /// Shows what there is now. The base reads an error out.
  virtual void updateContent_impl(const QZError* error);

  virtual bool checkIfBoardCanRemoveDirectly() { return true; }
  virtual void boardWillBeRemoved() {}

  virtual Size getTabContentLayerSize() { return {417, 263}; }
  virtual Point getTabNavigatorPos();
  virtual const char* getTabNavigatorActiveBgImg() { return "tab_active_bg.png"; }
  virtual const char* getTabNavigatorInActiveBgImg() { return "tab_inactive_bg.png"; }
  virtual int getTabNavigatorType() { return QZTabNavigationLayer::TAB_ABOVE; }

  QZTabNavigationLayer& getTabNavigation() const { return *tabNavigation_; }
  QZTabContentLayer& getTabContent() const { return *tabContent_; }

 private:
  void composeTabsAndContents();

  Ref<QZSingleButton> closeButton_;
  Ref<QZTabNavigationLayer> tabNavigation_;
  Ref<QZTabContentLayer> tabContent_;
  Ref<QZShieldLayer> shield_;
  bool enabled_ = true;
};
