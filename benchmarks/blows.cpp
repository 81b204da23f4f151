// Whether players can evade the heavy attacks of bosses. Lists each attack that takes a tenth of the hero's HP or more,
// with the time from its wind-up until it hits. The hero wears the gear of the boss's level.
//   ./bench Blows            the first boss of each level; attacks marked ! hit too soon
//   SHARE=.05 ./bench Blows  also lists attacks that take a twentieth of the HP
//   FOE=310 ./bench Blows    only this boss, with all its attacks
#include <benchmark/benchmark.h>

#include <algorithm>
#include <array>
#include <set>

#include "Classes/account/player.h"
#include "Classes/data/data_manager.h"
#include "Classes/data/levels/level_data.h"
#include "Classes/data/levels/section_data.h"
#include "Classes/enemies/enemy_factory.h"
#include "Classes/enemies/enemy_obj.h"
#include "Classes/heroes/body/hero_input.h"
#include "Classes/heroes/body/role_factory.h"
#include "Classes/world/bullets/bullet_obj.h"
#include "Classes/world/objects/damage_info.h"
#include "benchmarks/apart.h"
#include "benchmarks/bars.h"
#include "engine/draw/device.h"
#include "tests/battle/level_run.h"
#include "tests/battle/places.h"
#include "tests/folder.h"

namespace {

constexpr float kFrame = LevelRun::kFrame;
const float kHeavy = std::getenv("SHARE") ? std::strtof(std::getenv("SHARE"), nullptr) : .1f;  // share of the hero's HP
constexpr float kShortest = .5f;  // seconds that a player needs to notice an attack and to evade it
const Bar kEvaded{"heavy attacks that hit a hero who steps back", "Blows/bosses", "", .67};
const Bar kSoon{"heavy attacks that hit too soon", "Blows/bosses", "", 0};

const unsigned kWanted = std::getenv("FOE") ? static_cast<unsigned>(std::atoi(std::getenv("FOE"))) : 0;

/// An attack that has hit the hero. Of several hits by the same kind of bullet, only the first counts.
struct Blow {
  unsigned skill = 0, bullet = 0;
  unsigned step = 0;
  float way = 0;     ///< distance to the hero, in points
  float after = 0;   ///< seconds since the skill began
  float inStep = 0;  ///< since the step began
  float share = 0;   ///< lost HP, as a share of the hero's HP
  bool evaded = false;
};
struct Boss {
  unsigned level = 0, kind = 0;
  std::array<Blow, 60> blows;
};

/// A boss that casts one skill at a hero. The hero stands still, or steps back after a player's reaction time.
class Meeting : public Object {
 public:
  Meeting(unsigned kind, unsigned level, float way) : way_(way) {
    field_.setGameLayer(QZGameLayer::createFlat(1600));
    field_.getCurGameLayer()->setCameraPosition({800, 160}, 0);
    hero_ = createRole(player().getHero(), field_.getFightScheduler(), field_.getFightActionManager());
    field_.setRole(hero_, {800 + way, 8});
    hero_->setHP(hero_->getSumHPBase());
    hero_->setOrientation(0);
    input_.setRole(hero_);
    boss_ =
        QZEnemyFactory::sharedFactory()->createEnemy(kind, field_.getFightScheduler(), field_.getFightActionManager());
    boss_->setLevel(level);
    field_.placeEnemy(boss_, {800, 8}, true);
    boss_->setOrientation(1);
    run(kFrame);
    for (const FighterSkill& skill : boss_->kind().skills) boss_->setSkillCD(skill.id, 1000);
    for (float time = 0; boss_->getCurrSkillID() && time < kLongest; time += kFrame)
      run(kFrame);  // some bosses begin with a skill
  }
  ~Meeting() override {
    events().forget(this);
    field_.clear();
    hero_->cleanup();
  }

  std::vector<Blow> cast(unsigned skill, bool stepsBack) {
    constexpr float kReaction = .35f, kAfter = 1;
    observe(this, QZ_EVENT_GAME_OBJ_HAS_TAKEN_DAMAGE, &Meeting::felt);
    boss_->castSkill(skill, 0);
    skill_ = skill;
    for (float left = kAfter; time_ < kLongest && left > 0; time_ += kFrame) {
      if (boss_->getCurrSkillID() != skill) left -= kFrame;
      if (std::exchange(step_, boss_->getCurrSkillPhase()) != boss_->getCurrSkillPhase()) stepBegan_ = time_;
      if (stepsBack && time_ >= kReaction) input_.press(JOYSTICK_RUN_RIGHT);
      run(kFrame);
      hero_->setHP(hero_->getSumHPBase());
    }
    return blows_;
  }

 private:
  static constexpr float kLongest = 8;

  void run(float seconds) {
    field_.advance(seconds);
    input_.update(seconds);
    endFrame();
  }

  void felt(QZDamageInfo* hurt) {
    if (hurt->target != hero_) return;
    const unsigned bullet = findBullet();
    const auto known =
        std::find_if(blows_.begin(), blows_.end(), [&](const Blow& one) { return one.bullet == bullet; });
    if (known != blows_.end()) return;
    blows_.push_back(
        {skill_, bullet, step_, way_, time_, time_ - stepBegan_, hurt->amount / hero_->getSumHPBase(), false});
  }
  /// Returns the id in the table `bullet` of the bullet that has just hit the hero.
  unsigned findBullet() {
    for (const auto& one : field_.getCurElementPoolCluster().getStagedPoolByType(POOL_BULLETS)) {
      auto& bullet = static_cast<QZBulletObj&>(*one);
      for (const auto& hit : bullet.getCollidedTargets())
        if (hit.target == hero_ && std::exchange(hits_[&bullet], hit.hitCount) != hit.hitCount)
          return bullet.getData()->id;
    }
    return 0;
  }

  BattleField field_;
  HeroInput input_;
  Ref<QZRoleObj> hero_;
  Ref<QZEnemyObj> boss_;
  std::vector<Blow> blows_;
  std::map<const void*, int> hits_;
  unsigned skill_ = 0, step_ = 0;
  float way_, time_ = 0, stepBegan_ = 0;
};

/// Returns the first boss of a level, and its strength as a level.
std::pair<unsigned, unsigned> bossOf(int level) {
  const auto* record = gameData().getData<QZSubLevelData>(static_cast<unsigned>(level));
  for (const auto& section : record->sections)
    for (const QZEmitterInfo& emitter : section->emitters)
      for (const QZEnemyGangInfo& gang : emitter)
        if (gang.main) return {gang.id, gang.lv};
  return {};
}

Boss measure(int level) {
  engine::Device::use(nullptr);
  setenv("GAME_FOE", "0", 1);  // no enemies beside the boss
  const Folder folder;
  LevelRun run(level, folder.folder);
  const auto [kind, strength] = bossOf(level);
  Boss boss{static_cast<unsigned>(level), kind, {}};
  if (!kind || (kWanted && kind != kWanted)) return boss;
  std::set<unsigned> skills;
  for (const FighterSkill& skill : QZEnemyFactory::sharedFactory()->getKind(kind)->skills) skills.insert(skill.id);
  auto next = boss.blows.begin();
  for (const unsigned skill : skills)
    for (const float way : {60.f, 110.f}) {
      const auto blows = Ref(fresh<Meeting>(kind, strength, way))->cast(skill, false);
      const auto others = Ref(fresh<Meeting>(kind, strength, way))->cast(skill, true);
      for (Blow blow : blows) {
        blow.evaded = std::none_of(others.begin(), others.end(), [&](auto& one) { return one.bullet == blow.bullet; });
        if ((kWanted || blow.share >= kHeavy) && next != boss.blows.end()) *next++ = blow;
      }
    }
  return boss;
}

struct Result {
  int heavy = 0, evaded = 0, soon = 0;
};
Result measureAll() {
  std::vector<std::function<Boss()>> runs;
  for (const auto& [place, levels] : levelsOfAll())
    for (const int level : levels) runs.push_back([=] { return measure(level); });
  Result all;
  for (const Boss& boss : runApart(runs))
    for (const Blow& blow : boss.blows) {
      if (!blow.skill) continue;
      const bool isHeavy = blow.share >= kHeavy, isSoon = isHeavy && blow.after < kShortest;
      all.heavy += isHeavy, all.evaded += isHeavy && blow.evaded, all.soon += isSoon;
      std::printf("%u  %u %u step %u from %3.0f: after %.2f s, in its step %.2f s, takes %.2f%s%s\n", boss.level,
                  blow.skill, blow.bullet, blow.step, blow.way, blow.after, blow.inStep, blow.share,
                  blow.evaded ? "  evaded" : "", isSoon ? "  !" : "");
    }
  std::printf("%d heavy attacks, %d hit too soon, %d evaded\n", all.heavy, all.soon, all.evaded);
  return all;
}

void bosses(benchmark::State& state) {
  static const Result all = measureAll();
  for (auto _ : state) benchmark::DoNotOptimize(all);
  state.counters[kEvaded.name] = 1 - static_cast<double>(all.evaded) / std::max(1, all.heavy);
  state.counters[kSoon.name] = all.soon;
}
BENCHMARK(bosses)->Name("Blows/bosses")->Iterations(1)->Repetitions(1);

}  // namespace
