// Boards get replies from the server with random wrong values, and sometimes in a wrong format.
#include <algorithm>

#include "Classes/account/player.h"
#include "Classes/features/guild/guild_manager.h"
#include "Classes/features/kept.h"
#include "Classes/heroes/hero.h"
#include "Classes/lib/sheets.h"
#include "Classes/ui/boards/board_place.h"
#include "engine/controls/keyboard.h"
#include "engine/controls/menu_item.h"
#include "tests/account/role_at_play.h"
#include "tests/soak.h"

namespace {

// Boards that open without a building's id. Those of guild buildings are added in anyBoard().
constexpr BOARD_ENUM kBoards[] = {BOARD_STORE,   BOARD_RECHARGE, BOARD_FIRST_RECHARGE,    BOARD_CAMPAIGN,
                                  BOARD_RANKS,   BOARD_SIGN_IN,  BOARD_MISSIONS,          BOARD_MYSTERIOUS_STORE,
                                  BOARD_CHAT,    BOARD_MAIL,     BOARD_RECHARGE_CAMPAIGN, BOARD_TIME_LIMITED_STORE,
                                  BOARD_WELFARE, BOARD_FRIENDS,  BOARD_POPULARITY,        BOARD_LOTTERY,
                                  BOARD_HIRE,    BOARD_GUILD,    BOARD_GUILD_ENTRANCE,    BOARD_PK,
                                  BOARD_DUELS};

/// Returns a random board. If it belongs to a guild building, also returns the building's id, otherwise 0.
std::pair<BOARD_ENUM, int> anyBoard(std::minstd_rand& dice) {
  const auto houses = guildBuildingKinds();
  // One draw covers both lists, so each entry has about the same chance. With the 21 boards above,
  // 20 gives BOARD_DUELS and 23 gives the third building.
  const size_t which = dice() % (std::size(kBoards) + houses.size());
  if (which < std::size(kBoards)) return {kBoards[which], 0};
  const GuildBuildingKind& house = houses[which - std::size(kBoards)];
  return {house.board, house.id};
}

struct OddRepliesSoakTest : RoleAtPlay {
  OddRepliesSoakTest() {
    for (const char* sheet : {"interface/components/components.plist", "interface/window_com/window_com.plist",
                              "interface/ui_texts/ui_texts.plist"})
      qz_preload_plist_img_res(sheet, true);
    stage.go(QZGlobalManager::STATE_TO_TOWN);
    player().getHero()->setLevel(60);
    player().markGuideSequenceComplete(900037);
  }
  ~OddRepliesSoakTest() override { place.clear(); }

  /// Returns a random position that looks touchable, mostly in the window that was opened last.
  static std::optional<Point> somethingToTouch(std::minstd_rand& dice) {
    std::vector<Point> places;
    const Rect window({}, director().getWinSize());
    // The lambda gets itself as an argument because a lambda has no name for calling itself. A
    // hidden node ends the walk for its whole subtree, so buttons in hidden windows aren't
    // collected.
    const auto walk = [&](const auto& self, const Node& node) -> void {
      if (!node.isVisible()) return;
      const Size size = node.getContentSize();
      const Point middle = node.toWorld({size.width / 2, size.height / 2});
      const bool isTouched = dynamic_cast<const MenuItem*>(&node) || dynamic_cast<const TouchHandler*>(&node);
      // Nodes at least half as wide as the window are left out, otherwise large touch layers would
      // be chosen in place of the buttons on them. The middle has to be on the screen because that
      // is where the tap goes.
      if (isTouched && size.width < window.size.width / 2 && window.contains(middle)) places.push_back(middle);
      for (const auto& child : node.getChildren()) self(self, *child);
    };
    walk(walk, *director().getRunningScene());
    if (places.empty()) return {};
    // Nodes added later are collected later, so the last quarter belongs mostly to the newest
    // window. Two draws out of three stay in it: of 40 places they take one from 30 to 39. The
    // quarter holds at least one place, even if there is just one in all, so the modulo below is
    // never by zero.
    const size_t behind = dice() % 3 ? places.size() * 3 / 4 : 0;
    return places[behind + dice() % (places.size() - behind)];
  }

  void round(BOARD_ENUM kind, int house, std::minstd_rand& dice) {
    Kept::expireAll();
    server.give(json(R"({"point": 50000, "guild": {"gname": "青云盟", "contribution": 3000, "levels":
        {"601001": 3, "601002": 3, "601003": 3, "601004": 3, "601005": 3, "601006": 3}}})"));
    // The guild's data is requested before the faults are set, so each round starts as a member of
    // a guild with known buildings.
    guilds().requestGuildInfo(), runFrames(3);
    // An earlier round may have changed these amounts through its replies or purchases, so they
    // are set anew.
    player().setPoints(50000);
    bag().setSpirit(3'000'000), bag().setAura(100'000), bag().addExploits(100'000);
    // The spoiler draws from its own generator, seeded by a single number from dice. The number of
    // replies therefore doesn't shift the draws that choose the taps. It is mutable because each
    // draw changes the captured generator.
    server.injectFault("", {.spoil = [own = std::minstd_rand(dice())](Json::Value& reply) mutable {
                         // A reply gets zero to five faults. Five out of six change values within
                         // it, and the sixth kind damages the reply as a whole.
                         for (unsigned faults = own() % 6; faults > 0; --faults)
                           if (own() % 6)
                             makeOdd(reply, own);
                           else
                             reply = damaged(reply, own);
                         // Restores the code after the faults, so that a spoiled code doesn't turn
                         // the reply into a refusal and keep the odd values from being read.
                         reply["code"] = 1000;
                       }});
    // This request comes after the faults are set, so the building's own data is already spoiled
    // when its board opens.
    if (house) guilds().requestGuildBuildingInfo(house), runFrames(3);
    place.open(*director().getRunningScene(), kind);
    runFrames(12);
    for (unsigned taps = dice() % 16; taps > 0; --taps) {
      // A tap may have closed the board. It is opened again so that the remaining taps still have
      // something to hit.
      if (place.hasClosed()) place.open(*director().getRunningScene(), kind), runFrames(12);
      // An open keyboard means that the last tap reached a text field. Some text is entered and
      // the keyboard closed before the next place is chosen.
      if (keyboard().isOpen()) keyboard().type("石头"), keyboard().close();
      const auto touched = somethingToTouch(dice);
      if (!touched) continue;
      director().touches().began(1, *touched);
      runFrames(1);
      director().touches().ended(1, *touched);
      runFrames(6);
    }
    place.close();
    // Ends the spoiling before the cleanup, since the function refers to this round alone.
    server.clearFaults();
    runFrames(3);
    // This is a copy, because removeFromParent() changes the scene's own list during the loop.
    // Windows that the taps left open go as well, so the next round begins with an empty scene.
    const auto children = director().getRunningScene()->getChildren();
    for (const auto& child : children) child->removeFromParent();
  }

  BoardPlace place;
};

TEST_F(OddRepliesSoakTest, WrongValuesDontEndTheGame) {
  for (Soak soak("odd_replies", 30); soak.goesOn();) {
    const unsigned seed = soak.seed();
    // The board, the faults and the taps all derive from this one seed, so the same seed repeats a
    // round.
    std::minstd_rand dice(seed);
    const auto [kind, house] = anyBoard(dice);
    const auto began = std::chrono::steady_clock::now();
    round(kind, house, dice);
    const std::chrono::duration<double> took = std::chrono::steady_clock::now() - began;
    // A wrong count can also make a board do far too much work without ending the game, so the
    // time of a round is limited too.
    EXPECT_LT(took.count(), 20) << "board " << kind;
    // With a seed given from outside, one round is enough: more would only repeat it.
    if (std::getenv("SOAK_SEED")) break;
  }
}

}  // namespace
