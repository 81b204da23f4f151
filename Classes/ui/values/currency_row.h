#pragma once
#include <vector>

#include "Classes/ui/values/icon_component.h"

/// What the player has of some currencies, side by side; the first one ends where the row is placed, the others stand
/// left of it. It keeps up with what he earns and spends.
///   CurrencyRow::create({QZSpiritComponent::create(), QZAuraComponent::create()})
class CurrencyRow : public Node {
 public:
  using Currencies = std::vector<Ref<QZIconComponent>>;
  static CurrencyRow* create(const Currencies& currencies) { return make<CurrencyRow>(currencies); }
  using Node::init;
  bool init(const Currencies& currencies);

  const Currencies& getCurrencies() const { return currencies_; }
  void setEnabled(bool enabled);
  void onEnter() override;
  void update(float) override;

 private:
  Currencies currencies_;
  std::vector<long long> shown_;
};
