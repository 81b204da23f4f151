/*
 * Keeps four currency counters and routes calls by item id, either to them or to the registered
 * entries of `CoinElsewhere`. `coinOf` turns an id into an index for both `kCoins` and `coins_`,
 * and its result `coinCount` sends the caller to the registry. Additions and removals pass
 * `canAdd` or `canAddCurrency` before a value changes, while `refund` skips them for the wallet's
 * own counters. `add` and `refund` post the event of a counter after storing it.
 */
#include "Classes/items/bag/wallet.h"

#include <algorithm>
#include <climits>
#include <vector>

#include "Classes/account/player.h"
#include "Classes/items/item.h"
#include "Classes/lib/find.h"
#include "Classes/lib/game_events.h"
#include "Classes/lib/item_ids.h"

namespace {

// The rows must be in the order of `Wallet::Coin`, because a row's position is used as the enum
// value.
constexpr struct {
  int id;
  Event<> changed;
} kCoins[Wallet::coinCount] = {{ID_REWARD_SPIRIT_, QZ_EVENT_SPIRIT_COUNT_CHANGED},
                               {ID_REWARD_AURA_, QZ_EVENT_AURA_COUNT_CHANGED},
                               {ID_EXPLOITS_, QZ_EVENT_EXPLOITS_COUNT_CHANGED},
                               {ID_GHOST_COIN_, QZ_EVENT_GHOST_COIN_COUNT_CHANGED}};

/// Returns coinCount for currencies that another class stores, and for items that aren't a currency.
Wallet::Coin coinOf(int id) {
  // An unknown id yields the end of the array, whose distance from the start is `coinCount`.
  return static_cast<Wallet::Coin>(
      std::find_if(std::begin(kCoins), std::end(kCoins), [&](auto& coin) { return coin.id == id; }) - kCoins);
}

// A local static exists from the first call on, so objects like `points` can register during
// static initialization, whichever source is initialized first.
std::vector<CoinElsewhere::Entry>& coinsElsewhere() {
  static std::vector<CoinElsewhere::Entry> coins;
  return coins;
}

const CoinElsewhere points({ID_POINT_, [] { return static_cast<long long>(player().getPoints()); },
                            [](long long change) { return player().setPoints(player().getPoints() + change), true; }});

}  // namespace

CoinElsewhere::CoinElsewhere(Entry entry) { coinsElsewhere().push_back(entry); }

const CoinElsewhere::Entry* CoinElsewhere::find(int id) { return findBy(coinsElsewhere(), id, &Entry::id); }

bool Wallet::canAdd(Coin coin, long long change) const {
  constexpr long long kAtOnce = 500'000, kWhole = 100'000;
  // 500,000 and 600,000 pass, but 650,000 is refused. Subtractions never get here.
  if (coin == spirit && change > kAtOnce && change % kWhole) return false;
  // With 30 coins, -30 passes and -31 doesn't. The cast comes before the minus, since negating an
  // unsigned value would wrap.
  return -static_cast<long long>(coins_[coin]) <= change && change <= UINT_MAX - static_cast<long long>(coins_[coin]);
}

bool Wallet::add(Coin coin, long long change) {
  if (!canAdd(coin, change)) return false;
  coins_[coin] = static_cast<unsigned>(coins_[coin] + change);
  post(kCoins[coin].changed);
  return true;
}

// --- By the id of the currency's item

bool Wallet::isCurrency(int id) { return coinOf(id) != coinCount || CoinElsewhere::find(id); }

long long Wallet::getCurrency(int id) const {
  const Coin coin = coinOf(id);
  if (coin != coinCount) return coins_[coin].raw();
  const auto* elsewhere = CoinElsewhere::find(id);
  return elsewhere ? elsewhere->held() : 0;
}

bool Wallet::hasEnoughCurrency(int id, long long amount) const { return isCurrency(id) && getCurrency(id) >= amount; }
bool Wallet::hasEnoughCurrency(const QZItem* price) const {
  return price && hasEnoughCurrency(price->getDataID(), price->getAmount());
}

bool Wallet::canAddCurrency(int id, long long change) const {
  const Coin coin = coinOf(id);
  if (coin != coinCount) return canAdd(coin, change);
  const auto* elsewhere = CoinElsewhere::find(id);
  if (!elsewhere || (elsewhere->canHave && !elsewhere->canHave())) return false;
  const long long held = elsewhere->held();
  // A balance below zero can only grow. The upper check subtracts from the limit, since `held +
  // change` could overflow.
  return change < 0 ? held >= 0 && change >= -held : held <= LLONG_MAX - change;
}

bool Wallet::addCurrency(int id, long long change) {
  if (!canAddCurrency(id, change)) return false;
  const Coin coin = coinOf(id);
  return coin != coinCount ? add(coin, change) : CoinElsewhere::find(id)->add(change);
}

bool Wallet::removeCurrency(int id, long long amount) {
  // A negative amount would turn into an addition, so it is rejected first.
  return amount >= 0 && hasEnoughCurrency(id, amount) && addCurrency(id, -amount);
}
bool Wallet::removeCurrency(const QZItem* price) {
  return price && removeCurrency(price->getDataID(), price->getAmount());
}

bool Wallet::removeCurrencyForcely(int id, long long amount) {
  if (removeCurrency(id, amount)) return true;
  // The maximum with 0 matters for a balance below zero: negating -5 would add 5.
  if (amount > 0 && isCurrency(id)) addCurrency(id, -std::max(getCurrency(id), 0ll));
  return false;
}

void Wallet::refund(int id, long long amount) {
  const Coin coin = coinOf(id);
  if (coin == coinCount) return void(addCurrency(id, amount));
  // Stops at `UINT_MAX` instead of failing, so a full counter loses the excess.
  coins_[coin] = static_cast<unsigned>(std::min<long long>(coins_[coin] + amount, UINT_MAX));
  post(kCoins[coin].changed);
}
