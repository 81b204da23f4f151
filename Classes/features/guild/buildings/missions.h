#pragma once
#include "Classes/features/guild/buildings/building.h"

/// Where members get missions.
class QZGuildMissionBuilding final : public QZGuildBuildingInfo {};
