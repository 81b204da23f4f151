#pragma once
#include <utility>

#include "Classes/features/guild/buildings/building.h"

/// Where members get missions. It only hands them on: the mission manager keeps them, with all others.
class QZGuildMissionBuilding final : public QZGuildBuildingInfo {
 public:
  /// What the server has told of them, once.
  Json::Value takeTasks() { return std::exchange(tasks_, {}); }

 private:
  void readOwn(const Json::Value& json) override;
  Json::Value tasks_;
};
