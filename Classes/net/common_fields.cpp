/*
 * Keeps three registries that constructors fill and static functions read when a request is built
 * or a reply comes. A later field or code handler with the same key replaces the earlier one,
 * while reply readers add up and run in order of registration.
 */
#include "Classes/net/common_fields.h"

#include <map>
#include <string>
#include <vector>

#include "Classes/net/error.h"

namespace {

auto& requestFields() {
  // Built on first use, so static objects elsewhere can register whatever their order of
  // construction.
  static std::map<std::string, std::function<Json::Value()>> all;
  return all;
}
auto& replyReaders() {
  static std::vector<std::function<void(const Json::Value&)>> all;
  return all;
}
auto& codeHandlers() {
  static std::map<int, ReplyCode::Handler> all;
  return all;
}

}  // namespace

RequestField::RequestField(const char* key, std::function<Json::Value()> value) { requestFields()[key] = value; }

void RequestField::addAllTo(Json::Value& body) {
  for (const auto& [key, value] : requestFields())
    if (!body.isMember(key)) body[key] = value();
}

ReplyField::ReplyField(std::function<void(const Json::Value&)> read) { replyReaders().push_back(std::move(read)); }

void ReplyField::readAllOf(const Json::Value& reply) {
  for (const auto& read : replyReaders()) read(reply);
}

ReplyCode::ReplyCode(int code, Handler handler) { codeHandlers()[code] = std::move(handler); }

bool ReplyCode::handle(QZError* error) {
  const auto at = codeHandlers().find(error->getActionErrorCode());
  return at != codeHandlers().end() && at->second(error);
}
