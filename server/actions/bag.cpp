#include <algorithm>

#include "Classes/lib/item_ids.h"
#include "Classes/lib/json.h"
#include "server/action.h"
#include "server/gift_packs.h"

namespace server {
namespace {

constexpr int kCellsPrice = 10;

void nameCellsPrice(RequestContext& context) { context.reply["price"] = thing(ID_POINT_, kCellsPrice); }

void openCells(RequestContext& context) {
  const int cells = context.number("index");
  nameCellsPrice(context);
  if (cells > getIntValueFromJson(context.role["cells"], 0) && context.pay(kCellsPrice)) context.role["cells"] = cells;
  context.reply["point"] = context.role["point"];
}

/// Replies with the price of a pet's slot for pills. Each slot costs more than the one before.
void nameSlotPrice(RequestContext& context) {
  constexpr int kEach = 20, kOpenAtFirst = 2;
  const int nth = std::max(context.number("index") - kOpenAtFirst + 1, 1);
  context.reply["price"] = thing(ID_POINT_, -kEach * nth);  // negative: the change of the balance
}

void openSlot(RequestContext& context) {
  nameSlotPrice(context);
  const std::string slot = std::to_string(context.number("petnumber")) + "/" + std::to_string(context.number("index"));
  Json::Value& open = context.role["petslots"][slot];
  if (open.isNull() && context.pay(-context.reply["price"]["A4"].asInt())) open = true;
  context.reply["point"] = context.role["point"];
}

/// Opens the gift pack. Each role can buy one, so none is left afterwards.
void openPack(RequestContext& context) {
  context.reply["goods"].append(contentsOfPack(context));
  context.reply["gift_num"] = 0;
}

const Actions bag = {
    {"buytrionesprice", "{}", nameSlotPrice}, {"buytriones", "{}", openSlot},
    {"buybagprice", "{}", nameCellsPrice},    {"buybag", "{}", openCells},
    {"receivereward 31", "{}", openPack},     {"receivereward 43", "{}", openPack},
};

}  // namespace
}  // namespace server
