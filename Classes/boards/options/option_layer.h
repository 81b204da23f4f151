#pragma once
#include "Classes/boards/options/go_back_to_scene_delegate.h"
#include "Classes/ui/windows/paper_window.h"

namespace engine {
class MenuItem;
}

/// The options: music and sound, in a fight the layout of the controls, and the ways out of the place over which they
/// are open. Whoever opens them over himself may be either delegate, or name another one.
class QZOptionLayer : public PaperWindow {
 public:
  enum OPTION_STYLE : int { STYLE_BATTLE = 1, STYLE_TOWN = 2, STYLE_LOGIN = 3, STYLE_GUILD_TOWN = 4 };

  /// What its buttons are called, and what the window delegate hears: that the controls lie in another way, or that
  /// the player wants to read the call board.
  enum TAG : int {
    TAG_MAIN_SCENE = 1,
    TAG_WORLD_MAP = 2,
    TAG_HOME_TOWN = 3,
    TAG_CONTROL = 4,
    TAG_CALL_BOARD = 5,
    TAG_MUSIC = 6,
    TAG_SOUND = 7,
    TAG_STRATEGY = 10,
  };

  static QZOptionLayer* createWithStyle(OPTION_STYLE style, QZWndLayerDelegate* delegate) {
    return makeWith<QZOptionLayer>([&](QZOptionLayer& options) { return options.initWithStyle(style, delegate); });
  }
  virtual bool initWithStyle(OPTION_STYLE style, QZWndLayerDelegate* delegate);

  virtual OPTION_STYLE getStyle() const { return style_; }
  virtual QZWndLayerDelegate* getDelegate() const { return getWndDelegate(); }
  virtual void setDelegate(QZWndLayerDelegate* delegate) { setWndDelegate(delegate); }
  QZ_PROPERTY(Weak<QZGoBackToSceneDelegate>, getGoBackToSceneDelegate, setGoBackToSceneDelegate);

  void onEnter() override;

 private:
  void onOptionButtonTouched(Object* sender);
  void readNews();
  void switchControl();
  void askToLeave(TAG way);
  void answered(TAG way, bool leave);

  OPTION_STYLE style_ = STYLE_TOWN;
};
