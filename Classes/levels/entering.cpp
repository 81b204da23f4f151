/*
 * Brings the player from the choice of a level into the level itself. An EnterLevelQueryInfo
 * carries the choice, the payment and the checkpoint through all dialogs and requests.
 * enterLevel() leads by way of payEntry() to requestToEnter(); the replies arrive in
 * priceReceived(), entryBought() or levelOpened() and end in goIn() or notOpened(). An attempt
 * that fails after payment has to pass through giveBack(). A paid ticket is also kept in ticket_
 * until the entry succeeds or the ticket is returned.
 */
#include "Classes/account/hiring.h"
#include "Classes/app/game_states.h"
#include "Classes/app/notices.h"
#include "Classes/data/data_manager.h"
#include "Classes/data/items/item_data.h"
#include "Classes/data/levels/level_data.h"
#include "Classes/items/bag/bag.h"
#include "Classes/levels/level_manager.h"
#include "Classes/levels/spots/spot_kinds.h"
#include "Classes/lib/account_interfaces.h"
#include "Classes/lib/game_events.h"
#include "Classes/lib/item_ids.h"
#include "Classes/lib/json.h"
#include "Classes/paying/pay.h"
#include "Classes/paying/prices.h"
#include "Classes/ui/buttons/check_box.h"
#include "Classes/ui/windows/answer.h"
#include "Classes/ui/windows/msg_box.h"
#include "Classes/world/field/battle_record_manager.h"
#include "engine/stage/scene.h"

namespace {

// Event that reports the end of the bag upload; payTicket() listens for it and passes the same
// name to the upload.
constexpr std::string_view kTicketSaved = "LEVEL_TICKET_SAVED";
constexpr int kHighestFloor = 9999;  // in the tower
constexpr int kResetByServer = 8;    // a state in the server's replies

/// Levels that the server closes again from time to time.
constexpr bool isClosedAgain(int id) { return id >= 700079 && id <= 700096; }

// A reply without a state counts as -1 and so as not opened. An errorMsg means refusal even if the
// state is 0.
bool isOpened(const Json::Value& reply) {
  return getIntValueFromJson(reply["state"], -1) == 0 && !reply.isMember("errorMsg");
}

Cost costOf(const QZItem& ticket) { return {ticket.getAmount(), ticket.getIdentify()}; }

// A missing key, or one without item data, opens nothing.
bool opens(const QZItem* key, int level) {
  const QZItemData* data = key ? key->getItemData() : nullptr;
  return data &&
         std::find(data->enter_level_id.begin(), data->enter_level_id.end(), level) != data->enter_level_id.end();
}

}  // namespace

/// Some levels can never be resumed, even if there is a checkpoint.
bool QZLevelManager::canGoOn(int id) const {
  const SpotKind::Row* kind = SpotKind::find(id);
  return kind && !kind->isAlwaysNew && canGoOnFightingInLevel(id);
}

// Levels without a SpotKind row, those that are entered at once and those with a usable checkpoint
// skip the question about the price.
ENTER_LEVEL_MODE QZLevelManager::getPreferredLevelEnterMode(int id) const {
  const SpotKind::Row* kind = SpotKind::find(id);
  return !kind || kind->goesInAtOnce || canGoOn(id) ? ENTER_GO_ON : ENTER_ASK_PRICE;
}

/// Tells the player why the level can't be entered, and ends the waiting indicator.
void QZLevelManager::refuse(const std::string& text) {
  notices().showGameTip(text);
  events().post(QZ_EVENT_GO_ON);
}

/// Cancels the entry, and returns what was paid.
void QZLevelManager::stayOut(EnterLevelQueryInfo* query) {
  giveBack(*query);
  events().post(QZ_EVENT_GO_ON);
}

void QZLevelManager::enterLevel(int id, int floor, ENTER_LEVEL_MODE mode, int progressId,
                                Callback<EnterLevelQueryInfo*> offer) {
  // The reference keeps the key alive after the manager lets go of it in the next line. A refused
  // attempt clears the held key too.
  const Ref<QZItem> key = getHoldedEnterKey();
  setHoldedEnterKey(nullptr);  // the key was only for this attempt
  if (isSubLevelLocked(id)) return refuse(isClosedAgain(id) ? "此关卡已经重置，请重新进入." : "此关卡尚未解锁.");
  if (isWorldMapSubLevelInLocked(id)) return refuse(LevelProgress::tooYoung(kOtherWorldMapsLevel));
  auto* query = fresh<EnterLevelQueryInfo>();
  query->levelID = id;
  // Floor 0 becomes 1, and 12000 becomes 9999.
  query->levelNum = std::clamp(floor, 1, kHighestFloor);
  query->mode = mode;
  query->progressID = progressId;
  query->key = key;
  query->offer = std::move(offer);
  // Both branches go on to payEntry(), the first one after the player has answered.
  hiring().isHireRoleAvailableForLevel(id) ? chooseHero(query) : payEntry(query);
}

/// Asks whether a hired hero shall fight in place of the player's own.
void QZLevelManager::chooseHero(EnterLevelQueryInfo* query) {
  constexpr float kFontSize = 13;
  constexpr int kZ = 9934;
  auto* question = QZMsgBox::createWithTextAndOKCancelBtn("请决定是否使用佣兵进入关卡.", nullptr, true);
  auto* box = QZCheckBox::create("使用佣兵参战", ui::kFont, kFontSize, ui::kBrown,
                                 [query](QZCheckBox*, int event) { query->isUseHire = event == QZCheckBox::CHECKED; });
  question->addLinearSubview(box);
  // The answer comes after enterLevel() has returned, so the handler holds a reference to the
  // query.
  ui::onAnswer(*question, [kept = Ref(query)](int tag) {
    tag == QZAlertLayer::TAG_OK ? levels().payEntry(kept) : levels().stayOut(kept);
  });
  if (Scene* scene = gameStates()._getRunningScene()) scene->addChild(question, kZ);
}

// --- Price: a free entry, or items

bool QZLevelManager::refreshLevelFreeInfo(const Json::Value& byLevel) {
  // The counts are replaced, not merged: a reply that isn't an object leaves no free entries.
  // Member names are level ids, and a name that yields 0 is skipped.
  freeEntries_.clear();
  if (byLevel.isObject())
    for (const std::string& name : byLevel.getMemberNames())
      if (const int id = getIntValueFromJson(name, 0)) freeEntries_[id] = getIntValueFromJson(byLevel[name], 0);
  return true;
}

// Uses find() so that asking about an unknown level adds no entry to the map.
int QZLevelManager::getFreeEntries(int id) const {
  const auto found = freeEntries_.find(id);
  return found == freeEntries_.end() ? 0 : found->second.raw();
}

// Tries the ways to pay in order: a free entry, the held key, then the item that the level costs.
// Nothing has been taken yet at this point, so the refusals below have nothing to give back.
void QZLevelManager::payEntry(EnterLevelQueryInfo* query) {
  const int id = query->levelID;
  // Both questions share this: agreeing runs `pay`, declining ends in stayOut(). The query is kept
  // alive by the reference captured here.
  const auto offer = [query = Ref(query)](const std::string& question, const auto& pay) {
    constexpr float kFontSize = 15;
    ui::confirm(
        question, [query, pay] { pay(query); }, kFontSize, [query] { levels().stayOut(query); });
  };
  if (getFreeEntries(id) > 0)
    return offer("此次可以免费进入关卡，是否进入？", [](EnterLevelQueryInfo* query) { levels().useFreeEntry(query); });

  const auto* level = gameData().getData<QZSubLevelData>(id);
  const QZItem* key = query->key;
  // The key replaces the level's usual item only if it opens this level and is still in the bag.
  // The amount comes from the level in either case.
  const int item = opens(key, id) && bag().containsItem(key) ? key->getIdentify() : level->enter_cost_id.raw(),
            amount = level->enter_cost_num;
  // Without an item to pay, the server is asked straight away; it may still name a price of its
  // own.
  if (!item || amount <= 0) return requestToEnter(query);
  const Ref<QZItem> ticket = createItemByID(item);
  if (!ticket) return refuse("没有进入关卡所需道具！");
  ticket->setAmount(static_cast<unsigned>(amount));
  if (!bag().has(costOf(*ticket))) return refuse("进入关卡所需的\"" + ticket->getName() + "\"数量不足！");
  offer("是否使用" + std::to_string(amount) + "个" + ticket->getName() + "进入关卡？",
        [ticket](EnterLevelQueryInfo* query) { levels().payTicket(query, ticket); });
}

void QZLevelManager::useFreeEntry(EnterLevelQueryInfo* query) {
  // Counted down before the server answers. The mark in the query lets giveBack() undo it: 2
  // entries become 1, and 2 again after a refusal.
  freeEntries_[query->levelID] -= 1;
  query->usedFreeEntry = true;
  requestToEnter(query);
}

/// Uploads the bag without the ticket before the request, since the server checks it.
void QZLevelManager::payTicket(EnterLevelQueryInfo* query, QZItem* ticket) {
  // The question may have been open for a while. payEntry() looks at the bag again and asks or
  // refuses anew.
  if (!bag().has(costOf(*ticket))) return payEntry(query);  // the ticket was used meanwhile
  bag().pay(costOf(*ticket));
  // The query's reference is for giveBack(), the manager's for getTicketJson() while the entry is
  // undecided.
  query->ticket = ticket_ = ticket;
  // Registered before the upload starts, so that its end can't be missed.
  events().observe(this, kTicketSaved, [this, kept = Ref(query)](Object* error) {
    // One answer is enough; otherwise a later upload with this event would request the entry
    // again.
    events().forget(this, kTicketSaved);
    // A null error means that the bag was saved. Otherwise the ticket goes back to the bag, and
    // the player sees the reason.
    if (!error) return requestToEnter(kept);
    giveBack(*kept);
    refuse(static_cast<QZError*>(error)->getDesc());
  });
  notices().startWaitingUntilEventCome(kTicketSaved);
  savedGame().needShowSaveTip(false);
  savedGame().sendUserDataToServer(kTicketSaved);
}

// Clears both marks in the query as it reads them, so a second call for the same query returns
// nothing more.
void QZLevelManager::giveBack(EnterLevelQueryInfo& query) {
  if (std::exchange(query.usedFreeEntry, false)) freeEntries_[query.levelID] += 1;
  const Ref<QZItem> ticket = std::exchange(query.ticket, nullptr);
  if (!ticket) return;
  // Ends the pending state before the item is back in the bag; otherwise getTicketJson() would
  // still report it.
  ticketUsed();
  bag().addItemToBagForcely(ticket);
}

/// Marks the ticket as used or returned. The next save no longer contains it.
void QZLevelManager::ticketUsed() {
  // The flag is set only if a ticket was pending, so entries without one cause no extra saving of
  // the bag.
  if (std::exchange(ticket_, nullptr)) savedGame().setSaveFlag(SavedGame::SAVE_BAG);
}

// Null unless a ticket has been paid for an entry that is still undecided.
Json::Value QZLevelManager::getTicketJson() const { return ticket_ ? ticket_->serializedJsonValue() : Json::Value(); }

// Restores a ticket from JSON such as getTicketJson() gives.
bool QZLevelManager::returnTicket(const Json::Value& json) {
  bag().addItemToBagForcely(createItemByJson(json));
  return true;
}

// --- Checkpoint

void QZLevelManager::chooseStart(EnterLevelQueryInfo& query) {
  const int id = query.levelID;
  // ENTER_ANEW and ENTER_RESET ignore a checkpoint. The other modes resume it if canGoOn() allows
  // that.
  query.canGoOn = query.mode != ENTER_ANEW && query.mode != ENTER_RESET && canGoOn(id);
  QZLevelSpotInfo* spot = query.canGoOn ? getLevelSpotInfo(id) : QZLevelSpotInfo::create(id);
  // The floor applies to new runs only, and is set before initLevelSpotInfo() prepares the spot.
  if (spot && !query.canGoOn) spot->beginAt(query.levelNum);
  // Null means that no start could be made here; readStart() may then still take one from the
  // reply.
  query.initialLevelSpotInfo = spot && (query.canGoOn || spot->initLevelSpotInfo()) ? spot : nullptr;
}

/// Reads the checkpoint to start from. Returns false if only the server knows the enemies and hasn't sent them.
bool QZLevelManager::readStart(const Json::Value& reply, EnterLevelQueryInfo& query) {
  QZLevelSpotInfo* spot = reply["spotdata"].empty() ? nullptr : QZLevelSpotInfo::create(query.levelID);
  // The server's checkpoint wins only if it can be read and belongs to this level. Otherwise the
  // one from chooseStart() stays.
  if (spot && spot->deserializeFromJsonValue(reply["spotdata"]) && spot->getSubLevelID() == query.levelID)
    query.initialLevelSpotInfo = spot;
  // Levels without a SpotKind row need no checkpoint, so for them a missing one is no failure.
  return query.initialLevelSpotInfo || !SpotKind::find(query.levelID);
}

// --- Replies of the server

/// Reads the values that any of these replies may contain.
void QZLevelManager::entryAnswered(const Json::Value& reply) {
  getIntValueFromJson(reply["record"], 0) == 1 ? battleRecord().startRecord() : battleRecord().stopRecord();
  setBossRole(reply["boss"]);
  if (!reply["hirerole"].empty()) hiring().handleRoleDataFromJsonVale(reply["hirerole"]);
  // with unsaved changes, the player's progress is newer than the reply
  const bool knowsAll = !(savedGame().getSaveFlag() & SavedGame::SAVE_LEVELS);
  if (knowsAll && reply.isMember("level")) deserializeFromJsonValue(reply["level"]);
}

/// Asks the server to enter the level, for the price in `query` if it is known already.
void QZLevelManager::requestToEnter(EnterLevelQueryInfo* query) {
  // Runs again on each pass, because the mode may have changed since the price was asked.
  chooseStart(*query);
  Body fields{{"levelid", query->levelID.raw()}, {"levelnum", query->levelNum.raw()}, {"mode", query->mode}};
  // Set before a request goes out, since addEntryTo() takes the details from here.
  entering_ = query;
  // The first pass has no price yet: it asks for one or, in other modes, for the entry itself.
  // After the player agrees in priceReceived(), the second pass finds the price and buys.
  if (!query->price)
    return void(sendRequest(query->mode == ENTER_ASK_PRICE ? TAG_REQUEST_ENTER_LEVEL_MODE_QUERY_PRICE
                                                           : TAG_REQUEST_ENTER_LEVEL_MODE_QUERY_ENTER,
                            fields, query));
  const Cost cost{query->price->getAmount(), query->price->getIdentify()};
  // entryBought() reads item and amount back from these two fields, even when the query no longer
  // exists.
  fields.all["price"]["A2"] = cost.item;
  fields.all["price"]["A4"] = Json::Int64(cost.amount);
  if (affords(TAG_REQUEST_BUY_LEVEL_ENTRY, cost, fields))
    return void(sendRequest(TAG_REQUEST_BUY_LEVEL_ENTRY, fields, query));
  if (cost.item == ID_POINT_)
    offerPoints();
  else
    notices().showGameTip(query->price->getName() + "不足");
  // Ends the attempt in both cases, so a ticket or free entry used before comes back.
  stayOut(query);
}

/// Adds details about the level that the player is entering. Adds nothing if a lost request is repeated later, in a
/// town.
void QZLevelManager::addEntryTo(Json::Value& body) const {
  const EnterLevelQueryInfo* query = entering_;
  if (!query || body["levelid"] != query->levelID.raw()) return;
  const SpotKind::Row* kind = SpotKind::find(query->levelID);
  // Only some kinds of level send their checkpoint; for the others "spotdata" is left out.
  const QZLevelSpotInfo* start = kind && kind->sentOnEntering ? query->initialLevelSpotInfo.get() : nullptr;
  body["progress_id"] = query->progressID.raw();
  body["isusehire"] = query->isUseHire;
  body["spirit"] = Json::Int64(bag().getSpirit());
  body["priceversion"] = getPriceVersion();
  if (start) body["spotdata"] = start->serializedJsonValue();
}

/// Asks the player about the price, unless the entry is free.
void QZLevelManager::priceReceived(const Json::Value& reply, EnterLevelQueryInfo* query) {
  entryAnswered(reply);
  const int state = getIntValueFromJson(reply["state"], -1);
  // State 0 means that there is nothing to pay: the player goes in without a question.
  if (state == 0) return readStart(reply, *query) ? goIn(*query) : notOpened(reply, *query);
  if (state < 0 || !reply.isMember("price")) return notOpened(reply, *query);
  query->price = createPreviewItemByJson(reply["price"]);
  // States above 0 are read as bits. Bit 4 is an error even along with others, so 5 is refused,
  // while 1 asks for a reset and 2 for a new run.
  if (!query->price || state & 4) {
    giveBack(*query);
    return refuse("发生未知错误");
  }
  const bool reset = state & 1;
  query->mode = reset ? ENTER_RESET : ENTER_ANEW;
  // A caller that passed its own offer takes over here, and the question below isn't shown.
  if (query->offer) return query->offer(query);
  const SpotKind::Row* kind = SpotKind::find(query->levelID);
  const std::string place = kind && kind->place ? kind->place(query->levelNum) : "关卡";
  ui::confirm(
      "确定要 " + std::string(query->canGoOn ? "放弃当前的挑战记录，" : "") + "花费" +
          std::to_string(query->price->getAmount()) + query->price->getName() + (reset ? "重置并 " : "") + "进入" +
          place + "进行挑战吗?",
      [kept = Ref(query)] { levels().requestToEnter(kept); }, query->canGoOn ? 16 : 17,
      [kept = Ref(query)] { levels().stayOut(kept); });
}

/// If the player has paid but the reply was lost, the level can be continued without paying. If the player is already
/// in the middle of the level, that run comes first.
Outcome QZLevelManager::entryBought(const Json::Value& reply, const Json::Value& asked, EnterLevelQueryInfo* query) {
  if (!reply.isMember("state")) return false;
  // The query is null if the request was repeated after a lost reply. A new one is then filled
  // from the fields that were sent.
  const Ref<EnterLevelQueryInfo> entry = query ? query : fresh<EnterLevelQueryInfo>();
  if (isOpened(reply)) {
    if (!query) {
      entry->levelID = getIntValueFromJson(asked["levelid"], 0);
      entry->levelNum = getIntValueFromJson(asked["levelnum"], 1);
      entry->mode = ENTER_ANEW;
      // Returns before the price is taken, so the running attempt stays and no currency is
      // removed.
      if (canGoOn(entry->levelID)) return "请先完成当前的挑战";
      chooseStart(*entry);
      // May replace the start that chooseStart() made with the one in the reply.
      readStart(reply, *entry);
      if (!entry->initialLevelSpotInfo) return false;
      // Only stores the checkpoint. The level isn't started, as the player may be elsewhere by
      // now.
      settleIn(*entry);
    }
    // Taken only once the server has opened the level; a refused entry leaves the currency alone.
    // The price comes from the sent fields because the query may be new.
    bag().removeCurrencyForcely(getIntValueFromJson(asked["price"]["A2"], 0),
                                getLongValueFromJson(asked["price"]["A4"], 0));
  }
  if (query) levelOpened(reply, query);
  return true;
}

void QZLevelManager::levelOpened(const Json::Value& reply, EnterLevelQueryInfo* query) {
  entryAnswered(reply);
  // Items that the server reports as consumed are removed even if the level wasn't opened.
  for (const auto& item : readItems(reply["consume"])) bag().removeItemFromBag(item->getIdentify(), item->getAmount());
  if (!isOpened(reply)) return notOpened(reply, *query);
  // The progress id stays as it was if the reply has none.
  query->progressID = getIntValueFromJson(reply["progress_id"], query->progressID);
  readStart(reply, *query) ? goIn(*query) : notOpened(reply, *query);
}

void QZLevelManager::notOpened(const Json::Value& reply, EnterLevelQueryInfo& query) {
  // Comes before the cases below, so each kind of refusal returns the payment.
  giveBack(query);
  const int state = getIntValueFromJson(reply["state"], -1);
  if (state == kResetByServer) {
    resetLevelState(query.levelID);
    return refuse("关卡已重置，请重新进入");
  }
  // Prefers errorMsg, then message; if both are empty, the text shows the state number, for
  // example "(state:3)".
  const std::string why = getStringValueFromJson(reply["errorMsg"], getStringValueFromJson(reply["message"]));
  refuse(why.empty() ? "关卡进入失败(state:" + std::to_string(state) + ") " : why);
}

/// Stores the checkpoint and marks it to be saved, since the game may end before the fight begins.
void QZLevelManager::settleIn(EnterLevelQueryInfo& query) {
  // Levels that need no checkpoint arrive here without one, and nothing is stored for them.
  if (!query.initialLevelSpotInfo) return;
  query.initialLevelSpotInfo->levelEntered(query.levelNum, query.progressID);
  setLevelSpotInfo(query.initialLevelSpotInfo);
  setCanEnter(query.levelID, true);
  setNeedToUploadSpotInfo(query.levelID, true);
}

void QZLevelManager::goIn(EnterLevelQueryInfo& query) {
  // From here on the ticket is spent: it leaves ticket_, and the bag is marked for saving.
  ticketUsed();
  comeOut();
  settleIn(query);
  play(query.levelID);
}

void QZLevelManager::play(int id) {
  comeOut();
  // Read after settleIn() has stored the checkpoint. If that names a level inside this one, the
  // inner level is played; 0 means that there is none.
  const QZLevelSpotInfo* spot = getLevelSpotInfo(id);
  const int inside = spot ? spot->getLevelInside() : 0;
  if (inside) goInside(inside, id);
  gameStates().gotoPlayLevel(static_cast<unsigned>(inside ? inside : id));
}

// --- Checkpoints on the server

bool QZLevelManager::requestLevelData(int superId) {
  const auto* place = gameData().getData<QZLevelData>(superId);
  if (!place) return false;
  // Values of the level data's `kind`: ask for the open sublevels or for a fixed list. Other
  // values leave the list empty, so no request is sent and the result is false.
  enum Kind { openLevels = 1, listedLevels = 2 };
  Json::Value ids = Json::arrayValue;
  if (place->info_request_level_data.kind == openLevels)
    for (const auto* level : getOpenSubLevels(superId)) ids.append(level->id.raw());
  else if (place->info_request_level_data.kind == listedLevels)
    for (const int id : place->info_request_level_data.ids) ids.append(id);
  return !ids.empty() && sendRequest(TAG_REQUEST_LEVEL_DATA, {{"levelids", ids}});
}

void QZLevelManager::levelDataReceived(const Json::Value& reply, const Json::Value& asked) {
  // The ids come from the request, so levels for which the reply has no data are in the list too.
  std::vector<int> ids;
  for (const Json::Value& id : asked["levelids"]) ids.push_back(id.asInt());
  readLevelSpotInfos(reply["lvdata"], ids);
}
