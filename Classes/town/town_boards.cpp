/*
 * Opens boards over the town and restores the town when they close. Menu touches and touched
 * characters both pass `isModuleOpen` and then `switchToBoard`, which halts the hero and hides the
 * marks. `boardClosed` enables input again, refreshes the hero and the missions, and sends the
 * player's data before a pending return to the login is carried out. What reacts to touches
 * follows from two things: whether `boards_` has a board, and `menuIsOpen_`.
 */
#include "Classes/account/player.h"
#include "Classes/app/global_manager.h"
#include "Classes/boards/help/help_layer.h"
#include "Classes/boards/options/option_layer.h"
#include "Classes/heroes/body/role_obj.h"
#include "Classes/heroes/hero.h"
#include "Classes/items/bag/bag_manager.h"
#include "Classes/items/item.h"
#include "Classes/net/error.h"
#include "Classes/town/town_missions.h"
#include "Classes/town/town_scene.h"
#include "Classes/ui/layout/ask.h"

// What opens over the town: by its menu, by its people, or because another room wants it.

namespace {

/// False when it can't be opened yet; the player may hear why.
bool isGuildOpen() {
  std::string reason;
  if (player().isGuildModuleOpened(&reason)) return true;
  if (!reason.empty()) game().showGameTip(reason);
  return false;
}

constexpr struct {
  BOARD_ENUM board;
  bool (*isOpen)();
} kModules[] = {{BOARD_ALCHEMY, [] { return player().isAlchemyModuleOpen(); }},
                {BOARD_MAGIC_WEAPONS, [] { return player().isMagicWeaponModuleOpen(); }},
                {BOARD_PETS, [] { return player().isPetModuleOpen(); }},
                {BOARD_GUILD, isGuildOpen},
                {BOARD_GUILD_ENTRANCE, isGuildOpen}};

// A board that isn't listed in `kModules` counts as open.
bool isModuleOpen(int board) {
  for (const auto& module : kModules)
    if (module.board == board) return module.isOpen();
  return true;
}

}  // namespace

/// The first row flies out to the left, the second one down.
std::span<const QZTownScene::MenuButton> QZTownScene::menuButtons() {
  // An empty entry ends a row. The guild's condition passes null for the reason, so building the
  // menu shows no tip, unlike `isGuildOpen`.
  static constexpr MenuButton kButtons[] = {
      {"btn_pop_mission.png", BOARD_MISSIONS},
      {"btn_pop_friends.png", BOARD_FRIENDS},
      {"btn_pop_guild.png", BOARD_GUILD, [] { return player().isGuildModuleOpened(nullptr); }},
      {"btn_pop_artifact.png", BOARD_ARTIFACT, [] { return player().isArtifactOpen(); }},
      {"btn_pop_option.png", BOARD_OPTIONS},
      {},
      {"btn_pop_pet.png", BOARD_PETS, [] { return player().isPetModuleOpen(); }},
      {"btn_pop_magic_weapon.png", BOARD_MAGIC_WEAPONS, [] { return player().isMagicWeaponModuleOpen(); }},
      {"btn_pop_skill.png", BOARD_SKILLS},
      {"btn_pop_bag.png", BOARD_BAG},
      {"btn_pop_role_info.png", BOARD_ROLE},
      {}};
  return kButtons;
}

// --- Opening

bool QZTownScene::switchToBoard(BOARD_ENUM kind, const Callback<Node*>& opened) {
  // If the board doesn't open, nothing else changes: the hero walks on and the marks stay.
  if (!boards_.open(*this, kind, opened)) return false;
  role_->setVelocity(Point{}, false);
  role_->setStateInTown(QZRoleObj::IDLE);
  town_->hideMarks();
  refreshEnabled();
  return true;
}

void QZTownScene::functionButtonTouched(QZPopMenuLayer*, int board) {
  // The module is checked first, so a closed one never reaches `switchToBoard`.
  if (!isModuleOpen(board) || !switchToBoard(static_cast<BOARD_ENUM>(board), {})) return;
  if (board == BOARD_MISSIONS || board == BOARD_FRIENDS) popMenu_->shrink();
}

void QZTownScene::onComponentTouchedByTag(Layer* board, int tag) {
  auto* options = dynamic_cast<QZOptionLayer*>(board);
  if (!options || tag != QZOptionLayer::TAG_CALL_BOARD) return;
  options->close();
  game().showCallBoard(nullptr, this);
}

void QZTownScene::npcShowsBoard(Object* touched) {
  auto* npc = dynamic_cast<TownNPC*>(touched);
  if (!npc) return;
  // A character's tag holds the number of the board it opens.
  const int board = npc->getTag();
  // Without a board the character talks instead, and the visit isn't counted as finished.
  if (!isModuleOpen(board) || !switchToBoard(static_cast<BOARD_ENUM>(board), {})) return town_->showDialogBoxByNPC(npc);
  finishVisit(npc->getNPCId());
}

void QZTownScene::showHelpLayer() {
  constexpr int kTag = 4;
  auto* help = QZHelpLayer::create();
  help->setDataSource(QZBagManager::sharedManager()->requireHelpDataSource(kHelp));
  addChild(help, BoardPlace::kAboveAll + 1, kTag);
}

// --- Closing

/// Under a board nothing reacts, and beside the open menu only the menu does.
void QZTownScene::refreshEnabled() {
  const bool free = !boards_.getBoard();
  // There is no menu if `loadPopMenu` found no button to show.
  if (popMenu_) popMenu_->setEnabled(free);
  // The ground needs both conditions. With the menu open and no board, the menu reacts but the
  // ground doesn't; closing a board over an open menu therefore leaves the ground disabled.
  town_->setTouchEnabled(free && !menuIsOpen_);
}

void QZTownScene::boardClosed() {
  refreshEnabled();
  refreshRoleEquipAndPet();
  town_->updateMissionMark();
  if (TownMissions* missions = townMissions()) missions->checkAllMissionCondition();
  // What the player has changed there is saved.
  ui::ask(
      *this, [] { return savedGame().sendUserDataToServer({}); },
      [this](const QZError* error) {
        // The flag is cleared whatever the result, so after a failed save the player stays here
        // and a later board doesn't lead to the login unexpectedly.
        const bool leaves = std::exchange(returnsToLogin_, false);
        if (error) game().showErrorAlert(const_cast<QZError*>(error), true, QZGlobalManager::ALERT_OK_CANCEL);
        if (error || !leaves) return;
        // Flushed before the state changes, as the switch to the login leaves this scene.
        savedGame().flush();
        game().setState(GameStates::STATE_LOGIN);
      },
      ui::IfNothingSent::callNow);
}

void QZTownScene::menuStartPoping(QZPopMenuLayer*) {
  // Set before `refreshEnabled`, which reads it.
  menuIsOpen_ = true;
  refreshEnabled();
}

void QZTownScene::menuShrinked(QZPopMenuLayer*) {
  menuIsOpen_ = false;
  refreshEnabled();
}
