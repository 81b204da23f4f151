#include "Classes/town/town_scene.h"

#include "Classes/account/player.h"
#include "Classes/account/role_manager.h"
#include "Classes/app/global_manager.h"
#include "Classes/app/sound_manager.h"
#include "Classes/heroes/body/role_obj.h"
#include "Classes/levels/level_manager.h"
#include "Classes/ui/layout/ask.h"

namespace {

/// Whom the player wants to see when something else has sent him here.
constexpr struct {
  GameStates::UI_AUTO_DEST destination;
  unsigned npc;
  int board;  ///< that opens by itself; -1 = none
} kWishes[] = {{GameStates::DEST_GUILD_NPC, 600001, -1},
               {GameStates::DEST_STORE, 600004, BOARD_STORE},
               {GameStates::DEST_MYSTERIOUS_STORE, 600005, BOARD_MYSTERIOUS_STORE}};

}  // namespace

QZTownScene::QZTownScene() : scheduler_(make<Scheduler>()), actionManager_(make<ActionManager>()) {
  scheduler_->schedule(actionManager_.get(), &ActionManager::update, {.priority = Scheduler::kFirst});
  sharedTownScene = this;
}

QZTownScene::~QZTownScene() {
  if (sharedTownScene == this) sharedTownScene = nullptr;  // the next one may be there already
}

// --- On stage

void QZTownScene::onEnter() {
  StepwiseScene::onEnter();
  QZSoundManager::sharedManager()->switchBgm("MainBgm", true);
  schedule(&QZTownScene::updateTownSchedule);
  QZLevelManager::sharedManager()->fetchOwedPrize();
  events().observe(this, QZ_EVENT_NPC_SHOW_BOARD, &QZTownScene::npcShowsBoard);
  events().observe(this, QZ_EVENT_ROLE_MOVE_TO_PORTAL, &QZTownScene::leaveByPortal);
  if (!QZRoleManager::sharedManager()->raiseAlertToUnlockExpiredRoleIfNeccessary()) goWhereHeWanted();
}

void QZTownScene::onEnterTransitionFinished() {
  StepwiseScene::onEnterTransitionFinished();
  if (welcomeNewcomer()) return;
  if (!beginLesson() && game().getToShowCallBoardWhenEnterWorldMapOrTown() && game().showCallBoard(nullptr, this))
    return;
  ui::ask(
      *this, [this] { return game().tryCommitUserDataOnScene(this, {}); }, ui::readOut);
}

/// He learns how to get about before he hears any news.
bool QZTownScene::welcomeNewcomer() {
  QZPlayer* player = QZPlayer::player();
  if (player->isHelpShown(kHelp)) return false;
  player->finishShowHelp(kHelp);
  game().setToShowCallBoardWhenEnterWorldMapOrTown(false);
  showHelpLayer();
  return true;
}

void QZTownScene::onExit() {
  events().forget(this);
  StepwiseScene::onExit();
}

/// Also of a town that was never shown.
void QZTownScene::cleanup() {
  boards_.clear();
  if (passersBy_) passersBy_->sendAway();
  if (role_) role_->cleanup();
  scheduler_->cancelAll();
  StepwiseScene::cleanup();
}

void QZTownScene::updateTownSchedule(float seconds) {
  if (boards_.hasClosed()) boardClosed();
  scheduler_->advance(seconds);
  if (town_->getIsCameraPanning()) {
    role_->stopPacing();
    role_->setIsOutOfControl(true);
  }
}

void QZTownScene::cameraMovingFinished(Point) { role_->setIsOutOfControl(false); }

// --- The hero

void QZTownScene::objReachDestination(QZGameObj* who) {
  if (who != role_) return;
  role_->setStateInTown(QZRoleObj::IDLE);
  town_->handleRoleReachDestination();
}

void QZTownScene::leaveByPortal(Object*) { game().setState(GameStates::STATE_TO_WORLD_MAP); }

void QZTownScene::teleportPlayerToNPC(unsigned npc) {
  static_cast<QZMovableObj&>(*role_).setPosition(town_->getNPCPosInMapByID(npc) - Point{0, 40});
}

void QZTownScene::refreshRoleEquipAndPet() { role_->refreshLooks(); }

void QZTownScene::goWhereHeWanted() {
  for (const auto& wish : kWishes) {
    if (wish.destination != game().getUIAutoDestination()) continue;
    teleportPlayerToNPC(wish.npc);
    if (wish.board >= 0) switchToBoard(static_cast<BOARD_ENUM>(wish.board), {});
    return game().markUIDestinationReached();
  }
}
