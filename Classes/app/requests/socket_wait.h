#pragma once
#include "Classes/net/waits.h"
#include "engine/core/callback.h"

/// Waits for one message from a server over a socket. Call `end` when it has come. After a timeout, the wait ends by
/// itself, and `late` is called. Each end posts `GO_ON`.
///   const Ref<SocketWait> wait_ = make<SocketWait>(Callback<>(this, &Lobby::heardNothing));
class SocketWait final : public Object {
 public:
  bool init(Callback<> late);
  /// Starts to wait for a message of the type `answer`, which can't be 0.
  void begin(int answer, float seconds = 10);
  void end();
  int getAnswer() const { return answer_; }  ///< type of the awaited message, or 0

 private:
  void timeOut(float);

  Callback<> late_;
  int answer_ = 0;
  Ref<Waiting> waiting_;
};
