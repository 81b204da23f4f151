#pragma once
#include "Classes/features/duels/duel_setup.h"
#include "Classes/heroes/hero.h"

// Who fights whom online, as the two devices tell each other.

Json::Value describeHero(const Hero& hero);
/// Somebody else's, as far as he can be true: who claims more has as much as the game allows. Without a `desc` when
/// that is no hero at all.
Rival readPeerHero(int hero, const Json::Value& told);
