// The balance between the five heroes. Every two of them fight duels with equal gear and equally skilled players. A row
// lists how many of a hundred duels a hero wins against each hero before it. Values below 25 or above 75 are marked.
//   ./bench Pairs        at level 30 with the first weapon and skills, then at level 85 with the best
#include <benchmark/benchmark.h>

#include <algorithm>
#include <array>
#include <cstdio>
#include <deque>
#include <functional>

#include "Classes/battle/battle_field.h"
#include "Classes/battle/duels/duel.h"
#include "Classes/data/data_manager.h"
#include "Classes/data/fighters/skill_data.h"
#include "Classes/features/duels/duel_setup.h"
#include "Classes/heroes/body/hero_input.h"
#include "Classes/heroes/body/role_factory.h"
#include "Classes/lib/attributes.h"
#include "Classes/lib/json.h"
#include "Classes/lib/outfit_ids.h"
#include "Classes/lib/random.h"
#include "benchmarks/apart.h"
#include "benchmarks/bars.h"
#include "server/people.h"
#include "server/tables.h"
#include "tests/battle/human_player.h"

namespace {

// Plays every pairing of heroes at both ages of kAges and prints the shares as a table.
// `compareAll` makes one run for each pairing, in which `duel` is called 80 times with the sides
// swapped by turns. `duel` has `create` build the two heroes, then lets a `Duelist` play each of
// them until the `Duel` is decided. The seed is set first, since the players draw their habits and
// their first button when they are made.
constexpr float kFrame = 1.f / 30;
constexpr int kHeroes = OutfitIds::kHeroes, kButtons = 4;

struct Age {
  const char* name;
  int level, outfit, enhanced;
  bool hasAllSkills;
};
constexpr Age kAges[] = {{"young", 30, 0, 0, false}, {"old", 85, 9, 5, true}};

/// Returns the hero's skills: the four cheapest on the buttons of a young hero, the four most expensive on those of an
/// old one.
Json::Value skillsOf(int hero, const Age& age) {
  constexpr int kEach = 10, kLast = 250, kPassive = 200, kPassives = 6;
  std::vector<std::pair<int, int>> known;  // price, id
  Json::Value skills;
  const auto learn = [&](const char* kind, int id, int grade) -> Json::Value& {
    Json::Value& skill = skills[kind].append({});
    skill["skillid"] = id, skill["skillgrade"] = grade;
    return skill;
  };
  // Tries 15 ids, for hero 2 those from 2100 to 2240. Ids without a row are skipped, but at least
  // four skills with an `mp_cost` have to remain, one for each button.
  for (int id = 1000 * hero + 100; id < 1000 * hero + kLast; id += kEach) {
    const Json::Value& row = server::rowOf("initiative_skill", id);
    if (!row.isObject()) continue;
    const int price = getIntValueFromJson(row["required_spirit"][0], 0);
    // The price is negated for an old hero, so that one ascending sort serves both ages: 10 and
    // 500 become -10 and -500, which puts the 500 first.
    if (getIntValueFromJson(row["mp_cost"], 0))
      known.emplace_back(age.hasAllSkills ? -price : price, id);
    else if (age.hasAllSkills)
      learn("initiative_skill", id, 1);  // has no button
  }
  std::ranges::sort(known);
  for (int button = 1; button <= kButtons; ++button)
    learn("initiative_skill", known[static_cast<size_t>(button - 1)].second, 1)["skillindex"] = button;
  for (int i = 0; i < kPassives; ++i) learn("passive_skill", kPassive + i, age.hasAllSkills ? age.level / 3 : 0);
  return skills;
}

// Fills in a role in the form of saved data, has the server code turn it into a rival's profile
// and builds the hero from that. The hero uses the scheduler and action manager of `field`, so
// both heroes of a duel need the same field.
Ref<QZRoleObj> create(int hero, const Age& age, const BattleField& field) {
  Json::Value role;
  role["roleid"] = hero;
  role["savedata"]["role"]["rolelv"] = age.level;
  role["savedata"]["role"]["roleskill"] = skillsOf(hero, age);
  for (const int which : {OutfitIds::weapon(hero), OutfitIds::armour(1), OutfitIds::kCharm}) {
    Json::Value& piece = role["savedata"]["bag"]["item"].append({});
    piece[DATA_ID] = OutfitIds::piece(age.outfit, which), piece[ITEM_ID] = 1 + which;
    piece[ITEM_STATE] = 1, piece[ENHANCE_ATTR_PLUS] = age.enhanced;
    // The weapon is first in the list, so a hero with outfit 0 gets nothing else.
    if (!age.outfit) break;
  }
  return createRoleByRoleInfoDesc(Rival::read(server::profileValue(role, "rival")).desc, field.getFightScheduler(),
                                  field.getFightActionManager());
}

/// Plays as `HumanPlayer` does, without a screen. Each one has slightly different habits: some cast the skill of the
/// next button at any distance, others only within its range.
class Duelist {
 public:
  Duelist(QZRoleObj& hero, const QZRoleObj& rival) : hero_(hero), rival_(rival) {
    input_.setRole(&hero);
    for (const auto& [id, button] : hero.getRoleInfoDesc()->getInitiativeSkillList())
      if (button > 0) skills_[static_cast<size_t>(button - 1)] = static_cast<unsigned>(id.raw());
    next_ = static_cast<size_t>(lrand48());
  }

  void act() {
    constexpr float kBetweenJumps = .45f;
    time_ += kFrame;
    // The player acts on the oldest sight kept, so it answers to where the rival was a moment ago.
    // With a reaction of .25 s, the eighth sight (8 / 30 = .27) pushes out the first, and the
    // front is then six frames old. A reaction has to last at least one frame, or the queue would
    // be empty here.
    sights_.push_back(rival_.getPosition() - hero_.getPosition());
    if (static_cast<float>(sights_.size()) * kFrame > habits_.reaction) sights_.pop_front();
    const Point way = sights_.front();
    const auto [close, turns, below, above] = Bearing(hero_, way);
    const int ahead = way.x > 0 ? JOYSTICK_RUN_RIGHT : JOYSTICK_RUN_LEFT;
    const int direction = below ? JOYSTICK_RUN_DOWN : close && !turns ? JOYSTICK_LET_GO : ahead;
    // Pressed only on a change and not added to `held_`, so a direction outlasts the frame, unlike
    // the buttons that `letGo` releases.
    if (std::exchange(direction_, direction) != direction) input_.press(direction);
    const bool strikes = hero_.getState() == QZRoleObj::ATTACKING;  // a jump would end the combo
    if ((above || below) && !strikes && time_ > jumps_) press(JOYSTICK_JUMP), jumps_ = time_ + kBetweenJumps;
    if (close && !turns && time_ > strikes_) press(JOYSTICK_ATTACK), strikes_ = time_ + habits_.strikes;
    if (time_ > casts_) cast(way), casts_ = time_ + habits_.casts * qzBetween(.5f, 1.5f);
  }
  /// Releases the buttons that `act` has pressed. Called after the frame.
  void letGo() {
    // The input is updated while the buttons are still held. Emptying `held_` in the same step as
    // reading it keeps a button from being released twice.
    input_.update(kFrame);
    for (const int event : std::exchange(held_, {})) input_.release(event);
  }

 private:
  static float about(float habit) { return habit * qzBetween(.7f, 1.3f); }

  void press(int event, unsigned skill = 0) { input_.press(event, skill), held_.push_back(event); }
  void cast(Point way) {
    // Goes round five choices: 0 to 3 are skills, 4 is JOYSTICK_HYPER. A skill that is out of
    // range loses its turn.
    const size_t button = next_++ % (kButtons + 1);
    if (button == kButtons) return press(JOYSTICK_HYPER);
    const unsigned skill = skills_[button];
    const auto* how = gameData().findData<QZRoleSkillDescData>(10 * hero_.formOf(skill));
    // The square of the distance, compared with `min_dist` and `max_dist` as they are, so these
    // count as squares too: 30 across and 40 up give 2500, not 50.
    const float far = way.x * way.x + way.y * way.y;
    if (!knowsReach_ || !how || (how->min_dist <= far && far <= how->max_dist))
      press(JOYSTICK_SKILL + 1 + static_cast<int>(button), skill);
  }

  HeroInput input_;
  QZRoleObj& hero_;
  const QZRoleObj& rival_;
  static constexpr HumanPlayer::Habits kUsual = HumanPlayer::kPractised;
  // These members are initialized in the order of their declaration, before the constructor draws
  // `next_`. Another order would give a seed's duel other players.
  const HumanPlayer::Habits habits_{about(kUsual.reaction), about(kUsual.strikes), about(kUsual.casts)};
  const bool knowsReach_ = lrand48() % 2;
  std::array<unsigned, kButtons> skills_{};
  std::deque<Point> sights_;
  std::vector<int> held_;
  size_t next_ = 0;
  int direction_ = JOYSTICK_LET_GO;
  float time_ = 0, jumps_ = 0, strikes_ = 0, casts_ = 0;
};

struct Arena : BattleField {
  unsigned getLevelId() const override { return 0; }
  bool isOnline() const override { return true; }
  void updateComboCounts(QZGameObj*, int) override {}
};

/// Runs a duel. Returns 1 if the left hero wins, .5 for a draw, otherwise 0.
float duel(int left, int right, const Age& age, int number) {
  srand48(number);
  Arena field;
  field.setGameLayer(QZGameLayer::createFlat(800));
  const Ref<QZRoleObj> one = create(left, age, field), other = create(right, age, field);
  field.setRole(one, {320, 8});
  field.placeEnemy(other, {480, 8});
  // Both heroes are kept between x = 160 and x = 640 and start 160 from their own edge, so neither
  // has more room behind it.
  for (QZRoleObj* hero : {one.get(), other.get()}) hero->setLimitationRegion({160, 0, 480, 460});
  float won = .5f;
  {
    // The duel and the players refer to the heroes, so the block ends their lives before the field
    // is cleared.
    Duel duel(*one, *other, 0, {.balanced = false, .tie = Duel::DRAW});
    Duelist players[] = {{*one, *other}, {*other, *one}};
    while (duel.advance(kFrame) == Duel::OPEN) {
      for (Duelist& player : players) player.act();
      field.advance(kFrame);
      for (Duelist& player : players) player.letGo();
      endFrame();
    }
    if (duel.getResult() != Duel::DRAW) won = duel.getResult() == Duel::WON;
  }
  field.clear();
  return won;
}

void compareAll() {
  if (!gameData().loadDataBases()) return;
  constexpr int kDuels = 80;
  constexpr float kMin = 25;
  std::vector<std::function<float()>> runs;
  for (const Age& age : kAges)
    for (int one = 1; one <= kHeroes; ++one)
      for (int other = 1; other < one; ++other)
        runs.push_back([=, &age] {
          float won = 0;
          // Each step plays one duel from either side, so that an advantage of the left side evens
          // out. In the second, `one` is on the right, hence 1 minus the result: a win on the left
          // and a draw on the right add 1 + 1 - .5 = 1.5 out of 2.
          for (int i = 0; i < kDuels; i += 2) won += duel(one, other, age, i) + 1 - duel(other, one, age, i + 1);
          return 100 * won / kDuels;
        });
  const std::vector<float> shares = runApart(runs);
  // The shares are read in the order in which the runs were added. Starting the rows at hero 2
  // keeps step with that, since hero 1 has nobody before it and added no run.
  auto share = shares.begin();
  for (const Age& age : kAges)
    for (int one = 2; one <= kHeroes; ++one) {
      std::printf("%-6s hero %d wins", age.name, one);
      for (int other = 1; other < one; ++other, ++share)
        std::printf("  %3.0f%c", *share, std::abs(*share - 50) > 50 - kMin ? '!' : ' ');
      std::printf("\n");
    }
}

BENCHMARK(once<compareAll>)->Name("Pairs")->Iterations(1)->Repetitions(1);

}  // namespace
