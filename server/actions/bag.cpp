#include <algorithm>

#include "Classes/lib/item_ids.h"
#include "Classes/lib/json.h"
#include "server/action.h"
#include "server/gift_packs.h"

namespace server {
namespace {

constexpr int kCellsPrice = 10;

void nameCellsPrice(Visit& visit) { visit.reply["price"] = thing(ID_POINT_, kCellsPrice); }

void openCells(Visit& visit) {
  const int cells = visit.number("index");
  nameCellsPrice(visit);
  if (cells > getIntValueFromJson(visit.role["cells"], 0) && visit.pay(kCellsPrice)) visit.role["cells"] = cells;
  visit.reply["point"] = visit.role["point"];
}

/// A pet's slots for pills: each is dearer than the one before.
void nameSlotPrice(Visit& visit) {
  constexpr int kEach = 20, kOpenAtFirst = 2;
  const int nth = std::max(visit.number("index") - kOpenAtFirst + 1, 1);
  visit.reply["price"] = thing(ID_POINT_, -kEach * nth);  // what the purse loses
}

void openSlot(Visit& visit) {
  nameSlotPrice(visit);
  const std::string slot = std::to_string(visit.number("petnumber")) + "/" + std::to_string(visit.number("index"));
  Json::Value& open = visit.role["petslots"][slot];
  if (open.isNull() && visit.pay(-visit.reply["price"]["A4"].asInt())) open = true;
  visit.reply["point"] = visit.role["point"];
}

/// Each role can buy one pack, so none is left afterwards.
void openPack(Visit& visit) {
  visit.reply["goods"].append(contentsOfPack(visit));
  visit.reply["gift_num"] = 0;
}

const Actions bag = {
    {"buytrionesprice", "{}", nameSlotPrice}, {"buytriones", "{}", openSlot},
    {"buybagprice", "{}", nameCellsPrice},    {"buybag", "{}", openCells},
    {"receivereward 31", "{}", openPack},     {"receivereward 43", "{}", openPack},
};

}  // namespace
}  // namespace server
