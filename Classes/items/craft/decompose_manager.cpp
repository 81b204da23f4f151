/*
 * Gives up gear in return for other items, in two ways. The plain one is settled on the spot: the
 * refusals are checked, then piece and spirit are swapped for aura in one Exchange. The other one
 * has a price by grade and asks the server, whose reply brings the rewards and takes the piece in
 * the same step.
 */
#include "Classes/items/craft/decompose_manager.h"

#include "Classes/data/items/item_data.h"
#include "Classes/items/bag/bag.h"
#include "Classes/items/bag/exchange.h"
#include "Classes/items/bag/take_rewards.h"
#include "Classes/items/craft/refusal.h"
#include "Classes/items/gear/decomposing.h"
#include "Classes/items/gear/equip_item.h"
#include "Classes/lib/item_ids.h"
#include "Classes/lib/json.h"
#include "Classes/ui/layout/ask.h"

namespace {

constexpr std::string_view TAG_REQUEST_XPLODE_EQUIP = "REQUEST_XPLODE_EQUIP";
constexpr int kReward = 35;  // the type of the "receivereward" request

bool isTooPlain(QZItem* piece) { return !getAuraAfterDecompose(piece); }
bool hasGrade(QZItem* piece, unsigned grade) { return isTooPlain(piece) && piece->getItemData()->grade == grade; }

// The gear test comes first because the other rows use the piece. The two grade rows precede the
// general one, which would otherwise hide their more exact texts.
const Refusal<QZItem*> kRefusals[] = {
    {[](QZItem* piece) { return !dynamic_cast<QZEquipItem*>(piece); }, "请选择装备 "},
    {[](QZItem* piece) { return bag().getSpirit() < getDecomposeDemandSpirit(piece); }, "灵魂不足"},
    {[](QZItem* piece) { return hasGrade(piece, 1); }, "普通 装备不可分解"},
    {[](QZItem* piece) { return hasGrade(piece, 2); }, "优秀 装备不可分解"},
    {isTooPlain, "该 装备不可分解"},
};

}  // namespace

const char* QZDecomposeManager::whyNotDecompose(QZItem* piece) { return refusalOf(kRefusals, piece); }

std::string QZDecomposeManager::decompose(QZItem* piece) {
  if (const char* why = whyNotDecompose(piece)) return why;
  Exchange exchange;
  exchange.gives(piece)
      .pays(ID_REWARD_SPIRIT_, getDecomposeDemandSpirit(piece))
      .brings(ID_REWARD_AURA_, getAuraAfterDecompose(piece));
  // The refusals don't look whether the piece is in the bag, so a stale one is only noticed here,
  // with nothing changed.
  return exchange.take() ? "" : "装备不存在";  // the next upload tells the server
}

// --- Decomposing that costs points

const std::vector<RequestType> QZDecomposeManager::kRequests = {{QZ_ACTION_RECEIVE_REWARD, TAG_REQUEST_XPLODE_EQUIP,
                                                                 ErrorTip | Spends, &QZDecomposeManager::xploded,
                                                                 "获取分解收益出错! "}};

QZStoreManager::Price QZDecomposeManager::getXplodePrice(const QZItem* piece) {
  return store().getPriceOf(QZStoreManager::DECOMPOSE, piece->getGrade());
}

std::string QZDecomposeManager::xplode(Node& board, QZItem* piece) {
  if (!dynamic_cast<QZEquipItem*>(piece)) return "请选择装备 ";
  if (!bag().containsItem(piece)) return "装备不存在";
  if (!getXplodePrice(piece).isKnown()) return "价格获取出错，请联系客服";
  const Cost price{getXplodePrice(piece).now};
  const Body fields{{"type", kReward}, {"dataid", piece->getData()->id.raw()}, {"itemid", piece->getItemID()}};
  // The piece is passed along as the context of the request, and so reaches xploded together with
  // the reply.
  const auto request = [&] { return buy(TAG_REQUEST_XPLODE_EQUIP, price, fields, piece); };
  ui::ask(board, request, [](const QZError*) {});  // nothing else to do: all boards observe the changed items
  return {};
}

Outcome QZDecomposeManager::xploded(const Json::Value& reply, QZItem* piece) {
  const Json::Value& rewards = reply["reward"];
  // Without rewards the outcome is a failure and the piece stays, since the exchange that gives it
  // up isn't even built.
  return rewards.empty() ? Outcome(false) : takeRewards(rewards, Exchange().gives(piece));
}
