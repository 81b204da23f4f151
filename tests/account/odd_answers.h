#pragma once
#include <span>

#include "Classes/account/player.h"
#include "Classes/ui/layout/ask.h"
#include "Classes/ui/shields/waiting_layer.h"
#include "tests/account/role_at_play.h"
#include "tests/soak.h"

/// A request that the tests below send.
struct Request {
  const char* name;
  bool (*ask)();
  bool isAwaited = true;
};

/// Base class of tests with damaged replies. The game must not crash, and the waiting indicator must always end.
///   struct OddIslandsSoakTest : OddAnswers<> { void begin() override { … } };
///   TEST_F(OddIslandsSoakTest, …) { askAll(kRequests); }
template <class Player = RoleAtPlay>
struct OddAnswers : Player {
  /// Called before each request. Restores the game's data, and gives the player what the request costs.
  virtual void begin() = 0;

  void ask(const Request& request, const server::Fault& fault) {
    SCOPED_TRACE(request.name);
    this->server.clearFaults();
    begin();
    this->server.injectFault("", fault);
    const Ref<Scene> scene(director().getRunningScene());
    answered = false;
    ui::ask(
        *scene, [&] { return ui::Sent(sent = request.ask(), request.isAwaited); },
        [this](const QZError*) { answered = true; });
    this->runFrames(9);
    EXPECT_TRUE(!sent || answered || !request.isAwaited || director().getRunningScene() != scene);
    EXPECT_FALSE(QZWaitingLayer::isWaitingFor(QZ_EVENT_GO_ON));
  }
  /// Sends each request once. The reply is a success without data.
  void askAll(std::span<const Request> requests) {
    for (const Request& request : requests) {
      ask(request, {.reply = json(R"({"code": 1000})")});
      EXPECT_TRUE(sent) << request.name << ": " << Folder::said;
    }
  }
  /// Sends random requests, which get damaged replies.
  void askAny(std::span<const Request> requests, const char* soak, int rounds) {
    for (Soak all(soak, rounds); all.goesOn();) {
      std::minstd_rand dice(all.seed());
      ask(requests[dice() % requests.size()], {.spoil = [own = std::minstd_rand(dice())](Json::Value& reply) mutable {
            for (unsigned faults = 1 + own() % 4; faults > 0; --faults)
              if (own() % 3)
                makeOdd(reply, own);
              else
                reply = damaged(reply, own);
            if (reply.isObject() && own() % 4) reply["code"] = 1000;
          }});
      if (std::getenv("SOAK_SEED")) break;
    }
  }
  bool sent = false, answered = false;
};
