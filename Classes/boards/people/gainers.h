#pragma once
#include "engine/core/color.h"
#include "engine/core/geometry.h"

namespace engine {
class Node;
}
struct QZRankGiftPackObj;

/// Creates a list of the players who have got the best reward of a gift pack: as a window, or as a panel at `place`.
engine::Node* createGainersWindow(const QZRankGiftPackObj& pack);
engine::Node* createGainersPanel(const QZRankGiftPackObj& pack, engine::Point place);

/// Returns the colour of the reward's name: that of its grade. All pets have one colour.
engine::Color colorOfReward(const QZRankGiftPackObj& pack);
