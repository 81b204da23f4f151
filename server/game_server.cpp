#include "server/game_server.h"

#include <zlib.h>

#include <ctime>

#include "Classes/lib/app_config.h"
#include "Classes/lib/ciphers/cipher.h"
#include "Classes/lib/json.h"
#include "server/action.h"
#include "server/fights/weather.h"
#include "server/orders.h"
#include "server/people.h"

namespace server {
namespace {

constexpr size_t kRemembered = 1000;  // requests

std::string gzip(const std::string& bytes) {
  z_stream packer{};
  deflateInit2(&packer, Z_DEFAULT_COMPRESSION, Z_DEFLATED, MAX_WBITS + 16, 8, Z_DEFAULT_STRATEGY);
  std::string packed(deflateBound(&packer, bytes.size()), '\0');
  packer.next_in = reinterpret_cast<Bytef*>(const_cast<char*>(bytes.data()));
  packer.avail_in = static_cast<uInt>(bytes.size());
  packer.next_out = reinterpret_cast<Bytef*>(packed.data());
  packer.avail_out = static_cast<uInt>(packed.size());
  deflate(&packer, Z_FINISH);
  packed.resize(packer.total_out);
  deflateEnd(&packer);
  return packed;
}

Twist readTwist(const Json::Value& json) {
  Twist twist;
  if (json.isMember("reply")) twist.reply = json["reply"];
  if (json.isMember("body")) twist.body = getStringValueFromJson(json["body"]);
  twist.status = getIntValueFromJson(json["status"], twist.status);
  twist.hold = getStringValueFromJson(json["hold"]);
  twist.gzip = getIntValueFromJson(json["gzip"], 0) != 0;
  const std::string manners = getStringValueFromJson(json["manners"]);
  if (manners == "cut") twist.manners = Reply::Manners::cut;
  if (manners == "nonsense") twist.manners = Reply::Manners::nonsense;
  twist.times = getIntValueFromJson(json["times"], twist.times);
  return twist;
}

Reply twisted(const Twist& twist, std::string body) {
  Reply reply{.status = twist.status, .body = twist.body.value_or(std::move(body)), .manners = twist.manners};
  if (twist.gzip) reply.body = gzip(reply.body), reply.headers.push_back("Content-Encoding: gzip");
  if (!twist.hold.empty()) reply.headers.push_back("X-Hold: " + twist.hold);
  return reply;
}

}  // namespace

void GameServer::publish(const std::string& path, std::string bytes) {
  const std::lock_guard lock(guard_);
  files_[path] = std::move(bytes);
}

void GameServer::twist(const std::string& action, Twist twist) {
  const std::lock_guard lock(guard_);
  twists_[action] = std::move(twist);
}

void GameServer::behave() {
  const std::lock_guard lock(guard_);
  twists_.clear();
}

void GameServer::give(const Json::Value& gift) {
  const std::lock_guard lock(guard_);
  world_.give(gift);
}

bool GameServer::pay(const std::string& order) {
  const std::lock_guard lock(guard_);
  return payOrder(world_, order);
}

std::vector<Json::Value> GameServer::heard(const std::string& action) const {
  const std::lock_guard lock(guard_);
  std::vector<Json::Value> found;
  for (const auto& request : heard_)
    if (action.empty() || request["action"] == action) found.push_back(request);
  return found;
}

Json::Value GameServer::findRole(int rid) {
  const std::lock_guard lock(guard_);
  return findPerson(world_, rid);
}

Twist GameServer::takeTwist(const std::string& action) {
  for (const auto& name : {action, std::string()})
    if (const auto at = twists_.find(name); at != twists_.end()) {
      Twist twist = at->second;
      if (--at->second.times <= 0) twists_.erase(at);
      return twist;
    }
  return {};
}

Reply GameServer::handle(const Request& request) {
  if (request.method == "GET") return fetch(request.path);
  if (constexpr std::string_view kTwist = "/twist/"; request.path.starts_with(kTwist)) {
    const auto wish = parseJson(request.body);
    if (!wish || !wish->isObject()) return {.status = 400};
    const std::string action = request.path.substr(kTwist.size());
    if (action == "fights") return Weather::change(*wish), Reply();
    twist(action == "all" ? "" : action, readTwist(*wish));
    return {};
  }
  if (request.path == "/role") {
    const auto gift = parseJson(request.body);
    if (!gift || !gift->isObject()) return {.status = 400};
    give(*gift);
    return {};
  }
  if (request.path == "/paid") return {.status = pay(request.body) ? 200 : 404};
  const auto body = parseJson(qzDesDecrypt(qzGetSK(), request.body, DES_TEXT).value_or(std::string()));
  if (!body || !body->isObject()) return {.status = 400};

  const std::lock_guard lock(guard_);
  heard_.push_back(*body);
  if (heard_.size() > kRemembered) heard_.pop_front();
  // A run by script has its own time.
  const auto clock = request.headers.find("x-time");
  const long now = clock == request.headers.end() ? std::time(nullptr) : std::atol(clock->second.c_str());
  const Twist twist = takeTwist(getStringValueFromJson((*body)["action"]));
  Json::Value answer = twist.reply ? *twist.reply : answerTo(*body, now, world_);
  if (twist.spoil) twist.spoil(answer);
  return twisted(twist, qzDesEncrypt(qzGetSK(), jsonText(answer), DES_TEXT).value_or(std::string()));
}

Reply GameServer::fetch(const std::string& path) {
  const std::lock_guard lock(guard_);
  const auto file = files_.find(path);
  return file == files_.end() ? Reply{.status = 404} : twisted(takeTwist(path), file->second);
}

}  // namespace server
