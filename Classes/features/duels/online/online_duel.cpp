#include "Classes/features/duels/online/online_duel.h"

bool OnlineDuel::init(Line line) {
  line_ = std::move(line);
  return line_.send && line_.latency;
}

void OnlineDuel::heard(std::string_view) {}
void OnlineDuel::tellRole() {}
void OnlineDuel::deputySendDidEnterOLPKScene() {}
void OnlineDuel::hostSendSyncTime() {}
