#include <chrono>
#include <iostream>
#include <random>
#include <sstream>
#include <thread>

#include "Classes/account/login_manager.h"
#include "Classes/account/save_load_manager.h"
#include "Classes/lib/item_ids.h"
#include "engine/files/disk.h"
#include "engine/files/files.h"
#include "host/process.h"
#include "tests/app/stage.h"
#include "tests/folder.h"
#include "tests/items/things.h"
#include "tests/net/play.h"
#include "tests/soak.h"

namespace {

using G = QZGlobalManager;

constexpr const char* kFolder = "KILLED_PLAYERS_FOLDER";

/// A player who buys and sells potions, and changes weapons. Each action also adds a coin, so that the coins count the
/// actions.
struct Customer {
  static int coins() { return static_cast<int>(bag().getGhostCoin()); }

  void act() {
    QZItem* potions = bag().anyItemByDataID(Things::potion);
    if (!coins()) {
      for (const int weapon : {Things::sword, Things::legend}) bag().addItemToBag(createItemByID(weapon));
    } else if (dice() % 2) {
      bag().equipItem(bag().anyItemByDataID(dice() % 2 ? Things::sword : Things::legend), false);
    } else if (potions && dice() % 4 == 0) {
      bag().sellItemFromBag(potions);
    } else if (bag().removeCurrency(ID_REWARD_SPIRIT_, 10)) {
      bag().addItemToBag(Things::potion, 1u);
    }
    bag().addGhostCoin(1);
  }
  /// Returns whether each action was saved completely or not at all.
  static bool isWhole() {
    const QZItem* potions = bag().anyItemByDataID(Things::potion);
    const long long worth = bag().getSpirit() + (potions ? potions->getTotalSpiritSellingPrice() : 0);
    const bool armed = bag().containsItem(Things::sword) && bag().containsItem(Things::legend);
    return worth == 1000 && armed == (coins() > 0);
  }
  std::minstd_rand dice{std::random_device{}()};
};

/// Not a test of its own, but the process that the test below kills. After each upload, it prints how many coins are
/// saved.
TEST(KillSoakTest, DISABLED_Player) {
  files().setWritablePath(std::getenv(kFolder));
  FakeStage stage;
  const Things things;
  Customer customer;
  game().observeEvents();
  const auto frame = [] {
    director().runFrame(1.f / 30);
    std::this_thread::sleep_for(std::chrono::microseconds(200));
  };
  disk().writeAtOnce(false);  // as on a phone
  saves().loadBaseData();
  game().setState(G::STATE_LOGIN);
  login().signInAsGuest();
  while (game().getState() == G::STATE_LOGIN) frame();
  if (game().getState() == G::STATE_CREATE_ROLE) login().createNewRole(1, "石头");
  while (saves().getCurrentNumRid() == 0) frame();
  std::cout << (customer.isWhole() ? "has " : "broken ") << customer.coins() << std::endl;

  const Ref<Object> listener = box(0);
  int sent = 0;
  events().observe(listener, "TOLD", [&](Object* error) {
    if (!error) std::cout << "saved " << sent << std::endl;
  });
  for (;;) {
    customer.act();
    const int coins = customer.coins();
    if (coins % 7 == 0) saves().keepUnsentUserData();  // as when the app is paused
    if (coins % 2 == 0 && saves().getUIWaitingEvent().empty()) sent = coins, saves().sendUserDataToServer("TOLD");
    frame();
  }
}

TEST(KillSoakTest, SavedProgressSurvivesAKill) {
  const Folder folder;
  server::GameServer server;
  setenv("GAME_DATA_KEY", "12345678", 1);
  setenv("GAME_SERVER", server.getUrl().c_str(), 1);
  setenv(kFolder, folder.folder.c_str(), 1);
  int saved = 0, starts = 0, kill = 0;
  for (Soak soak("kills", 3); soak.goesOn(); ++kill) {
    host::Helper player({"/proc/self/exe", "--gtest_filter=KillSoakTest.DISABLED_Player",
                         "--gtest_also_run_disabled_tests", "--gtest_brief=1"});
    int told = 0;
    const auto hear = [&](const std::string& line) {
      std::istringstream words(line);
      std::string what;
      int number = 0;
      if (!(words >> what >> number)) return;
      EXPECT_NE(what, "broken") << "after kill " << kill;
      if (what == "saved") saved = number, ++told;
      if (what != "has") return;
      ++starts;
      EXPECT_GE(number, saved) << "after kill " << kill;
    };
    // Kills every eighth process at once, perhaps before it has signed in.
    for (const int wanted = kill % 8 ? 1 + static_cast<int>(soak.dice() % 12) : 0; told < wanted;) {
      const std::string line = player.readLine();
      ASSERT_FALSE(line.empty()) << "the process has ended by itself";
      hear(line);
    }
    std::this_thread::sleep_for(std::chrono::microseconds(soak.dice() % 30'000));
    player.kill();
    for (std::string line; !(line = player.readLine()).empty();) hear(line);
  }
  EXPECT_GT(starts, kill / 2);
}

}  // namespace
