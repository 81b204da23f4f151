// The progression of the game: each hero plays from the first level to the last. It repeats the newest level until it
// is ready for the next one, and improves its gear between fights. A line for each place has the runs and defeats, and
// how strong the heroes are after it, compared with the hero for which the next place is made.
//   ./bench Way             HERO=3 plays only that hero, TELL=1 prints each fight and the hero's items
//   ./bench Way/newcomer    the first three places, played casually by beginners. Between two levels they only do what
//                           the game's lessons and buttons lead them to
#include <benchmark/benchmark.h>

#include "Classes/account/player.h"
#include "Classes/app/global_manager.h"
#include "Classes/data/data_manager.h"
#include "Classes/data/levels/level_data.h"
#include "Classes/heroes/hero.h"
#include "Classes/heroes/skills/skill_manager.h"
#include "Classes/items/artifact/artifact_obj.h"
#include "Classes/items/bag/bag.h"
#include "Classes/items/bag/better_gear.h"
#include "Classes/items/gear/enhancing.h"
#include "Classes/pets/pet_manager.h"
#include "Classes/world/loot/loot.h"
#include "benchmarks/apart.h"
#include "benchmarks/bars.h"
#include "benchmarks/outfitter.h"
#include "engine/draw/device.h"
#include "tests/battle/human_player.h"
#include "tests/folder.h"

namespace {

using G = QZGlobalManager;

const bool kTells = std::getenv("TELL");

/// The attributes of a hero.
struct Strength {
  float level = 0, str = 0, def = 0, hp = 0;
};

Strength strengthOf(const Hero& hero) {
  return {static_cast<float>(hero.getLevel()), hero.getSumStr(), hero.getSumDef(), hero.getSumHPBase()};
}

/// The state of a hero after a place.
struct Stop {
  struct Level {
    unsigned id = 0;
    int runs = 0, falls = 0;
  };
  unsigned place = 0;
  unsigned next = 0;  ///< id of the next place's first level; for the last place, of its own last level
  std::array<Level, 4> levels;
  Strength strength;
  float spirit = 0, enhanced[3] = {};
  int degree = 0;  ///< the weapon's degree
  float pet = 0;   ///< the pet's level
  bool isLast = false;
};
struct Way {
  std::array<Stop, 20> stops;
};

// --- One hero's way

class Traveller {
 public:
  enum Kind { masterly, newcomer };
  explicit Traveller(int hero, Kind kind = masterly, int seed = 0)
      : hero_(hero), kind_(kind), run_(kFirst, folder_.folder, hero + 10 * seed), outfitter_(run_) {}

  Way go(ptrdiff_t places = std::size(Way().stops)) {
    Way way;
    auto stop = way.stops.begin();
    for (const auto* level = find(kFirst); level && stop != way.stops.begin() + places;) {
      const auto* next = find(level->nextlevelid);
      *std::find_if(stop->levels.begin(), stop->levels.end(), [](auto& one) { return !one.id; }) = master(*level, next);
      if (!next || next->level_id != level->level_id) leave(*stop++, *level);
      level = next;
    }
    return way;
  }

 private:
  static constexpr int kFirst = 700001;

  static const QZSubLevelData* find(unsigned level) { return gameData().getData<QZSubLevelData>(level); }
  static Hero& hero() { return *player().getHero(); }
  void waitFor(int state) {
    while (run_.getGame().getState() != state) run_.wait();
  }

  /// Repeats a level until the hero is ready for the next one.
  Stop::Level master(const QZSubLevelData& level, const QZSubLevelData* next) {
    constexpr int kMaxRuns = 8;
    Stop::Level played{level.id};
    const auto isReady = [&] { return !next || hero().getLevel() >= static_cast<int>(next->required_role_level); };
    for (bool won = false; played.runs < kMaxRuns && !(won && isReady());) {
      won = play(static_cast<int>(level.id));
      ++played.runs, played.falls += !won;
    }
    return played;
  }

  /// Collects the hidden treasures of a level: a practised player knows where they lie.
  void fetchTreasures() const {
    for (const auto& element : run_.getFight().getCurElementPoolCluster().getStagedPoolByType(POOL_LOOT)) {
      auto& loot = static_cast<QZLoot&>(*element);
      const int kind = static_cast<const QZLootData&>(*loot.getData()).category & ~0xf;
      if (kind == QZLoot::ITEM) loot.flyToHero();
    }
  }

  /// Plays a level. Returns whether the hero has won.
  bool play(int level) {
    if (run_.getGame().getState() != G::STATE_BATTLE) {  // the first level is already running
      game().gotoPlayLevel(static_cast<unsigned>(level));
      waitFor(G::STATE_BATTLE);
    }
    for (const char* key : {"left", "right", "down", "jump", "attack"}) run_.getGame().key(key, false);
    run_.wait(1);
    if (kind_ == masterly) fetchTreasures();
    const float start = run_.getSeconds();
    HumanPlayer player(run_, kind_ == masterly ? HumanPlayer::kPractised : HumanPlayer::kCasual);
    constexpr float kTooLong = 300;
    while (player.fight() && run_.getSeconds() - start < kTooLong) {
    }
    const bool won = run_.getGame().getState() == G::STATE_BATTLE_RESULT && !player.hasFallen();
    if (kTells)
      std::fprintf(stderr, "hero %d, level %d, strength %.0f, defence %.0f, HP %.0f in %d: %.0f s, lost %.2f, %s\n",
                   hero_, hero().getLevel(), hero().getSumStr(), hero().getSumDef(), hero().getSumHPBase(), level,
                   run_.getSeconds() - start, player.getLostHP(), won ? "won" : "fell");
    if (won) {
      outfitter_.drawCard(level);
    } else {
      game().setState(G::STATE_TO_WORLD_MAP);
      waitFor(G::STATE_WORLD_MAP);
    }
    kind_ == masterly ? outfitter_.makeTheMost() : followTheGame();
    return won;
  }

  /// Equips better gear and learns skills, which is all that the game suggests to beginners.
  static void followTheGame() {
    for (const auto& piece : findBetterGear()) bag().equipItem(piece, true);
    auto& skills = *QZSkillManager::sharedManager();
    for (const auto& skill : skills.getInitiativeSkills()) skills.learnSkill(skill->getSkillID());
  }

  void leave(Stop& stop, const QZSubLevelData& last) const {
    stop.place = last.level_id, stop.next = last.nextlevelid ? last.nextlevelid.raw() : last.id.raw();
    stop.isLast = !last.nextlevelid;
    stop.strength = strengthOf(hero());
    stop.spirit = static_cast<float>(bag().getSpirit());
    for (int type = 0; type < 3; ++type)
      if (const QZEquipItem* piece = bag().equipedItem(type))
        stop.enhanced[type] = static_cast<float>(getItemEnhanceLevel(piece));
    if (const QZEquipItem* weapon = bag().equipedItem(QZEquipItem::WEAPON)) stop.degree = degreeOf(*weapon);
    if (const Pet* pet = pets().getOnFightPet()) stop.pet = static_cast<float>(pet->getLevel());
    if (kTells) tell(stop);
  }

  void tell(const Stop& stop) const {
    std::string text = "hero " + std::to_string(hero_) + " leaves " + std::to_string(stop.place) + " with";
    for (const auto& item : bag().getOwnedItems()) {
      const auto* piece = dynamic_cast<const Gear*>(item.get());
      text += ' ' + item->getName() + (piece ? "+" + std::to_string(getItemEnhanceLevel(piece)) : "") + " x" +
              std::to_string(item->getAmount());
    }
    for (const auto& skill : QZSkillManager::sharedManager()->getPassiveSkills())
      text += ' ' + skill->getSkillName() + ' ' + std::to_string(skill->getGrade());
    text += " poured " + std::to_string(hero().getSpiritPourGrade()) + ", artifact " +
            std::to_string(hero().getRoleInfoDesc().getArtifact().getArtifactLevel());
    std::fprintf(stderr, "%s\n", text.c_str());
  }

  const int hero_;
  const Kind kind_;
  const Folder folder_;
  LevelRun run_;
  Outfitter outfitter_;
};

template <class Result>
std::function<Result()> withHero(int hero, std::function<Result()> deed) {
  return [=] {
    engine::Device::use(nullptr);
    setenv("GAME_HERO", std::to_string(hero).c_str(), 1);
    return deed();
  };
}

// --- All heroes

const std::vector<int> kHeroes =
    std::getenv("HERO") ? std::vector{std::atoi(std::getenv("HERO"))} : std::vector{1, 2, 3, 4, 5};

/// Returns the attributes of the hero for which a level is made.
Strength expectedIn(unsigned level) {
  const Folder folder;
  const LevelRun run(static_cast<int>(level), folder.folder);
  return strengthOf(run.getFight().getCurRole()->getHero());
}

/// Returns which values miss the goals, or an empty text. After the last level, the weapon should be ready to become a
/// legend, which makes the hero stronger than that level needs.
std::string complaints(const Strength& is, const Stop& stop) {
  constexpr float kLevels = 2, kStrength = .15f, kRaised = .1f;
  constexpr int kCrossing = 7;
  constexpr float kPetBehind = 15;
  constexpr int kFalls = 4;  // at most one defeat in this many runs
  std::string text;
  if (std::abs(is.level) > kLevels) text += " level";
  if (std::abs(is.str - 1 - (stop.isLast ? kRaised : 0)) > kStrength) text += " strength";
  if (stop.isLast && stop.degree < kCrossing) text += " degree";
  if (stop.isLast && stop.strength.level - stop.pet > kPetBehind) text += " pet";
  for (const auto& [id, runs, falls] : stop.levels)
    if (falls * kFalls > runs)
      text += " falls in " + std::to_string(id) + " (" + std::to_string(falls) + " of " + std::to_string(runs) + ")";
  return text;
}

/// Prints the averages of all heroes after a place. Their strength is compared with that for which the next level is
/// made.
void tellOfPlace(const std::vector<Stop>& stops, const std::vector<Strength>& expected) {
  const auto count = static_cast<float>(stops.size());
  Stop all = stops[0];
  for (auto& level : all.levels) level.runs = level.falls = 0;
  float runs = 0, falls = 0, spirit = 0, enhanced[3] = {}, level = 0;
  Strength share;
  std::string each;
  all.pet = 0;
  for (size_t hero = 0; hero < stops.size(); ++hero) {
    const Strength &is = stops[hero].strength, &wanted = expected[hero];
    level += is.level / count, share.level += (is.level - wanted.level) / count;
    share.str += is.str / wanted.str / count, share.def += is.def / wanted.def / count;
    share.hp += is.hp / wanted.hp / count, spirit += stops[hero].spirit / count;
    for (size_t type = 0; type < 3; ++type) enhanced[type] += stops[hero].enhanced[type] / count;
    for (size_t i = 0; i < all.levels.size(); ++i) {
      const auto& played = stops[hero].levels[i];
      all.levels[i].runs += played.runs, all.levels[i].falls += played.falls;
      runs += static_cast<float>(played.runs) / count, falls += static_cast<float>(played.falls) / count;
    }
    each += ' ' + std::to_string(std::lround(100 * is.str / wanted.str));
    all.degree = std::min(all.degree, stops[hero].degree);
    all.pet += stops[hero].pet / count;
  }
  std::printf(
      "%u %4.1f runs, %3.1f falls, level %2.0f (%+.1f), strength %3.0f %% (each%s), defence %3.0f %%, HP %3.0f %%, "
      "enhanced %.1f %.1f %.1f, degree %d, spirit %.0f, pet %.0f %s\n",
      all.place, runs, falls, level, share.level, 100 * share.str, each.c_str(), 100 * share.def, 100 * share.hp,
      enhanced[0], enhanced[1], enhanced[2], all.degree, spirit, all.pet, complaints(share, all).c_str());
  std::fflush(stdout);
}

void goTheWay() {
  std::vector<std::function<Way()>> ways;
  for (const int hero : kHeroes) ways.push_back(withHero<Way>(hero, [=] { return Traveller(hero).go(); }));
  const std::vector<Way> gone = runApart(ways);
  for (size_t i = 0; i < gone[0].stops.size() && gone[0].stops[i].place; ++i) {
    std::vector<Stop> stops;
    for (const Way& way : gone) stops.push_back(way.stops[i]);
    std::vector<std::function<Strength()>> next;
    for (const int hero : kHeroes) next.push_back(withHero<Strength>(hero, [&] { return expectedIn(stops[0].next); }));
    tellOfPlace(stops, runApart(next));
  }
}

/// Prints for each level how often each hero was defeated.
void sendNewcomers() {
  constexpr int kSeeds = 10, kPlaces = 3, kFalls = 3;  // at most one defeat in this many runs
  std::vector<std::function<Way()>> ways;
  for (const int hero : kHeroes)
    for (int seed = 1; seed <= kSeeds; ++seed)
      ways.push_back(withHero<Way>(hero, [=] { return Traveller(hero, Traveller::newcomer, seed).go(kPlaces); }));
  const std::vector<Way> gone = runApart(ways);
  for (size_t place = 0; place < kPlaces; ++place)
    for (size_t i = 0; i < gone[0].stops[place].levels.size() && gone[0].stops[place].levels[i].id; ++i) {
      std::printf("%u ", gone[0].stops[place].levels[i].id);
      bool isTooHard = false;
      for (size_t hero = 0; hero < kHeroes.size(); ++hero) {
        int runs = 0, falls = 0;
        for (size_t way = hero * kSeeds; way < (hero + 1) * kSeeds; ++way)
          runs += gone[way].stops[place].levels[i].runs, falls += gone[way].stops[place].levels[i].falls;
        std::printf("  hero %d fell in %d of %d", kHeroes[hero], falls, runs);
        isTooHard |= falls * kFalls > runs;
      }
      std::printf("%s\n", isTooHard ? "  too hard" : "");
    }
  std::fflush(stdout);
}

BENCHMARK(once<goTheWay>)->Name("Way/whole")->Iterations(1)->Repetitions(1);
BENCHMARK(once<sendNewcomers>)->Name("Way/newcomer")->Iterations(1)->Repetitions(1);

}  // namespace
