#pragma once

/// Tables name the first hero's weapons, and manuals to forge them; each hero finds his own. All else stays what it is.
unsigned gearForHero(unsigned id, unsigned hero);
