#pragma once
#include <gtest/gtest.h>

#include "Classes/lib/json.h"
#include "engine/files/files.h"
#include "server/action.h"

/// The data of a server that knows the game's tables. No game runs: the tests send the requests themselves.
struct ServerWorld : testing::Test {
  static constexpr long kHour = 3600, kDay = 24 * kHour, kWeek = 7 * kDay;

  ServerWorld() { engine::files().setSearchPaths({"build/assets/images/hd"}); }
  ~ServerWorld() override { engine::files().setSearchPaths({}); }

  static Json::Value json(const std::string& text) { return *parseJson(text); }
  /// Changes the data of the newest role.
  void give(const std::string& gift) { world.give(json(gift)); }

  server::World world{""};
  /// In most time zones, no monsters invade a guild at this time, and no day ends within an hour.
  long now = 1'700'000'000;
};

/// Roles on a server, whose requests are JSON texts.
struct RoleOnServer : ServerWorld {
  /// Creates a role and returns its id: 1001 for the first one. `gift` changes what the role begins with. If there are
  /// other roles already, it needs "next": true.
  int createRole(const char* gift = "{}") {
    world.give(json(gift));
    const Json::Value created = ask(R"({"action": "rolecreate", "uuid": "phone", "roleid": 1, "rolename": "青云"})");
    return created["rid"].asInt();
  }
  Json::Value ask(const std::string& request, int rid = 1001) {
    Json::Value fields = json(request);
    fields["rid"] = rid;
    return reply = server::answerTo(fields, now, world);
  }
  Json::ArrayIndex letters(int rid = 1001) { return ask(R"({"action": "mail"})", rid)["mails"].size(); }

  Json::Value reply;
};
