#pragma once
#include <ctime>
#include <initializer_list>
#include <string>
#include <utility>
#include <vector>

#include "Classes/items/bag/bag.h"
#include "Classes/items/item.h"
#include "engine/stage/node.h"
#include "engine/time/clock.h"
#include "server/game_server.h"

/// Something that a player does, and that costs him something or gives him something. Each feature enters its own, in a
/// file of this folder:
///   const Transactions transactions = {{.what = "aura of a coat",
///                         .takes = {{kCoat, 1}},
///                         .act = [](Node&) { return QZDecomposeManager::decompose(thing(kCoat)); }}};
/// mishaps_soak_test.cpp tries each while all goes wrong that can; ends_soak_test.cpp ends the game after each,
/// wherever he is, and looks whether he still has it.
struct TransactionCase {
  const char* what;
  std::vector<std::pair<unsigned, unsigned>> takes;  ///< ids, and how many of each he gets beforehand
  /// What else must have happened before; the server's role can be changed, too.
  void (*prepare)(server::GameServer& server) = nullptr;
  std::string (*act)(Node& board);  ///< why he can't, or nothing
};

struct Transactions {
  Transactions(std::initializer_list<TransactionCase> own) { all().insert(all().end(), own); }
  static std::vector<TransactionCase>& all() {
    static std::vector<TransactionCase> entered;
    return entered;
  }
};

template <class Kind = QZItem>
Kind* thing(unsigned id) {
  return dynamic_cast<Kind*>(bag().anyItemByDataID(id));
}

/// As the server counts days: they begin at five.
inline Json::Value today() {
  constexpr long kFive = 5 * 3600, kDay = 24 * 3600;
  const auto now = static_cast<time_t>(engine::wallClock());
  tm local{};
  localtime_r(&now, &local);
  return Json::Int64((now + local.tm_gmtoff - kFive) / kDay);
}
