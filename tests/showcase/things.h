#pragma once
#include <string_view>

#include "engine/controls/menu.h"
#include "engine/figures/skeleton_node.h"
#include "engine/stage/scene.h"

/// Objects for both scenes. Their pictures are in art/ and in tests/data/figures.
namespace showcase {

void addLandscape(engine::Scene& scene, engine::ColorA skyAbove, engine::ColorA skyBelow, engine::Color light);
engine::SkeletonNode* knight(std::string_view skin, std::string_view animation);
engine::Menu* button(std::string_view text, engine::Point place, engine::MenuItem::Handler handler);
engine::Node* panel(engine::Size size, engine::Point place);
engine::Node* title(std::string_view text, engine::Point place);

}  // namespace showcase
