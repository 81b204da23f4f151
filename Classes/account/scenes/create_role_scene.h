#pragma once
#include "Classes/account/scenes/common_scene.h"
#include "engine/controls/edit_box.h"

namespace engine {
class Label;
}

/// Five heroes to choose from: one that the player has goes on with his adventures, the others begin them under a
/// name of the player's own.
class QZCreateRoleSceneVer2 : public QZCommonScene, public EditBoxDelegate {
 public:
  static QZCreateRoleSceneVer2* create() { return make<QZCreateRoleSceneVer2>(); }
  bool init() override;

  void editBoxEditingDidBegin(EditBox*) override;
  void editBoxEditingDidEnd(EditBox*) override;

 protected:
  void prepareResFiles() override;

 private:
  Node* createAvatars();
  Node* createPanel();
  void choose(int roleId);
  void heroTapped(Object* avatar);
  void makeRole(Object*);
  void enterRole(Object*);
  void back(Object*);
  void showName();

  int chosen_ = 0;
  std::string name_;                 // as typed
  Ref<Node> stage_, fresh_, owned_;  // the hero; what to do with one that the player hasn't yet, and with one he has
  Ref<Label> title_, words_, ownName_;
  Ref<EditBox> nameBox_;
  std::vector<Ref<Node>> frames_;  // around the avatars
};
