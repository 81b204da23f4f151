#pragma once
#include <functional>
#include <string>

#include "Classes/items/gear/gear.h"
#include "Classes/lib/item_ids.h"
#include "engine/core/callback.h"

namespace engine {
class Node;
}

/// What is taken from the player, and what he gets for it: all of it or nothing (a transaction), and the way back when
/// the server doesn't take note of it.
///   Exchange exchange;
///   exchange.gives(manual).gives(recipe.source_id_1, 3).pays(ID_REWARD_SPIRIT_, 200).brings(staff);
///   if (!exchange.take()) return exchange.lack();
///   exchange.commit(board, {this, &ForgePage::forged});
/// One that just waits for the next save ends with `take`.
class Exchange {
 public:
  Exchange();

  // --- What it is about
  /// Remembers the piece as it is now. Change it after `take`, then tell `QZBagManager::itemImproved`.
  Exchange& improves(Gear* piece);
  /// What else changes: `back` undoes it.
  Exchange& changes(std::function<void()> back);
  /// The aura balls in a piece that is given up come out into the bag, unless they go along to another one.
  enum Balls { comeOut, goAlong };
  Exchange& gives(QZItem* item, unsigned amount = 1, Balls balls = comeOut);
  Exchange& gives(int id, unsigned amount);        ///< out of several stacks, too
  Exchange& pays(int currency, long long amount);  ///< by its item's id
  Exchange& brings(QZItem* item);                  ///< made, but not in the bag yet
  Exchange& brings(int currency, long long amount);

  // --- Doing it
  /// False, and nothing has changed, when something is missing, or has no room once the rest has gone.
  bool take();
  /// What that was, for the player.
  const std::string& lack() const;
  /// For what the server has already decided: takes what is there, and gives into a full bag, too.
  void takeWhatIsThere();

  /// Sends it to the server while the player waits; `request` does so in place of the usual upload. When that fails, he
  /// reads why, and has all as before, also if the board has gone. Else `done` hears whether it holds.
  void commit(engine::Node& board, Callback<bool> done, std::function<bool()> request = nullptr);

 private:
  struct Terms;
  Ref<Terms> terms_;
};
