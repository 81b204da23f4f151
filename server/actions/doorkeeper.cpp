#include "Classes/lib/attributes.h"
#include "server/hired.h"
#include "server/people.h"
#include "server/rivals.h"

// The last door of the golden way to the palace is kept by another player's hero, each day by another one.

namespace server {
namespace {

/// As a boss he has 70,000 HP more, and needs no armour; but he strikes with a tenth of his strength.
void meetDoorkeeper(RequestContext& context) {
  constexpr float kStronger = 1.4f;  // with 1 he hurts nobody
  context.actAsUsual();
  const auto who = static_cast<Json::ArrayIndex>(context.day()) % people().size();
  Json::Value& boss = context.reply["boss"] = profileValue(matched(context, people()[who], kStronger), "rival");
  for (Json::Value& piece : boss["eqlist"]) piece[DEF] = piece[HP] = 0;
}

const Actions doorkeeper = {{"levelenter 700046", R"({"state": 0, "record": 1})", meetDoorkeeper}};

}  // namespace
}  // namespace server
