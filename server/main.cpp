#include <json/json.h>

#include <iostream>

#include "server/http_server.h"

namespace server {
namespace {

/// What a client can ask for, by the name under "action" in its request.
struct Action {
  std::string name;
  Json::Value (*answer)(const Json::Value& request);
};
const std::vector<Action> kActions = {};

Json::Value answer(const Json::Value& request) {
  const std::string name = request.isObject() && request["action"].isString() ? request["action"].asString() : "";
  for (const Action& action : kActions)
    if (action.name == name) return action.answer(request);
  Json::Value refusal;
  refusal["code"] = 1;
  refusal["errorMsg"] = "The server doesn't know the action \"" + name + "\" yet.";
  return refusal;
}

Reply handle(const Request& request) {
  Json::Value body;
  Json::Reader().parse(request.body, body);
  return {.headers = {"Content-Type: application/json"}, .body = answer(body).toStyledString()};
}

}  // namespace
}  // namespace server

/// Prints its address, and serves until its input ends: so it never outlives the program that needs it.
int main() {
  const server::HttpServer http(server::handle);
  std::cout << http.getUrl() << std::endl;
  while (std::cin.get() != EOF) {
  }
}
