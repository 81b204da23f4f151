#include "Classes/lib/attributes.h"
#include "server/hired.h"
#include "server/people.h"
#include "server/rivals.h"

// The boss of level 700046 is the hero of a built-in character, another one each day.

namespace server {
namespace {

/// Adds the boss to the reply. As a boss, the hero has 70,000 HP more, so its gear adds no HP and no armour. But it
/// only hits with a tenth of its strength.
void meetDoorkeeper(RequestContext& context) {
  constexpr float kStronger = 1.4f;  // at 1, the boss would do no damage
  context.runGeneralHandler();
  const auto index = static_cast<Json::ArrayIndex>(context.day()) % people().size();
  Json::Value& boss = context.reply["boss"] = profileValue(matched(context, people()[index], kStronger), "rival");
  for (Json::Value& piece : boss["eqlist"]) piece[DEF] = piece[HP] = 0;
}

const Actions doorkeeper = {{"levelenter 700046", R"({"state": 0, "record": 1})", meetDoorkeeper}};

}  // namespace
}  // namespace server
