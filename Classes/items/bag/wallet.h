#pragma once
#include <array>

#include "Classes/lib/cooked_num.h"
#include "Classes/ui/values/purse.h"

class QZItem;

/// Registers a currency that another class stores, so that it can be paid like the others.
class CoinElsewhere {
 public:
  struct Entry {
    int id;  ///< the id of the item that represents it
    long long (*held)();
    bool (*add)(long long change);  ///< negative amounts are subtracted
    bool (*canHave)() = nullptr;    ///< null = always
  };
  explicit CoinElsewhere(Entry entry);
  static const Entry* find(int id);  ///< null if there is none
};

/// The player's currencies. Each is represented by an item: in a price or a reward, the amount of that item is the
/// amount of the currency. If a function returns false, nothing has changed, except after `removeCurrencyForcely`.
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

  /// Negative changes are subtracted. More than 500,000 spirit at once must be whole hundreds of thousands, otherwise
  /// nothing is added.
  bool addSpirit(long long change) { return add(spirit, change); }
  bool addAura(long long change) { return add(aura, change); }
  bool addExploits(long long change) { return add(exploits, change); }
  bool addGhostCoin(long long change) { return add(ghostCoin, change); }

  // --- By the id of the currency's item, including points
  static bool isCurrency(int id);
  long long getCurrency(int id) const;  ///< 0 for items that aren't a currency
  bool hasEnoughCurrency(int id, long long amount) const;
  bool hasEnoughCurrency(const QZItem* price) const;
  bool removeCurrency(int id, long long amount);
  bool removeCurrency(const QZItem* price);
  /// Subtracts the amount, or all if there is less. Returns false then.
  bool removeCurrencyForcely(int id, long long amount);
  bool addCurrency(int id, long long change);
  /// Adds a currency without the limit of `addSpirit`, for example to return a payment.
  void refund(int id, long long amount);
  bool canAddCurrency(int id, long long change) const;

 private:
  bool canAdd(Coin coin, long long change) const;
  bool add(Coin coin, long long change);

  std::array<QZCookedNum<unsigned>, coinCount> coins_;
};
