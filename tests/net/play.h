#pragma once
#include <gtest/gtest.h>

#include <cstdlib>

#include "Classes/app/global_manager.h"
#include "Classes/app/requests/network_manager.h"
#include "Classes/lib/json.h"
#include "engine/net/http_client.h"
#include "engine/stage/director.h"
#include "server/game_server.h"

/// Starts a server for one test, and lets time pass in frames.
struct OwnServer {
  OwnServer() {
    setenv("GAME_DATA_KEY", "12345678", 1);
    setenv("GAME_SERVER", server.getUrl().c_str(), 1);
    httpClient().followFrames();
  }
  ~OwnServer() {
    httpClient().close();
    QZGlobalManager::purgeSharedManager();  // purges all other managers, too
    endFrame();
    unsetenv("GAME_DATA_KEY");  // the game's own tables have another key
    unsetenv("GAME_SERVER");
  }

  static void runFrames(int count) {
    while (count-- > 0) director().runFrame(1.f / 30);
  }

  server::GameServer server;
};
struct ServerTest : testing::Test, OwnServer {};

inline Json::Value json(const char* text) { return *parseJson(text); }
