#include "Classes/account/role_data.h"

#include <algorithm>
#include <string_view>
#include <vector>

#include "Classes/account/revision.h"
#include "Classes/lib/account_interfaces.h"
#include "Classes/lib/json.h"
#include "Classes/lib/reads_well.h"
#include "engine/core/log.h"

namespace {

constexpr int kWithAll = 1 << 30;  // set only if all parts are marked as changed

/// Save flags of parts that may not be registered.
constexpr struct {
  std::string_view key;
  int flag;
} kKnown[] = {{"role", SavedGame::SAVE_ROLE},    {"player", SavedGame::SAVE_ROLE},  {"bag", SavedGame::SAVE_BAG},
              {"pet", SavedGame::SAVE_PETS},     {"level", SavedGame::SAVE_LEVELS}, {"eggdata", SavedGame::SAVE_LEVELS},
              {"mire", SavedGame::SAVE_MISSIONS}};

std::vector<RoleMember::Entry>& members() {
  static std::vector<RoleMember::Entry> all;
  return all;
}

bool isRegistered(std::string_view key) {
  return std::any_of(members().begin(), members().end(),
                     [&](auto& one) { return !one.beside && !one.within && one.key == key; });
}

int flagOf(std::string_view key) {
  const auto known = std::find_if(std::begin(kKnown), std::end(kKnown), [&](auto& one) { return one.key == key; });
  return known == std::end(kKnown) ? kWithAll : known->flag;
}

/// Returns whether a part has all members of its example, with the same types. All numbers count as one type.
bool isLikeExample(const RoleMember::Entry& member, const Json::Value& part) {
  const Json::Value example = parseJson(member.example).value_or(Json::objectValue);
  if (!part.isObject()) return example.empty();
  return std::ranges::all_of(example.getMemberNames(), [&](const std::string& name) {
    const Json::Value &wanted = example[name], &has = part[name];
    return has.type() == wanted.type() || (has.isNumeric() && wanted.isNumeric());
  });
}

}  // namespace

RoleMember::RoleMember(Entry entry) {
  const auto next = std::upper_bound(members().begin(), members().end(), entry.order,
                                     [](int order, const Entry& other) { return order < other.order; });
  members().insert(next, std::move(entry));
}

/// Earlier versions left out an empty list of items. So examples are only checked if the revision has the newer format.
bool RoleData::isWhole(const Json::Value& reply) {
  const bool hasExamples = revisionOf(reply).isObject();
  return std::all_of(members().begin(), members().end(), [&](const RoleMember::Entry& member) {
    if (member.must == Json::nullValue) return true;
    const Json::Value& part = reply["savedata"][member.key];
    const bool isThere = part.type() == member.must && (part.isArray() || !part.empty()) &&
                         (!hasExamples || isLikeExample(member, part));
    if (!isThere) logError("role data: " + std::string(member.key) + " is missing");
    return isThere;
  });
}

bool RoleData::read(const Json::Value& reply) {
  received_ = reply["savedata"];
  if (!received_.isObject()) return false;
  const Json::Value& savedata = received_;
  for (const auto& member : members()) {
    const Json::Value& place = member.beside ? reply : member.within ? savedata[member.within] : savedata;
    if (!member.read || !place.isObject() || !place.isMember(member.key)) continue;
    // Data of an earlier version may lack members. Marks the part as changed, so that the next upload is complete. From
    // then on, missing members count as damage.
    if (!isLikeExample(member, place[member.key])) savedGame().setSaveFlag(SavedGame::SAVE_FLAG(member.flag));
    if (readsWell([&] { return member.read(place[member.key]); })) continue;
    logError("role data: " + std::string(member.key) + " is broken");
    if (member.write) return false;  // a part that is only received can't get lost by playing on
  }
  return true;
}

void RoleData::write(int flags, Json::Value& body) const {
  const auto add = [](Json::Value& place, const std::string& key, Json::Value value) {
    if (!value.isNull()) place[key] = std::move(value);
  };
  Json::Value& savedata = body["savedata"] = Json::objectValue;
  for (const auto& member : members())
    if (!member.within && member.write && flags & member.flag)
      add(member.beside ? body : savedata, member.key, member.write());
  for (const auto& key : received_.getMemberNames())
    if (flags & flagOf(key) && !isRegistered(key)) add(savedata, key, received_[key]);
  for (const auto& member : members()) {
    if (!member.within || !member.write || !savedata.isMember(member.within)) continue;
    Json::Value& part = savedata[member.within];
    part.removeMember(member.key);  // in case `write` returns null
    add(part, member.key, member.write());
  }
}

void RoleData::renew(const Json::Value& reply, int changed) {
  // Ignores a "level" that is a number: it belongs to a building, not to the role's levels.
  const auto has = [&](std::string_view key) {
    const Json::Value* part = reply.find(key.data(), key.data() + key.size());
    return part && !(key == "level" && part->isNumeric());
  };
  for (const auto& member : members())
    if (member.renewed && member.read && has(member.key) && !(changed & member.flag) &&
        !readsWell([&] { return member.read(reply[member.key]); }))
      logError("answer to a save: " + std::string(member.key) + " is broken");
  if (has("level") && !isRegistered("level")) received_["level"] = reply["level"];
}

void RoleData::saved(int flags) {
  for (const auto& member : members())
    if (member.saved && flags & member.flag) member.saved();
}
