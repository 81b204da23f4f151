#pragma once
#include "Classes/boards/options/go_back_to_scene_delegate.h"
#include "Classes/ui/windows/paper_window.h"

namespace engine {
class MenuItem;
}

/// The options: music and sound, the layout of the controls in a fight, and buttons to leave the scene. Without a
/// delegate, the options use their parent node if it implements the interface.
class QZOptionLayer : public PaperWindow {
 public:
  enum OPTION_STYLE : int { STYLE_BATTLE = 1, STYLE_TOWN = 2, STYLE_LOGIN = 3, STYLE_GUILD_TOWN = 4 };

  /// Tags of the buttons. The window delegate gets two of them: TAG_CONTROL after a change of the controls' layout, and
  /// TAG_CALL_BOARD when the player wants to read the news. On the title screen, the options open the news themselves.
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
