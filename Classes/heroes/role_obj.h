#pragma once
#include "Classes/world/objects/game_obj.h"

/// A hero.
class QZRoleObj : public QZGameObj {};
