/*
 * Sets up the home town scene: its ground and petals, the characters who open boards, and what the
 * player meets on arrival. While entering, the hero may be moved next to the character they came
 * for. Once the transition ends, exactly one greeting path runs: the help pages, the call board,
 * or a commit of user data. Events from characters and portals come back through the two handlers
 * at the end.
 */
#include "Classes/town/town_scene.h"

#include "Classes/account/login_manager.h"
#include "Classes/account/player.h"
#include "Classes/app/global_manager.h"
#include "Classes/boards/help/help_layer.h"
#include "Classes/data/data_manager.h"
#include "Classes/data/levels/level_data.h"
#include "Classes/heroes/body/role_obj.h"
#include "Classes/items/bag/bag_manager.h"
#include "Classes/town/petals.h"
#include "Classes/ui/layout/ask.h"

namespace {

const Creator<Scene> registration(GameStates::SCENE_TOWN, QZTownScene::create);

constexpr unsigned kHomeTown = 100901;

/// Characters to visit after coming from other scenes.
constexpr struct {
  // Compared with the global auto destination in goToWantedPlace, where the first matching row
  // wins.
  GameStates::UI_AUTO_DEST destination;
  unsigned npc;
  int board;  ///< opened automatically; -1: none
} kWishes[] = {{GameStates::DEST_GUILD_NPC, 600001, -1},
               {GameStates::DEST_STORE, 600004, BOARD_STORE},
               {GameStates::DEST_MYSTERIOUS_STORE, 600005, BOARD_MYSTERIOUS_STORE}};

}  // namespace

QZTownScene::~QZTownScene() {
  if (sharedTownScene == this) sharedTownScene = nullptr;  // the next town scene may exist already
}

QZTownLayer* QZTownScene::createGround() {
  addChild(Petals::create(), ABOVE_TOWN);
  // The ground is also kept under its own type, because finding a character's position, showing a
  // dialog and updating marks go through home_.
  home_ = QZHomeTownLayer::createWithLevelData(gameData().getData<QZLevelData>(kHomeTown));
  return home_;
}

std::vector<Ref<QZRoleObj>> QZTownScene::people() { return login().getDummyRoleList(); }

// --- Entering

void QZTownScene::onEnter() {
  TeachingTown::onEnter();
  observe(this, QZ_EVENT_NPC_SHOW_BOARD, &QZTownScene::npcShowsBoard);
  observe(this, QZ_EVENT_ROLE_MOVE_TO_PORTAL, &QZTownScene::leaveByPortal);
}

// A newcomer gets only the help. Otherwise a tutorial is tried first, and the call board opens
// only if none began. When a tutorial begins, or no call board opens, the user data is committed.
void QZTownScene::onEnterTransitionFinished() {
  TeachingTown::onEnterTransitionFinished();
  if (welcomeNewcomer()) return;
  if (!beginLesson() && game().getToShowCallBoardWhenEnterWorldMapOrTown() && game().showCallBoard(nullptr, this))
    return;
  ui::ask(
      *this, [this] { return game().tryCommitUserDataOnScene(this, {}); }, ui::showError);
}

/// Explains the controls to a new player, before any news are shown. Returns false if the player knows them.
bool QZTownScene::welcomeNewcomer() {
  if (player().isHelpShown(kHelp)) return false;
  player().finishShowHelp(kHelp);
  // Clearing the flag keeps the call board from following the help on the next entry.
  game().setToShowCallBoardWhenEnterWorldMapOrTown(false);
  showHelpLayer();
  return true;
}

void QZTownScene::showHelpLayer() {
  constexpr int kTag = 4;
  auto* help = QZHelpLayer::create();
  help->setDataSource(QZBagManager::sharedManager()->requireHelpDataSource(kHelp));
  addChild(help, BoardPlace::kAboveAll + 1, kTag);
}

void QZTownScene::goToWantedPlace() {
  for (const auto& wish : kWishes) {
    if (wish.destination != game().getUIAutoDestination()) continue;
    teleportPlayerToNPC(wish.npc);
    if (wish.board >= 0) switchToBoard(static_cast<BOARD_ENUM>(wish.board), {});
    // Marking the destination as reached uses the wish up. Otherwise the next entry would move the
    // hero here again.
    return game().markUIDestinationReached();
  }
  // After a level of the ghost town, the player has chosen to return home.
  if (game().getUIAutoDestination() == GameStates::DEST_GHOST_TOWN) game().markUIDestinationReached();
}

void QZTownScene::teleportPlayerToNPC(unsigned npc) {
  // The hero is put 40 below the character: one at {300, 90} puts the hero at {300, 50}.
  static_cast<QZMovableObj&>(*getRoleInTown()).setPosition(home_->getNPCPosInMapByID(npc) - Point{0, 40});
}

// --- Characters and gates

void QZTownScene::npcShowsBoard(TownNPC* npc) {
  // The character's tag is the number of its board. If that board isn't admitted or can't be
  // opened, the character talks instead, and wentTo isn't called.
  if (!openBoard(npc->getTag())) return home_->showDialogBoxByNPC(npc);
  wentTo(npc->getNPCId());
}

void QZTownScene::leaveByPortal(Object*) {
  wentTo(0);
  game().setState(GameStates::STATE_TO_WORLD_MAP);
}
