// A crowded fight: enemies of the game attack a hero that can't die, and arrows hit both sides.
#include <benchmark/benchmark.h>

#include "Classes/battle/battle_field.h"
#include "Classes/data/data_manager.h"
#include "Classes/data/fighters/bullet_data.h"
#include "Classes/enemies/enemy_factory.h"
#include "Classes/enemies/enemy_obj.h"
#include "Classes/heroes/body/role_factory.h"
#include "Classes/heroes/body/role_obj.h"
#include "Classes/lib/sheets.h"
#include "Classes/pets/body/pet_factory.h"
#include "Classes/pets/body/pet_object.h"
#include "Classes/world/bullets/enemy_bullet.h"
#include "benchmarks/bars.h"

namespace {

constexpr float kFrame = 1.f / 30;
const Bar kCrowded{"milliseconds for a frame of 200 fighters and 400 bullets", "Fight/crowded", "", .6};
const Bar kMixed{"that frame with 35 kinds of enemies and pets with more skills", "Fight/mixed", "", .7};
// Twice the load may cost 2.6 times the time. Work that grows with the square of the number would
// need about 4 times and miss this.
const Bar kWide{"twice as many fighters and bullets on a map twice as long", "Fight/twice", "Fight/crowded", 2.6};

using Kinds = std::vector<unsigned>;
const Kinds kFirst{300, 301, 302, 303, 304, 305, 306, 307, 308, 309};
/// Enemies that leap, hide, fly, heal or carry orbs; at the end, pets in their last stage.
const Kinds kManifold{311, 313, 315, 316, 321, 324, 327, 329, 333, 334, 342, 346, 366, 372, 377, 378, 379, 389,
                      403, 404, 409, 412, 421, 428, 431, 434, 438, 441, 444, 474, 213, 217, 225, 233, 239};

// The constructor sets up the fight and runs it until it is in full swing. After that, each step()
// is one frame of equal load, and lacks() judges the totals of all steps, including those of the
// constructor.
class Crowd : public BattleField {
 public:
  // Each fighter gets 10 units of the map: 200 fighters stand from 0 to 1,990 on a length of
  // 2,000, with the hero in the middle. Density thus stays the same when the crowd doubles.
  Crowd(int fighters, int arrows, const Kinds& kinds) : length_(static_cast<float>(fighters) * 10), arrows_(arrows) {
    setGameLayer(QZGameLayer::createFlat(length_));
    hero_ = createRoleByID(1, getFightScheduler(), getFightActionManager());
    setRole(hero_, {length_ / 2, 8});
    for (int i = 0; i < fighters; ++i) {
      // Takes the kinds in turn: 200 fighters of 10 kinds make 20 of each.
      QZGameObj* one = create(kinds[static_cast<size_t>(i) % kinds.size()]);
      placeEnemy(one, {10 * static_cast<float>(i), 8});
      enemies_.emplace_back(one);
      // Read back after placing, since lacks() compares the final positions with these.
      places_.push_back(one->getPosition());
    }
    arrow_ = new QZBulletData;
    arrow_->bulletType = QZBulletObj::INVISIBLE;  // without INTERRUPTS, so that the fighters finish their skills
    arrow_->effectValue = 1;
    arrow_->boudingCount = 1;
    arrow_->boudings = {{-10, -10, 20, 20}};
    arrow_->movingVec = {-6, 0};
    // step() derives the rate of fire from the same kLife, so the two must change together.
    arrow_->movingDuration = arrow_->collisionDuration = kLife;
    arrow_->aniRepeatTimes = -1;
    arrow_->maxHurtCount = 1;
    // These 60 frames last 2 seconds, as long as an arrow flies, so the number of arrows has also
    // levelled off when the measurement starts.
    for (int frame = 0; frame < 60; ++frame) step();  // until all fighters have begun to attack
  }

  void step() {
    // Health is filled up before every frame, so that the load doesn't shrink. If nobody dies,
    // alive_ grows by the number of enemies per step.
    for (const auto& one : enemies_) one->setHP(kEndless), alive_ += !one->isDead();
    hero_->setHP(kEndless);
    // Keeps about arrows_ arrows in the air by replacing those that expire. For 400 arrows that is
    // 400 / 30 / 2 = 6.67 per frame; the fraction stays in flying_, which makes 20 arrows in three
    // frames.
    for (flying_ += static_cast<float>(arrows_) * kFrame / kLife; flying_ >= 1; --flying_) shoot();
    advance(kFrame);
    bullets_ += count(POOL_BULLETS);
    endFrame();
    ++steps_;
  }

  /// Checks that the fight was a realistic load. Returns what was missing, or "".
  const char* lacks() const {
    if (alive_ < steps_ * enemies_.size()) return "some have died";
    // The tenth of leeway covers the start, when the arrows build up from none: over 360 steps,
    // that lacks roughly 12,000 of 144,000.
    if (bullets_ < steps_ * static_cast<size_t>(arrows_) * 9 / 10) return "too few bullets fly";
    size_t moved = 0;
    for (size_t i = 0; i < enemies_.size(); ++i) moved += enemies_[i]->getPosition() != places_[i];
    if (moved < enemies_.size() * 9 / 10) return "they don't move";
    if (hits_ < steps_) return "nobody is hit";
    return "";
  }
  void objHPChanged(QZGameObj*) override { ++hits_; }

 private:
  static constexpr float kLife = 2, kEndless = 1e9f;

  QZGameObj* create(unsigned kind) {
    // Smaller numbers in the lists, such as 213, are pets.
    constexpr unsigned kFirstEnemy = 300;
    if (kind >= kFirstEnemy)
      return QZEnemyFactory::sharedFactory()->createEnemy(kind, getFightScheduler(), getFightActionManager());
    return QZPetFactory::sharedFactory()->createPet(Pet::createPerfectPet(kind, Pet::MAX_LEVEL), getFightScheduler(),
                                                    getFightActionManager());
  }
  size_t count(GAME_ELEMENT_POOL_TYPE pool) { return getCurElementPoolCluster().getStagedPoolByType(pool).size(); }

  /// Fires an arrow. Every second one hits the shooter's own side.
  void shoot() {
    // Steps of 7 spread the shooters over the map: 0, 7, 14 and so on to 196, then 3. As 7 doesn't
    // divide 200 or 400, everyone shoots once before anyone repeats.
    QZGameObj* shooter = enemies_[shots_++ * 7 % enemies_.size()];
    auto* arrow = make<QZEnemyBulletProjectile>(arrow_.get(), getFightScheduler(), getFightActionManager());
    arrow->setLauncher(shooter);
    // shots_ has already been increased above, so the first arrow gets group 1 and the second
    // group 2.
    arrow->setGroupIndex(shots_ % 2 ? 1 : 2);
    arrow->launch();
  }

  const float length_;
  const int arrows_;
  Ref<QZRoleObj> hero_;
  std::vector<Ref<QZGameObj>> enemies_;
  std::vector<Point> places_;
  Ref<QZBulletData> arrow_;
  float flying_ = 0;
  size_t shots_ = 0, steps_ = 0, alive_ = 0, bullets_ = 0, hits_ = 0;
};

// Loads the tables and builds a new crowd for each repetition, outside the timed loop. `twice`
// passes no bar, because kWide compares the times of two benchmarks and needs no counter.
void fight(benchmark::State& state, int times, const Kinds& kinds, const Bar* bar = nullptr) {
  if (!gameData().loadDataBases()) return state.SkipWithError("no tables");
  qz_preload_plist_img_res("enemies/enemy_common/enemy_common.plist", false);  // HP bars
  {
    Crowd crowd(200 * times, 400 * times, kinds);
    const double start = ownSeconds();
    for (auto _ : state) crowd.step();
    const double taken = 1000 * (ownSeconds() - start);
    // An error makes the reporter drop this run's time and counter, so an unrealistic fight can't
    // pass as a fast one.
    if (const char* lack = crowd.lacks(); *lack) state.SkipWithError(lack);
    if (bar) state.counters[bar->name] = taken / static_cast<double>(state.iterations());
    crowd.clear();
  }
  // The block above has ended the crowd by now; its fighters were made from the tables that are
  // purged next.
  endFrame();
  QZDataManager::purgeSharedManager();
}
void crowded(benchmark::State& state) { fight(state, 1, kFirst, &kCrowded); }
void mixed(benchmark::State& state) { fight(state, 1, kManifold, &kMixed); }
void twice(benchmark::State& state) { fight(state, 2, kFirst); }
// The fixed count makes every run cover the same 10 seconds of the fight, whatever the speed of
// the machine.
BENCHMARK(crowded)->Name("Fight/crowded")->Iterations(300)->Repetitions(5);
BENCHMARK(mixed)->Name("Fight/mixed")->Iterations(300)->Repetitions(5);
BENCHMARK(twice)->Name("Fight/twice")->Iterations(300)->Repetitions(5);

}  // namespace
