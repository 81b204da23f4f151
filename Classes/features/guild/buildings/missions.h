#pragma once
#include <utility>

#include "Classes/features/guild/buildings/building.h"

/// The building where members get missions. It only passes them on to the mission manager.
class QZGuildMissionBuilding final : public QZGuildBuildingInfo {
 public:
  /// Returns the received missions, and removes them here.
  Json::Value takeTasks() { return std::exchange(tasks_, {}); }

 private:
  void readOwn(const Json::Value& json) override;
  Json::Value tasks_;
};
