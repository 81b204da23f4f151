#pragma once

/// Returns the strength of the player's hero as one number, from its level, equipment and skills.
int GET_CURRENT_ROLE_POWER();

class QZArtifactObj;
/// Adds the power of an artifact to `power`.
void GET_ARTIFACT_POWER(const QZArtifactObj& artifact, int& power);
