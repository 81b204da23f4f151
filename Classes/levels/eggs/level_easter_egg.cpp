/*
 * Turns an egg's server data into a chain of triggers and runs it during a fight. prepare() builds
 * the organs and guards into waiting_, and startTriggers() puts the first entry on the map. Each
 * organ reports back to organTriggered(), which removes the front entry once its condition is met
 * and either places the next one or hands out the rewards. Only the front of waiting_ is active.
 * prepare() must come before startTriggers(), which does nothing while the queue is empty.
 */
#include "Classes/levels/eggs/level_easter_egg.h"

#include <cmath>

#include "Classes/data/data_manager.h"
#include "Classes/data/fighters/bullet_data.h"
#include "Classes/data/levels/level_data.h"
#include "Classes/items/bag/bag.h"
#include "Classes/levels/eggs/easter_egg_helper.h"
#include "Classes/levels/sections/gang_members.h"
#include "Classes/levels/spots/gang_place.h"
#include "Classes/lib/random.h"
#include "Classes/ui/texts/rich_text_format_label.h"
#include "Classes/world/field/battle_manager.h"
#include "Classes/world/field/game_scene_protocol.h"
#include "Classes/world/loot/loot.h"
#include "Classes/world/map/game_layer.h"
#include "Classes/world/mechanisms/mohist_organ.h"
#include "Classes/world/objects/game_obj.h"
#include "engine/motion/actions.h"

namespace {

using Egg = QZLevelEasterEgg;

/// For each kind of trigger: whether it has a guard, and a function that returns the object where it was triggered, or
/// null if it wasn't.
constexpr struct TriggerKind {
  bool hasGuard;
  QZMovableObj* (*done)(const Egg::Trigger& trigger, QZMohistOrgan& organ, QZGameObj* guard);
  // If true, the next trigger appears where this one was met; otherwise it gets a random place.
  bool nextComesThere;
} kTriggers[] = {
    // The hero steps on the mechanism
    {false, [](const Egg::Trigger&, QZMohistOrgan& organ, QZGameObj*) -> QZMovableObj* { return &organ; }, false},
    // The guard is defeated
    {true,
     [](const Egg::Trigger&, QZMohistOrgan& organ, QZGameObj* guard) -> QZMovableObj* {
       // Pointers are compared, so the death of another enemy of the same kind doesn't count.
       if (!guard || organ.getLastDeadGameObj() != guard) return nullptr;
       // A guard that isn't fightable gives no place of its own, so the organ stands in for it.
       return QZGameObj::isFightable(guard) ? guard : static_cast<QZMovableObj*>(&organ);
     },
     false},
    // Any enemy is defeated, with a certain probability
    {false,
     [](const Egg::Trigger& trigger, QZMohistOrgan& organ, QZGameObj*) -> QZMovableObj* {
       QZGameObj* dead = organ.getLastDeadGameObj();
       // The chance is drawn anew each time the organ fires for a dead foe, so a failed draw
       // doesn't end the trigger.
       return dead && dead->getGroupIndex() == QZGameObj::FOE_GROUP && qzChance() < trigger.probability ? dead
                                                                                                        : nullptr;
     },
     true},
};

// The type is the row's index in kTriggers, so 0 to 2 are valid. A negative type becomes a huge
// size_t and yields null, just as 3 does.
const TriggerKind* kindOf(const Egg::Trigger& trigger) {
  const auto type = static_cast<size_t>(trigger.triggerType);
  return type < std::size(kTriggers) ? &kTriggers[type] : nullptr;
}

/// Creates a guard with the role level that the game level requires.
QZGameObj* createGuard(int id) {
  const auto* fight = QZGameSceneProtocol::running();
  const auto* level = gameData().getData<QZSubLevelData>(fight->getLevelId());
  const int strength = level ? static_cast<int>(level->required_role_level) : 1;
  // The guard's level is at least 1: unknown level data gives 1, and so does a required role level
  // of 0.
  QZGameObj* guard = GangMember::create({.id = id, .count = 1, .level = std::max(1, strength)});
  if (guard) guard->setHoldsUpLevel(false);
  return guard;
}

/// Returns a random free place on the ground.
Point findPlace(const Egg::Trigger& trigger) {
  constexpr int kTries = 20;
  constexpr float kStep = 8;
  const auto* fight = QZGameSceneProtocol::running();
  const auto* hero = fight->getCurRole();
  if (!hero) return {};
  Rect region = hero->getLimitationRegion();
  // there is no region before the first section
  if (region.size == Size{}) region = fight->getCurGameLayer()->getLevelTotalRegion();
  // The range holds fractions of the region. With a region from 100 to 500, a range of 0.25 to
  // 0.75 and a draw of 0.5, the inner lerp gives 0.5 and the outer one 300.
  const auto draw = [](float low, float high, const std::pair<float, float>& range) {
    return std::lerp(low, high, std::lerp(range.first, range.second, qzChance()));
  };
  // Each try draws a point and raises it in steps of 8 while it is solid: from y = 100, with 116
  // the first free height, it takes two steps. Points that reach the region's upper edge are
  // dropped. After 20 of them, the hero's own position is used.
  for (int left = kTries; left > 0; --left) {
    Point place{draw(region.minX(), region.maxX(), trigger.xPosRange),
                draw(region.minY(), region.maxY(), trigger.yPosRange)};
    while (battles().isPositionSolid(place, false, true) && place.y < region.maxY()) place.y += kStep;
    if (place.y >= region.maxY()) continue;  // solid up to the top of the region
    // The free point is the starting value; the search towards the region's lower edge can then
    // replace it with a point on the ground.
    Point ground = place;
    battles().searchReachablePosWithSolidTest(place, {place.x, region.minY()}, ground, true);
    return ground;
  }
  return hero->getPosition();
}

/// Shows a text for some seconds, while the fight continues.
void show(const std::string& text) {
  constexpr float kHigh = 20, kReads = 3;
  constexpr Size kStrip{300, 54};
  auto* fight = QZGameSceneProtocol::running();
  Node* stage = fight ? fight->getScene() : nullptr;
  if (!stage) return;
  Node* strip = ui::patch("tip_common_bg.png", kStrip);
  // Lets the label fade out together with the strip that contains it.
  strip->setCascadeOpacityEnabled(true);
  ui::lay(*strip, {{QZRichTextFormatLabel::create(text, ui::kFont, 18, kWhite), ui::at(ui::kCentre).by(ui::kCentre)}});
  ui::lay(*stage, {{strip, ui::at(ui::kCentre, 0, kHigh)}});
  strip->runAction(act::sequence({act::wait(kReads), act::fadeOut(.5f), act::removeSelf()}));
}

}  // namespace

// --- Reading the server's data

const Fields<Egg::Reward>& Egg::Reward::fields() {
  // "rewarditem" is listed without a member because finish() builds the item from it.
  static const Fields<Reward> rows{{"rewardid", &Reward::rewardId}, {"rewarditem"}};
  return rows;
}

// Runs after the plain fields are read, as it needs rewardId. An item described in the row comes
// first; if there is none or it can't be created, the item is made from the id alone. Buffs keep a
// null rewardItem.
void Egg::Reward::finish(const Json::Value& row, Problems&) {
  if (getRewardType() == BUFF_DATA) return;
  rewardItem = row["rewarditem"].isObject() ? createItemByJson(row["rewarditem"]) : nullptr;
  if (!rewardItem) rewardItem = createItemByID(rewardId);
}

int Egg::Reward::getRewardType() const { return gameData().queryTypeById(static_cast<unsigned>(rewardId)); }

// An item with amount 3 gives its name followed by "*3". The text is empty if neither buff data
// nor an item was found.
std::string Egg::Reward::getRewardDesc() const {
  const auto* buff = getRewardType() == BUFF_DATA ? gameData().getBuffDataByID(rewardId) : nullptr;
  if (buff) return buff->introduction;
  return rewardItem ? rewardItem->getName() + "*" + std::to_string(rewardItem->getAmount()) : "";
}

const Fields<Egg::Trigger>& Egg::Trigger::fields() {
  static const Fields<Trigger> rows{{"triggertype", &Trigger::triggerType}, {"organid", &Trigger::mohistOrganId},
                                    {"enemyid", &Trigger::enemyId},         {"probability", &Trigger::probability},
                                    {"xrange", &Trigger::xPosRange},        {"yrange", &Trigger::yPosRange}};
  return rows;
}

const Fields<Egg>& Egg::fields() {
  static const Fields<Egg> rows{
      {"eggid", &Egg::eggId}, {"eggpos", &Egg::eggPos}, {"rewards", &Egg::rewards}, {"triggers", &Egg::triggers}};
  return rows;
}

// --- During the fight

void Egg::prepare() {
  // Drops what an earlier call left, so preparing twice doesn't queue the triggers twice.
  clearTriggers();
  const auto* fight = QZGameSceneProtocol::running();
  if (!fight) return;
  const auto& data = gameData();
  Scheduler* scheduler = fight->getFightScheduler();
  ActionManager* actions = fight->getFightActionManager();
  for (const Trigger& trigger : triggers) {
    Waiting next{trigger, nullptr, nullptr};
    if (const TriggerKind* kind = kindOf(trigger)) {
      next.organ = QZMohistOrgan::createMohistOrgan(
          data.getData<QZMohistOrganData>(static_cast<unsigned>(trigger.mohistOrganId)), scheduler, actions);
      if (kind->hasGuard) next.guard = createGuard(trigger.enemyId);
    }
    if (next.organ) {
      next.organ->getSprite(true);
      // The egg owns the organ through waiting_, so the callback holds it weakly; a strong
      // reference would make a cycle. It does nothing once the egg is gone.
      next.organ->setTrigger([self = Weak<Egg>(this)](QZMohistOrgan& organ) {
        if (self) self->organTriggered(organ);
      });
    }
    // The samples stay referenced until clearTriggers().
    if (next.guard) samples_.add(next.guard->preloadSkillResource());
    waiting_.push_back(std::move(next));
  }
  for (const Reward& reward : rewards) addSampleLoot(samples_, static_cast<unsigned>(reward.rewardId));
}

void Egg::startTriggers() { placeNext({}); }

void Egg::clearTriggers() {
  // The queue is emptied before the cleanup, so an organ that fires meanwhile finds no current
  // trigger in organTriggered().
  for (const Waiting& one : std::exchange(waiting_, {})) {
    if (one.organ) one.organ->cleanup();
    if (one.guard) one.guard->cleanup();
  }
  samples_.clear();
}

// Puts the front entry on the map without removing it. Guard and organ share one place, which is
// drawn at random if none is given.
void Egg::placeNext(std::optional<Point> place) {
  if (waiting_.empty()) return;
  const Waiting& next = waiting_.front();
  if (!place) place = findPlace(next.trigger);
  if (next.guard) {
    next.guard->setPosition(*place);
    QZGameSceneProtocol::running()->newEnemyEmitted(next.guard, false);
  }
  if (next.organ) next.organ->enterFight(*place);
}

/// Handles a trigger. Some triggers fire again and again: only the current one counts.
void Egg::organTriggered(QZMohistOrgan& organ) {
  if (waiting_.empty() || waiting_.front().organ != &organ) return;
  // This copy holds references, so organ and guard outlive the pop_front() below.
  const Waiting now = waiting_.front();
  const TriggerKind& kind = *kindOf(now.trigger);
  const Ref<QZMovableObj> where = kind.done(now.trigger, organ, now.guard);
  // The condition isn't met yet: the entry stays in front, and the organ may fire again.
  if (!where) return;
  // Removed before placeNext(), which places whatever is in front.
  waiting_.pop_front();
  if (waiting_.empty())
    markEasterEggBroken(*where);
  else
    placeNext(kind.nextComesThere ? std::optional(where->getPosition()) : std::nullopt);
  // Comes last, since `where` may be this very organ and its position is still needed above.
  organ.destroy();
}

// The rewards are handed out first because this also collects their names for the message.
void Egg::markEasterEggBroken(QZMovableObj& at) {
  std::string got;
  const bool hadAny = dropRewards(at, got, "<br>");
  easterEggs().markCurLevelEggBroken(eggId);
  show(hadAny ? "恭喜上仙获得了：<br><style=\"color:\"235,0,23\"\">" + got + "</style>" : "哎呀～彩蛋跑啦T_T");
}

/// Applies the buffs, and drops the items. Those that fit into the bag fly to the hero.
bool Egg::dropRewards(QZMovableObj& at, std::string& text, std::string_view separator) {
  constexpr float kRaised = 20, kForEver = 0;
  auto* hero = QZGameSceneProtocol::running()->getCurRole();
  const auto* fighter = dynamic_cast<const QZGameObj*>(&at);
  Point place = at.getPosition() + Point{0, kRaised};
  if (fighter) place = reachable(*fighter, place);
  for (const Reward& reward : rewards) {
    // Comparing addresses finds the first reward, so the separator stands only between entries.
    if (&reward != &rewards.front()) text += separator;
    text += reward.getRewardDesc();
    if (reward.getRewardType() == BUFF_DATA) {
      battles().applyBuffToGameObj(static_cast<unsigned>(reward.rewardId), hero, nullptr);
    } else if (QZDropLoot* loot = reward.rewardItem ? battles().dropLoot(reward.rewardItem, place) : nullptr) {
      loot->setLifecycle(kForEver);
      if (bag().isItemAddable(reward.rewardItem)) loot->flyToHero();
    }
  }
  // Tells whether the egg lists rewards, not whether each of them could be dropped.
  return !rewards.empty();
}
