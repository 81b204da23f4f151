#pragma once

/// How strong the player's hero is, in one number for comparing: level, gear and skills.
int GET_CURRENT_ROLE_POWER();

class QZArtifactObj;
/// Adds what it owes to an artifact.
void GET_ARTIFACT_POWER(const QZArtifactObj& artifact, int& power);
