/*
 * Runs a bonus game from its entrance doors to the tip that sums up the coins. goThrough finds the
 * game behind the chosen door and swaps both doors for one exit, advance runs the clock and the
 * falling coins, and foeHurt drops coins when the enemy is hit. Each coin reports back to this
 * object when the hero touches it, which fills won_. The timer, the exit and close() all finish
 * through end().
 */
#include "Classes/battle/special/bonus_game.h"

#include "Classes/app/notices.h"
#include "Classes/battle/battle_field.h"
#include "Classes/data/levels/level_ids.h"
#include "Classes/levels/level_manager.h"
#include "Classes/levels/sections/gang_members.h"
#include "Classes/levels/tower/endless_spot_info.h"
#include "Classes/levels/tower/floor_drops.h"
#include "Classes/lib/random.h"
#include "Classes/pets/drops.h"
#include "Classes/world/field/battle_manager.h"
#include "Classes/world/objects/damage_info.h"
#include "Classes/world/objects/level_mode.h"
#include "Classes/world/portals/portal.h"

namespace {

constexpr float kLasts = 20;

GangEnemies whoIs(int foe, int floor) { return {.id = foe, .count = 1, .level = floor, .mode = ENDLESS_LEVEL}; }
// A result of 0 means that the game has no enemy to create.
int foeOf(int type) { return type == BONUS_CHEST ? kChestId : type == BONUS_RICH ? kRichId : 0; }

const char* nameOf(int type) {
  return type == BONUS_COINS   ? "天降财宝！快接住！"
         : type == BONUS_CHEST ? "打开宝箱！每一击都有收获！"
                               : "抓住金员外！";
}

}  // namespace

void BonusGame::loadLooks(const QZLevelEndlessSpotInfo& run) {
  // The doors open only while no bonus game has been entered, so after that there is nothing to
  // preload.
  if (run.getHasEnteredBonusLevel()) return;
  for (const int type : {run.getBonusTypeForQuestionPortal(), run.getBonusTypeFroExclamationPortal()}) {
    const int kind = foeOf(type);  // 0 in the game with falling coins
    if (const Ref<QZGameObj> foe = kind ? GangMember::create(whoIs(kind, run.getCurFloorIndex())) : nullptr) {
      samples_.emplace_back(foe);
      samples_.add(foe->preloadSkillResource());
    }
  }
  for (const auto& coin : generateEnemyFloorDrops(FLOOR_CHEST, run.getCurFloorIndex(), true))
    addSampleLoot(samples_, coin->getData()->id);
}

// --- Doors

void BonusGame::openDoor(unsigned looks, Point place) {
  auto* door = QZPortal::create(place, 0, looks, field_.getFightScheduler(), field_.getFightActionManager());
  door->enterFight();
  doors_.emplace_back(door);
}

void BonusGame::openDoors(Point place) {
  constexpr Point kBeside{-70, 0};
  // The order matters: goThrough expects "!" at index 0 and "?" at index 1.
  openDoor(QZPortal::TO_BONUS_LEVEL | QZPortal::DOOR | QZPortal::EXCLAMATION, place);
  openDoor(QZPortal::TO_BONUS_LEVEL | QZPortal::DOOR | QZPortal::QUESTION, place + kBeside);
}

void BonusGame::closeDoors() {
  // The list is emptied first, while the temporary copy keeps the doors alive until they have left
  // the pool.
  for (const auto& door : std::exchange(doors_, {})) {
    door->cleanup();
    field_.removeElementFromPool(POOL_PORTALS, door, true);
  }
}

void BonusGame::goThrough(const QZPortal& door) {
  if (door.is(QZPortal::OUT_OF_BONUS_LEVEL)) return end();
  auto* run = towerRun();
  if (!run || isOn()) return;
  const int type =
      door.is(QZPortal::QUESTION) ? run->getBonusTypeForQuestionPortal() : run->getBonusTypeFroExclamationPortal();
  // With "!" at x 500 and "?" at 430, a hero who takes "?" finds the exit at 500. The position is
  // read before closeDoors removes both doors.
  const Ref<QZPortal> other = doors_[door.is(QZPortal::QUESTION) ? 0 : 1];
  const Point place = other->getPosition();  // the other door, away from the hero
  floor_ = run->getCurFloorIndex();
  // The game counts as used from the moment of entering, even if the hero leaves it at once.
  run->setHasEnteredBonusLevel(true);
  levels().setNeedToUploadSpotInfo(kEndlessTower, true);
  closeDoors();
  begin(static_cast<BONUS_GAME_TYPE>(type), place);
}

// --- The games

void BonusGame::begin(BONUS_GAME_TYPE type, Point place) {
  constexpr Point kAside{-150, 0};
  // With untilNext_ at 0, the first coin needs no wait.
  on_ = true, type_ = type, left_ = kLasts, untilNext_ = 0;
  won_.clear();
  openDoor(QZPortal::OUT_OF_BONUS_LEVEL | QZPortal::DOOR, place);
  // This object's address serves as the key; end() passes the same one to take the invincibility
  // back.
  field_.getCurRole()->setInvincibleEnabled(true, reinterpret_cast<intptr_t>(this));
  notices().showGameTip(nameOf(type));
  if (const int foe = foeOf(type)) bring(foe, place + kAside);
}

void BonusGame::bring(int foe, Point place) {
  const GangEnemies who = whoIs(foe, floor_);
  foe_ = GangMember::create(who);
  // Without an enemy the game still runs, with just the clock and the exit.
  if (!foe_) return;
  setLevelInMode(*foe_, static_cast<unsigned>(who.level), who.mode);
  foe_->setHoldsUpLevel(false);
  // Limits the enemy to the part of the map that the camera shows at this moment.
  foe_->setLimitationRegion(field_.getCurGameLayer()->cameraRegionToMapSpace());
  levels().recordBornedGameObjectInfo(foe_, {});
  field_.placeEnemy(foe_, place);
  if (type_ == BONUS_CHEST) foe_->setDamageMultiplicator(0);  // the chest can't be destroyed
  observe(this, QZ_EVENT_GAME_OBJ_HAS_TAKEN_DAMAGE, &BonusGame::foeHurt);
}

void BonusGame::advance(float seconds) {
  constexpr float kLastLook = 2;  // seconds to pick up what the enemy has dropped
  if (!isOn()) return;
  left_ -= seconds;
  untilNext_ -= seconds;
  if (type_ == BONUS_COINS) rain();
  // Death cuts the clock to two seconds: 12 left become 2, but 1.5 stay 1.5. Clearing foe_ makes
  // this happen once, and leaves end() no enemy to remove.
  if (foe_ && foe_->isDead()) foe_ = nullptr, left_ = std::min(left_, kLastLook);
  if (left_ <= 0) end();
}

void BonusGame::rain() {
  constexpr float kApart = .22f, kSlow = .12f, kLies = 2.4f;
  // A coin falls every .22 seconds at the earliest, so about 90 in a full game.
  if (untilNext_ > 0) return;
  untilNext_ = kApart;
  const Rect sky = field_.getCurGameLayer()->cameraRegionToMapSpace();
  const float x = qzBetween(sky.minX(), sky.maxX() - QZGameLayer::kRoomForButtons);
  if (auto* coin = static_cast<QZDropLoot*>(dropCoin({x, sky.maxY()}))) {
    coin->setAcceleration(kSlow);
    coin->setLifecycle(kLies);
  }
}

void BonusGame::foeHurt(QZDamageInfo* blow) {
  constexpr float kOften = .15f, kSeldom = .6f, kScattered = 40;
  // The event also arrives for other targets. Hits during the wait drop nothing, so fast blows at
  // the chest bring one coin per .15 seconds at most.
  if (blow->target != foe_ || untilNext_ > 0) return;
  untilNext_ = type_ == BONUS_CHEST ? kOften : kSeldom;
  const float way = qzBetween(-kScattered, kScattered);
  dropCoin(foe_->getObjCenter() + Point{way, 0});
}

/// Drops a coin of one of the currencies.
QZLoot* BonusGame::dropCoin(Point place) {
  const auto coins = generateEnemyFloorDrops(FLOOR_CHEST, floor_, true);
  // Null if the floor has no drops; rain() checks for that.
  auto* coin = coins.empty() ? nullptr : battles().dropLoot(anyOf(coins), place);
  if (coin) coin->setLootDelegate(this);
  return coin;
}

void BonusGame::lootCollisionWithRole(QZLoot* coin) {
  // Coins are summed by their shown name: 5 and then 3 of the same name give 8.
  won_[coin->getItem()->getName()] += coin->getItem()->getAmount();
}

void BonusGame::end() {
  // Only the first call after begin() does anything, so the exit and the timer can't both finish
  // the same game.
  if (!std::exchange(on_, false)) return;
  closeDoors();
  events().forget(this);
  if (QZRoleObj* hero = field_.getCurRole()) hero->setInvincibleEnabled(false, reinterpret_cast<intptr_t>(this));
  if (const Ref<QZGameObj> gone = std::exchange(foe_, nullptr)) {
    gone->cleanup();
    field_.removeElementFromPool(POOL_ENEMIES, gone, true);
  }
  std::string all;
  for (const auto& [name, amount] : won_) all += " " + name + std::to_string(amount);
  if (!all.empty()) notices().showGameTip("共得到" + all);
}

void BonusGame::close() {
  end();
  // end() returns early when no game is on, so entrance doors that the hero ignored are removed
  // here.
  closeDoors();
}
