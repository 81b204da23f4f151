/*
 * Loads a town in steps, then drives it while it is shown. Heroes' pictures are created during
 * loading, then come the ground with the player's hero and pet, the passers-by, the menus and the
 * kept boards. Everything that moves in the town uses the scene's own scheduler, which advances
 * only in updateTown. On entry the player is led back to a duel board or on to the place they
 * wanted.
 */
#include "Classes/town/walkable_scene.h"

#include <algorithm>

#include "Classes/account/player.h"
#include "Classes/account/role_manager.h"
#include "Classes/app/global_manager.h"
#include "Classes/app/requests/transactions.h"
#include "Classes/app/sound_manager.h"
#include "Classes/boards/chat/tiny_chat_board.h"
#include "Classes/features/guild/guild_sign.h"
#include "Classes/features/stores/lottery_manager.h"
#include "Classes/heroes/body/role_factory.h"
#include "Classes/heroes/body/role_obj.h"
#include "Classes/heroes/body/role_spr.h"
#include "Classes/items/bag/bag_events.h"
#include "Classes/lib/failure.h"
#include "Classes/lib/shell/app.h"
#include "Classes/pets/body/pet_factory.h"
#include "Classes/pets/body/pet_object.h"
#include "Classes/pets/pet_manager.h"
#include "Classes/ui/boards/board_kinds.h"
#include "Classes/ui/marks/warn_mask_manager.h"
#include "Classes/ui/menus/social_button_layer.h"

WalkableScene::WalkableScene() : scheduler_(make<Scheduler>()), actionManager_(make<ActionManager>()) {
  // Running first, actions have moved their nodes before anything else on this scheduler updates
  // in the same frame.
  scheduler_->schedule(actionManager_.get(), &ActionManager::update, {.priority = Scheduler::kFirst});
}

// --- Loading

static bool hasRoomForPeople() {
  constexpr float kUnknown = 0, kEnough = 80;  // free memory in MB
  const float memory = qzGetCurrentUseableRAM();
  // An unknown amount counts as enough. With 81 MB other heroes come, with 80 they don't.
  return memory == kUnknown || memory > kEnough;
}

// Each step has the progress in percent, the resources to load and the work to do. The order
// matters: the ground step creates passersBy_, which the next step uses to invite the heroes and
// empty people_. The seven dressing steps cover at most 14 heroes.
std::vector<StepwiseScene::Step> WalkableScene::loadingSteps() {
  if (hasRoomForPeople()) people_ = people();
  const auto dress = [this] { dressPeople(); };
  std::vector<Step> steps{{6, {"levels/map_objects"}, dress},
                          {12, {"interface/window_com"}, dress},
                          {20, {"interface/scenes/scene_town"}, dress},
                          {21, {"interface/role_avatar"}, dress},
                          {36, {"interface/components"}, dress},
                          {39, {"interface/ui_texts"}, dress},
                          {42, {"interface/layers/layer_guide"}, dress},
                          {75, {}, [this] { return loadGround(); }},
                          {76, {}, [this] { passersBy_->invite(std::exchange(people_, {})); }},
                          {77, {}, [this] { loadMenus(); }}};
  // Kept boards continue the count by one each: three of them give 78, 79 and 80, and the last
  // step jumps to 100.
  float progress = 77;
  for (const Board::Row* board : Board::all())
    if (board->kept) steps.push_back({progress += 1, {}, [this, board] { boards_.keep(board->kind); }});
  steps.push_back({100});
  return steps;
}

/// Creates the pictures of two heroes per step. Otherwise they would be created while the town is shown.
void WalkableScene::dressPeople() {
  // dressed_ carries on from step to step: five heroes are dressed as 0 and 1, 2 and 3, then 4,
  // and later steps do nothing.
  for (const size_t end = std::min(dressed_ + 2, people_.size()); dressed_ < end; ++dressed_) {
    QZRoleObj& one = *people_[dressed_];
    one.getSprite(true);
    // A hero's mind may be missing, and it may have no pet.
    if (QZGameObj* pet = one.getMind() ? one.getMind()->getPet() : nullptr) pet->getSprite(true);
  }
}

bool WalkableScene::loadGround() {
  town_ = createGround();
  role_ = createRole(player().getHero(), scheduler_, actionManager_);
  // Checked before either is used. On failure nothing has been added to the scene, and the player
  // is sent to the world map.
  if (!town_ || !role_) {
    reportFailure(AfterFailure::worldMap, "村庄加载失败,将返回大地图");
    return false;
  }
  town_->setCameraDelegate(this);
  town_->setTouchEnabled(true);
  addChild(town_, TOWN);
  // The hero enters the town before the passers-by are set up, so town_ already knows the player's
  // hero when others look for it.
  bringHero();
  passersBy_ = new PassersBy(*town_, scheduler_, actionManager_, placesToVisit());
  return true;
}

void WalkableScene::bringHero() {
  // Makes arrivals reach objReachDestination.
  role_->setDelegate(this);
  role_->addSpriteToTown(town_, {24, 60});
  role_->awake();
  role_->setGravityEffectEnabled(false);
  role_->setIsOnTerra(true);
  role_->setOrientation(1);
  role_->setStateInTown(QZRoleObj::IDLE);
  // Used once right away and again whenever the role is renamed.
  const auto showName = [this](Object*) { role_->getRoleSprite()->setRoleName(player().getCurrentRoleName()); };
  showName(nullptr);
  observe(this, QZ_EVENT_ROLE_RENAME, showName);
  role_->getRoleSprite()->setRoleNameVisible(true);
  showGuildOver(*role_->getRoleSprite());
  town_->setRoleInTown(role_);
  pets().refreshPetsProperties();
  refreshPet();
}

/// Puts the pet that fights beside the hero into the town.
void WalkableScene::refreshPet() {
  constexpr Point kBeforeHero{30, 3};  // in front of the hero, since new players start at the edge of the map
  Pet* pet = pets().getOnFightPet();
  // Nothing changes if the body shown belongs to the fighting pet, or if there is neither. This
  // also runs after each closed board, so the same pet keeps its place and isn't created again.
  if (pet_ ? pet_->isBodyOf(pet) : !pet) return;
  // The old body leaves before a new one comes, and pet_ is null in between.
  if (const auto last = std::exchange(pet_, nullptr)) last->cleanup();
  pet_ = QZPetFactory::sharedFactory()->createPet(pet, scheduler_, actionManager_);
  if (!pet_) return;
  // The offset follows the hero's direction, so the pet appears ahead whichever way the hero
  // faces.
  pet_->addSpriteToTown(town_, role_->getPosition() + Point{role_->forward(kBeforeHero.x), kBeforeHero.y});
  pet_->awake();
  pet_->setMaster(role_);
}

// --- Entering and leaving

void WalkableScene::onEnter() {
  StepwiseScene::onEnter();
  sounds().switchBgm("MainBgm", true);
  schedule(&WalkableScene::updateTown);
  pendingTransactions().fetch();
  if (player().isLotteryEventOpen() && lotteries().hasNews()) showWarn(BOARD_LOTTERY);
  // This alert takes precedence: neither the duel board nor the wanted place is handled then.
  if (QZRoleManager::sharedManager()->raiseAlertToUnlockExpiredRoleIfNeccessary()) return;
  // Opens the board again from which the player started a duel.
  const int* board = unbox<int>(game().getUIAutoDestUserData());
  // The destination is marked as reached only if the board really opens. Otherwise goToWantedPlace
  // still gets its turn.
  if (game().getUIAutoDestination() == GameStates::DEST_DUELS && board &&
      switchToBoard(static_cast<BOARD_ENUM>(*board), {}))
    return game().markUIDestinationReached();
  goToWantedPlace();
}

void WalkableScene::onExit() {
  events().forget(this);
  StepwiseScene::onExit();
}

/// Removes everything from the town. Also called for a town that was never shown.
void WalkableScene::cleanup() {
  // The members may be null if loading never got that far. Cancelling comes after the bodies are
  // cleaned up, so that it also catches what they schedule on their way out.
  boards_.clear();
  if (passersBy_) passersBy_->sendAway();
  if (pet_) pet_->cleanup();
  if (role_) role_->cleanup();
  scheduler_->cancelAll();
  StepwiseScene::cleanup();
}

void WalkableScene::updateTown(float seconds) {
  // Closed boards are noticed here by polling, before the town moves on.
  if (boards_.hasClosed()) boardClosed();
  moveBar();
  scheduler_->advance(seconds);
  constexpr int kBeforeAll = 3;  // in front of other heroes and speech bubbles, so that the player finds the own hero
  if (Node* hero = role_->getSprite(); hero && hero->getZOrder() != kBeforeAll) hero->setZOrder(kBeforeAll);
  if (town_->getIsCameraPanning()) {
    role_->stopPacing();
    // While the camera pans the hero can't be steered; cameraMovingFinished gives control back.
    role_->setIsOutOfControl(true);
  }
}

void WalkableScene::cameraMovingFinished(Point) { role_->setIsOutOfControl(false); }

// --- The hero

void WalkableScene::objReachDestination(QZGameObj* who) {
  // Only the player's own hero concerns the town's reaction to an arrival.
  if (who != role_) return;
  role_->setStateInTown(QZRoleObj::IDLE);
  town_->handleRoleReachDestination();
}

void WalkableScene::refreshRoleEquipAndPet() {
  role_->refreshLooks();
  refreshPet();
}
