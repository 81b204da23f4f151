#pragma once
#include "Classes/app/scenes/common_scene.h"

class PromptBox;
class QZCGLayer;
namespace engine {
class Label;
}

/// Five heroes to choose from: one that the player has goes on with his adventures, the others begin them under a
/// name of the player's own.
class QZCreateRoleSceneVer2 : public QZCommonScene {
 public:
  static QZCreateRoleSceneVer2* create() { return make<QZCreateRoleSceneVer2>(); }
  bool init() override;

 protected:
  void prepareResFiles() override;

 private:
  Node* createAvatars();
  Node* createPanel();
  void tellStory();
  void storyTold();
  void choose(int roleId);
  void heroTapped(Object* avatar);
  void makeRole(Object*);
  void enterRole(Object*);
  void back(Object*);

  int chosen_ = 0;
  Ref<QZCGLayer> story_;
  Ref<Node> stage_, fresh_, owned_;  // the hero; what to do with one that the player hasn't yet, and with one he has
  Ref<Label> title_, words_, ownName_;
  Ref<PromptBox> nameBox_;
  std::vector<Ref<Node>> frames_;  // around the avatars
};
