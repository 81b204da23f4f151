/*
 * Lets an orb rise for half a second, then sends it to the hero. On contact, its amount goes to
 * HP, MP, energy or the bag's spirit, depending on the kind.
 */
#include "Classes/items/bag/bag.h"
#include "Classes/world/loot/loot.h"
#include "Classes/world/objects/game_obj.h"
#include "engine/motion/actions.h"

namespace {
constexpr float kRising = .5f;
}

bool QZFloatLoot::init(const QZObjData* data, Scheduler* scheduler, ActionManager* actionManager) {
  if (!QZLoot::init(data, scheduler, actionManager)) return false;
  // The fraction is cut off: 12.7 becomes 12. The field serves every kind, not only spirit.
  setSpirit(static_cast<int>(lootData().value));
  setBodyRect({0, -12, 1, 1});
  return true;
}

void QZFloatLoot::objectDidEnterMap() {
  QZLoot::objectDidEnterMap();
  getSprite()->runAction(act::moveBy(kRising, {0, 30})->ease(ease::sineOut()));
  scheduleObjSelectorOnce(&QZFloatLoot::risingActionEndsSchedule, kRising);
}

void QZFloatLoot::risingActionEndsSchedule(float) {
  constexpr Color kShade{200, 200, 200};
  QZMovableSpr& sprite = *getSprite();
  sprite.stopAllActions();
  // Only the sprite has risen so far. The object must catch up, or the flight would begin at the
  // old place below.
  setPosition(sprite.getPosition());
  sprite.runAction(act::forever(act::sequence({act::tintTo(.5f, kShade), act::tintTo(.5f, kWhite)})));
  flyToHero();
}

// Never refuses, so an orb is used up even if the hero doesn't need it.
bool QZFloatLoot::transferLootToRole(QZGameObj& hero) {
  const auto amount = static_cast<float>(getSpirit());
  switch (kind()) {
    case HEALTH:
      hero.increaseHP(amount, false);
      break;
    case MANA:
      hero.increaseMP(amount);
      break;
    case SPIRIT:
      bag().addSpirit(getSpirit());
      break;
    case HYPER_ENERGY:
      hero.increaseHyperEnergy(amount);
      break;
  }
  return true;
}

Action* QZFloatLoot::leavingAction(bool taken) const { return taken ? nullptr : act::fadeOut(.5f); }
