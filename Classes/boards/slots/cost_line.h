#pragma once
#include "Classes/lib/game.h"
#include "Classes/lib/item_ids.h"
#include "engine/stage/node.h"

namespace engine {
class Label;
}

/// What something costs: an icon and a number, which turns red when the player has less. It keeps up with what he has.
///   cost_ = CostLine::create(ID_REWARD_SPIRIT_);        "1000"
///   cost_ = CostLine::create(503012, CostLine::withOwned);   "12 / 3"
///   cost_->setNeeded(1000);
class CostLine : public Node {
 public:
  enum Look { alone, withOwned };

  /// A currency, or any other thing, by its item's id.
  static CostLine* create(int thing, Look look = alone) { return make<CostLine>(thing, look); }
  using Node::init;
  bool init(int thing, Look look);
  /// Only its icon, as large as it is there.
  static Node* iconOf(int thing);

  long long getNeeded() const { return needed_; }
  void setNeeded(long long needed);
  /// A bargain: what it usually costs stands behind it, struck through.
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
