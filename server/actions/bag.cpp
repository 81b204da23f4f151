#include "Classes/lib/json.h"
#include "server/action.h"

namespace server {
namespace {

constexpr int kCellsPrice = 10;

void openCells(Visit& visit) {
  const int cells = visit.number("index");
  if (cells > getIntValueFromJson(visit.role["cells"], 0) && visit.pay(kCellsPrice)) visit.role["cells"] = cells;
  visit.reply["point"] = visit.role["point"];
}

const Actions bag = {
    {"buytrionesprice", R"({"price": {"A2": 503037, "A4": 10}})"},
    {"buytriones", R"({"price": {"A2": 503037, "A4": 10}})"},
    {"buybagprice", R"({"price": {"A2": 503037, "A4": 10}})"},
    {"buybag", R"({"price": {"A2": 503037, "A4": 10}})", openCells},
};

}  // namespace
}  // namespace server
