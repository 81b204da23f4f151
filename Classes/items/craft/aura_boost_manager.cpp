/*
 * Changes the slots of a piece of gear: opens holes, inserts, frees and upgrades balls, and breaks
 * their level limit. Each action first runs its test, a table of refusals, then settles the cost
 * through an `Exchange` or a payment, and only then writes to the slot and calls `changed`.
 * Breaking a limit is split in two: `limitBreakAuraBall` sends the request, and `limitBroken`
 * applies the reply, finding the hole again by the ids that were sent. A slot's `state` is either
 * a marker such as `Openable` or `Open`, or the id of the ball in it.
 */
#include "Classes/items/craft/aura_boost_manager.h"

#include <algorithm>

#include "Classes/data/items/item_data.h"
#include "Classes/items/bag/exchange.h"
#include "Classes/items/bag/stacks.h"
#include "Classes/items/craft/refusal.h"
#include "Classes/items/gear/aura_balls.h"
#include "Classes/items/gear/bonuses.h"
#include "Classes/lib/account_interfaces.h"
#include "Classes/lib/item_ids.h"
#include "Classes/lib/json.h"
#include "Classes/paying/pay.h"
#include "Classes/ui/layout/ask.h"

namespace {

using Slot = QZEquipItem::AuraBallInfo;

constexpr std::string_view TAG_REQUEST_AURA_BALL_LIMIT_BREAK = "REQUEST_AURA_BALL_LIMIT_BREAK";
constexpr int kReward = 36;  // the type of the "receivereward" request

/// Updates the piece. The next upload tells the server.
void changed(const AuraHole& hole) {
  // Call this after writing to the slot, never before, as the boost is worked out anew from the
  // piece.
  refreshAuraBoostValueToEquip(hole.piece);
  bag().itemImproved(hole.piece);
}

/// Returns whether the hole must be bought. The first one never is.
bool isForSale(const AuraHole& hole) { return hole.piece && hole.index && hole.get().state == Slot::Openable; }
QZStoreManager::PURCHASE_DIRECTLY_TYPE serviceFor(const AuraHole& hole) {
  // Hole 1 maps to `OPEN_AURA_SLOT_1`, hole 2 to the service after it. Hole 0 has no service, so
  // callers check `isForSale` first.
  return static_cast<QZStoreManager::PURCHASE_DIRECTLY_TYPE>(QZStoreManager::OPEN_AURA_SLOT_1 + hole.index - 1);
}

// --- Refusals

bool holdsNoBall(const AuraHole& hole) { return !ballData(hole.getBall()); }

// Compares types and not ids, so a different ball of the same type is refused, too. Slots without
// a ball have no ball data and are skipped. `ball` must be a known id.
bool hasOneOfThatType(const AuraHole& hole, int ball) {
  const auto& slots = hole.piece->getAuraSlots();
  return std::any_of(slots.begin(), slots.end(), [type = ballData(ball)->ball_type](const Slot& slot) {
    const auto* there = ballData(slot.state);
    return there && there->ball_type == type;
  });
}

// The order matters: `hasOneOfThatType` dereferences the data of the ball, which the first row has
// shown to exist.
const Refusal<const AuraHole&, int> kInlay[] = {
    {[](const AuraHole& hole, int ball) { return !bag().containsItem(hole.piece) || !ballData(ball); }, "嵌入失败!"},
    {[](const AuraHole& hole, int) { return hole.get().state != Slot::Open; }, "当前孔还没未被开启 "},
    {hasOneOfThatType, "不能嵌入同种类型的珠子 "},
};

// Costs are those of the next level, so a ball at level 4 is checked against the price of level 5.
const Refusal<const AuraHole&> kUpgrade[] = {
    {holdsNoBall, "不是启灵珠 "},
    {[](const AuraHole& hole) {
       return bag().getSpirit() < getUpgradeSpiritNeeded(hole.get().level + 1, hole.getBall());
     },
     "灵魂不足"},
    {[](const AuraHole& hole) {
       // Each break adds one level: with a maximum of 10 and two breaks, level 11 can still rise,
       // but 12 can't.
       return hole.get().level >= getAuraBallMaxLevel(hole.getBall()) + hole.get().limitBroken;
     },
     "启灵珠等级已达上限 "},
    {[](const AuraHole& hole) {
       // The piece's enhancement limits only the levels up to the ball's own maximum. If that is
       // 10 and the enhancement allows 6, levels 6 to 9 are refused here, while a ball at 10
       // passes and depends on its breaks alone.
       const int level = hole.get().level;
       return level < getAuraBallMaxLevel(hole.getBall()) && level >= getAuraBallMaxLevelLimitByEnhance(hole.piece);
     },
     "装备强化等级不足"},
    {[](const AuraHole& hole) { return bag().getAura() < getUpgradeAuraNeeded(hole.get().level + 1, hole.getBall()); },
     "仙气不足"},
};

QZStoreManager::Price pointsFor(const AuraHole& hole) {
  return QZAuraBoostManager::getLimitBreakPointNeeded(hole.get().limitBroken + 1, hole.getBall());
}

// These keys are read again when the reply arrives: `holeOf` and `limitBroken` get them back, so a
// renamed key must change there as well.
RequestSender::Body limitOf(const AuraHole& hole) {
  return {{"type", kReward},
          {"dataid", hole.piece->getData()->id.raw()},
          {"itemid", hole.piece->getItemID()},
          {"slotindex", static_cast<int>(hole.index)},
          {"ballid", hole.getBall()}};
}
/// Finds the hole that a reply is about. `piece` is null if the piece is gone, or has another ball there now.
AuraHole holeOf(const Json::Value& limit) {
  const AuraHole hole{dynamic_cast<QZEquipItem*>(bag().getItemByGlobalID(getUIntValueFromJson(limit["itemid"], 0))),
                      getUIntValueFromJson(limit["slotindex"], 0)};
  // The range check has to come before `getBall`, which reads the slot at this index.
  const bool isThere = hole.piece && hole.index < hole.piece->getAuraSlots().size() &&
                       hole.getBall() == getIntValueFromJson(limit["ballid"], 0);
  return isThere ? hole : AuraHole();
}

// An unknown price is refused before the row that uses its `now`, so the player isn't told to get
// more points for it.
const Refusal<const AuraHole&> kLimitBreak[] = {
    {holdsNoBall, "不是启灵珠 "},
    {[](const AuraHole& hole) { return getAuraBallLimitBreakMaxLevel(hole.getBall()) < hole.get().limitBroken + 1; },
     "突破等级已达上限"},
    {[](const AuraHole& hole) { return !pointsFor(hole).isKnown(); }, "价格获取出错，请联系客服"},
    {[](const AuraHole& hole) {
       // Takes the same tag, price and body as the `buy` call in `limitBreakAuraBall`. Keep the
       // two alike, or the test says nothing about the real purchase.
       return !RequestSender::affords(TAG_REQUEST_AURA_BALL_LIMIT_BREAK, {pointsFor(hole).now}, limitOf(hole));
     },
     "点券不足"},
    {[](const AuraHole& hole) {
       // After two breaks this looks up the need of the third. Expired stacks don't count.
       const int needed = getLimitBreakItemNeeded(hole.get().limitBroken + 1, hole.getBall());
       return static_cast<int>(getAmountInBag(getLimitBreakNeedItemID())) < needed;
     },
     "破灵符不足，使用高级分解有概率获得 "},
};

}  // namespace

// --- Opening holes

QZStoreManager::Price QZAuraBoostManager::getSlotPrice(const AuraHole& hole) {
  return isForSale(hole) ? store().getPriceOf(serviceFor(hole), 1) : QZStoreManager::Price();
}

std::string QZAuraBoostManager::openAuraSlotOnEquip(Node& board, const AuraHole& hole) {
  if (!isForSale(hole)) return "当前装备无法开启第" + std::to_string(hole.index + 1) + "个孔";
  // The callback holds its own copy of the hole, whose `Ref` keeps the piece alive until the
  // payment is done.
  pay(board, {"是否花费%s开启该启灵槽？", serviceFor(hole), SavedGame::SAVE_BAG}, [hole] {
    // Checked again, since a hole that was opened and filled in the meantime would lose its ball.
    if (isForSale(hole)) hole.get().state = Slot::Open;
    changed(hole);
  });
  return {};
}

// --- Inserting and removing balls

const char* QZAuraBoostManager::auraBoostInlayTest(const AuraHole& hole, int ball) {
  return refusalOf(kInlay, hole, ball);
}

std::string QZAuraBoostManager::inlayAuraBall(const AuraHole& hole, QZItem* ball) {
  // A missing ball becomes id 0, the value that `getBall` gives for a hole without one, and the
  // test refuses it.
  const int id = ball ? ball->getDataID() : 0;
  if (const char* why = auraBoostInlayTest(hole, id)) return why;
  Exchange exchange;
  if (!exchange.gives(ball).take()) return "嵌入失败!";
  const int limitBroken = static_cast<int>(valueOr(ball->getAttribute(AURA_BALL_LIMIT_BREAK_LEVEL)));
  // The level starts at 1 again, but earlier breaks travel with the ball as an attribute. The slot
  // is written only after the ball has left the bag.
  hole.get() = {.state = id, .level = 1, .limitBroken = limitBroken};
  changed(hole);
  return {};
}

std::string QZAuraBoostManager::unloadAuraBall(const AuraHole& hole) {
  // What the player gets back is worked out from the slot, so this must happen before the slot is
  // cleared.
  const auto freed = freedBall(hole.get());
  if (!freed || !bag().containsItem(hole.piece)) return "不是启灵珠 ";
  Exchange exchange;
  if (!exchange.brings(freed->ball).brings(ID_REWARD_AURA_, freed->aura).take()) return "背包已满，无法卸下启灵珠";
  // Reached only once the bag has accepted everything, so with a full bag the ball stays where it
  // is. The level and the breaks return to their defaults.
  hole.get() = {.state = Slot::Open};
  changed(hole);
  return {};
}

// --- Upgrading balls

const char* QZAuraBoostManager::auraBoostUpgradeTestByIndex(const AuraHole& hole) { return refusalOf(kUpgrade, hole); }

std::string QZAuraBoostManager::upgradeAuraBall(const AuraHole& hole) {
  if (const char* why = auraBoostUpgradeTestByIndex(hole)) return why;
  const int next = hole.get().level + 1, ball = hole.getBall();
  Exchange exchange;
  exchange.pays(ID_REWARD_AURA_, getUpgradeAuraNeeded(next, ball))
      .pays(ID_REWARD_SPIRIT_, getUpgradeSpiritNeeded(next, ball));
  // Both currencies are paid in one exchange. If the piece has left the bag, `take` isn't even
  // called and nothing is paid.
  if (!bag().containsItem(hole.piece) || !exchange.take()) return "升级失败";
  hole.get().level = next;
  changed(hole);
  return {};
}

// --- Breaking the level limit

const std::vector<RequestType> QZAuraBoostManager::kRequests = {
    {QZ_ACTION_RECEIVE_REWARD, TAG_REQUEST_AURA_BALL_LIMIT_BREAK, ErrorTip | Spends | Grants,
     &QZAuraBoostManager::limitBroken, "获取突破结果出错! "}};

static QZStoreManager::PURCHASE_DIRECTLY_TYPE getLimitBreakPurchaseType(int grade) {
  return static_cast<QZStoreManager::PURCHASE_DIRECTLY_TYPE>(QZStoreManager::BREAK_LIMIT_1 + grade - 2);
}

QZStoreManager::Price QZAuraBoostManager::getLimitBreakPointNeeded(int times, int ball) {
  const auto* data = ballData(ball);
  const int grade = data ? static_cast<int>(data->grade) : 0;
  // Grade 2 maps to `BREAK_LIMIT_1` and grade 7 to the fifth service after it. Other grades have
  // none, and an unknown ball counts as grade 0, so it ends here as well.
  if (grade < 2 || grade > 7) return {};
  return store().getPriceOf(getLimitBreakPurchaseType(grade), times);
}

const char* QZAuraBoostManager::auraBoostLimitBreakTestByIndex(const AuraHole& hole) {
  return refusalOf(kLimitBreak, hole);
}

std::string QZAuraBoostManager::limitBreakAuraBall(Node& board, const AuraHole& hole, Callback<> done) {
  if (const char* why = auraBoostLimitBreakTestByIndex(hole)) return why;
  if (!bag().containsItem(hole.piece)) return "突破失败!";
  const auto request = [&] { return buy(TAG_REQUEST_AURA_BALL_LIMIT_BREAK, {pointsFor(hole).now}, limitOf(hole)); };
  // `done` is copied because the answer can come after this function has returned. `request` only
  // refers to the parameters, so it is valid just during the call.
  ui::ask(board, request, [done](const QZError* error) {
    if (!error) done();
  });
  return {};
}

/// The reply contains the whole piece. All of it is read before anything changes.
bool QZAuraBoostManager::limitBroken(const Json::Value& reply, const Json::Value& asked) {
  // The piece comes either alone or as the first element of an array.
  const Json::Value& result = reply["result"];
  const AuraHole better{dynamic_cast<QZEquipItem*>(createItemByJson(result.isArray() ? result[0u] : result)),
                        getUIntValueFromJson(asked["slotindex"], 0)};
  if (!better.piece || holdsNoBall(better)) return false;
  // This count already includes the new break, so the cost below is looked up without adding 1.
  const int times = better.get().limitBroken, ball = better.getBall();

  Exchange exchange;
  const Json::Value& cost = reply["cost"];
  // Without a list of costs in the reply, the amount comes from the local table.
  if (!cost.isArray() || cost.empty())
    exchange.gives(getLimitBreakNeedItemID(), static_cast<unsigned>(getLimitBreakItemNeeded(times, ball)));
  else
    for (const Json::Value& entry : cost) {
      const QZItem* item = createItemByJson(entry);
      // So far the costs are only collected, so returning here leaves the bag as it was.
      if (!item) return false;
      exchange.gives(item->getDataID(), item->getAmount());
    }
  exchange.takeWhatIsThere();
  const AuraHole hole = holeOf(asked);
  // The costs are taken by now, so the reply counts as handled even if there is no hole left to
  // improve.
  if (!hole.piece) return true;
  hole.get().limitBroken = times;  // only this value is taken, since the rest may have changed since the request
  changed(hole);
  return true;
}
