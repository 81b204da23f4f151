#pragma once

/// How strong the player's hero is, in one number for comparing: level, gear and skills.
int GET_CURRENT_ROLE_POWER();
