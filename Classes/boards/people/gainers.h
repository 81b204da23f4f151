#pragma once
#include "engine/core/color.h"
#include "engine/core/geometry.h"

namespace engine {
class Node;
}
struct QZRankGiftPackObj;

/// Who has got the best thing of a gift pack, and when: in a window, or beside the place that he has tapped.
engine::Node* createGainersWindow(const QZRankGiftPackObj& pack);
engine::Node* createGainersPanel(const QZRankGiftPackObj& pack, engine::Point place);

/// Of that thing's name: by its grade; pets have their own.
engine::Color colorOfReward(const QZRankGiftPackObj& pack);
