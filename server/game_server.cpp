/*
 * Answers the HTTP requests of games and scripts. Files are served from memory, a few paths inject
 * faults, change a role or mark an order as paid, and other requests are decrypted, answered from
 * the stored world and encrypted again. A fault can replace or change the reply on its way out.
 * The mutex guards all this state and isn't recursive, so `handle` locks it only after the
 * branches whose functions lock it themselves.
 */
#include "server/game_server.h"

#include <zlib.h>

#include <ctime>

#include "Classes/lib/app_config.h"
#include "Classes/lib/ciphers/cipher.h"
#include "Classes/lib/json.h"
#include "server/action.h"
#include "server/fights/network_conditions.h"
#include "server/orders.h"
#include "server/people.h"

namespace server {
namespace {

constexpr size_t kRemembered = 1000;  // requests

std::string gzip(const std::string& bytes) {
  z_stream packer{};
  // Adding 16 to the window bits makes zlib write a gzip header and trailer instead of its own
  // format.
  deflateInit2(&packer, Z_DEFAULT_COMPRESSION, Z_DEFLATED, MAX_WBITS + 16, 8, Z_DEFAULT_STRATEGY);
  // deflateBound gives the largest possible size, so a single call with Z_FINISH can complete the
  // stream. The string is cut to the real length afterwards.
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

Fault readFault(const Json::Value& json) {
  Fault fault;
  // Without the member, the real reply stays in force, whereas an explicit null replaces it.
  if (json.isMember("reply")) fault.reply = json["reply"];
  if (json.isMember("body")) fault.body = getStringValueFromJson(json["body"]);
  fault.status = getIntValueFromJson(json["status"], fault.status);
  fault.hold = getStringValueFromJson(json["hold"]);
  fault.gzip = getIntValueFromJson(json["gzip"], 0) != 0;
  const std::string connectionFault = getStringValueFromJson(json["connection"]);
  if (connectionFault == "cut") fault.connectionFault = Reply::ConnectionFault::cut;
  if (connectionFault == "nonsense") fault.connectionFault = Reply::ConnectionFault::nonsense;
  fault.times = getIntValueFromJson(json["times"], fault.times);
  return fault;
}

Reply withFault(const Fault& fault, std::string body) {
  Reply reply{
      .status = fault.status, .body = fault.body.value_or(std::move(body)), .connectionFault = fault.connectionFault};
  // Compression comes after the choice of the body, so it also applies to a body from the fault.
  if (fault.gzip) reply.body = gzip(reply.body), reply.headers.push_back("Content-Encoding: gzip");
  if (!fault.hold.empty()) reply.headers.push_back("X-Hold: " + fault.hold);
  return reply;
}

}  // namespace

void GameServer::publish(const std::string& path, std::string bytes) {
  const std::lock_guard lock(guard_);
  files_[path] = std::move(bytes);
}

void GameServer::injectFault(const std::string& action, Fault fault) {
  const std::lock_guard lock(guard_);
  // Replaces an earlier fault of the same name, together with its remaining count.
  faults_[action] = std::move(fault);
}

void GameServer::clearFaults() {
  const std::lock_guard lock(guard_);
  faults_.clear();
}

void GameServer::give(const Json::Value& gift) {
  const std::lock_guard lock(guard_);
  world_.give(gift);
}

bool GameServer::pay(const std::string& order) {
  const std::lock_guard lock(guard_);
  return payOrder(world_, order);
}

std::vector<Json::Value> GameServer::receivedRequests(const std::string& action) const {
  const std::lock_guard lock(guard_);
  std::vector<Json::Value> found;
  for (const auto& request : received_)
    if (action.empty() || request["action"] == action) found.push_back(request);
  return found;
}

Json::Value GameServer::findRole(int rid) {
  const std::lock_guard lock(guard_);
  return findPerson(world_, rid);
}

Fault GameServer::takeFault(const std::string& action) {
  // The caller must hold the lock. A fault for this very action goes before the one for all, and
  // only the one that is used counts down.
  for (const auto& name : {action, std::string()})
    if (const auto at = faults_.find(name); at != faults_.end()) {
      Fault fault = at->second;
      // The copy is taken before the count drops, so a fault with 2 times serves two requests and
      // is removed with the second. A count of 0 works like 1.
      if (--at->second.times <= 0) faults_.erase(at);
      return fault;
    }
  return {};
}

Reply GameServer::handle(const Request& request) {
  if (request.method == "GET") return fetch(request.path);
  if (constexpr std::string_view kFault = "/fault/"; request.path.starts_with(kFault)) {
    const auto wish = parseJson(request.body);
    if (!wish || !wish->isObject()) return {.status = 400};
    const std::string action = request.path.substr(kFault.size());
    // This name is reserved for the network conditions, so an action called "fights" can't get a
    // fault by this path.
    if (action == "fights") return NetworkConditions::change(*wish), Reply();
    injectFault(action == "all" ? "" : action, readFault(*wish));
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
  received_.push_back(*body);
  if (received_.size() > kRemembered) received_.pop_front();
  // A scripted run sends its own time.
  const auto clock = request.headers.find("x-time");
  const long now = clock == request.headers.end() ? std::time(nullptr) : std::atol(clock->second.c_str());
  const Fault fault = takeFault(getStringValueFromJson((*body)["action"]));
  // A fault with its own reply skips answerTo, but the request has already been recorded.
  Json::Value answer = fault.reply ? *fault.reply : answerTo(*body, now, world_);
  if (fault.spoil) fault.spoil(answer);
  return withFault(fault, qzDesEncrypt(qzGetSK(), jsonText(answer), DES_TEXT).value_or(std::string()));
}

Reply GameServer::fetch(const std::string& path) {
  const std::lock_guard lock(guard_);
  const auto file = files_.find(path);
  // An unknown path gives 404 before takeFault is called, so it uses up no fault. Of a fault's
  // replacements, only the body counts for downloads.
  return file == files_.end() ? Reply{.status = 404} : withFault(takeFault(path), file->second);
}

}  // namespace server
