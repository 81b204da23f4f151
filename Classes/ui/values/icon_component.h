#pragma once
#include <string>

#include "Classes/lib/game.h"
#include "engine/controls/control.h"

namespace engine {
class Label;
}
class QZSprite;

/// "399万 ": a large one takes no more room than a small one.
std::string roundedAmount(long long amount);

/// An amount of a currency behind its icon. A tap on the icon explains it.
class QZIconComponent : public Control {
 public:
  struct Currency {
    const char* icon;
    long long (*held)();  ///< how much the player has
    int worth = 1;        ///< of that in one of these
  };

  long long getHeld() const { return currency_.held() / currency_.worth; }  ///< what the player has
  /// -1 = what the player has.
  void updateInfo(long long amount);
  void updateInfoWithFloatType(float amount);  ///< with one decimal place while it is small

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
using QZGoldIngotComponent = CurrencyComponent<kGoldIngots>;  ///< ten points each
using QZExploitComponent = CurrencyComponent<kExploits>;
using QZPointComponent = CurrencyComponent<kPoints>;
using QZAuraComponent = CurrencyComponent<kAura>;
using QZSpiritComponent = CurrencyComponent<kSpirit>;
