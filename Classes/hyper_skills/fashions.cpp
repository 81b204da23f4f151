/*
 * Gives the hyper skills of fashions their effects: close magic bullets, a volley of swords, or a
 * buff. The bullet skills launch what they need and end at once, and the bullets go on by
 * themselves. The buff skill doesn't end itself, since its buff has to last until cleanup.
 * Constants at the end of each class tie an item to its bullet or buff and to its strength, so a
 * new variant needs just another entry.
 */
#include <cmath>
#include <numbers>

#include "Classes/heroes/body/hyper_skill.h"
#include "Classes/heroes/body/role_obj.h"
#include "Classes/lib/random.h"
#include "Classes/world/buffs/buff_obj.h"
#include "Classes/world/bullets/role_bullet.h"
#include "Classes/world/field/game_scene_protocol.h"

// Hyper skills of fashions. Better pieces have stronger ones.

namespace {

/// Lightning strikes around the hero, with its critical rate.
class Thunder final : public HyperSkill {
 public:
  explicit Thunder(float strength) : strength_(strength) {}

 private:
  static constexpr unsigned kLightning = 501002;

  void begin() override {
    if (auto* lightning = load<QZMagicBulletClose>(kLightning, attackValue() * strength_)) {
      lightning->setCriticalRate(wearer()->getSumCritical());
      lightning->setCriticalBonus(wearer()->getCriticalBonusFactor());
      lightning->launch();
    }
    // Ends even if the bullet couldn't be loaded; otherwise the skill would stay active without an
    // effect.
    end();
  }
  void preload(Samples& samples) override { addSample<QZMagicBulletClose>(samples, kLightning); }

  float strength_;
};
const HyperSkillClass<Thunder> fashion501000{501000, 2.f}, fashion501010{501010, 4.f}, fashion501080{501080, 1.f};

/// A cloud of fire around the hero.
class FireCloud final : public HyperSkill {
 public:
  explicit FireCloud(unsigned cloud) : cloud_(cloud) {}

 private:
  void begin() override {
    constexpr float kSize = 2.5f;
    constexpr Point kAside{2, -8};
    constexpr uint8_t kOpacity = 200;
    if (auto* cloud = load<QZMagicBulletClose>(cloud_, damageFactor())) {
      cloud->setScale(kSize);
      cloud->launch();
      // The offset is added after launching, to the position that the cloud has by then.
      cloud->setPosition(cloud->getPosition() + kAside);
      if (Node* sprite = cloud->getSprite()) sprite->setOpacity(kOpacity);
    }
    end();
  }
  void preload(Samples& samples) override { addSample<QZMagicBulletClose>(samples, cloud_); }

  unsigned cloud_;
};
const HyperSkillClass<FireCloud> fashion501020{501020, 501022u}, fashion501030{501030, 501023u},
    fashion501090{501090, 501024u};

/// Flying swords appear around the hero one after the other, and fly past it.
class SwordRain final : public HyperSkill {
 public:
  SwordRain(unsigned sword, int count) : sword_(sword), count_(count) {}

 private:
  void begin() override {
    constexpr long kSeed = 1000;  // the same on both devices
    const auto* fight = QZGameSceneProtocol::running();
    // Fights that don't ask to avoid randomness keep the current state of the generator.
    if (fight && fight->avoidRandomIfPossible()) srand48(kSeed);
    for (int i = 0; i < count_; ++i) shoot(static_cast<float>(i));
    end();
  }

  void shoot(float number) const {
    constexpr float kNear = 60, kFar = 110, kSpread = 82, kApart = .05f;
    const auto distance = [&] {
      // With chances from 0 to 1, the distance is 60 to 170 to either side, so no sword appears
      // closer than 60 on either axis.
      const float way = kNear + kFar * qzChance();
      return qzChance() > .5f ? way : -way;
    };
    auto* sword = load<QZMagicBulletProjectile>(sword_, attackValue());
    if (!sword) return;
    // Two separate draws; their order must stay the same for equal seeds to give equal swords.
    const float x = distance(), y = distance();
    // The angle assumes a hero that faces left, like the pictures. Otherwise everything is mirrored.
    const auto toHero = static_cast<float>(std::atan2(double{-y}, double{-x}) * 180 / std::numbers::pi);
    // A sword at 100, 100 has the hero at -135 degrees, which gives a launch angle of 315. The
    // spread turns it by up to 41 degrees either way, so swords pass near the hero and not exactly
    // through it.
    sword->setLaunchAngle(180 - toHero + kSpread * (qzChance() - .5f));
    // The first sword starts at once. Number 4 waits .2 to .4 seconds.
    sword->setLaunchDelay(number * (kApart + kApart * qzChance()));
    sword->launch(wearer()->getObjCenter() + Point{wearer()->getOrientation() == 1 ? -x : x, y});
  }
  void preload(Samples& samples) override { addSample<QZMagicBulletProjectile>(samples, sword_); }

  unsigned sword_;
  int count_;
};
const HyperSkillClass<SwordRain> fashion501040{501040, 501042u, 6}, fashion501050{501050, 501043u, 12},
    fashion501100{501100, 501044u, 3};

/// A buff for the duration of the hyper state.
class Blessing final : public HyperSkill {
 public:
  Blessing(unsigned buff, float strength) : id_(buff), strength_(strength) {}
  void cleanup() override {
    // Emptying the member first keeps a repeated cleanup from ending the buff twice.
    if (const auto buff = std::exchange(buff_, nullptr)) buff->end();
    HyperSkill::cleanup();
  }

 private:
  void begin() override {
    // Scales the buff's own value: 20 with a strength of .5 becomes 10.
    buff_ = give(id_, [this](QZBuffObj& buff) { buff.setEffectValue(buff.getEffectValue() * strength_); });
  }

  unsigned id_;
  float strength_;
  Ref<QZBuffObj> buff_;
};
constexpr unsigned kHealedByVictims = 200010, kFreezing = 200014;
const HyperSkillClass<Blessing> fashion501060{501060, kHealedByVictims, .5f},
    fashion501070{501070, kHealedByVictims, 1.f}, fashion501110{501110, kHealedByVictims, .3f},
    fashion501130{501130, kFreezing, .5f}, fashion501140{501140, kFreezing, .8f};

}  // namespace
