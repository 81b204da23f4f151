// Measures how hard the levels are. A casual and a practised player play each level with five seeds. A line for each
// level has the time, the lost HP and the defeats, and marks what is too high or too low.
//   ./bench World            all places and kinds. HERO=3 uses another hero, GEAR=0.75 scales the bonuses of its gear,
//                            GAME_KARMA=8 gives it another path of karma, 0 none
//   ./bench World/100004     one place
//   ./bench World/kinds      how much HP a single enemy of each kind costs the casual player
#include <benchmark/benchmark.h>

#include <filesystem>
#include <fstream>
#include <functional>
#include <optional>
#include <set>
#include <sstream>

#include "Classes/data/data_manager.h"
#include "Classes/data/fighters/game_obj_data.h"
#include "Classes/heroes/hero.h"
#include "Classes/items/bag/bag.h"
#include "Classes/lib/attributes.h"
#include "Classes/lib/json.h"
#include "Classes/world/objects/damage_info.h"
#include "benchmarks/apart.h"
#include "benchmarks/bars.h"
#include "engine/draw/device.h"
#include "tests/battle/human_player.h"
#include "tests/battle/places.h"
#include "tests/folder.h"

namespace {

constexpr float kTooLong = 400;  // seconds
const int kSeeds = std::getenv("SEEDS") ? std::atoi(std::getenv("SEEDS")) : 5;

struct Run {
  float seconds = 0, lost = 0, search = 0, exp = 0, spirit = 0;
  float pet = 0;  ///< the pet's share of the damage to enemies
  int falls = 0, hyperStates = 0;
};

float share() {
  const char* gear = std::getenv("GEAR");
  return gear ? std::strtof(gear, nullptr) : 1;
}

/// Returns a line with the positions and HP of the hero and all enemies, to find out why a fight takes long.
std::string tell(const LevelRun& run) {
  std::ostringstream line;
  line << run.getSeconds() << " s:";
  const auto add = [&](const QZGameObj& one) {
    line << "  " << one.getData()->id << " at " << one.getPosition().x << ',' << one.getPosition().y << " HP "
         << one.getHP();
  };
  const Hero& hero = run.getFight().getCurRole()->getHero();
  line << " level " << hero.getLevel() << " str " << hero.getSumStr() << " def " << hero.getSumDef();
  add(*run.getFight().getCurRole());
  for (const auto pool : {POOL_ENEMIES, POOL_BOSSES}) run.getFight().forEachFoe(pool, add);
  return line.str();
}

/// Adds up the damage to enemies, to know the share of the pet and its copies.
struct Wounds : Object {
  explicit Wounds(const BattleField& fight) : fight_(fight) {
    observe(this, QZ_EVENT_GAME_OBJ_HAS_TAKEN_DAMAGE, &Wounds::add);
  }
  float getPetsShare() const { return all_ > 0 ? byPet_ / all_ : 0; }

 private:
  void add(QZDamageInfo* hurt) {
    constexpr int kFoes = 2;
    if (hurt->target->getGroupIndex() != kFoes || !hurt->attacker) return;
    const QZGameObj* pet = fight_.getCurPet();
    all_ += hurt->amount;
    if (pet && (hurt->attacker == pet || hurt->attacker->getMaster() == pet)) byPet_ += hurt->amount;
  }
  const BattleField& fight_;
  float byPet_ = 0, all_ = 0;
};

Run play(int level, const HumanPlayer::Habits& habits, long seed) {
  engine::Device::use(nullptr);
  if (const char* hero = std::getenv("HERO")) setenv("GAME_HERO", hero, 1);
  const Folder folder;
  LevelRun run(level, folder.folder, seed);
  Hero& hero = run.getFight().getCurRole()->getHero();
  for (const auto& [attribute, key] :
       {std::pair(&RolePropPlus::str, STR), std::pair(&RolePropPlus::def, DEF), std::pair(&RolePropPlus::hpBase, HP)})
    hero.getBuffPropPlus().*attribute = -(1 - share()) * bag().attributeSumFromEquips(key);
  hero.refreshRoleProperties();
  const auto spirit = static_cast<float>(bag().getSpirit());
  const int before = hero.getLevel();
  const float had = hero.getEXP(), left = hero.getEXPBase() - had;  // EXP: gained, and missing for the next level
  HumanPlayer player(run, habits);
  const Ref<Wounds> wounds(new Wounds(run.getFight()));
  const bool tells = std::getenv("TELL");
  const auto goal = kFarEnough.find(level);
  const size_t lastSection = goal == kFarEnough.end() ? SIZE_MAX : goal->second;
  while (player.fight() && run.getSeconds() < kTooLong && run.getFight().getSectionIndex() < lastSection)
    if (tells && std::fmod(run.getSeconds(), std::atof(std::getenv("TELL"))) < LevelRun::kFrame)
      std::fprintf(stderr, "%d, %s, seed %ld: %s\n", level, habits.casts > 1 ? "casual" : "practised", seed,
                   tell(run).c_str());
  const float exp = hero.getEXP() + (hero.getLevel() == before ? -had : left);
  return {run.getSeconds(),
          player.getLostHP(),
          player.getLongestSearch(),
          exp,
          static_cast<float>(bag().getSpirit()) - spirit,
          wounds->getPetsShare(),
          player.hasFallen(),
          player.getHyperStates()};
}

Run average(const std::vector<Run>& all, size_t first) {
  const auto count = static_cast<float>(kSeeds);
  Run sum;
  for (size_t i = first; i < first + static_cast<size_t>(kSeeds); ++i) {
    const Run& one = all[i];
    sum.seconds += one.seconds / count, sum.lost += one.lost / count;
    sum.exp += one.exp / count, sum.spirit += one.spirit / count, sum.pet += one.pet / count;
    sum.search = std::max(sum.search, one.search);
    sum.falls += one.falls, sum.hyperStates += one.hyperStates > 0;
  }
  return sum;
}

/// The goals of a level for the casual player, if the file of its place has some:
///   "limits": {"lost": [0, 1], "seconds": [40, 90]}
struct Limits {
  explicit Limits(const Json::Value& said) : lost(read(said["lost"])), seconds(read(said["seconds"])) {}
  using Range = std::pair<float, float>;
  std::optional<Range> lost, seconds;

 private:
  static std::optional<Range> read(const Json::Value& pair) {
    if (pair.size() != 2) return {};
    return Range{pair[0].asFloat(), pair[1].asFloat()};
  }
};

struct Place {
  int id;
  std::vector<int> levels;
  std::vector<Limits> limits;  // one for each level
};

std::vector<Json::Value> readAll(const std::string& folder) {
  std::vector<Json::Value> all;
  for (const auto& file : std::filesystem::directory_iterator(folder)) {
    std::stringstream text;
    text << std::ifstream(file.path()).rdbuf();
    if (const auto json = parseJson(text.str())) all.push_back(*json);
  }
  return all;
}

/// Reads the places from content/world/.
std::vector<Place> places() {
  std::vector<Place> all;
  for (const Json::Value& json : readAll("content/world")) {
    if (!json.isMember("place")) continue;
    Place& place = all.emplace_back(Place{json["place"]["id"].asInt(), {}, {}});
    for (const Json::Value& level : json["levels"])
      place.levels.push_back(level["id"].asInt()), place.limits.emplace_back(level["limits"]);
  }
  std::sort(all.begin(), all.end(), [](auto& a, auto& b) { return a.id < b.id; });
  return all;
}

/// Returns which values miss the goals of a level, or an empty text. `before` is the level before it in its place.
std::string complaints(const Run& casual, const Run& practised, const Run* before, bool isLast, int place,
                       const Limits& own) {
  constexpr int kFallsAreCommon = 100010;  // from this place on, two defeats in five runs are allowed
  constexpr float kStep = .4f, kPetsMost = .3f;
  const bool isFirst = !before;
  const auto [least, most] = own.lost.value_or(Limits::Range{isLast ? .7f : .3f, isFirst ? .7f : 1.3f});
  const auto [shortest, longest] = own.seconds.value_or(Limits::Range{60, 160});
  const int falls = isFirst ? 0 : kSeeds * (place < kFallsAreCommon ? 1 : 2) / 5;
  std::string text;
  if (casual.lost < least) text += " too easy";
  if (casual.lost > most || casual.falls > falls) text += " too hard";
  if (before && !own.lost && casual.lost > before->lost + kStep) text += " too steep";
  if (practised.lost > (isFirst ? .5f : .9f) || practised.falls > 0) text += " even for the practised";
  if (casual.seconds < shortest || casual.seconds > longest) text += " time";
  if (std::max(casual.search, practised.search) > 5) text += " nobody in sight";
  if (casual.pet > kPetsMost) text += " the pet's fight";
  return text;
}

void play(const Place& place) {
  static std::set<int> played;  // measured once, since the same seeds give the same results
  if (!played.insert(place.id).second) return;
  std::vector<std::function<Run()>> runs;
  for (const int level : place.levels)
    for (const auto* habits : {&HumanPlayer::kCasual, &HumanPlayer::kPractised})
      for (int seed = 1; seed <= kSeeds; ++seed) runs.push_back([=] { return play(level, *habits, seed); });
  constexpr HumanPlayer::Habits kNeverStrikes{.35f, 1e9f, 1e9f};
  const int first = place.levels.front();
  runs.push_back([=] { return play(first, kNeverStrikes, 1); });
  const auto results = runApart(runs);
  const auto seeds = static_cast<size_t>(kSeeds);
  std::optional<Run> before;
  for (size_t i = 0; i < place.levels.size(); ++i) {
    const Run casual = average(results, 2 * i * seeds), practised = average(results, (2 * i + 1) * seeds);
    std::printf(
        "%d  casual %4.0f s, lost %.2f, fell %d/%d   practised %4.0f s, %.2f, %d   search %2.0f s, hyper %d/%d, "
        "exp %.0f, spirit %.0f, pet %.2f %s\n",
        place.levels[i], casual.seconds, casual.lost, casual.falls, kSeeds, practised.seconds, practised.lost,
        practised.falls, std::max(casual.search, practised.search), casual.hyperStates, kSeeds, casual.exp,
        casual.spirit, casual.pet,
        complaints(casual, practised, before ? &*before : nullptr, i + 1 == place.levels.size(), place.id,
                   place.limits[i])
            .c_str());
    std::fflush(stdout);
    before = casual;
  }
  constexpr int kCubsMayDo = 100003;  // enemies of earlier places are too weak to stop a pet
  if (const Run& watched = results.back(); place.id >= kCubsMayDo && !watched.falls && watched.seconds < kTooLong)
    std::printf("%d  the pet wins it alone, in %.0f s\n", first, watched.seconds);
}

void weighKinds() {
  const int kLevel =
      std::getenv("LEVEL") ? std::atoi(std::getenv("LEVEL")) : 700012;  // any level whose boss walks in would do
  std::vector<unsigned> kinds;
  gameData().loadDataBases();
  for (const auto& enemy : gameData().queryDataListByType(QZEnemyData::TABLE)) kinds.push_back(enemy->id);
  QZDataManager::purgeSharedManager();  // each run loads them in its own process
  std::sort(kinds.begin(), kinds.end());
  std::vector<std::function<Run()>> runs;
  for (const unsigned kind : kinds)
    for (int seed = 1; seed <= kSeeds; ++seed)
      runs.push_back([=] {
        setenv("GAME_FOE", std::to_string(kind).c_str(), 1);
        return play(kLevel, HumanPlayer::kCasual, seed);
      });
  const auto results = runApart(runs);
  const auto seeds = static_cast<size_t>(kSeeds);
  for (size_t i = 0; i < kinds.size(); ++i) {
    const Run run = average(results, i * seeds);
    std::printf("%u  lost %.3f, fell %d/%d, %3.0f s\n", kinds[i], run.lost, run.falls, kSeeds, run.seconds);
  }
}

const bool registration = [] {  // registers by hand, so that `./bench` without a word leaves these out
  benchmark::RegisterBenchmark("World/kinds", once<weighKinds>)->Iterations(1)->Repetitions(1);
  for (const Place& place : places())
    benchmark::RegisterBenchmark(("World/" + std::to_string(place.id)).c_str(),
                                 [=](benchmark::State& state) {
                                   for (auto _ : state) play(place);
                                 })
        ->Iterations(1)
        ->Repetitions(1);
  return true;
}();

}  // namespace
