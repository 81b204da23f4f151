/*
 * Plays the game like a careless person: each call of act draws one number and turns it into a
 * tap, drag, key, text, fight, trip out of the app, server fault or shell outcome. Input goes
 * through the host's game, which is then run for some frames so that the app can react, while
 * faults are handed to the test server and change later replies. All choices come from one
 * generator, so a seed stands for a whole sequence, and any added or removed draw changes
 * everything after it. Places to touch and visible texts are both found by the same walk over the
 * running scene.
 */
#pragma once
#include <algorithm>
#include <atomic>
#include <filesystem>
#include <map>
#include <optional>
#include <random>
#include <string>
#include <vector>

#include "Classes/account/save_load_manager.h"
#include "Classes/app/global_manager.h"
#include "Classes/items/bag/bag.h"
#include "Classes/lib/app_config.h"
#include "Classes/lib/ciphers/cipher.h"
#include "Classes/lib/json.h"
#include "Classes/ui/windows/msg_box.h"
#include "engine/controls/keyboard.h"
#include "engine/controls/menu_item.h"
#include "engine/files/files.h"
#include "engine/stage/director.h"
#include "engine/stage/scene.h"
#include "engine/text/label.h"
#include "engine/touch/touch.h"
#include "host/game.h"
#include "server/game_server.h"

/// Does random things, on a phone and a network with random faults. The same seed repeats them.
class RandomPlayer {
 public:
  // An odd seed makes a player that never leaves the app, an even one a player that may.
  RandomPlayer(host::Game& game, server::GameServer& server, unsigned seed)
      : game_(game), server_(server), dice_(seed), staysIn_(seed % 2) {}

  /// Does one random thing, which usually takes some frames.
  void act() {
    // One draw decides the action, and the limits below are cumulative. Without a keyboard or a
    // running fight, 620 of 1000 draws tap a thing, 80 tap anywhere, 60 drag, 180 press a key, 40
    // leave the app, 15 inject a fault and the last 5 set a shell outcome.
    const int whim = below(1000);
    if (keyboard().isOpen() && whim < 300) return type();
    const PausableFight* running = game().getFight();
    const bool goesOn = running && !running->isPausedByPlayer() && !QZMsgBox::countOnStage();
    if (goesOn && whim < 300) return fight();  // attacks would have no effect while the fight is paused
    if (whim < 620) return tap(somethingToTouch());
    if (whim < 700) return tap(anyPlace());
    if (whim < 760) return drag();
    // Two of three draws press the key and one releases it, so a key can stay down over many later
    // actions.
    if (whim < 940) return press(pick(kKeys), below(3) > 0);
    if (whim < 980) return lookAway();
    if (whim < 995) return server_.injectFault(pick(below(2) ? kActions : kLists), mishap());
    game_.shell().setOutcome(below(2) ? "login" : "payment", pick(kOutcomes));
  }

  void frames(int count) {
    for (; count > 0; --count) game_.runFrame(kFrame);
  }
  // Returns 0 to limit - 1. The limit must be positive, because it is used as a divisor.
  int below(int limit) { return static_cast<int>(dice_() % static_cast<unsigned>(limit)); }

  /// Returns whether any reply of the server was changed.
  static bool hasSpoiled() { return spoiled_; }

  /// Returns all texts on stage, from back to front.
  static std::string words() {
    std::string words;
    forEachSeen([&](const Node& node) {
      if (const auto* label = dynamic_cast<const Label*>(&node)) words += label->getString() + '|';
    });
    return words;
  }

 private:
  static constexpr float kFrame = 1.f / 30;
  static inline const std::vector<std::string> kKeys = {"left",   "right",  "up",     "down",   "attack", "jump",
                                                        "skill1", "skill2", "skill3", "skill4", "magic",  "pause"};
  static inline const std::vector<std::string> kActions = {
      "",          "savedata",   "register",    "roledata",      "lvvictory",     "levelenter",
      "lvlottery", "rolecreate", "enhanceitem", "crossdisaster", "receivereward", "buypurview"};
  /// Requests that boards send.
  static inline const std::vector<std::string> kLists = {
      "shop",        "buygoods",      "mysteryshop2",  "timelimitshop", "lotteryinfo", "drawlottery",
      "mail",        "event",         "tasklist",      "rolesigninfo",  "chatreceive", "chatpreview",
      "welfareinfo", "friendlist",    "hire",          "roletop",       "ginfo",       "glist",
      "ghomeland",   "gbuildinginfo", "gblist",        "gbuild",        "gbup",        "gletter",
      "pklist",      "pkenemy",       "pkwin",         "islandlist",    "islandinfo",  "snatchisland",
      "snatchend",   "gdomain",       "gdomaindetail", "gmakewar",      "gilist",      "giinfo"};
  static inline const std::vector<std::string> kOutcomes = {"successful", "failed", "cancelled", "17"};
  static inline const std::vector<std::string> kNonsense = {"石头",
                                                            "青云",
                                                            "白露",
                                                            "",
                                                            "   ",
                                                            "'; DROP",
                                                            "%s%n",
                                                            "\xF0\x9F\x90\x92",
                                                            "999999999999999999999",
                                                            "-1",
                                                            std::string(300, 'x')};

  template <class T>
  const T& pick(const std::vector<T>& all) {
    return all[static_cast<size_t>(below(static_cast<int>(all.size())))];
  }

  template <class Visit>
  static void forEachSeen(const Visit& visit) {
    // The lambda gets itself as an argument, since it can't name itself in its own body. A parent
    // is visited before its children, and an invisible node hides its whole subtree.
    const auto walk = [&](const auto& self, const Node& node) -> void {
      if (!node.isVisible()) return;
      visit(node);
      for (const auto& child : node.getChildren()) self(self, *child);
    };
    if (const Scene* scene = director().getRunningScene()) walk(walk, *scene);
  }

  Point anyPlace() {
    const Size window = director().getWinSize();
    return {static_cast<float>(below(static_cast<int>(window.width))),
            static_cast<float>(below(static_cast<int>(window.height)))};
  }
  /// Returns the centre of a random button, or of another thing on stage.
  Point somethingToTouch() {
    std::vector<Point> buttons, others;
    const Rect window({}, director().getWinSize());
    forEachSeen([&](const Node& node) {
      const Size size = node.getContentSize();
      const Point middle = node.toWorld({size.width / 2, size.height / 2});
      // Skips slivers, nodes wider than half the window, such as backgrounds, and nodes whose
      // centre is outside the window, where a touch would miss them.
      if (size.width < 8 || size.width > window.size.width / 2 || !window.contains(middle)) return;
      const bool button = dynamic_cast<const MenuItem*>(&node) || dynamic_cast<const TouchHandler*>(&node);
      (button ? buttons : others).push_back(middle);
    });
    // Buttons are taken half of the time if there are any, otherwise the rest. The chosen list can
    // still be empty, hence the check that follows.
    const auto& places = !buttons.empty() && below(2) ? buttons : others;
    if (places.empty()) return anyPlace();
    // Two of three times the first three quarters are skipped, as later nodes were visited later.
    // With 8 places, behind is 6 and the index is 6 or 7; with 1 place it is 0, so at least one
    // candidate is left.
    const auto count = static_cast<int>(places.size()), behind = below(3) ? count * 3 / 4 : 0;
    return places[static_cast<size_t>(behind + below(count - behind))];  // mostly in the window that was opened last
  }

  void tap(Point place) {
    const int finger = below(2);
    game_.press(finger, place);
    // One of eight touches is held for 30 frames, which is a second at kFrame.
    frames(below(8) ? 1 : 30);  // sometimes holds the touch
    game_.release(finger, place);
    frames(1 + below(15));
  }
  void drag() {
    const int finger = below(3);
    Point place = below(2) ? somethingToTouch() : anyPlace();
    game_.press(finger, place);
    for (int moves = below(12); moves > 0; --moves) {
      frames(1);
      // Four of five moves shift the finger diagonally by -15 to 15 units in steps of 5; the fifth
      // jumps anywhere. The new place is stored, so the release happens where the finger really
      // is.
      game_.move(finger, place = below(5) ? place + Point{5, 5} * static_cast<float>(below(7) - 3) : anyPlace());
      // Leaves the app now and then while the finger is still down.
      if (below(40) == 0) lookAway();
    }
    game_.release(finger, place);
    frames(1);
  }
  void press(const std::string& key, bool down) {
    game_.key(key, down);
    frames(1 + below(3));
  }
  /// Runs to the right, attacking and casting.
  void fight() {
    // Releases left first, as an earlier press may have left it down. Right stays down after the
    // fight, until a later press releases it.
    game_.key("left", false);
    game_.key("right", true);
    // At most 39 blows with four key changes each, and 1 to 3 frames per change: the longest fight
    // takes 468 frames, or 15.6 seconds.
    for (int blows = below(40); blows > 0; --blows) {
      for (const auto& key : {std::string("attack"), "skill" + std::to_string(1 + below(4))}) {
        press(key, true);
        press(key, false);
      }
    }
  }
  void type() {
    keyboard().type(pick(kNonsense));
    if (below(3) == 0) keyboard().erase();
    if (below(2)) keyboard().close();
    frames(1);
  }
  /// Makes saving fail as on a full disk, or work again.
  static void fillPhone() {
    // A directory with this name prevents a file of the same name from being written, and the
    // folder inside keeps it from being empty. remove_all returns 0 if there was nothing to
    // remove, so each call switches between the two states.
    const std::string next = files().getWritablePath() + "savedata.dat.new/";
    if (!std::filesystem::remove_all(next)) std::filesystem::create_directories(next + "full");
  }
  void lookAway() {
    if (staysIn_) return;
    if (below(4) == 0) fillPhone();
    game_.leave();
    frames(below(3));
    game_.comeBack();
    if (below(2)) director().screenRestored();
    frames(1);
  }

  server::Fault mishap() {
    server::Fault fault = badReply();
    fault.times = 1 + below(3);
    return fault;
  }
  server::Fault badReply() {
    // An encrypted reply of the usual form, from which case 4 takes a beginning that is always at
    // least one character too short.
    const std::string good = *qzDesEncrypt(qzGetSK(), R"({"code":1000})", DES_TEXT);
    // Cases 0 to 8 have a chance of 1 in 12 each; the remaining three numbers go to default, so a
    // spoiled reply is the most frequent fault.
    switch (below(12)) {
      case 0:
        return {.status = 300 + below(300)};
      case 1:
        return {.connectionFault = server::Reply::ConnectionFault::cut};
      case 2:
        return {.connectionFault = server::Reply::ConnectionFault::nonsense};
      case 3:
        return {.hold = below(4) ? std::to_string(below(30)) : "forever"};
      case 4:
        return {.body = good.substr(0, static_cast<size_t>(below(static_cast<int>(good.size()))))};
      case 5:
        return {.reply = parseJson(below(2) ? "[]" : R"({"code":1000})")};
      case 6:
        return {.reply = parseJson(R"({"code":[],"errorMsg":{},"servicetime":"x","list":7,"savedata":[3]})")};
      case 7:
        return {.reply = parseJson(R"({"code":1001,"errorMsg":"服务器繁忙"})")};
      case 8:
        return {.reply = parseJson(R"({"code":1010,"errorMsg":"您的账号在别处登录"})")};
      default:
        // The lambda keeps its own copy of the dice, because it runs on the server's thread. What
        // it draws doesn't disturb the player's sequence either.
        return {.spoil = [dice = dice_](Json::Value& reply) mutable {
          spoiled_ = true;
          spoil(reply, dice);
        }};
    }
  }

  /// Replaces a random value by another one.
  static void spoil(Json::Value& value, std::minstd_rand& dice) {
    static const Json::Value kOthers = *parseJson(R"([null, [], {}, "", "x", -1, 0, 7, 1e300, 99999999999, true,
        [[]], {"x": []}, 2147483647])");
    // Stops here with a chance of 1 in 4, otherwise goes one level deeper: the 5 in {"a": {"b":
    // 5}} is reached with 3/4 * 3/4 = 9/16. Empty values are replaced at once, which also keeps
    // the size from being 0 in the divisions below.
    if (value.empty() || dice() % 4 == 0) {
      value = kOthers[static_cast<Json::ArrayIndex>(dice() % kOthers.size())];
    } else if (value.isArray()) {
      spoil(value[static_cast<Json::ArrayIndex>(dice() % value.size())], dice);
    } else if (value.isObject()) {
      const auto names = value.getMemberNames();
      spoil(value[names[dice() % names.size()]], dice);
    } else {
      value = kOthers[static_cast<Json::ArrayIndex>(dice() % kOthers.size())];
    }
  }

  static inline std::atomic<bool> spoiled_ = false;  // set by the server's thread

  host::Game& game_;
  server::GameServer& server_;
  std::minstd_rand dice_;
  const bool staysIn_;  // never leaves the app, since a return could repair a screen without a way out
};
