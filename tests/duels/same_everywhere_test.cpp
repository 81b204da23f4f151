// Whoever follows a fight on another device must see the same one. So each is turned into one number, a checksum over
// all of its frames: it is the same in any window, wherever the camera looks, however memory is laid out, and in each
// build.
//   ./test SameEverywhere             compares some fights with tests/duels/checksums.txt
//   ./test soak                       all of them, in both builds
//   RECORD=1 ./test SameEverywhere    writes them anew, when fights have changed
#include <bit>
#include <fstream>
#include <map>
#include <random>
#include <sstream>

#include "Classes/enemies/enemy_factory.h"
#include "Classes/enemies/enemy_obj.h"
#include "Classes/heroes/body/role_factory.h"
#include "Classes/lib/random.h"
#include "tests/duels/ring.h"
#include "tests/soak.h"

namespace {

constexpr const char* kRecord = "tests/duels/checksums.txt";

/// What a device may have other than the next.
struct Device {
  float width, camera;
  size_t clutter;  ///< blocks of memory that something else holds
};
constexpr Device kNarrow{480, 400, 0}, kWide{720, 120, 5000};

class Checksum {
 public:
  void add(float value) {
    constexpr uint64_t kPrime = 0x100000001b3;
    sum_ = (sum_ ^ std::bit_cast<uint32_t>(value)) * kPrime;
  }
  uint64_t get() const { return sum_; }

 private:
  uint64_t sum_ = 0xcbf29ce484222325;
};

/// An arena on such a device, where chance comes from a recording.
struct Recorded : Ring {
  Recorded(int number, const Device& device) {
    constexpr uint32_t kMost = 0x7fffffff;
    director().setDesignSize({device.width, 320}, Director::Keep::height);
    for (size_t i = 0; i < device.clutter; ++i) clutter.push_back(std::make_unique<char[]>(16 + i * 37 % 700));
    for (size_t i = 0; i < clutter.size(); i += 2) clutter[i] = nullptr;
    srand48(number);
    std::vector<uint32_t> chance;
    for (int i = 0; i < 500; ++i) chance.push_back(static_cast<uint32_t>(lrand48()));
    qzSetExternalRandList(chance, 0, kMost);
    qzSetExternalRandListEnabled(true);
    field.online = true;
    field.getCurGameLayer()->setCameraPosition({device.camera, 0}, 0);
  }
  ~Recorded() {
    qzSetExternalRandListEnabled(false);
    director().setDesignSize({480, 320}, Director::Keep::height);
  }

  void goOn(std::initializer_list<QZGameObj*> fighters) {
    field.advance(kFrame);
    endFrame();
    for (const QZGameObj* one : fighters)
      for (const float value : {one->getPosition().x, one->getPosition().y, one->getHP()}) sum.add(value);
  }

  std::vector<std::unique_ptr<char[]>> clutter;
  Checksum sum;
};

/// Both have a magic weapon that looks for its targets itself.
uint64_t duel(int number, const Device& device) {
  constexpr int kPeople = 15, kArrows = 500008;
  Recorded ring(number, device);
  Json::Value people[] = {Ring::person(number % kPeople), Ring::person((number * 2 + 1) % kPeople)};
  for (Json::Value& one : people) {
    one["rolelv"] = 43;
    one["eqlist"].append(Json::objectValue)["A2"] = kArrows;
  }
  const Ref<QZRoleObj> left = ring.enter(people[0], false), right = ring.enter(people[1], true);
  Duel duel(*left, *right, 0);
  while (duel.advance(Ring::kFrame) == Duel::OPEN) ring.goOn({left, right});
  ring.sum.add(static_cast<float>(duel.getResult()));
  return ring.sum.get();
}

/// Whatever comes to the thumbs of four players who have met a boss.
uint64_t team(int number, const Device& device) {
  constexpr unsigned kBoss = 424;
  constexpr int kFrames = 900, kOften = 8;
  Recorded ring(number, device);
  std::vector<Ref<QZRoleObj>> heroes;
  for (int i = 0; i < 4; ++i) {
    Json::Value who = Ring::person(number % 5 + 2 * i);
    who["rolelv"] = 60;
    heroes.emplace_back(createRoleByRoleInfoDesc(Rival::read(who).desc, ring.field.getFightScheduler(),
                                                 ring.field.getFightActionManager()));
    ring.field.placeFriend(heroes.back(), {200 + 60 * static_cast<float>(i), 8});
  }
  const Ref<QZGameObj> boss(QZEnemyFactory::sharedFactory()->createEnemy(kBoss, ring.field.getFightScheduler(),
                                                                         ring.field.getFightActionManager()));
  boss->setLevel(60);
  ring.field.placeEnemy(boss, {600, 8}, true);
  std::mt19937 thumbs(static_cast<unsigned>(number));
  for (int frame = 0; frame < kFrames; ++frame) {
    QZRoleObj& hero = *heroes[thumbs() % heroes.size()];
    const auto& skills = hero.getRoleInfoDesc()->getInitiativeSkillList();
    switch (thumbs() % kOften) {
      case 0:
        hero.jump(QZRoleObj::JUMP_UP);
        break;
      case 1:
        hero.runWithoutDestination(hero.getPosition().x < boss->getPosition().x ? QZRoleObj::WALK_RIGHT
                                                                                : QZRoleObj::WALK_LEFT);
        break;
      case 2:
        if (!skills.empty()) hero.castSkill(static_cast<unsigned>(skills[thumbs() % skills.size()].first));
        break;
      default:
        hero.attack();
    }
    ring.goOn({heroes[0], heroes[1], heroes[2], heroes[3], boss});
  }
  return ring.sum.get();
}

TEST(SameEverywhere, FightsAreOneNumberEach) {
  constexpr int kSome = 10;
  const struct {
    std::string name;
    uint64_t (*fight)(int number, const Device& device);
    int count;
  } kinds[] = {{"duel", duel, 50}, {"team", team, 20}};
  std::map<std::string, std::string> recorded;
  std::ifstream file(kRecord);
  for (std::string name, sum; file >> name >> sum;) recorded[name] = sum;
  for (const auto& [kind, fight, count] : kinds)
    for (int number = 0; number < count; number += Soak::isWanted() ? 1 : kSome) {
      const std::string name = kind + std::to_string(number);
      std::ostringstream narrow, wide;
      narrow << std::hex << fight(number, kNarrow);
      wide << std::hex << fight(number, kWide);
      EXPECT_EQ(narrow.str(), wide.str()) << name;
      if (getenv("RECORD")) recorded[name] = narrow.str();
      EXPECT_EQ(narrow.str(), recorded[name]) << name;
    }
  if (!getenv("RECORD")) return;
  std::ofstream now(kRecord);
  for (const auto& [name, sum] : recorded) now << name << ' ' << sum << '\n';
}

}  // namespace
