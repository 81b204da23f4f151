/*
 * Creates an enemy, places it in the fight as the hero's ally and lets it charge; the end of the
 * charge ends the hyper skill, and cleanup dismisses the beast.
 */
#include "Classes/enemies/charger.h"
#include "Classes/enemies/enemy_factory.h"
#include "Classes/enemies/enemy_obj.h"
#include "Classes/heroes/body/hyper_skill.h"
#include "Classes/heroes/body/role_obj.h"
#include "Classes/world/fighters/ally.h"

namespace {

/// Summons a beast with twice the hero's strength. It charges to and fro for some seconds, and disappears.
class Beast final : public HyperSkill {
 public:
  explicit Beast(unsigned enemy) : enemy_(enemy) {}
  void cleanup() override {
    // The member is emptied first, so a second cleanup finds nothing to dismiss.
    if (const auto beast = std::exchange(beast_, nullptr)) dismissAlly(*beast);
    HyperSkill::cleanup();
  }

 private:
  void begin() override {
    beast_ = QZEnemyFactory::sharedFactory()->createEnemy(enemy_);
    auto* charger = dynamic_cast<Charger*>(beast_.get());
    if (!charger || !placeAlly(*beast_, *wearer())) return end();
    // The bonus fills the gap to the target: with 100 for the hero and 30 for the beast, it is
    // 170.
    beast_->getBuffPropPlus().strPlus = 2 * wearer()->getAttackValue() - beast_->getSumStr();
    charger->charge({this, &Beast::end});
  }

  void preload(Samples& samples) override {
    const Ref<QZEnemyObj> beast = QZEnemyFactory::sharedFactory()->createEnemy(enemy_);
    if (!beast) return;
    samples.emplace_back(beast);
    samples.add(beast->preloadSkillResource());
  }

  unsigned enemy_;
  Ref<QZEnemyObj> beast_;
};
const HyperSkillClass<Beast> suit809040{809040, 412u}, suit809050{809050, 415u};

}  // namespace
