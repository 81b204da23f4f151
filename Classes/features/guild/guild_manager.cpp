/*
 * Keeps the player's own guild, the guild whose town is open, and the player's rights. Data about
 * the own guild from login, from the info request and from joining runs through readOwnGuild(),
 * which chooses the guild object, lets heard() read rank and rights, and then posts
 * QZ_EVENT_OWN_GUILD_CHANGED. If the open town is the player's own, visiting_ and guild_ should be
 * one object, because isVisitingOthersGuildTown() compares the pointers.
 */
#include "Classes/features/guild/guild_manager.h"

#include <algorithm>

#include "Classes/account/login_manager.h"
#include "Classes/account/player.h"
#include "Classes/account/role_data.h"
#include "Classes/account/save_load_manager.h"
#include "Classes/app/global_manager.h"
#include "Classes/features/guild/buildings/hall.h"
#include "Classes/features/guild/joining.h"
#include "Classes/heroes/hero.h"
#include "Classes/items/bag/wallet.h"
#include "Classes/lib/item_ids.h"
#include "Classes/lib/server_time.h"
#include "Classes/ui/layout/ask.h"
#include "Classes/ui/marks/warn_mask_manager.h"
#include "Classes/ui/windows/answer.h"
#include "engine/core/box.h"

namespace {

constexpr std::string_view TAG_REQUEST_GUILD_TOWN_ENTER = "REQUEST_GUILD_TOWN_ENTER",
                           TAG_REQUEST_GUILD_BUILDING_LIST = "REQUEST_GUILD_BUILDING_LIST",
                           TAG_REQUEST_GUILD_BUILDING_INFO = "REQUEST_GUILD_BUILDING_INFO";

const Provider<GuildTown> provided([]() -> GuildTown* { return &guilds(); });

// The amount is stored in the player's member entry, not in the bag. `add` uses that entry without
// a check, so it may only run while `canHave` is true.
const CoinElsewhere contribution(
    {.id = ID_GUILD_CONTRIBUTION_,
     .held = [] { return guilds().getSelfInGuild() ? 0ll + guilds().getSelfInGuild()->getContribution() : 0; },
     .add =
         [](long long change) {
           QZGuildMember* self = guilds().getSelfInGuild();
           // Member entries take a positive int, so the sign only selects the method, and a change
           // of -3,000,000,000 counts as a decrease by INT_MAX.
           const int amount = static_cast<int>(std::min<long long>(std::abs(change), INT_MAX));
           change < 0 ? self->decreaseContribution(amount) : self->increaseContribution(amount);
           return true;
         },
     .canHave = [] { return guilds().getSelfInGuild() != nullptr; }});

/// Members of the role's data. They are read after the hero was created.
const RoleMember members[] = {
    RoleMember({.key = "permission",
                .order = 70,
                .beside = true,
                .read =
                    [](const Json::Value& rights) {
                      // Wrapped in an object, because heard() looks for the key "permission".
                      Json::Value reply;
                      reply["permission"] = rights;
                      return guilds().heard(reply), true;
                    }}),
    RoleMember({.key = "ginfo", .order = 71, .beside = true, .read = [](const Json::Value& guild) {
                  Json::Value reply;
                  reply["ginfo"] = guild;
                  return guilds().readOwnGuild(reply), true;
                }})};

}  // namespace

const std::vector<RequestType> QZGuildManager::kRequests = {
    {67, "ginfo", TAG_REQUEST_GUILD_INFO, ErrorTip, &QZGuildManager::infoReceived},
    {90, "ghomeland", TAG_REQUEST_GUILD_TOWN_ENTER, Waits, &QZGuildManager::townEntered},
    {92, "gbuildinginfo", TAG_REQUEST_GUILD_BUILDING_INFO, Waits | ErrorTip, &QZGuildManager::buildingReceived,
     "仙盟建筑信息返回结构错误", needs(Need::GUILD, "出错啦，您不属于任何仙盟")},
    {91, "gblist", TAG_REQUEST_GUILD_BUILDING_LIST, Background, &QZGuildManager::buildingsReceived}};

// --- Own guild

void QZGuildManager::setGuild(QZGuildInfo* guild) {
  if (guild == guild_) return;
  guild_ = guild;
  // Letters and war of the next guild count as new.
  letters_ = war_ = 0;
  if (!guild) forgetAsked();  // a late reply would restore the former guild
  post(QZ_EVENT_OWN_GUILD_CHANGED);
}

// The guild object stays the same, so setGuild() would post nothing. The event is posted here to
// make the sign above the hero read the new name.
void QZGuildManager::setName(const std::string& name) {
  if (!guild_) return;
  guild_->setName(name);
  post(QZ_EVENT_OWN_GUILD_CHANGED);
}

void QZGuildManager::readOwnGuild(const Json::Value& reply) {
  const Json::Value& info = reply["ginfo"];
  // Anything but an object with a "gid" other than 0 means that the player has no guild.
  const int gid = info.isObject() ? getIntValueFromJson(info["gid"], 0) : 0;
  if (!gid) return setGuild(nullptr);
  Ref<QZGuildInfo> guild = guild_;
  if (!guild || guild->getGID() != gid) guild = visiting_;  // the player may have joined the guild whose town is open
  if (!guild || guild->getGID() != gid) guild = Ref(QZGuildInfo::create(info));
  guild->deserializeAndUpdateFromJsonValue(info);
  guild->refreshBuildingListInfo(reply["buildinglist"]);
  // Compared before guild_ is replaced: news already shown for the same guild must not be shown
  // again.
  if (guild != guild_) letters_ = war_ = 0;
  // Set directly, since setGuild() would post the event before the rights are read. It must
  // precede heard(), which skips rank and contribution while there is no guild.
  guild_ = guild;
  heard(reply);
  // The same fields may stand inside "ginfo" too. Read last, these win.
  heard(info);
  tellNews(getIntValueFromJson(info["letters"], 0));
  post(QZ_EVENT_OWN_GUILD_CHANGED);  // the player's rights are known by now
}

/// Shows a red point for new letters from other guilds, and another one for a new war.
void QZGuildManager::tellNews(int letters) {
  // Only a rise counts. From 3 letters to 5 shows the point, from 5 to 2 doesn't, but 2 is
  // remembered, so a third letter shows it again.
  if (letters > letters_) showWarn(BOARD_GUILD);
  if (guild_->getWarID() && guild_->getWarID() != war_) showWarn(BOARD_PK);
  letters_ = letters, war_ = guild_->getWarID();
}

void QZGuildManager::heard(const Json::Value& reply) {
  if (reply.isMember("permission")) rights_.read(reply["permission"]);
  if (Hero* hero = player().getHero(); hero && reply.isMember("skill_effect_plus"))
    hero->getRoleInfoDesc().refreshSkillEffectPlus(reply["skill_effect_plus"]);
  if (!guild_) return;
  // Rank and contribution can arrive before the member list does. An entry with just the player's
  // id is then added to hold them, and the next call finds it.
  const auto self = [&] {
    if (!getSelfInGuild()) {
      auto* member = fresh<QZGuildMember>();
      member->setRid(savedGame().getCurrentNumRid());
      guild_->addGuildMember(member);
    }
    return getSelfInGuild();
  };
  if (reply.isMember("position")) self()->updatePosition(getIntValueFromJson(reply["position"], QZGuildMember::MEMBER));
  if (reply.isMember("contribution"))
    self()->syncContribution(std::max(getIntValueFromJson(reply["contribution"], 0), 0));
}

// Looked up at each call, so that no pointer to an entry is kept while the member list is
// refreshed.
QZGuildMember* QZGuildManager::getSelfInGuild() const {
  return guild_ ? guild_->getMemberByRID(savedGame().getCurrentNumRid()) : nullptr;
}

QZGuildBuildingInfo* QZGuildManager::getGuildBuildingInfo(int id) const {
  return guild_ ? guild_->getBuildingInfo(id) : nullptr;
}

/// Reads the player's guild ("ginfo"), or the guilds that a player without a guild can join ("list").
bool QZGuildManager::infoReceived(const Json::Value& reply) {
  if (!hasAnyOf(reply, {"ginfo", "list"})) return false;
  if (reply["list"].isArray()) guildJoining().setGuildList(reply["list"]);
  // Also runs for a reply with only "list": without "ginfo" it clears the guild. The list is
  // stored before that, so it is ready when the event is posted.
  readOwnGuild(reply);
  return true;
}

bool QZGuildManager::requestGuildInfo() { return sendRequest(TAG_REQUEST_GUILD_INFO); }

Color QZGuildManager::getGuildNameColorByRank(int rank) {
  // Ranks 1 to 4 have their own colours. Rank 0, negative ranks and those from 5 on get the first,
  // white.
  constexpr Color kColors[] = {{255, 255, 255}, {255, 120, 75}, {0, 230, 230}, {230, 100, 220}, {125, 160, 230}};
  return kColors[0 < rank && rank < static_cast<int>(std::size(kColors)) ? rank : 0];
}

// --- Rights

bool QZGuildManager::isAllowed(GuildRight right) const {
  const QZGuildMember* self = getSelfInGuild();
  // A right without a bit is granted even to players who aren't members. Any other needs a known
  // position.
  return !right.bit || (self && rights_.has(self->getPosition(), right));
}

bool QZGuildManager::isAllowed(GuildRight right, const QZGuildMember& other) const {
  // Unlike above, a right without a bit gets no shortcut here, and the positions of both members
  // count.
  const QZGuildMember* self = getSelfInGuild();
  return self && rights_.has(self->getPosition(), right, other.getPosition());
}

// --- Towns

bool QZGuildManager::requestToEnterGuildTown(int gid) {
  // The id is sent along in a box as well, so that prophaseHandleAllError() can repeat the request
  // after an error.
  return sendRequest(TAG_REQUEST_GUILD_TOWN_ENTER, {{"gid", gid}}, box(gid));
}

/// Lets the player try again to enter a town. Declining cancels what the player wanted to do there.
bool QZGuildManager::prophaseHandleAllError(const QZError* error) {
  // Null if the failed request carried something else; errors of this manager's other requests
  // come through here too.
  const auto* gid = dynamic_cast<const Box<int>*>(error->getUserData());
  const int code = error->getResultCode();
  if (gid && error->getErrorTag() == TAG_REQUEST_GUILD_TOWN_ENTER)
    ui::confirm(
        error->getDesc() + (code ? "(" + std::to_string(code) + ")" : ""),
        [gid = gid->value] { guilds().requestToEnterGuildTown(gid); }, 15, [] { game().markUIDestinationReached(); });
  return GuildFeature::prophaseHandleAllError(error);
}

bool QZGuildManager::requestToEnterMyGuildTown() {
  if (guild_) return requestToEnterGuildTown(guild_->getGID());
  ui::showTip("你还不属于任何一个仙盟，没有所属的仙盟村庄");
  return false;
}

bool QZGuildManager::townEntered(const Json::Value& reply, const Json::Value& asked) {
  // The scene changes only once visiting_ is set.
  if (!handleGuildTownEnterResponse(reply, getIntValueFromJson(asked["gid"], 0))) return false;
  game().setState(GameStates::STATE_TO_GUILD_TOWN);
  return true;
}

bool QZGuildManager::handleGuildTownEnterResponse(const Json::Value& reply, int gid) {
  if (!reply["ginfo"].isObject()) return false;
  Json::Value info = reply["ginfo"];
  // The id comes from the caller, as the reply's "ginfo" may lack it and create() returns null
  // without one.
  info["gid"] = gid;
  if (guild_ && guild_->getGID() == gid) {
    guild_->deserializeAndUpdateFromJsonValue(info);
    // Shares the object instead of creating a second one, so that the town counts as the player's
    // own and later updates reach both.
    visiting_ = guild_;
  } else {
    visiting_ = QZGuildInfo::create(info);
  }
  if (visiting_) visiting_->refreshBuildingListInfo(reply["buildinglist"]);
  townsfolk_ = reply["rolelist"];
  return visiting_;
}

void QZGuildManager::cameHome(const Json::Value& reply) {
  const Json::Value& info = reply["ginfo"];
  if (handleGuildTownEnterResponse(reply, info.isObject() ? getIntValueFromJson(info["gid"], 0) : 0)) return;
  // Without a "ginfo" object the call above returns before it touches visiting_, so the former
  // town is cleared here. The new request then brings guild_ up to date.
  visiting_ = nullptr;
  ui::showTip("您已退出原有仙盟，将返回村庄");
  requestGuildInfo();
}

// --- Buildings

bool QZGuildManager::requestGuildBuildingInfo(int building) {
  return guildBuildingKind(building) &&
         sendRequest(TAG_REQUEST_GUILD_BUILDING_INFO,
                     {{"buildingid", building}, {"roleid", login().getCurrentRoleDataID()}});
}

/// The reply for the hall contains the guild, with the hall in it.
Outcome QZGuildManager::buildingReceived(const Json::Value& reply, const Json::Value& asked) {
  constexpr int kBuilding = 1;
  // Reset first, so that no building of an earlier reply is reported if this one returns early.
  told_ = 0;
  if (const Outcome news = listChanged(reply); *news.why) return news;
  if (getIntValueFromJson(reply["type"], 0) != kBuilding) return false;
  // The player may have left the guild while the request was under way. There is nothing to update
  // then, and that is no error.
  if (!guild_) return true;
  if (reply.isMember("deltaprosperity")) dealDone(reply);  // prosperity that the player has won in a dungeon
  const int building = told_ = getIntValueFromJson(asked["buildingid"], 0);
  // For the hall, the reply itself holds the guild's fields, and the building is read from "hall".
  if (building == GUILD_HALL) guild_->deserializeAndUpdateFromJsonValue(reply);
  return guild_->refreshBuildingInfo(building == GUILD_HALL ? reply["hall"] : reply, building, true);
}

bool QZGuildManager::requestNewestBuildingInfo(QZGuildInfo* guild, int building) {
  constexpr time_t kPause = 30;
  constexpr int kAll = -1;
  if (!guild) return false;
  // A first request finds 0 here, which is long past, so it isn't held back.
  time_t& last = renewed_[{guild->getGID(), building}];
  const time_t now = qzGetServerNow();
  const QZGuildBuildingInfo* works = guild->getBuildingInfo(building);
  // Lifts the pause once: last request at 100, completion at 110, now 112. The next request sets
  // the time to 112, after the completion, and the pause holds again.
  const bool hasEndedSince = works && last < works->getCompleteTime() && works->getCompleteTime() <= now;
  // After a request at 100, one at 129 is dropped and one at 130 is sent. A time that lies ahead
  // of the clock doesn't block.
  if (last <= now && now < last + kPause && !hasEndedSince) return false;
  // Noted before sending, so an attempt that fails counts towards the pause too.
  last = now;
  Body fields{{"gid", guild->getGID()}};
  if (building != kAll) fields.all["bid"] = building;
  return sendRequest(TAG_REQUEST_GUILD_BUILDING_LIST, fields, guild);
}

void QZGuildManager::buildingsReceived(const Json::Value& reply, QZGuildInfo* guild) {
  // This is the object given to the request, so a visited guild is updated as well as the player's
  // own.
  if (guild) guild->deserializeAndUpdateFromJsonValue(reply);
}

bool QZGuildManager::isBuildingNeverBeenConstructed(unsigned building) const {
  const QZGuildBuildingInfo* info = getGuildBuildingInfo(static_cast<int>(building));
  // An unknown building gives false, not "never constructed".
  return info && info->getBuildingState() == QZGuildBuildingInfo::FOUNDATION;
}
