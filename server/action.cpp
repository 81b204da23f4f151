#include "server/action.h"

#include <ctime>
#include <stdexcept>

#include "Classes/lib/json.h"
#include "server/people.h"

namespace server {
namespace {

std::map<std::string, Action>& entered() {
  static std::map<std::string, Action> actions;
  return actions;
}

Action find(const std::string& name, int type) {
  const auto& all = entered();
  auto action = all.find(name + " " + std::to_string(type));
  if (action == all.end()) action = all.find(name);
  return action == all.end() ? Action{} : action->second;
}

void fillInMembers(Json::Value& object, const Visit& visit);

void fillIn(Json::Value& value, const Visit& visit) {
  if (value.isObject()) {
    fillInMembers(value, visit);
  } else if (value.isArray()) {
    for (auto& member : value) fillIn(member, visit);
  } else if (value.isString() && value.asString().starts_with("$")) {
    const std::string word = value.asString();
    if (word.starts_with("$now"))
      value = Json::Int64(visit.now) + std::atoi(word.c_str() + 4);
    else if (word.starts_with("$."))
      value = visit.request[word.substr(2)];
    else
      value = sayOf(visit.role, word.substr(1));
  }
}

void fillInMembers(Json::Value& object, const Visit& visit) {
  constexpr std::string_view kPerson = "$person.";
  for (const std::string& name : object.getMemberNames()) {
    if (name == "$people") {
      Json::Value list(Json::arrayValue);
      for (const Json::Value& role : people()) list.append(visit.show(role, object[name]));
      object = std::move(list);
      return;
    }
    if (name.starts_with(kPerson)) {
      const Json::Value& role = findPerson(visit.world, visit.request[name.substr(kPerson.size())]);
      const Json::Value shown = visit.show(role, object[name]);
      object.removeMember(name);
      for (const std::string& key : shown.getMemberNames()) object[key] = shown[key];
    } else {
      fillIn(object[name], visit);
    }
  }
}

}  // namespace

std::string Visit::text(const char* key) const { return getStringValueFromJson(request[key]); }
int Visit::number(const char* key) const { return getIntValueFromJson(request[key], 0); }
Json::Value Visit::show(Json::Value person, Json::Value shape) const {
  fillIn(shape, {request, now, world, person, reply});
  return shape;
}
void Visit::refuse(Code code, const char* text) { reply["code"] = code, reply["errorMsg"] = text; }

bool Visit::pay(int points) {
  const int has = getIntValueFromJson(role["point"], 0);
  if (has < points) refuse(pointsTooShort, "点券不足");
  if (has >= points) role["point"] = has - points;
  return has >= points;
}

bool Visit::payOnce(const char* what, const std::string& which, int nth, int points) {
  Json::Value& paid = role[what][which];
  if (getIntValueFromJson(paid, 0) == nth) return true;
  if (!pay(points)) return false;
  paid = nth;
  return true;
}

Json::Value& Visit::wonToday() {
  constexpr long kFive = 5 * 3600, kDay = 24 * 3600;
  tm local{};
  const Json::Value today = Json::Int64((now + localtime_r(&now, &local)->tm_gmtoff - kFive) / kDay);
  Json::Value& levels = role["savedata"]["firstpass"];
  if (!levels.isArray() || role["day"] != today) levels = Json::arrayValue;
  role["day"] = today;
  return levels;
}

Actions::Actions(std::initializer_list<Action> own) {
  for (const Action& action : own)
    if (!entered().emplace(action.name, action).second)
      throw std::logic_error("two files in server/actions/ answer to " + action.name);
}

const std::map<std::string, Action>& Actions::all() { return entered(); }

Json::Value answerTo(const Json::Value& request, long now, World& world) {
  const std::string name = getStringValueFromJson(request["action"]);
  const Action action = find(name, getIntValueFromJson(request["type"], 0));
  Json::Value reply, nobody;
  reply["code"] = agreed;
  reply["servicetime"] = Json::Int64(now);
  Json::Value* own = world.findRole(request["rid"]);
  Visit visit{request, now, world, own ? *own : nobody, reply};
  if (name != "register" && !world.isSignedIn(request)) {
    visit.refuse(thrownOut, "您的账号在别处登录");
  } else {
    World::keepUserData(request, visit.role);
    if (action.deed) action.deed(visit);
    world.store();
  }
  Json::Value whole = *parseJson(action.answer);
  fillIn(whole, visit);  // not the rest: that comes from players
  for (const auto& key : reply.getMemberNames()) whole[key] = reply[key];
  return whole;
}

}  // namespace server
