#pragma once

/// Lets the waiting indicator end though questions are still open (waits.h): the player has been signed out. Their
/// callbacks still run.
void stopAwaitingQuestions();
