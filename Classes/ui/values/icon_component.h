#pragma once
#include <string>

#include "Classes/lib/game.h"
#include "engine/controls/control.h"

namespace engine {
class Label;
}
class QZSprite;

/// Shortens large amounts: "399万 ".
std::string roundedAmount(long long amount);

/// The icon of a currency with an amount. A tap on the icon shows exact amounts.
class QZIconComponent : public Control {
 public:
  struct Currency {
    const char* icon;
    long long (*held)();  ///< returns the player's amount, in the smallest unit
    int worth = 1;        ///< number of smallest units in one: a gold ingot is 10 points
  };

  long long getHeld() const { return currency_.held() / currency_.worth; }  ///< the player's amount
  /// Shows an amount; -1 = the player's own.
  void updateInfo(long long amount);
  void updateInfoWithFloatType(float amount);  ///< small amounts get one decimal place

 protected:
  virtual bool init(const Currency& currency);
  Node* partUnder(const Touch& touch) override;
  void showPressed(Node& part, bool pressed) override;
  void tapped(Node& part) override;

 private:
  void updateCountLabel(const std::string& text);

  Currency currency_{};
  Ref<QZSprite> icon_;
  Ref<Label> count_;
};

template <const QZIconComponent::Currency& currency>
class CurrencyComponent : public QZIconComponent {
 public:
  static CurrencyComponent* create() { return make<CurrencyComponent>(); }
  bool init() override { return QZIconComponent::init(currency); }
};

extern const QZIconComponent::Currency kGoldIngots, kExploits, kPoints, kAura, kSpirit;
using QZGoldIngotComponent = CurrencyComponent<kGoldIngots>;  ///< worth ten points each
using QZExploitComponent = CurrencyComponent<kExploits>;
using QZPointComponent = CurrencyComponent<kPoints>;
using QZAuraComponent = CurrencyComponent<kAura>;
using QZSpiritComponent = CurrencyComponent<kSpirit>;
