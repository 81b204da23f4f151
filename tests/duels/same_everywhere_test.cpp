// A fight must be the same on all devices that show it. Each test fight is reduced to a checksum over all its frames,
// which must not depend on the window, the camera, the memory layout or the build.
//   ./test SameEverywhere             compares some fights with tests/duels/checksums.txt
//   ./test soak                       compares all of them, in the optimised build
//   RECORD=1 ./test SameEverywhere    writes the file again after an intended change
#include <bit>
#include <fstream>
#include <map>
#include <sstream>

#include "Classes/lib/random.h"
#include "tests/duels/ring.h"
#include "tests/duels/team_run.h"
#include "tests/soak.h"

namespace {

constexpr const char* kRecord = "tests/duels/checksums.txt";

/// Differences between devices that must not change a fight.
struct Device {
  float width, camera;
  size_t clutter;  ///< allocated blocks, which change all addresses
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

/// An arena on a `Device`, with a fixed list of random numbers, as in a replay.
struct Recorded : Ring {
  Recorded(int number, const Device& device) {
    constexpr uint32_t kMax = 0x7fffffff;
    director().setDesignSize({device.width, 320}, Director::Keep::height);
    for (size_t i = 0; i < device.clutter; ++i) clutter.push_back(std::make_unique<char[]>(16 + i * 37 % 700));
    for (size_t i = 0; i < clutter.size(); i += 2) clutter[i] = nullptr;
    srand48(number);
    std::vector<uint32_t> chance;
    for (int i = 0; i < 500; ++i) chance.push_back(static_cast<uint32_t>(lrand48()));
    qzSetExternalRandList(chance, 0, kMax);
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

/// Both heroes have a magic weapon that finds its own targets.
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

/// Four players against a boss: the server's fight, and that of one player.
uint64_t team(int number, const Device& device) {
  Recorded ring(number, device);
  const auto look = [&](const Team& team) {
    for (const QZGameObj* one : team.getAll())
      for (const float value : {one->getPosition().x, one->getPosition().y, one->getHP()}) ring.sum.add(value);
  };
  TeamRun run(number, device.camera);
  const auto course = run.lead(-1, look);
  FollowingGame game(run, number % ::team::kSeats);
  for (const auto& moment : course) {
    for (const auto& frame : moment.told) game.fight.heard(frame);
    game.goOn();
    look(game.fight.getTeam());
  }
  return ring.sum.get();
}

TEST(SameEverywhere, ChecksumsAreTheSameOnAllDevices) {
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
    for (int number = 0; number < count; number += Soak::isWanted() || getenv("RECORD") ? 1 : kSome) {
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
