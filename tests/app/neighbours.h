/*
 * Stands in for the saved game, the session and the player record, so that tests can run the app
 * core without the real ones. The object registers itself for all three while it exists and puts
 * the former providers back at its end. Tests set its public fields to choose the answers and read
 * the calls from said(). The static pointer allows one such object at a time.
 */
#pragma once
#include <string>

#include "Classes/app/global_manager.h"
#include "Classes/lib/account_interfaces.h"
#include "engine/stage/node.h"
#include "tests/app/in_place.h"

/// Fake versions of the managers that the app core calls. `log` has a word for some of the calls.
struct FakeNeighbours : SavedGame, Session, PlayerRecord {
  FakeNeighbours() {
    one = this;
    QZGlobalManager::createCallBoard = [](QZWndLayerDelegate*) {
      one->say("call board");
      return Node::create();
    };
  }
  ~FakeNeighbours() override {
    one = nullptr;
    QZGlobalManager::createCallBoard = callBoard_;
  }

  // Empties the log, so that the next check sees only newer words.
  std::string said() { return std::exchange(log, {}); }

  // --- SavedGame
  void setSaveFlag(SAVE_FLAG flag) override { flags |= flag; }
  int getSaveFlag() const override { return flags; }
  bool sendUserDataToServer(std::string_view event) override {
    // Without a flag nothing is uploaded or logged. An upload leaves the flags set, so tests reset
    // them on their own.
    if (!flags) return false;
    say("upload");
    waitingEvent = event.empty() ? "GO_ON" : event;
    return true;
  }
  std::string getUIWaitingEvent() const override { return waitingEvent; }
  void clearUIWaitingEvent() override { waitingEvent.clear(); }
  void keepUnsentUserData() override { say("keep"); }
  void saveToCache(const Json::Value& request) override { cache = request; }
  Json::Value getCache() const override { return cache; }
  void clearCache() override { cache = {}; }

  // --- Session, PlayerRecord
  void logout() override { say("logout"); }
  int getCurrentRoleDataID() const override { return 3; }
  unsigned getCurrentGuideSequenceID() const override { return lesson; }
  void setPointEventId(int id) override { pointEvents = id; }

  std::string log, waitingEvent;
  Json::Value cache;
  // -1 differs from every mask, including 0 for no events.
  int flags = 0, pointEvents = -1;
  unsigned lesson = 0;

 private:
  void say(const std::string& word) { log += (log.empty() ? "" : ", ") + word; }

  static inline FakeNeighbours* one = nullptr;
  const InPlace<SavedGame> savedGame_{this};
  const InPlace<Session> session_{this};
  const InPlace<PlayerRecord> record_{this};
  // Initialised before the constructor's body replaces the function, so it holds the original.
  decltype(QZGlobalManager::createCallBoard) const callBoard_ = QZGlobalManager::createCallBoard;
};
