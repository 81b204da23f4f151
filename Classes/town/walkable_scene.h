#pragma once
#include "Classes/app/scenes/stepwise_scene.h"
#include "Classes/boards/options/go_back_to_scene_delegate.h"
#include "Classes/town/passers_by.h"
#include "Classes/town/town_layer.h"
#include "Classes/ui/boards/board_place.h"
#include "Classes/ui/menus/pop_menu_layer.h"
#include "Classes/ui/windows/wnd_layer_delegate.h"
#include "Classes/world/objects/game_obj_delegate.h"

class QZPetObject;
class QZSocialButtonLayer;
class QZTinyChatBoardLayer;

/// A town. The player's hero walks about there among others, and boards open over it, by its menu, its bar, or because
/// somebody wants it; what he has changed in one is saved when it closes. Each town says what is special about it, as
/// the village in tests/town/walkable_scene_test.cpp.
///   walkable_scene.cpp    builds it, step by step, and moves the hero
///   walkable_boards.cpp   what opens over it
class WalkableScene : public StepwiseScene,
                      public BoardHost,
                      public QZGameObjDelegate,
                      public QZGameLayerCameraDelegate,
                      public QZPopMenuDelegate,
                      public QZWndLayerDelegate,
                      public QZGoBackToSceneDelegate {
 public:
  WalkableScene();

  QZRoleObj* getRoleInTown() const { return role_; }
  void refreshRoleEquipAndPet();

  // --- Boards
  bool switchToBoard(BOARD_ENUM kind, const Callback<Node*>& opened) override;
  using QZWndLayerDelegate::onComponentTouchedByTag;
  void onComponentTouchedByTag(Layer* board, int tag) override;
  void willReturnToMainScene(QZOptionLayer*) override { returnsToLogin_ = true; }
  void functionButtonTouched(QZPopMenuLayer*, int tag) override;
  void menuStartPoping(QZPopMenuLayer*) override;
  void menuShrinked(QZPopMenuLayer*) override;

  // --- On stage
  void onEnter() override;
  void onExit() override;
  void cleanup() override;
  void objReachDestination(QZGameObj*) override;
  void cameraMovingFinished(Point) override;

 protected:
  enum Z { TOWN = 7000, ABOVE_TOWN, MENUS };

  /// Null: the player goes to the world map.
  virtual QZTownLayer* createGround() = 0;
  /// Other players' heroes who are here.
  virtual std::vector<Ref<QZRoleObj>> people() = 0;
  /// Where they like to go.
  virtual PassersBy::Places placesToVisit() const { return {}; }
  /// Of missions, over whoever has some: a board has closed.
  virtual void updateMarks() = 0;
  /// He may have come for something: `getUIAutoDestination`.
  virtual void goWhereHeWanted() {}
  std::vector<Step> loadingSteps() override;

  /// He wants to open it, and may read why he can't yet.
  bool openBoard(int kind) { return Board::admits(BOARD_ENUM(kind)) && switchToBoard(BOARD_ENUM(kind), {}); }

  /// Nothing lies over the town, and he stands still.
  bool isIdle() const;
  /// Opens the menu, with all boards that are open to him by now. Answers where that one's button comes to lie; nowhere
  /// if there is none.
  Rect showInMenu(BOARD_ENUM board);
  void closeMenu();

  BoardPlace boards_;

 private:
  void dressPeople();
  bool loadGround();
  void bringHero();
  void refreshPet();
  void loadMenus();
  void loadPopMenu();
  void updateTown(float seconds);
  void refreshEnabled();
  void moveBar();
  void boardClosed();

  Ref<Scheduler> scheduler_;  // of all that lives here
  Ref<ActionManager> actionManager_;
  Ref<QZTownLayer> town_;
  Ref<QZRoleObj> role_;
  Ref<QZPetObject> pet_;                // beside him, if he has one that isn't hurt
  std::vector<Ref<QZRoleObj>> people_;  // who will walk about there
  size_t dressed_ = 0;                  // so many of them
  Ref<PassersBy> passersBy_;
  Ref<QZPopMenuLayer> popMenu_;  // none when there is nothing to open
  Ref<QZSocialButtonLayer> bar_;
  Ref<QZTinyChatBoardLayer> chat_;
  bool menuIsOpen_ = false, barShows_ = true;
  bool returnsToLogin_ = false;  // once the board has closed, and what has changed is saved
};
