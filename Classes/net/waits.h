#pragma once
#include <functional>

#include "Classes/lib/game.h"
#include "Classes/net/error.h"

// Reasons for the waiting indicator to stay.

/// The requests that are sent during one call, by any manager. Those with `Background` or `OwnEnd` (feature.h) don't
/// count. After the last reply, the callback gets the first error, or null. Boards create questions with `ui::ask`
/// (ask.h).
class Question final : public Object {
 public:
  using Answered = std::function<void(const QZError* error)>;

  bool init(Answered answered = nullptr);
  ~Question() override;

  /// Runs `call`. The requests that it sends belong to this question.
  void during(const std::function<void()>& call);
  /// Returns the question whose `during` is running, or null.
  static Question* current() { return current_; }

  /// Sets whether the waiting indicator stays until this question is answered.
  void setAwaited(bool awaited) { awaited_ = awaited; }
  /// isAsked: whether any request was sent. isOpen: whether replies are still missing.
  bool isAsked() const { return asked_; }
  bool isOpen() const { return open_ > 0; }
  static bool isAnyAwaited();
  /// Lets the waiting indicator end before all replies have come, because the player has been signed out. The callbacks
  /// of open questions may still run.
  static void stopAwaitingAll();

  // --- Progress of each request. `handled` comes last, after the event `GO_ON`.
  void sent() { ++open_, asked_ = true; }
  void back() { --open_; }
  void failed(const QZError* error);
  void handled();

 private:
  static inline Question* current_ = nullptr;

  Answered answered_;
  Ref<QZError> error_;
  int open_ = 0;
  bool asked_ = false, awaited_ = false;
};

/// Hold one while you wait for something other than a reply, such as a payment screen or a socket. Otherwise the
/// waiting indicator ends with a network error when no request has been open for 30 seconds.
class Waiting final : public Object {
 public:
  bool init() { return true; }
  Waiting() { ++count_; }
  ~Waiting() override { --count_; }
  static bool isAny() { return count_ > 0; }

 private:
  static inline int count_ = 0;
};
