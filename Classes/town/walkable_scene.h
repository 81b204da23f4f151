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

/// A town. The player's hero walks around among others, and boards open over it. Changes on a board are saved when it
/// closes. Subclasses add what is special about a town; a minimal one is in tests/town/walkable_scene_test.cpp.
///   walkable_scene.cpp    loads the town, and moves the hero
///   walkable_boards.cpp   opens and closes boards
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

  // --- Scene
  void onEnter() override;
  void onExit() override;
  void cleanup() override;
  void objReachDestination(QZGameObj*) override;
  void cameraMovingFinished(Point) override;

 protected:
  enum Z { TOWN = 7000, ABOVE_TOWN, MENUS };

  /// Returns the ground of the town. Null: the player goes to the world map.
  virtual QZTownLayer* createGround() = 0;
  /// Returns the heroes of other players.
  virtual std::vector<Ref<QZRoleObj>> people() = 0;
  /// Returns the favourite places of other players' heroes.
  virtual PassersBy::Places placesToVisit() const { return {}; }
  /// Updates the mission marks of characters. Called when a board has closed.
  virtual void updateMarks() = 0;
  /// Called when the player enters. Leads them to what they came for: `getUIAutoDestination`.
  virtual void goToWantedPlace() {}
  std::vector<Step> loadingSteps() override;

  /// Opens a board, or tells the player why it isn't available yet.
  bool openBoard(int kind) { return Board::admits(BOARD_ENUM(kind)) && switchToBoard(BOARD_ENUM(kind), {}); }

  /// Returns whether no board is open and the hero stands still.
  bool isIdle() const;
  /// Opens the menu with all available boards. Returns the rectangle of a board's button, or an empty one if there is
  /// none.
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

  Ref<Scheduler> scheduler_;  // for everything in the town
  Ref<ActionManager> actionManager_;
  Ref<QZTownLayer> town_;
  Ref<QZRoleObj> role_;
  Ref<QZPetObject> pet_;                // the pet that fights beside the hero, or null
  std::vector<Ref<QZRoleObj>> people_;  // other players' heroes
  size_t dressed_ = 0;                  // number of heroes in `people_` that have their pictures
  Ref<PassersBy> passersBy_;
  Ref<QZPopMenuLayer> popMenu_;  // null if there is nothing to open
  Ref<QZSocialButtonLayer> bar_;
  Ref<QZTinyChatBoardLayer> chat_;
  bool menuIsOpen_ = false, barShows_ = true;
  bool returnsToLogin_ = false;  // returns to the login after the board has closed and changes are saved
};
