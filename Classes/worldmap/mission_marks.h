#pragma once

namespace engine {
class Node;
}

/// On a map's way back to the town: somebody there, or in the guild, has a reward for him.
void addMissionMarks(engine::Node& scene);
