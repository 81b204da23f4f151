#include "Classes/features/guild/office.h"

#include "Classes/app/global_manager.h"
#include "Classes/features/guild/guild_manager.h"
#include "Classes/features/guild/joining.h"
#include "Classes/items/bag/bag_events.h"
#include "Classes/items/bag/item_use.h"
#include "Classes/items/item.h"
#include "Classes/lib/account_interfaces.h"
#include "Classes/lib/item_ids.h"
#include "Classes/lib/read_each.h"
#include "Classes/net/error.h"
#include "Classes/ui/layout/ask.h"

namespace {

using namespace guild_rights;

constexpr std::string_view TAG_REQUEST_GUILD_APPLY_LIST = "REQUEST_GHILD_APPLY_LIST",
                           TAG_REQUEST_GUILD_APPLY_EXAMINE = "REQUEST_GUILD_APPLY_EXAMINE",
                           TAG_REQUEST_GUILD_APPLY_SETTING = "REQUEST_GUILD_APPLY_SETTING",
                           TAG_REQUEST_GUILD_QUIT = "REQUEST_GUILD_QUIT",
                           TAG_REQUEST_GUILD_KICKOUT = "REQUEST_GUILD_KICKOUT",
                           TAG_REQUEST_GUILD_PROMOTE = "REQUEST_GUILD_PROMOTE",
                           TAG_REQUEST_GUILD_MODIFY_EXTERNAL_ANNOUNCEMENT =
                               "REQUEST_GUILD_MODIFY_EXTERNAL_ANNOUNCEMENT",
                           TAG_REQUEST_GUILD_MODIFY_INTERNAL_ANNOUNCEMENT =
                               "REQUEST_GUILD_MODIFY_INTERNAL_ANNOUNCEMENT",
                           TAG_REQUEST_GUILD_TIMELINE = "REQUEST_GUILD_TIMELINE",
                           TAG_REQUEST_GUILD_RENAME = "REQUEST_GUILD_RENAME";

constexpr const char* kForbidden = "您的职位没有这个权限噢～";
constexpr const char* EMPTY_STR = "editbox_empty_str";  // the server stores this for a deleted announcement

/// Returns the role's id for requests in which the server expects a floating-point number.
double realRid() { return savedGame().getCurrentNumRid(); }

/// Returns whether the player still has the right towards that member. Ranks may have changed after the menu opened.
bool mayDo(GuildRight right, int rid) {
  const QZGuildInfo* guild = guilds().getGuild();
  const QZGuildMember* other = guild ? guild->getMemberByRID(rid) : nullptr;
  if (other && guilds().isAllowed(right, *other)) return true;
  ui::showTip(kForbidden);
  return false;
}

}  // namespace

const std::vector<RequestType> GuildOffice::kRequests = {
    {71, "gapplylist", TAG_REQUEST_GUILD_APPLY_LIST, ErrorTip, &GuildOffice::applicantsReceived,
     "获取入会申请列表出现异常(GERR_4)",
     needs(Need::GUILD, "您不在仙盟中，无法查询入会申请列表 ", SEE_APPLICANTS, kForbidden)},
    {72, "gexamine", TAG_REQUEST_GUILD_APPLY_EXAMINE, ErrorTip, &GuildOffice::applicantsReceived,
     "更新仙盟信息失败(GERR_5)!", needs(Need::MEMBER, "您不是仙盟成员，无法审批入会申请")},
    {73, "gapplysetting", TAG_REQUEST_GUILD_APPLY_SETTING, ErrorTip, &GuildOffice::settingChanged, "",
     needs(Need::GUILD, "您不在仙盟中，无法修改入会申请条件", APPLY_SETTING, kForbidden)},
    {74, "gquit", TAG_REQUEST_GUILD_QUIT, ErrorTip, &GuildOffice::left, "",
     needs(Need::GUILD, "您不在仙盟中，无法退出仙盟 ")},
    {75, "gkickout", TAG_REQUEST_GUILD_KICKOUT, ErrorTip, &GuildOffice::memberGone, "更新仙盟信息失败(GERR_6)!",
     needs(Need::GUILD, "您不在仙盟中，无法踢人 ")},
    {QZ_ACTION_GUILD_PROMOTION, TAG_REQUEST_GUILD_PROMOTE, ErrorTip, &GuildOffice::guildChanged,
     "更新成员信息失败(GERR_7)", needs(Need::MEMBER, "您不是仙盟成员，无法调整他人职位")},
    {77, "gexternal", TAG_REQUEST_GUILD_MODIFY_EXTERNAL_ANNOUNCEMENT, ErrorTip, &GuildOffice::guildChanged,
     "更新仙盟宣言失败(GERR_8)", needs(Need::GUILD, "您不在仙盟中，无法修改宣言", EXTERNAL_ANNOUNCEMENT, kForbidden)},
    {78, "ginternal", TAG_REQUEST_GUILD_MODIFY_INTERNAL_ANNOUNCEMENT, ErrorTip, &GuildOffice::guildChanged,
     "更新仙盟公告失败(GERR_9)", needs(Need::GUILD, "您不在仙盟中，无法修改公告 ", INTERNAL_ANNOUNCEMENT, kForbidden)},
    {79, "gtimeline", TAG_REQUEST_GUILD_TIMELINE, ErrorTip, &GuildOffice::guildChanged, "更新仙盟动态失败(GERR_10)",
     needs(Need::GUILD, "您不在仙盟中，无法获取仙盟动态 ")},
    {154, "guildrename", TAG_REQUEST_GUILD_RENAME, Spends | Grants | ErrorTip, &GuildOffice::renamed, "",
     needs(Need::GUILD, "您还未加入任何仙盟", RENAME, "您没有权限改名")}};

/// Reads the guild's data from a reply: its fields, members and history.
bool GuildOffice::guildChanged(const Json::Value& reply) {
  if (reply["msg"].isString()) ui::showTip(reply["msg"].asString());
  QZGuildInfo* guild = guilds().getGuild();
  if (!guild) return false;
  updateRecord(*guild, reply);
  if (reply["members"].isArray()) guild->refreshMemeberList(reply["members"]);
  if (reply["timeline"].isArray()) guild->refreshGuildTimelines(reply["timeline"]);
  post(QZ_EVENT_OWN_GUILD_CHANGED);
  return true;
}

// --- Applicants

bool GuildOffice::requestApplyList() { return sendRequest(TAG_REQUEST_GUILD_APPLY_LIST); }

bool GuildOffice::verfyApply(int rid, bool approve) {
  if (!maySendRequest(TAG_REQUEST_GUILD_APPLY_EXAMINE)) return false;
  if (!guilds().isAllowed(approve ? LET_IN : REFUSE)) return ui::refuse(kForbidden);
  return sendRequest(TAG_REQUEST_GUILD_APPLY_EXAMINE, {{"proposerrid", rid}, {"isapprove", approve ? 1 : 0}});
}

bool GuildOffice::applicantsReceived(const Json::Value& reply) {
  if (QZGuildInfo* guild = guilds().getGuild()) guild->refreshApplyingList(reply["list"]);
  return guildChanged(reply);
}

bool GuildOffice::requestToModifyApplySetting(const QZGuildApplySetting& setting) {
  return sendRequest(TAG_REQUEST_GUILD_APPLY_SETTING,
                     {{"minpower", setting.minFightPower + 0}, {"verify", setting.needAdminVerify ? 1 : 0}});
}

bool GuildOffice::settingChanged(const Json::Value& reply, const Json::Value& asked) {
  if (QZGuildInfo* guild = guilds().getGuild()) {
    QZGuildApplySetting setting;
    updateRecord(setting, asked);
    guild->setApplySetting(setting);
  }
  return guildChanged(reply);
}

// --- Members

bool GuildOffice::promoteOthers(int rid, bool up) {
  constexpr int kUp = 1, kDown = 2;
  return maySendRequest(TAG_REQUEST_GUILD_PROMOTE) && mayDo(up ? PROMOTE : DEMOTE, rid) &&
         sendRequest(TAG_REQUEST_GUILD_PROMOTE, {{"prid", rid}, {"ispromotion", up ? kUp : kDown}});
}

bool GuildOffice::kickout(int rid) {
  return maySendRequest(TAG_REQUEST_GUILD_KICKOUT) && mayDo(KICK_OUT, rid) &&
         sendRequest(TAG_REQUEST_GUILD_KICKOUT, {{"firerid", rid}});
}

bool GuildOffice::memberGone(const Json::Value& reply) {
  QZGuildInfo* guild = guilds().getGuild();
  if (guild && reply["list"].isArray()) guild->refreshMemeberList(reply["list"]);
  return guildChanged(reply);
}

bool GuildOffice::quitGuild() { return sendRequest(TAG_REQUEST_GUILD_QUIT); }

void GuildOffice::left(const Json::Value& reply) {
  if (reply["msg"].isString()) ui::showTip(reply["msg"].asString());
  if (reply["list"].isArray()) guildJoining().setGuildList(reply["list"]);
  guilds().setGuild(nullptr);
}

// --- Announcements

bool GuildOffice::requireToModifyExternalAnnouncement(const std::string& text) {
  return sendRequest(TAG_REQUEST_GUILD_MODIFY_EXTERNAL_ANNOUNCEMENT, {{"rid", realRid()}, {"external", text}});
}

bool GuildOffice::requireToModifyInternalAnnouncement(const std::string& text) {
  return sendRequest(TAG_REQUEST_GUILD_MODIFY_INTERNAL_ANNOUNCEMENT,
                     {{"rid", realRid()}, {"internal", text.empty() ? EMPTY_STR : text}});
}

std::string GuildOffice::getInternalAnnouncement() {
  const QZGuildInfo* guild = guilds().getGuild();
  return guild && guild->getInternalAnnouncement() != EMPTY_STR ? guild->getInternalAnnouncement() : "";
}

bool GuildOffice::requireGuildTimeline() { return sendRequest(TAG_REQUEST_GUILD_TIMELINE, {{"rid", realRid()}}); }

// --- Renaming

bool GuildOffice::changeGuliddName(const std::string& name) {
  // Sends the old name, too, since returning to a former name costs another card.
  return maySendRequest(TAG_REQUEST_GUILD_RENAME) &&
         buy(TAG_REQUEST_GUILD_RENAME, {1, ID_GUILD_RENAME_ITEM_},
             {{"new_gname", name}, {"old_gname", guilds().getGuild()->getName()}});
}

/// When a lost reply arrives later, the card must still be paid, but the guild may have another new name.
void GuildOffice::renamed(const Json::Value&, const Json::Value& asked) {
  if (guilds().getGuild() && guilds().getGuild()->getName() == asked["old_gname"].asString())
    guilds().setName(asked["new_gname"].asString());
}

static ItemUse::Result useRenameCard(QZItem* card, int, std::string& message) {
  const bool inFight = game().getState() == GameStates::STATE_BATTLE;
  if (inFight)
    message = "关卡中不允许使用改名道具";
  else if (!guilds().getGuild())
    message = "您还未加入任何仙盟";
  else if (!guilds().isAllowed(RENAME))
    message = "您没有权限改名";
  if (!message.empty()) return ItemUse::Result::refused;
  post(QZ_EVENT_CHANGENAME_CALLBACK, card);
  return ItemUse::Result::kept;
}

static const ItemUse card({.id = ID_GUILD_RENAME_ITEM_, .use = useRenameCard});
