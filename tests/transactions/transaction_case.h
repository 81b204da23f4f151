#pragma once
#include <initializer_list>
#include <string>
#include <utility>
#include <vector>

#include "Classes/items/bag/bag.h"
#include "Classes/items/item.h"
#include "engine/stage/node.h"
#include "engine/time/clock.h"
#include "server/action.h"
#include "server/game_server.h"

/// Something that a player can do, and that costs or gives something. Each feature registers its own in a file of this
/// folder:
///   const Transactions transactions = {{.what = "aura of a coat",
///                         .takes = {{kCoat, 1}},
///                         .act = [](Node&) { return QZDecomposeManager::decompose(thing(kCoat)); }}};
/// mishaps_soak_test.cpp tries each of them with all kinds of faults. ends_soak_test.cpp ends the game after each of
/// them, in different places, and checks that nothing gets lost.
struct TransactionCase {
  const char* what;
  std::vector<std::pair<unsigned, unsigned>> takes;  ///< items that the player gets before: ids and amounts
  /// Does what else must happen before. It can also change the role on the server.
  void (*prepare)(server::GameServer& server) = nullptr;
  std::string (*act)(Node& board);  ///< returns the reason if it is impossible, else an empty text
};

struct Transactions {
  Transactions(std::initializer_list<TransactionCase> own) { all().insert(all().end(), own); }
  static std::vector<TransactionCase>& all() {
    static std::vector<TransactionCase> registered;
    return registered;
  }
};

template <class Kind = QZItem>
Kind* thing(unsigned id) {
  return dynamic_cast<Kind*>(bag().anyItemByDataID(id));
}

/// Returns the result of `TransactionCase::act` for a request that was sent or refused.
inline std::string whyNot(bool sent) { return sent ? "" : "not sent"; }

/// Returns the number of the game day, as the server counts them. A game day begins at 5:00.
inline Json::Value today() { return server::RequestContext::dayOf(static_cast<long>(engine::wallClock())); }
