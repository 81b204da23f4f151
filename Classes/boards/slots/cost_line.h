#pragma once
#include "Classes/lib/game.h"
#include "Classes/lib/item_ids.h"
#include "engine/stage/node.h"

namespace engine {
class Label;
}

/// A price: an icon and a number, which is red if the player has less. It is updated when the player's amount changes.
///   cost_ = CostLine::create(ID_REWARD_SPIRIT_);        "1000"
///   cost_ = CostLine::create(503012, CostLine::withOwned);   "12 / 3"
///   cost_->setNeeded(1000);
class CostLine : public Node {
 public:
  enum Look { alone, withOwned };

  /// `thing`: id of a currency or any other item.
  static CostLine* create(int thing, Look look = alone) { return make<CostLine>(thing, look); }
  using Node::init;
  bool init(int thing, Look look);
  /// Creates only the icon, in the size that it has beside a price.
  static Node* iconOf(int thing);

  long long getNeeded() const { return needed_; }
  void setNeeded(long long needed);
  /// For a discount: the usual price is shown behind the current one, crossed out.
  void setNeeded(long long needed, long long usual);
  bool isEnough() const { return owned() >= needed_; }

  void onEnter() override;
  void update(float) override;

 private:
  long long owned() const;

  int thing_ = 0;
  Look look_ = alone;
  long long needed_ = 0, shown_ = -1;
  Ref<Label> needs_, has_;
};
