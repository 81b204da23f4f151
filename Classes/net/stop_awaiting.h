#pragma once

/// Lets the waiting indicator end before all replies have come, because the player has been signed out. The callbacks
/// of open questions (waits.h) still run.
void stopAwaitingQuestions();
