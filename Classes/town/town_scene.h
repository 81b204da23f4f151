#pragma once
#include <span>

#include "Classes/account/scenes/stepwise_scene.h"
#include "Classes/boards/options/go_back_to_scene_delegate.h"
#include "Classes/town/home_town_layer.h"
#include "Classes/town/passers_by.h"
#include "Classes/ui/boards/board_place.h"
#include "Classes/ui/guide/guide_sequence.h"
#include "Classes/ui/menus/pop_menu_layer.h"
#include "Classes/ui/windows/wnd_layer_delegate.h"
#include "Classes/world/objects/game_obj_delegate.h"

/// Where the player is between his adventures. He walks about, talks to people, opens boards, and leaves by a gate.
///   town_loading.cpp   builds it, step by step
///   town_boards.cpp    what opens over it
///   town_lessons.cpp   what he learns here
class QZTownScene : public StepwiseScene,
                    public BoardHost,
                    public QZGameObjDelegate,
                    public QZGameLayerCameraDelegate,
                    public QZPopMenuDelegate,
                    public QZWndLayerDelegate,
                    public QZGoBackToSceneDelegate,
                    public QZGuideSequenceDelegate {
 public:
  static QZTownScene* create() { return make<QZTownScene>(); }
  static inline QZTownScene* sharedTownScene = nullptr;  ///< null when there is none
  QZTownScene();
  ~QZTownScene() override;

  QZRoleObj* getRoleInTown() const { return role_; }
  void teleportPlayerToNPC(unsigned npc);
  void refreshRoleEquipAndPet();
  void goWhereHeWanted();  ///< `setAutoReachUI`

  // --- Boards
  bool switchToBoard(BOARD_ENUM kind, const Callback<Node*>& opened) override;
  using QZWndLayerDelegate::onComponentTouchedByTag;
  void onComponentTouchedByTag(Layer* board, int tag) override;
  void willReturnToMainScene(QZOptionLayer*) override { returnsToLogin_ = true; }
  void functionButtonTouched(QZPopMenuLayer*, int tag) override;
  void menuStartPoping(QZPopMenuLayer*) override;
  void menuShrinked(QZPopMenuLayer*) override;
  void showHelpLayer();  ///< how one gets about

  // --- Lessons
  void flowToNextStep(QZGuideSequence* sequence, QZGuideStep* step) override;
  void guideSequenceWasSkipped(QZGuideSequence* sequence) override;

  // --- On stage
  void onEnter() override;
  void onEnterTransitionFinished() override;
  void onExit() override;
  void cleanup() override;
  void objReachDestination(QZGameObj*) override;
  void cameraMovingFinished(Point) override;

 protected:
  std::vector<Step> loadingSteps() override;

 private:
  static constexpr int kHelp = 5;  // among the pages that explain things
  struct MenuButton {
    const char* picture = nullptr;  ///< none: the end of a row
    BOARD_ENUM board{};
    bool (*isOpen)() = nullptr;
  };
  static std::span<const MenuButton> menuButtons();
  bool loadHomeTown();
  bool invitePassersBy();
  bool loadPopMenu();
  bool welcomeNewcomer();
  bool beginLesson();
  void finishVisit(unsigned npc);
  void updateTownSchedule(float seconds);

  void npcShowsBoard(Object* npc);
  void leaveByPortal(Object*);
  void refreshEnabled();
  void boardClosed();

  Ref<Scheduler> scheduler_;  // of all that lives here
  Ref<ActionManager> actionManager_;
  Ref<QZHomeTownLayer> town_;
  Ref<QZRoleObj> role_;
  Ref<PassersBy> passersBy_;
  Ref<QZPopMenuLayer> popMenu_;  // none when there is nothing to open
  bool menuIsOpen_ = false;
  BoardPlace boards_;
  bool returnsToLogin_ = false;  // once the board has closed, and what has changed is saved
};
