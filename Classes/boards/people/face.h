#pragma once
#include "Classes/ui/buttons/single_button.h"

/// A hero's face to tap, with the sign of his path. Needs the sheet "interface/role_avatar".
QZSingleButton* createFace(int roleId, int taoism, QZSingleButton::Handler tapped);
