/*
 * Keeps all lasting data in one JSON tree, which the constructor loads and `store` writes back as
 * a whole. The other methods look up or change parts of that tree in memory, and among them only
 * `give` stores by itself; after the others, a change reaches the file with the next `store`.
 * Waiting gifts and the fight port lie outside the tree, so they end with the process. Without a
 * file name, nothing is read or written.
 */
#include "server/world.h"

#include <cstdio>
#include <filesystem>
#include <random>
#include <utility>

#include "Classes/lib/json.h"
#include "engine/files/files.h"

namespace server {
namespace {

constexpr int kFirstRid = 1001;

std::string randomText() {
  std::random_device dice;
  return std::to_string(dice()) + "-" + std::to_string(dice());
}

// Objects are merged member by member and lists are joined. Anything else, also a list that meets
// a missing value, replaces what was there.
void merge(Json::Value& into, const Json::Value& gift) {
  if (gift.isObject() && (into.isObject() || into.isNull()))
    for (const auto& key : gift.getMemberNames()) merge(into[key], gift[key]);
  else if (gift.isArray() && into.isArray())
    for (const auto& one : gift) into.append(one);
  else
    into = gift;
}

/// Converts older files, which recorded a paid entry (entries.h) in another place for each kind of level.
void collectPaidEntries(Json::Value& all) {
  constexpr const char* kWheel = "700114";
  Json::Value& roles = all["roles"];
  // Takes the old mark out and sets the new one. As the mark is gone afterwards, running this on
  // converted data changes nothing. Without `level`, the old value itself names the level.
  const auto collect = [](Json::Value& role, Json::Value& from, const char* key, std::string level = {}) {
    Json::Value old;
    if (!from.isObject() || !from.removeMember(key, &old)) return;
    role["inside"][level.empty() ? old.asString() : level]["paid"] = true;
  };
  for (Json::Value& role : roles) {
    collect(role, role, "entered");
    collect(role, role["wheel"], "isIn", kWheel);
    for (const std::string& level : role["ghosttown"].getMemberNames())
      collect(role, role["ghosttown"][level], "isIn", level);
  }
  // Guilds kept the mark with their members, so it moves to the role with the same rid. Members
  // without a role are left alone.
  for (Json::Value& guild : all["shared"]["guilds"])
    for (const std::string& rid : guild["members"].getMemberNames())
      if (roles.isMember(rid)) collect(roles[rid], guild["members"][rid], "inside");
}

}  // namespace

World::World(std::string file) : file_(std::move(file)) {
  if (file_.empty()) return;
  const auto text = engine::files().read(file_);
  auto all = text ? parseJson(*text) : std::nullopt;
  if (all && all->isObject()) {
    (all->isMember("roles") ? all_ : roles()) = std::move(*all);  // the oldest files only had roles
  } else if (std::error_code none; std::filesystem::exists(file_, none)) {
    // Moving the file away keeps the next `store` from overwriting what might still be rescued.
    std::fprintf(stderr, "error: %s can't be read; kept as %s.damaged\n", file_.c_str(), file_.c_str());
    std::filesystem::rename(file_, file_ + ".damaged", none);
  }
  collectPaidEntries(all_);
}

void World::store() {
  if (file_.empty()) return;
  std::string text = jsonText(all_);
  // `stored_` only changes after a successful write, so a failed one is tried again at the next
  // call.
  if (text != stored_ && engine::Files::write(file_, text)) stored_ = std::move(text);
}

std::string World::accountOf(const Json::Value& request) {
  const std::string channel = getStringValueFromJson(request["cuid"]);
  return channel.empty() ? "guest " + getStringValueFromJson(request["uuid"]) : "channel " + channel;
}

std::string World::signIn(const std::string& account) {
  const std::string session = account + "/" + randomText();
  all_["sessions"][account] = session;
  return session;
}

bool World::isSignedIn(const Json::Value& request) const {
  // The random part has no slash, so cutting at the last one gives back the account, even if that
  // contains slashes itself.
  const std::string session = getStringValueFromJson(request["session"]);
  // Null for sessions from other servers, such as those of tests.
  const Json::Value& current = all_["sessions"][session.substr(0, session.rfind('/'))];
  return current.isNull() || current == session;
}

Json::Value& World::createRole(const std::string& account) {
  // Takes the lowest free number from 1001 on.
  int rid = kFirstRid;
  while (roles().isMember(std::to_string(rid))) ++rid;
  Json::Value& role = roles()[std::to_string(rid)];
  role["rid"] = rid;
  role["account"] = account;
  return role;
}

Json::Value* World::findRole(const Json::Value& rid) {
  const std::string key = std::to_string(getIntValueFromJson(rid, 0));
  return roles().isMember(key) ? &roles()[key] : nullptr;
}

Json::Value World::rolesOf(const std::string& account) const {
  Json::Value own(Json::arrayValue);
  for (const auto& role : all_["roles"])
    if (role["account"] == account) own.append(role);
  return own;
}

void World::storeUserData(const Json::Value& request, Json::Value& role) {
  // A part that is sent replaces the stored one entirely; parts that aren't sent stay as they are.
  for (const char* parts : {"savedata", "lvdata"})
    if (request[parts].isObject())
      for (const auto& part : request[parts].getMemberNames()) role[parts][part] = request[parts][part];
}

void World::give(Json::Value gift) {
  if (gift.removeMember("each", nullptr)) return merge(each_, gift);
  const bool waits = gift.removeMember("next", nullptr);
  // Counts up to the first gap in the rids. Without any role this stays at 1001, `findRole`
  // returns null and the gift waits.
  int newest = kFirstRid;
  while (roles().isMember(std::to_string(newest + 1))) ++newest;
  Json::Value* role = waits ? nullptr : findRole(newest);
  merge(role ? *role : gift_, gift);
  store();
}

void World::applyWaitingGifts(Json::Value& role) {
  // The gift for one role comes second, so its plain values win over those for all. The exchange
  // empties it, so that no later role gets it again.
  merge(role, each_);
  merge(role, std::exchange(gift_, Json::objectValue));
}

void World::giveRoles(const std::string& from, const std::string& to) {
  for (auto& role : roles())
    if (role["account"] == from) role["account"] = to;
}

}  // namespace server
