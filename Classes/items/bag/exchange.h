#pragma once
#include <functional>
#include <string>

#include "Classes/items/gear/gear.h"
#include "Classes/lib/item_ids.h"
#include "engine/core/callback.h"

namespace engine {
class Node;
}

/// The terms of an exchange. An exchange is carried out completely or not at all. If the server doesn't confirm the
/// exchange, `commit` undoes it.
///   Exchange exchange;
///   exchange.gives(manual).gives(recipe.source_id_1, 3).pays(ID_REWARD_SPIRIT_, 200).brings(staff);
///   if (!exchange.take()) return exchange.lack();
///   exchange.commit(board, {this, &ForgePage::forged});
/// Without `commit`, the server gets the change with the next upload.
class Exchange {
 public:
  Exchange();

  // --- Terms
  /// Saves the state of a piece, to restore it if necessary. Change the piece after `take`, then call
  /// `Bag::itemImproved`.
  Exchange& improves(Gear* piece);
  /// Adds another change, which `back` undoes.
  Exchange& changes(std::function<void()> back);
  /// `comeOut`: the aura balls in the piece return to the bag. `goAlong`: another piece gets them.
  enum Balls { comeOut, goAlong };
  Exchange& gives(QZItem* item, unsigned amount = 1, Balls balls = comeOut);
  Exchange& gives(int id, unsigned amount);        ///< may take from several stacks
  Exchange& pays(int currency, long long amount);  ///< the id of the currency's item
  Exchange& brings(QZItem* item);                  ///< an item that isn't in the bag yet
  Exchange& brings(int currency, long long amount);

  // --- Carrying out
  /// Returns false and changes nothing if something is missing, or if there is no room even after the removal.
  bool take();
  /// Returns what was missing, as a text for the player.
  const std::string& lack() const;
  /// For exchanges that the server has already decided: takes what is available, and adds items even to a full bag.
  void takeWhatIsThere();

  /// Sends the change to the server behind the waiting indicator. `request` replaces the usual upload. If it fails,
  /// everything is undone and the player gets a message, even if the board has closed. If the player has already used
  /// the result, the exchange stays. `done` gets false if the exchange was undone.
  void commit(engine::Node& board, Callback<bool> done, std::function<bool()> request = nullptr);

 private:
  struct Terms;
  Ref<Terms> terms_;
};
