#pragma once
#include "Classes/ui/buttons/single_button.h"

class Person;

/// His hero's face, on a plate that one can tap. The board loads the faces:
///   loadResources(kFaces);
QZSingleButton* createFace(const Person& who, int tag = 0, QZSingleButton::Handler onTap = {});
/// The same of any hero, with the sign of his path.
QZSingleButton* createFace(int roleId, int taoism, QZSingleButton::Handler onTap);
inline constexpr std::string_view kFaces = "interface/role_avatar/role_avatar.plist";
