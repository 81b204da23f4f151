/*
 * Runs one wait at a time, with a nonzero `answer_` as the sign that it is open.
 */
#include "Classes/app/requests/socket_wait.h"

#include "Classes/lib/game_events.h"
#include "engine/stage/director.h"

bool SocketWait::init(Callback<> late) {
  late_ = std::move(late);
  return true;
}

void SocketWait::begin(int answer, float seconds) {
  answer_ = answer;
  waiting_ = make<Waiting>();
  Scheduler* clock = director().getScheduler();
  clock->cancel(this, &SocketWait::timeOut);
  clock->once(seconds, this, &SocketWait::timeOut);
}

void SocketWait::end() {
  // A repeated call does nothing, so each wait posts the event once.
  if (!std::exchange(answer_, 0)) return;
  waiting_ = nullptr;
  director().getScheduler()->cancel(this, &SocketWait::timeOut);
  events().post(QZ_EVENT_GO_ON);
}

void SocketWait::timeOut(float) {
  // Comes first, so that `late_` can begin a new wait.
  end();
  late_();
}
