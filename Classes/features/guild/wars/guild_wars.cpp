/*
 * Sends the requests of a war between two guilds and stores the replies. Letters and teams are
 * kept as parts of the player's own guild, the state of the fights as a part of the other guild.
 * kRequests ties each tag to its handler and, for some, to the membership or right that it needs.
 * A sender checks its conditions first, and a handler may also get the fields that were asked and
 * the target guild. A fight is a chain: entering starts the duel, its end sends a report, and the
 * way back leaves the teams in left_ for the next board.
 */
#include "Classes/features/guild/wars/guild_wars.h"

#include "Classes/account/login_manager.h"
#include "Classes/features/duels/pk_manager.h"
#include "Classes/features/guild/guild_manager.h"
#include "Classes/lib/item_ids.h"
#include "Classes/lib/read_each.h"
#include "Classes/paying/store_manager.h"
#include "Classes/ui/layout/ask.h"

namespace {

constexpr std::string_view TAG_REQUEST_GUILD_DECLARE_WAR = "REQUEST_GUILD_DECLARE_WAR",
                           TAG_REQUEST_GUILD_MAKE_WAR = "REQUEST_GUILD_MAKE_WAR",
                           TAG_REQUEST_GUILD_BATTLE_TEAM_INFO = "REQUEST_GUILD_BATTLE_TEAM_INFO",
                           TAG_REQUEST_GUILD_DECLARE_DEPLOY = "REQUEST_GUILD_DECLARE_DEPLOY",
                           TAG_REQUEST_GUILD_SAVE_DEPLOY = "REQUEST_GUILD_SAVE_DEPLOY",
                           TAG_REQUEST_GUILD_SERVER_WAR_INFO = "REQUEST_GUILD_SERVER_WAR_INFO",
                           TAG_REQUEST_GUILD_LETTER_LIST = "REQUEST_GUILD_LETTER_LIST",
                           TAG_REQUEST_GUILD_DECIDE_LETTER = "REQUEST_GUILD_DECIDE_LETTER",
                           TAG_REQUEST_GUILD_FORCE_DECLARE_WAR = "REQUEST_GUILD_FORCE_DECLARE_WAR",
                           TAG_REQUEST_GUILD_ENTER_DECLARE_WAR = "REQUEST_GUILD_ENTER_DECLARE_WAR",
                           TAG_REQUEST_GUILD_EXIT_DECLARE_WAR = "REQUEST_GUILD_EXIT_DECLARE_WAR";

/// Shows an error message in a reply that is otherwise valid.
bool readError(const Json::Value& reply) {
  // A message doesn't make the rest of the reply useless, so callers read on and use the result
  // only to choose what to do next.
  const std::string words = getStringValueFromJson(reply["errorMsg"]);
  if (!words.empty()) ui::showTip(words);
  return !words.empty();
}

int priceOf(QZStoreManager::PURCHASE_DIRECTLY_TYPE service) { return store().getPurchaseDirectlyPriceByType(service); }

}  // namespace

// Deciding a letter shares its handler with the letter list, and saving the teams with loading
// them, because both replies bring the same kind of data.
const std::vector<RequestType> GuildWars::kRequests = {
    {118, "gdeclarewar", TAG_REQUEST_GUILD_DECLARE_WAR, Spends | Grants | ErrorTip, &GuildWars::declared, "",
     needs(Need::MEMBER, "你不在仙盟中咯", guild_rights::DEPLOY, "只有盟主和副盟主能够进行宣战噢！")},
    {126, "gforcedeclare", TAG_REQUEST_GUILD_FORCE_DECLARE_WAR, Spends | Grants | ErrorTip, &GuildWars::forced, "",
     needs(Need::MEMBER, "你不在仙盟中咯", guild_rights::DEPLOY, "只有盟主和副盟主能够进行宣战噢！")},
    {124, "gletter", TAG_REQUEST_GUILD_LETTER_LIST, ErrorTip, &GuildWars::lettersReceived, "",
     needs(Need::GUILD, "仙盟信息获取失败！")},
    {125, "gdecideletter", TAG_REQUEST_GUILD_DECIDE_LETTER, ErrorTip, &GuildWars::lettersReceived, "",
     needs(Need::MEMBER, "你不在仙盟中咯", guild_rights::DEPLOY, "只有盟主和副盟主能够进行操作噢！")},
    {121, "gdeployinfo", TAG_REQUEST_GUILD_DECLARE_DEPLOY, ErrorTip, &GuildWars::deploymentReceived, "",
     needs(Need::GUILD, "仙盟信息获取失败")},
    {122, "gsavedeploy", TAG_REQUEST_GUILD_SAVE_DEPLOY, ErrorTip, &GuildWars::deploymentReceived, "",
     needs(Need::GUILD, "仙盟信息获取失败")},
    {119, "gmakewar", TAG_REQUEST_GUILD_MAKE_WAR, ErrorTip, &GuildWars::warReceived},
    {120, "gbattleteaminfo", TAG_REQUEST_GUILD_BATTLE_TEAM_INFO, ErrorTip, &GuildWars::teamReceived},
    {127, "genterdeclarewar", TAG_REQUEST_GUILD_ENTER_DECLARE_WAR, ErrorTip, &GuildWars::fightBegins, "",
     needs(Need::GUILD, "仙盟信息获取失败！")},
    {128, "gexitdeclarewar", TAG_REQUEST_GUILD_EXIT_DECLARE_WAR, Grants, &GuildWars::fightReported},
    {123, "gserverwarinfo", TAG_REQUEST_GUILD_SERVER_WAR_INFO, ErrorTip, &GuildWars::newsReceived}};

// --- Declaring war

bool GuildWars::requestGuildDeclareWar(QZGuildInfo* target, bool needCost) {
  // A null target ends here without a message.
  if (!target || !maySendRequest(TAG_REQUEST_GUILD_DECLARE_WAR)) return false;
  // Without a cost the price is 0, so the same buy() call serves both cases and only the check of
  // the player's stock is skipped.
  const Cost price{needCost ? priceOf(QZStoreManager::DECLARE_GUILD_WAR) : 0, ID_GUILD_DECLARE_};
  const Body fields{{"target_gid", target->getGID()}, {"need_cost", needCost}};
  if (needCost && !affords(TAG_REQUEST_GUILD_DECLARE_WAR, price, fields))
    return ui::refuse("宣战所需道具“神木令”不足，请先去仓库兑换！");
  // The target goes along so that declared() can mark it.
  return buy(TAG_REQUEST_GUILD_DECLARE_WAR, price, fields, target);
}

/// `target` is null if the reply arrives after a restart.
Outcome GuildWars::declared(const Json::Value&, QZGuildInfo* target) {
  // Without a target there is nothing to mark, but the guild is still loaded and the success still
  // shown.
  if (target) target->setIsDeclaredByMyGuild(true);
  guilds().requestGuildInfo();  // loads the id of the war, which the board of fights needs
  ui::showTip("宣战成功！");
  return true;
}

int GuildWars::priceOfForce() { return priceOf(QZStoreManager::FORCE_GUILD_WAR); }

// Takes a bare gid, so forced() gets no guild to mark. The effect shows up in the letters that the
// reply contains.
bool GuildWars::requestGuildForceDeclareWar(int gid) {
  if (!maySendRequest(TAG_REQUEST_GUILD_FORCE_DECLARE_WAR)) return false;
  const Cost price{priceOfForce(), ID_GUILD_DECLARE_};
  const Body fields{{"target_gid", gid}};
  if (!affords(TAG_REQUEST_GUILD_FORCE_DECLARE_WAR, price, fields))
    return ui::refuse("强制宣战所需道具“神木令”不足，请先去仓库兑换！");
  return buy(TAG_REQUEST_GUILD_FORCE_DECLARE_WAR, price, fields);
}

Outcome GuildWars::forced(const Json::Value& reply) {
  // The outcome stays a success even with an error message, which only adds a reason to it. The
  // letters are read in both cases, and lettersReceived() shows the server's own message.
  Outcome outcome = true;
  if (!getStringValueFromJson(reply["errorMsg"]).empty()) outcome.why = "仙盟战书信息已刷新";  // nothing was paid
  lettersReceived(reply);
  return outcome;
}

// --- Letters and teams

QZGuildLetter* GuildWars::getLetter() {
  // The letters are a part of the guild object, so this returns whatever the last reply left
  // there, and null while there is no guild.
  QZGuildInfo* guild = guilds().getGuild();
  return guild ? &guild->part<QZGuildLetter>() : nullptr;
}
QZGuildDeclareDeployInfo* GuildWars::getDeployment() {
  QZGuildInfo* guild = guilds().getGuild();
  return guild ? &guild->part<QZGuildDeclareDeployInfo>() : nullptr;
}

bool GuildWars::requestGuildLetterList() { return sendRequest(TAG_REQUEST_GUILD_LETTER_LIST); }
// Changes nothing locally: the reply goes to lettersReceived(), which reads the letters anew.
bool GuildWars::requestGuildDecideLetter(int gid, bool agree) {
  return sendRequest(TAG_REQUEST_GUILD_DECIDE_LETTER, {{"target_gid", gid}, {"agree", agree}});
}

// One reply feeds two objects, the letters and the teams, and is read even if it contains an error
// message.
void GuildWars::lettersReceived(const Json::Value& reply) {
  readError(reply);
  if (QZGuildLetter* letter = getLetter()) {
    letter->deserializeFromJsonValue(reply);
    // Asks for the guild only while its war id is 0. Without this condition every refresh of the
    // letters during a war would load the guild again.
    if (letter->isWarSet() && !guilds().getGuild()->getWarID()) guilds().requestGuildInfo();  // loads the id of the war
  }
  if (auto* deployment = getDeployment()) deployment->deserializeAndUpdateFromJsonValue(reply);
}

bool GuildWars::requestGuildDeployInfo() {
  // Has to come before getDeployment(), whose result is used below without a check: it is null
  // without a guild, and the row of this request demands one.
  if (!maySendRequest(TAG_REQUEST_GUILD_DECLARE_DEPLOY)) return false;
  const auto& known = *getDeployment();
  return sendRequest(TAG_REQUEST_GUILD_DECLARE_DEPLOY, {{"member_ver", known.memberVer}, {"team_ver", known.teamVer}});
}

bool GuildWars::saveGuildDeployInfo(const QZGuildDeclareDeployInfo::Teams& wanted) {
  if (!maySendRequest(TAG_REQUEST_GUILD_SAVE_DEPLOY)) return false;
  Body fields;
  // The wanted teams are only sent, not stored. The stored ones change when deploymentReceived()
  // reads the reply, so a refused change leaves nothing to undo here.
  fields.all = getDeployment()->serializedJsonValue(wanted);
  return sendRequest(TAG_REQUEST_GUILD_SAVE_DEPLOY, fields);
}

/// Reads the teams. The reply to a refused change contains them, too.
void GuildWars::deploymentReceived(const Json::Value& reply) {
  readError(reply);
  if (auto* deployment = getDeployment()) deployment->deserializeAndUpdateFromJsonValue(reply);
}

// --- Fights of a war

bool GuildWars::requestGuildMakeWar(QZGuildInfo* target) {
  const QZGuildInfo* own = guilds().getGuild();
  if (!target) return ui::refuse("该仙盟信息获取失败");
  // Both guilds need the same war id, and it must not be 0: two guilds without a war both have 0
  // and would otherwise pass as opponents.
  if (!own || !target->getWarID() || target->getWarID() != own->getWarID()) return ui::refuse("仙盟宣战关系还未达成！");
  return sendRequest(TAG_REQUEST_GUILD_MAKE_WAR, {{"warid", target->getWarID()}}, target);
}

// Reading the war also drops the members of all teams loaded before, so they have to be requested
// again afterwards.
void GuildWars::warReceived(const Json::Value& reply, QZGuildInfo* target) {
  target->part<QZGuildDeclareWar>().deserializeFromJsonValue(reply);
}

bool GuildWars::requestGuildDeclareWarTeamInfo(QZGuildInfo* target, int team) {
  if (!target) return ui::refuse("该仙盟信息获取失败");
  return sendRequest(TAG_REQUEST_GUILD_BATTLE_TEAM_INFO, {{"warid", target->getWarID()}, {"team_idx", team}}, target);
}

// The team number is taken from the request: if team_idx 2 was asked, the reply fills teams[2].
// fightBegins() relies on this too, as its request has the same field.
void GuildWars::teamReceived(const Json::Value& reply, const Json::Value& asked, QZGuildInfo* target) {
  target->part<QZGuildDeclareWar>().readTeam(reply, getIntValueFromJson(asked["team_idx"], 0));
}

bool GuildWars::requestEnterDeclareWar(QZGuildInfo* target, int rid, int team) {
  // The request's row demands a guild, so this check must precede the next line, which uses the
  // player's guild without testing for null.
  if (!target || !maySendRequest(TAG_REQUEST_GUILD_ENTER_DECLARE_WAR)) return false;
  if (target->getWarID() != guilds().getGuild()->getWarID()) return ui::refuse("宣战关系错误！");
  return sendRequest(
      TAG_REQUEST_GUILD_ENTER_DECLARE_WAR,
      {{"target_gid", target->getGID()}, {"target_rid", rid}, {"warid", target->getWarID()}, {"team_idx", team}},
      target);
}

/// A team member may already have fought: then the team is loaded again. The report refers to the same fight.
Outcome GuildWars::fightBegins(const Json::Value& reply, const Json::Value& asked, QZGuildInfo* target) {
  // The comma reads the team first and then returns true, so the request counts as done and no
  // duel starts.
  if (readError(reply)) return teamReceived(reply, asked, target), true;
  // The report repeats all fields of the entering request and adds the result. `asked` is captured
  // by copy because the duel can outlast this call.
  const auto report = [asked](bool won) {
    Body fields;
    fields.all = asked;
    fields.all["iswin"] = won;
    return guildWars().sendRequest(TAG_REQUEST_GUILD_EXIT_DECLARE_WAR, fields);
  };
  const Teams teams{target, getIntValueFromJson(asked["team_idx"], 0)};
  const auto toTeams = [teams] {
    // Must be set before the scene changes, since the board that opens then fetches it through
    // takeTeamsLeft(), which empties it.
    guildWars().left_ = teams;
    pks().returnToSceneWhereFrom();
  };
  return pks().fight(reply, {.report = report, .unreported = "获取结果失败", .goHome = toTeams});
}

/// The last fight of a war may bring a reward.
Outcome GuildWars::fightReported(const Json::Value& reply, const Json::Value& asked) {
  // The result comes from the fields that were sent, not from the reply.
  const bool won = asked["iswin"].asBool(), isError = readError(reply);
  // A win without an error always goes through dealDone(); otherwise the reply must contain one of
  // the two keys. If dealDone() fails, its outcome is returned at once, without a tip or a refresh
  // of the mail.
  if ((won && !isError) || hasAnyOf(reply, {"reward", "prosperity"}))  // a lost fight may bring nothing
    if (const Outcome done = dealDone(reply); !done) return done;
  // After an error readError() has already shown a message, so the result isn't announced as well.
  if (!isError) ui::showTip(won ? "战斗胜利" : "战斗失败");
  login().handleMailListRefresh(reply);
  return true;
}

bool GuildWars::requestAllGuildWarInfo() { return sendRequest(TAG_REQUEST_GUILD_SERVER_WAR_INFO); }
void GuildWars::newsReceived(const Json::Value& reply) { news_ = readEach<QZGuildDeclareWarNews>(reply["infolist"]); }
