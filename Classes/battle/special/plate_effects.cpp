/*
 * Turns the number of a plate into a function that triggers the plate's effect at a given place.
 * The number selects a row of a fixed table, and the kind in that row selects one of four
 * builders. Each builder creates objects or loads samples at once and returns a closure that holds
 * them. If nothing can be made, an empty function passes through to the caller. The closures for
 * orbs, buffs and enemies refer to the battle field and must not be called after its end.
 */
#include "Classes/battle/special/plate_effects.h"

#include <algorithm>

#include "Classes/app/notices.h"
#include "Classes/battle/battle_field.h"
#include "Classes/data/data_manager.h"
#include "Classes/data/levels/map_data.h"
#include "Classes/items/item.h"
#include "Classes/levels/sections/gang_members.h"
#include "Classes/levels/spots/gang_place.h"
#include "Classes/lib/item_ids.h"
#include "Classes/pets/drops.h"
#include "Classes/world/buffs/buff_factory.h"
#include "Classes/world/field/battle_manager.h"
#include "Classes/world/loot/loot.h"

namespace {

using Samples = QZMovableObj::Samples;

struct Effect {
  enum What { ORB, BUFF, THING, FOE };
  int number;
  What what;
  // The meaning of `id` depends on the kind: loot data, a buff, an item or a gang member. `count`
  // is the number of orbs or enemies, or the amount of the item; buffs ignore it.
  int id, count;
  const char* line;  ///< text for the player
};

constexpr int kStrength = 204001, kArmour = 204002, kHealing = 204003, kMagic = 204004, kInvincible = 204005;

/// The effects by number. The first ones help the hero, those from 14 on summon enemies, and those from 17 on give
/// rewards.
constexpr Effect kEffects[] = {{1, Effect::BUFF, kStrength, 1, "力量涌上来了！"},
                               {2, Effect::BUFF, kArmour, 1, "金光护体！"},
                               {5, Effect::BUFF, kInvincible, 1, "刀枪不入！"},
                               {7, Effect::BUFF, kHealing, 1, "生命恢复！"},
                               {8, Effect::BUFF, kMagic, 1, "魔法恢复！"},
                               {10, Effect::ORB, 510003, 3, "怒气大涨！"},
                               {13, Effect::ORB, 510003, 3, "怒气大涨！"},
                               {14, Effect::FOE, 301, 2, "惊动了妖怪！"},
                               {15, Effect::FOE, 307, 2, "惊动了妖怪！"},
                               {16, Effect::FOE, 302, 2, "惊动了妖怪！"},
                               {17, Effect::THING, ID_REWARD_SPIRIT_, 3000, "找到了宝藏！"},
                               {18, Effect::THING, ID_REWARD_SPIRIT_, 300, "找到了宝物！"},
                               {23, Effect::THING, ID_REWARD_AURA_, 30, "找到了宝物！"},
                               {24, Effect::THING, ID_EXPLOITS_, 30, "找到了宝物！"},
                               {25, Effect::THING, ID_REWARD_SPIRIT_, 800, "找到了宝物！"},
                               {26, Effect::THING, 502126, 1, "找到了宝物！"},
                               {27, Effect::THING, ID_PET_FEAST_, 1, "找到了宝物！"},
                               {28, Effect::THING, ID_PET_YOUTH_PILL_, 1, "找到了宝物！"}};

// Returns the first sample of a loot, or null if there is none. The closures never read it; they
// hold it only to keep it alive as long as they exist.
Ref<QZMovableObj> sampleLoot(int id) {
  Samples samples;
  addSampleLoot(samples, static_cast<unsigned>(id));
  return samples.empty() ? nullptr : samples.front();
}

std::function<void(Point)> prepareOrbs(const Effect& effect, BattleField& field) {
  const Ref record = gameData().getData<QZLootData>(static_cast<unsigned>(effect.id));
  // Capturing `effect` by reference works because the rows of the table live as long as the
  // program.
  return [&field, &effect, record, sample = sampleLoot(effect.id)](Point place) {
    constexpr float kApart = 12;
    for (int i = 0; i < effect.count; ++i) {
      auto* orb = QZFloatLoot::create(record, field.getFightScheduler(), field.getFightActionManager());
      orb->enterFight(place + Point{kApart * static_cast<float>(i), 0});
    }
  };
}

std::function<void(Point)> prepareBuff(const Effect& effect, BattleField& field) {
  Samples samples;
  QZBuffFactory::sharedFactory()->addSample(static_cast<unsigned>(effect.id), samples);
  // The place is ignored, as the buff goes to whoever is the current hero when the effect happens.
  return [&field, &effect, samples](Point) {
    battles().applyBuffToGameObj(static_cast<unsigned>(effect.id), field.getCurRole(), nullptr);
  };
}

std::function<void(Point)> prepareThing(const Effect& effect) {
  const Ref<QZItem> item = createItemByID(effect.id);
  if (!item) return {};
  item->setAmount(static_cast<unsigned>(effect.count));
  return [item, sample = sampleLoot(effect.id)](Point place) { battles().dropLoot(item, place); };
}

std::function<void(Point)> prepareFoes(const Effect& effect, BattleField& field, unsigned level) {
  std::vector<Ref<QZGameObj>> foes;
  for (int i = 0; i < effect.count; ++i)
    if (QZGameObj* foe = GangMember::create({.id = effect.id, .count = 1, .level = static_cast<int>(level)}))
      foes.emplace_back(foe);
  // Members that couldn't be created are left out; without any, there is no effect.
  if (foes.empty()) return {};
  // All enemies of a row share one id, so preloading the skills of the first one is enough. This
  // happens now, not when the closure is called.
  return [&field, foes, samples = foes.front()->preloadSkillResource()](Point place) {
    constexpr float kBeside = 90;
    float way = kBeside;
    // The offset changes its sign after each enemy: the first stands at +90, the second at -90. A
    // third would share the place of the first.
    for (const auto& foe : foes) field.placeEnemy(foe, place + Point{std::exchange(way, -way), 0});
  };
}

std::function<void(Point)> prepare(const Effect& effect, BattleField& field, unsigned foesLevel) {
  switch (effect.what) {
    case Effect::ORB:
      return prepareOrbs(effect, field);
    case Effect::BUFF:
      return prepareBuff(effect, field);
    case Effect::THING:
      return prepareThing(effect);
    case Effect::FOE:
      return prepareFoes(effect, field, foesLevel);
  }
  return {};
}

}  // namespace

std::function<void(Point)> preparePlateEffect(int number, BattleField& field, unsigned foesLevel) {
  const auto* effect =
      std::find_if(std::begin(kEffects), std::end(kEffects), [&](const Effect& one) { return one.number == number; });
  if (effect == std::end(kEffects)) return {};
  const auto happen = prepare(*effect, field, foesLevel);
  // Checked before wrapping, or the caller would get a function that looks usable but shows the
  // text and then calls an empty one.
  if (!happen) return {};
  return [effect, happen](Point place) {
    notices().showGameTip(effect->line);
    happen(place);
  };
}
