/*
 * Measures play time by adding up the scheduler's seconds. Starting and clearing both reset the
 * sum; clearing also cancels the schedule, with the same target and method.
 */
#include "Classes/app/server_events.h"

#include "Classes/app/global_manager.h"
#include "engine/stage/director.h"

void ServerEvents::handleEventListRefresh(const Json::Value&) {}

void ServerEvents::startDetectTime() {
  detectTime_ = 0;
  director().getScheduler()->schedule(QZGlobalManager::sharedManager(), &ServerEvents::_detectTimeSchedule);
}

void ServerEvents::clearTimeDetect() {
  detectTime_ = 0;
  director().getScheduler()->cancel(QZGlobalManager::sharedManager(), &ServerEvents::_detectTimeSchedule);
}
