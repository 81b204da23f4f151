/*
 * Sends gear through an attempt to become a legend and applies the server's verdict to the bag.
 * The info request fills the chance figures, from which the displayed chance and the aura price
 * are calculated. An attempt is first checked against the refusals, then kept in an Attempt object
 * while the request is under way. The reply handler settles the costs in one Exchange and leaves
 * the legend in that object, where the waiting callback picks it up.
 */
#include "Classes/items/craft/cross_disaster_manager.h"

#include <algorithm>

#include "Classes/data/data_manager.h"
#include "Classes/items/bag/bag.h"
#include "Classes/items/bag/exchange.h"
#include "Classes/items/craft/refusal.h"
#include "Classes/items/gear/equip_item.h"
#include "Classes/items/gear/equip_wrapper.h"
#include "Classes/lib/item_ids.h"
#include "Classes/lib/json.h"
#include "Classes/ui/layout/ask.h"

namespace {

constexpr std::string_view TAG_REQUEST_CROSS_DISASTER_INFO = "REQUEST_CROSS_DISASTER_INFO",
                           TAG_REQUEST_CROSS_DISASTER = "REQUEST_CROSS_DISASTER";

using M = const QZCrossDisasterManager&;
// The order matters: the degree row dereferences the target, which is only sure to be gear once
// the first row has passed it, and the price needs a checked material.
const Refusal<M, QZItem*, QZItem*> kRefusals[] = {
    {[](M, QZItem* target, QZItem*) { return !dynamic_cast<QZEquipItem*>(target) || !bag().containsItem(target); },
     "请选择需要渡劫的装备"},
    {[](M, QZItem* target, QZItem* material) {
       return !material || material == target || !bag().containsItem(material);
     },
     "请选择渡劫需要的材料"},
    {[](M, QZItem* target, QZItem*) {
       // A negative degree means refusal whatever the piece's own degree is.
       const int degree = QZEquipWrapper(target).getCrossDisasterDegree();
       return degree < 0 || degreeOf(*target) < degree;
     },
     "装备阶数不足，无法渡劫"},
    {[](M manager, QZItem* target, QZItem* material) {
       return bag().getAura() < manager.getAuraCost(target, material);
     },
     "仙气不足！"},
};

/// Returns whether the legend has the aura balls of the piece.
bool inherits(const QZEquipItem& legend, const QZEquipItem& piece) {
  // Compares slots by position. An empty slot of the piece matches anything, so a piece without
  // balls passes; a filled one needs the same state in the legend.
  return std::equal(
      piece.getAuraSlots().begin(), piece.getAuraSlots().end(), legend.getAuraSlots().begin(),
      [](const auto& before, const auto& now) { return !before.isFilled() || now.state == before.state; });
}

}  // namespace

/// An attempt that waits for the reply.
struct QZCrossDisasterManager::Attempt : Object {
  // These references keep both items alive until the reply, even if they leave the bag meanwhile.
  Ref<QZEquipItem> target, legend;
  Ref<QZItem> material;
  // The price is fixed when the request is sent, because a later info reply could change what
  // getAuraCost returns.
  long long aura = 0;
};

const std::vector<RequestType> QZCrossDisasterManager::kRequests = {
    {138, "crossdisasterinfo", TAG_REQUEST_CROSS_DISASTER_INFO, UserData | Saves,
     &QZCrossDisasterManager::infoReceived},
    {139, "crossdisaster", TAG_REQUEST_CROSS_DISASTER, ErrorTip | Spends, &QZCrossDisasterManager::crossed,
     "渡劫结果获取失败！请重新尝试！"},
};

// --- Preview

QZEquipItem* QZCrossDisasterManager::generatePreviewLegendEquip(const QZItem* target) {
  const auto* piece = dynamic_cast<const QZEquipItem*>(target);
  const auto* record = piece ? gameData().getData<QZEquipData>(piece->getEquipData()->legend_id) : nullptr;
  auto* legend = dynamic_cast<QZEquipItem*>(createMinAttrItemByData(record));
  // The factor is .5 up to degree 7 and grows by .1 with each further degree: degree 9 gives .7.
  if (legend) piece->copyAttribute(legend, .5f + .1f * static_cast<float>(std::max(degreeOf(*piece) - 7, 0)));
  return legend;
}

int QZCrossDisasterManager::getProbabilityPlusFromMaterial(const QZItem* material) const {
  if (!material) return 0;
  // Gear counts by its degrees above 5, so degree 8 adds three steps; other materials count by
  // their grades above 1.
  if (dynamic_cast<const QZEquipItem*>(material))
    return fromEquip_ + fromEachDegree_ * std::max(degreeOf(*material) - 5, 0);
  return fromStone_ + fromEachGrade_ * std::max(material->getGrade() - 1, 0);
}

float QZCrossDisasterManager::getSumOfCrossDisasterProbability(const QZItem* material) const {
  constexpr float kMin = 10;
  // With 250 from the server and 300 from the material, the result is 10 + 550 / 100 = 15.5.
  return kMin + static_cast<float>(probability_ + getProbabilityPlusFromMaterial(material)) / 100;
}

/// Better materials reduce the price.
long long QZCrossDisasterManager::getAuraCost(const QZItem* target, const QZItem* material) const {
  constexpr long long kMax = 4500;
  if (!target) return 0;
  // At degree 8 a material worth 500 makes it 8000 * 4000 / 10000 = 3200, against 3600 without
  // one. From 4500 on, the price is 0.
  return std::max(degreeOf(*target) * 500 * 2 * (kMax - getProbabilityPlusFromMaterial(material)) / 10000, 0LL);
}

bool QZCrossDisasterManager::requestCrossDisasterInfo() { return sendRequest(TAG_REQUEST_CROSS_DISASTER_INFO); }

void QZCrossDisasterManager::infoReceived(const Json::Value& reply) {
  const std::pair<const char*, QZCookedNum<int>&> figures[] = {{"probability", probability_},
                                                               {"probbaseequip", fromEquip_},
                                                               {"probincreaseequip", fromEachDegree_},
                                                               {"probbasestone", fromStone_},
                                                               {"probincreasestone", fromEachGrade_}};
  // Each pair refers to a member, so this assignment writes the manager's own figures, with the
  // present value as the fallback.
  for (const auto& [key, figure] : figures) figure = getIntValueFromJson(reply[key], figure);
}

// --- Attempts

std::string QZCrossDisasterManager::requestCrossDisaster(Node& board, QZItem* target, QZItem* material,
                                                         Callback<QZEquipItem*> done) {
  if (const char* why = refusalOf(kRefusals, *this, target, material)) return why;
  const Ref<Attempt> attempt = fresh<Attempt>();
  // The cast holds because the first refusal has already tested the type.
  attempt->target = static_cast<QZEquipItem*>(target);
  attempt->material = material;
  attempt->aura = getAuraCost(target, material);
  Json::Value cost = material->serializedJsonValue();
  // The serialized material describes its whole stack, but an attempt uses up just one.
  cost[ITEM_AMOUNT] = 1;
  const auto request = [&] {
    return sendRequest(
        TAG_REQUEST_CROSS_DISASTER,
        {{"target", target->serializedJsonValue()}, {"materialcosts", cost}, {"auracosts", Json::Int64(attempt->aura)}},
        attempt);
  };
  ui::ask(board, request, [done, attempt](const QZError* error) {
    if (!error) done(attempt->legend);
  });
  return {};
}

void QZCrossDisasterManager::addTo(Json::Value& body) {
  if (body.isMember("target")) body["newmaxglobalitemid"] = bag().takeGlobalItemID();  // the id for the legend
}

// Returns false before anything is changed if the verdict is missing or a promised legend can't be
// created.
bool QZCrossDisasterManager::crossed(const Json::Value& reply, Attempt* attempt) {
  const bool isThrough = getIntValueFromJson(reply["isthrough"], 0) != 0;
  const Ref<QZEquipItem> legend = isThrough ? dynamic_cast<QZEquipItem*>(createItemByJson(reply["target"])) : nullptr;
  if (!reply.isMember("isthrough") || (isThrough && !legend)) return false;

  const Ref<QZEquipItem> piece = attempt->target;
  // This must be read before the exchange takes the piece away; afterwards the legend couldn't
  // inherit its place.
  const bool wasWorn = bag().equipedItem(piece->getEquipType()) == piece;
  Exchange exchange;
  // Material and aura are spent on a failure, too, whereas the piece is given up only for a
  // legend.
  exchange.gives(attempt->material).pays(ID_REWARD_AURA_, attempt->aura);
  if (legend) {
    legend->setState(QZItem::InBag);
    // a late reply: another item has got this id since
    if (bag().getItemByGlobalID(legend->getItemID())) legend->setItemID(0);
    // Balls that the legend already has go along with the piece; coming out as well, they would
    // exist twice.
    exchange.gives(piece, 1, inherits(*legend, *piece) ? Exchange::goAlong : Exchange::comeOut).brings(legend);
  }
  exchange.takeWhatIsThere();
  if (legend && wasWorn) bag().equipItem(legend, false);
  attempt->legend = legend;
  probability_ = getIntValueFromJson(reply["probability"], 0);
  return true;
}
