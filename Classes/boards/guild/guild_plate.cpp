/*
 * Makes a plate with a guild's level on the left and its name on the rest of the width.
 */
#include "Classes/boards/guild/guild_plate.h"

#include "Classes/ui/layout/layout.h"

using namespace ui;

Node* createGuildPlate(int level, const std::string& name) {
  constexpr Size kSize{170, 20};
  constexpr float kGap = 3;
  constexpr TextLook kLook{12, {255, 255, 255}};
  Node* plate = Node::create();
  plate->setContentSize(kSize);
  plate->setAnchorPoint(kCentre);
  auto* left = picture("lab_level_bg.png");
  // The name gets what the level leaves: beside a level 40 wide it would be 170 - 40 - 3 = 127.
  auto* right = patch("lab_common_name_bg.png", {kSize.width - left->getContentSize().width - kGap, 18});
  lay(*left, {{text("Lv " + std::to_string(level), kLook), at(kCentre)}});
  lay(*right, {{text(name, kLook), at(kCentre)}});
  lay(*plate, {{right, at(kRight).by(kRight)}, {left, at(kLeft).by(kLeft)}});
  return plate;
}
