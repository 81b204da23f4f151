/*
 * Trades items and currencies in the bag, and reverses the trade if the server reports an error.
 * `take` runs findThings, canPay and hasRoom, which only check and set `lack`, and then carryOut;
 * `commit` has to come after it. The state lives in Terms, which the list in open() keeps alive
 * while a reply is pending, even if the Exchange is gone. The reply comes through a Question or an
 * event to answered, which closes the wait, goes back if the gains are still there, and tells the
 * board.
 */
#include "Classes/items/bag/exchange.h"

#include <algorithm>
#include <map>

#include "Classes/app/global_manager.h"
#include "Classes/items/bag/bag.h"
#include "Classes/items/bag/reward.h"
#include "Classes/items/bag/stacks.h"
#include "Classes/items/gear/aura_balls.h"
#include "Classes/lib/account_interfaces.h"
#include "Classes/lib/game_managers.h"
#include "Classes/net/waits.h"
#include "Classes/ui/layout/ask.h"
#include "Classes/ui/shields/waiting_layer.h"
#include "engine/stage/node.h"

namespace {

std::string nameOf(int id) {
  const QZItem* item = createItemByID(id);
  return item ? item->getName() : std::string();
}

}  // namespace

// `gives` holds the wishes, and `taken` the actual stacks that findThings chose for them. goBack
// returns what is in `taken`, so it must stay unchanged after carryOut.
struct Exchange::Terms : Object {
  struct Wish {
    int id;
    Ref<QZItem> item;  // null: any item with the id
    unsigned amount;
    Balls balls = comeOut;
  };
  struct Thing {
    Ref<QZItem> item;
    unsigned amount;
    size_t place = 0;  // the position in the bag
    Balls balls = comeOut;
  };
  struct Sum {
    int currency;
    long long amount;
  };

  std::vector<Wish> gives;
  std::vector<Sum> pays, earns;
  std::vector<Thing> taken, brings;
  std::vector<std::function<void()>> back;
  std::string lack;

  bool findThings(bool all);
  bool canPay();
  bool hasRoom();
  void carryOut();

  bool canGoBack() const;
  void goBack();

  void send(const std::function<bool()>& request);
  void answered(const QZError* error);
  bool close();
  void tell();

  Weak<Node> board;
  Callback<bool> done;
  std::string event;
  Ref<Question> question;
  Ref<Waiting> waiting;
  int rid = 0;
  bool undone = false;
};

namespace {

/// The exchanges that wait for a reply. They end with the player's role, so that they can't change the next one.
std::vector<Ref<Object>>& open() {
  static std::vector<Ref<Object>> all;
  return all;
}
const GameManager roleGoes({.purge = {GameManager::early, [] { open().clear(); }}});

}  // namespace

// --- Terms

Exchange::Exchange() : terms_(fresh<Terms>()) {}

Exchange& Exchange::improves(Gear* piece) {
  if (piece) terms_->back.push_back(piece->wayBack());
  return *this;
}
Exchange& Exchange::changes(std::function<void()> back) {
  terms_->back.push_back(std::move(back));
  return *this;
}
Exchange& Exchange::gives(QZItem* item, unsigned amount, Balls balls) {
  terms_->gives.push_back({item ? item->getDataID() : 0, item, amount, balls});
  return *this;
}
Exchange& Exchange::gives(int id, unsigned amount) {
  if (id && amount) terms_->gives.push_back({id, nullptr, amount});
  return *this;
}
Exchange& Exchange::pays(int currency, long long amount) {
  terms_->pays.push_back({currency, amount});
  return *this;
}
// A currency's item is booked as a sum in `earns`, so hasRoom doesn't ask for a cell for it.
Exchange& Exchange::brings(QZItem* item) {
  if (!item) return *this;
  const int id = item->getDataID();
  if (Bag::isCurrency(id)) return brings(id, item->getAmount());
  terms_->brings.push_back({item, item->getAmount()});
  return *this;
}
Exchange& Exchange::brings(int currency, long long amount) {
  terms_->earns.push_back({currency, amount});
  return *this;
}

// --- Carrying out

bool Exchange::take() {
  Terms& terms = *terms_;
  if (!terms.findThings(true) || !terms.canPay() || !terms.hasRoom()) return false;
  terms.carryOut();
  return true;
}
const std::string& Exchange::lack() const { return terms_->lack; }

// The result of findThings is ignored on purpose, and canPay and hasRoom are skipped, so a
// shortage or a full bag can't stop the exchange.
void Exchange::takeWhatIsThere() {
  terms_->findThings(false);
  terms_->carryOut();
}

bool Exchange::Terms::findThings(bool all) {
  taken.clear();
  // Counts what earlier wishes have claimed from each stack. Two wishes for 3 from a stack of 5
  // get 3 and 2, so the second lacks 1: with `all` this fails, without it both parts are taken.
  std::map<const QZItem*, unsigned> used;
  const auto& items = bag().getItems();
  for (const Wish& wish : gives) {
    unsigned missing = wish.amount;
    for (const auto& item : wish.item ? Bag::Items{wish.item} : stacksOf(wish.id)) {
      if (!bag().containsItem(item) || item->getIsExpired()) continue;
      const unsigned some = std::min(missing, item->getAmount() - used[item]);
      // The position is noted before anything leaves the bag, because goBack needs the original
      // one.
      const auto place = static_cast<size_t>(std::find(items.begin(), items.end(), item) - items.begin());
      if (some) taken.push_back({item, some, place, wish.balls});
      used[item] += some;
      missing -= some;
    }
    if (missing && all) return lack = nameOf(wish.id) + "不足", false;
  }
  return true;
}

bool Exchange::Terms::canPay() {
  // Prices in the same currency are added up first. Two prices of 200 need 400, though a purse of
  // 300 would pass a check of each one alone.
  std::map<int, long long> sums;
  for (const Sum& price : pays) sums[price.currency] += price.amount;
  for (const auto& [currency, amount] : sums)
    if (amount < 0 || !bag().hasEnoughCurrency(currency, amount)) return lack = nameOf(currency) + "不足", false;
  return true;
}

/// Each removed stack frees a cell. An added item needs none if it joins a stack.
bool Exchange::Terms::hasRoom() {
  std::map<const QZItem*, unsigned> leaving;
  for (const Thing& one : taken) leaving[one.item] += one.amount;
  const auto& items = bag().getItems();
  const auto freed = std::count_if(items.begin(), items.end(), [&](const auto& item) {
    const auto at = leaving.find(item);
    return at != leaving.end() && at->second == item->getAmount();
  });
  const auto needed = std::count_if(brings.begin(), brings.end(), [](const Thing& one) {
    unsigned none = 0;
    return !bag().isItemAddable(one.item, &none);
  });
  // With 30 cells and 30 items, two new cells and one freed one make 31, which is refused. If no
  // new cell is needed, even an overfull bag passes.
  if (!needed || bag().itemsCount() + needed - freed <= bag().getBagSize()) return true;
  return lack = "背包已满", false;
}

// The balls are read from a piece before it leaves. They join `brings` and `earns`, so that they
// are added below with the rest, and canGoBack and goBack include them. Removals precede additions
// to free their cells first.
void Exchange::Terms::carryOut() {
  for (const Thing& one : taken)
    if (one.balls == comeOut)
      for (const auto& [ball, aura] : freedBalls(*one.item)) {
        brings.push_back({ball, 1});
        earns.push_back({ID_REWARD_AURA_, aura});
      }
  for (const Sum& price : pays) bag().removeCurrencyForcely(price.currency, price.amount);
  for (const Thing& one : taken) bag().removeItemFromBag(one.item, one.amount);
  for (const Thing& one : brings) bag().addItemToBagForcely(one.item);
  for (const Sum& gain : earns) bag().refund(gain.currency, gain.amount);
  savedGame().setSaveFlag(SavedGame::SAVE_BAG);
}

// --- Undoing

/// Returns whether the exchange can be undone: not after the player has used what it has given. Then the next upload
/// tells the server about it.
bool Exchange::Terms::canGoBack() const {
  // An added stack may have merged with another one, so stackable items are judged by id and
  // amount. Other items must still be the very same piece.
  const auto isThere = [](const Thing& one) {
    if (!one.item->isStackable()) return bag().containsItem(one.item);
    const QZItem* stack = bag().anyItemByDataID(static_cast<unsigned>(one.item->getIdentify()));
    return stack && stack->getAmount() >= one.amount;
  };
  return !undone && std::all_of(brings.begin(), brings.end(), isThere) &&
         std::all_of(earns.begin(), earns.end(),
                     [](const Sum& gain) { return bag().hasEnoughCurrency(gain.currency, gain.amount); });
}

void Exchange::Terms::goBack() {
  // Blocks a second undoing, and is what tell reports to the board.
  undone = true;
  for (const Sum& gain : earns) bag().removeCurrency(gain.currency, gain.amount);
  for (const Thing& one : brings) {
    if (one.item->isStackable()) {
      bag().removeItemFromBag(one.item->getIdentify(), one.amount);
    } else {
      // The player may have put the new piece on in the meantime. It has to return to the bag
      // before it can be removed from there.
      bag().unloadEquipedItem(one.item);
      bag().removeItemFromBag(one.item, one.amount);
    }
  }
  // Lower positions go first, so that the later ones are right again. If B and D left A B C D, B
  // returns to 1 and then D to 3; with D first, A C would have no position 3 yet.
  std::stable_sort(taken.begin(), taken.end(), [](auto& one, auto& other) { return one.place < other.place; });
  // each item returns to its own position
  for (const Thing& one : taken) bag().putBack(one.item, one.amount, one.place);
  for (const Sum& price : pays) bag().refund(price.currency, price.amount);
  // The last change is undone first, because it may build on the earlier ones.
  for (auto step = back.rbegin(); step != back.rend(); ++step) (*step)();
  bag().itemImproved(nullptr);
  savedGame().setSaveFlag(SavedGame::SAVE_BAG);  // another upload may have included the change
  savedGame().keepUnsentUserData();
}

// --- Reply of the server

void Exchange::commit(Node& board, Callback<bool> done, std::function<bool()> request) {
  terms_->board = &board;
  terms_->done = std::move(done);
  terms_->rid = savedGame().getCurrentNumRid();
  // Must happen before `send`, which may close the exchange at once: close succeeds only for
  // entries of this list.
  open().push_back(terms_);
  terms_->send(request);
}

void Exchange::Terms::send(const std::function<bool()>& request) {
  // close removes the entry from open(), which may be the last reference to this object.
  const Ref<Terms> held = this;
  if (request) {
    question = make<Question>([self = Weak<Terms>(this)](const QZError* error) {
      if (self) self->answered(error);
    });
    bool sent = false;
    question->during([&] { sent = request(); });
    if (!sent) {  // no request was sent, so there will be no reply
      if (close()) goBack(), tell();
      return;
    }
    // The question may have ended while request() ran, and then there is nothing left to wait for.
    if (!question->isOpen()) return;
    question->setAwaited(true);
    if (!QZWaitingLayer::isWaitingFor(QZ_EVENT_GO_ON)) game().startWaitingUntilEventCome(QZ_EVENT_GO_ON);
    return;
  }
  static unsigned count = 0;
  event = "EXCHANGE_SAVED_" + std::to_string(++count);  // a unique name: uploads with the same event end together
  // Observing starts before the upload, so that an early answer isn't missed.
  events().observe(this, event, [this](Object* error) { answered(dynamic_cast<const QZError*>(error)); });
  savedGame().needShowSaveTip(false);
  if (!savedGame().sendUserDataToServer(event)) return;
  waiting = make<Waiting>();
  game().startWaitingUntilEventCome(event);
}

void Exchange::Terms::answered(const QZError* error) {
  const Ref<Terms> held = this;
  if (!close()) return;
  // If the gains have been used, the exchange stays despite the error: the player sees the
  // message, but `done` gets true.
  if (error && canGoBack()) goBack();
  if (game().isGoingToBeKickedOut()) return;
  ui::showError(error);
  tell();
}

/// Ends the wait. Returns false if the exchange has ended before, or belongs to another role.
bool Exchange::Terms::close() {
  events().forget(this);
  waiting = nullptr;
  // The entry is erased before the role is compared, so it goes even if the role has changed. A
  // second reply finds nothing to erase and is ignored.
  return std::erase(open(), this) && rid == savedGame().getCurrentNumRid();
}

void Exchange::Terms::tell() {
  // `board` is a weak reference, so a board that has closed in the meantime gets no call.
  if (board && board->isRunning()) done(!undone);
}
