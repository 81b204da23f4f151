#pragma once
#include "Classes/ui/buttons/single_button.h"

class Person;

/// Creates a button with the face of a player's hero. The board must load the faces:
///   loadResources(kFaces);
QZSingleButton* createFace(const Person& who, int tag = 0, QZSingleButton::Handler onTap = {});
/// Creates a button with the face of a hero and its taoism badge.
QZSingleButton* createFace(int roleId, int taoism, QZSingleButton::Handler onTap);
inline constexpr std::string_view kFaces = "interface/role_avatar/role_avatar.plist";
