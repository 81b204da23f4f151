#pragma once
#include <vector>

#include "Classes/ui/values/icon_component.h"

/// The player's amounts of some currencies, side by side. The first one ends at the position of the row, the others
/// stand to its left. They are updated automatically.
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
