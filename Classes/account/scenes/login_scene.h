#pragma once
#include "Classes/app/scenes/common_scene.h"

namespace engine {
class Label;
}
class QZSingleButton;

/// The title: the player chooses a server and signs in, as a guest or with his account.
class QZLoginScene : public QZCommonScene {
 public:
  static QZLoginScene* create() { return make<QZLoginScene>(); }
  bool init() override;
  /// It doesn't look for servers by itself.
  void ignoreSignInActionOnEnter(bool ignore) { quiet_ = ignore; }
  void onEnterTransitionFinished() override;

 protected:
  void prepareResFiles() override;

 private:
  enum Button { guest, account, start, switchAccount, roles };
  void tapped(Object* button);
  void showServer(Object* = nullptr);
  void showAccount();
  void showRoles(Object*);
  void openServerList(Object*);

  Ref<Label> server_, state_, account_, announcement_;
  Ref<Node> newcomer_, known_;  // the buttons for one who has never signed in here, and for one who has
  bool quiet_ = false;
};
