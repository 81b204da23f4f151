#pragma once
#include <array>

#include "Classes/lib/cooked_num.h"
#include "Classes/ui/values/purse.h"

class QZItem;

/// A currency that isn't the wallet's own: whoever counts it enters it, and it can be paid with like all others.
class CoinElsewhere {
 public:
  struct Entry {
    int id;  ///< of the item that stands for it
    long long (*held)();
    bool (*add)(long long change);  ///< takes, too, when it is below 0
    bool (*canHave)() = nullptr;    ///< none = always
  };
  explicit CoinElsewhere(Entry entry);
  static const Entry* find(int id);  ///< null for others
};

/// The currencies that the player has. Each is named by the item that stands for it: as a price or a reward its amount
/// is the sum. A refusal changes nothing and answers false.
class Wallet : public Purse {
 public:
  enum Coin { spirit, aura, exploits, ghostCoin, coinCount };

  long long getSpirit() const override { return coins_[spirit]; }
  long long getAura() const override { return coins_[aura]; }
  long long getExploits() const override { return coins_[exploits]; }
  long long getGhostCoin() const { return coins_[ghostCoin]; }
  void setSpirit(unsigned amount) { coins_[spirit] = amount; }
  void setAura(unsigned amount) { coins_[aura] = amount; }
  void setExploits(unsigned amount) { coins_[exploits] = amount; }
  void setGhostCoin(unsigned amount) { coins_[ghostCoin] = amount; }

  /// Also takes, when the change is below 0. More than 500,000 spirit at once comes in whole hundred thousands.
  bool addSpirit(long long change) { return add(spirit, change); }
  bool addAura(long long change) { return add(aura, change); }
  bool addExploits(long long change) { return add(exploits, change); }
  bool addGhostCoin(long long change) { return add(ghostCoin, change); }

  // --- By the item's id; also the player's points
  static bool isCurrency(int id);
  long long getCurrency(int id) const;  ///< 0 for what is none
  bool hasEnoughCurrency(int id, long long amount) const;
  bool hasEnoughCurrency(const QZItem* price) const;
  bool removeCurrency(int id, long long amount);
  bool removeCurrency(const QZItem* price);
  /// Takes what is there. False when that was less.
  bool removeCurrencyForcely(int id, long long amount);
  bool addCurrency(int id, long long change);
  /// What was paid in vain comes back whole.
  void refund(int id, long long amount);
  bool canAddCurrency(int id, long long change) const;

 private:
  bool canAdd(Coin coin, long long change) const;
  bool add(Coin coin, long long change);

  std::array<QZCookedNum<unsigned>, coinCount> coins_;
};
