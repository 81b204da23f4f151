#pragma once
#include <span>

#include "Classes/account/player.h"
#include "Classes/ui/layout/ask.h"
#include "Classes/ui/shields/waiting_layer.h"
#include "tests/account/role_at_play.h"
#include "tests/soak.h"

/// Something that a manager can ask the server for.
struct Request {
  const char* name;
  bool (*ask)();
  bool isAwaited = true;
};

/// Whatever the server answers to some requests: nothing crashes, and nobody waits for ever.
///   struct OddIslandsSoakTest : OddAnswers<> { void begin() override { … } };
///   TEST_F(OddIslandsSoakTest, …) { askAll(kRequests); }
template <class Player = RoleAtPlay>
struct OddAnswers : Player {
  /// Before each request: all is as it should be, and he has what it costs.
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
  /// Each, with an answer that says nothing.
  void askAll(std::span<const Request> requests) {
    for (const Request& request : requests) {
      ask(request, {.reply = json(R"({"code": 1000})")});
      EXPECT_TRUE(sent) << request.name << ": " << Folder::said;
    }
  }
  /// Any, with odd and damaged ones.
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
