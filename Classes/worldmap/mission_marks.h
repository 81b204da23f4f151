#pragma once

class QZSingleButton;

/// Marks a map's button to the town if a mission's reward can be claimed there, or in the guild's town.
void addMissionMarks(const QZSingleButton& button);
