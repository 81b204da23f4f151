/*
 * Keeps each guild's letters about wars and lets members answer them or force a war. The letters
 * are in the guild's "letters" and are made by `lettersOf` when first needed. `decide` and `force`
 * pick a letter with `letterFrom`, call `declareWar` if there is to be a war, and change the
 * letter's state only if that succeeds. They then end in `tellLetters`, so the reply already shows
 * the new war.
 */
#include <algorithm>

#include "Classes/lib/item_ids.h"
#include "server/actions/guild/guilds.h"
#include "server/prices.h"

// Letters between guilds: challenges to a war. At first, each guild has a letter in each state.

namespace server::guilds {
namespace {

// The numbers are stored in the letters and sent to the client, so the order must stay.
enum State : int { toAnswer, declined, waiting, canBeForced };

constexpr struct {
  State state;
  const char* message;
} kLetters[] = {
    {toAnswer, "向我们宣战"}, {declined, "拒绝了我们的战书"}, {waiting, "还没有回复战书"}, {canBeForced, "不肯应战"}};

Json::Value& lettersOf(const RequestContext& context, Json::Value& guild) {
  Json::Value& letters = guild["letters"];
  if (letters.isNull())
    for (Json::Value* other : byRank(context)) {
      // One letter for each entry of `kLetters`, from the most prosperous other guilds: the guild
      // of rank 1 hears from ranks 2 to 5.
      if (letters.size() == std::size(kLetters)) break;
      if (other == &guild) continue;
      // The number of letters so far selects the entry, so this must come before `append`.
      const auto& [state, message] = kLetters[letters.size()];
      Json::Value& letter = letters.append({});
      letter["gid"] = (*other)["gid"], letter["letter_state"] = state;
      letter["message"] = (*other)["gname"].asString() + message;
    }
  return letters;
}

/// Replies with the letters. From the declaration of a war to its end, also replies with the guild's teams.
void tellLetters(RequestContext& context, Json::Value& guild) {
  const auto [begin, end] = timesOfWar(context, guild);
  // `timesOfWar` gives zeros at peace, so an end of 0 means no war.
  const bool isWar = end != 0;
  context.reply["war_state"] = isWar ? 1 : 0;
  context.reply["message"] = !isWar ? "" : begin > context.now ? "仙盟大战即将开始" : "仙盟大战已经开始";
  context.reply["start_time"] = Json::Int64(begin), context.reply["end_time"] = Json::Int64(end);
  context.reply["letter_list"] = lettersOf(context, guild);
  if (isWar) showDeployment(context, guild);
}

Json::Value* letterFrom(RequestContext& context, Json::Value& guild, State state) {
  for (Json::Value& letter : lettersOf(context, guild))
    if (letter["gid"] == context.number("target_gid") && letter["letter_state"] == state) return &letter;
  context.reply["errorMsg"] = "这封战书已经处理过了";
  return nullptr;
}

void decide(RequestContext& context, Json::Value& guild) {
  const bool agrees = context.request["agree"].asBool();
  if (Json::Value* letter = letterFrom(context, guild, toAnswer)) {
    // The error is already in the reply, and the letter stays open for another try.
    if (agrees && !declareWar(context, guild, context.number("target_gid"))) return;
    (*letter)["letter_state"] = agrees ? waiting : declined;
  }
  tellLetters(context, guild);
}

void force(RequestContext& context, Json::Value& guild) {
  constexpr int kService = 20103;
  if (Json::Value* letter = letterFrom(context, guild, canBeForced)) {
    if (!declareWar(context, guild, context.number("target_gid"))) return;
    (*letter)["letter_state"] = waiting;
    // Added only after the war is declared. The price is just reported here, because the client
    // subtracts this currency.
    context.reply["price"] = thing(ID_GUILD_DECLARE_, kPrices.at(kService));
  }
  tellLetters(context, guild);
}

const Actions registration = {{"gletter", "{}", forMembers<tellLetters>},
                              {"gdecideletter", "{}", forMembers<decide>},
                              {"gforcedeclare", "{}", forMembers<force>}};

}  // namespace

int lettersWaiting(const Json::Value& guild) {
  // The letters do not exist yet, and a const guild cannot get them here. `lettersOf` will make
  // one that needs an answer, hence 1.
  if (guild["letters"].isNull()) return 1;
  return static_cast<int>(std::count_if(guild["letters"].begin(), guild["letters"].end(),
                                        [](const Json::Value& one) { return one["letter_state"] == toAnswer; }));
}

}  // namespace server::guilds
