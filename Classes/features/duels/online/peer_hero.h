#pragma once
#include "Classes/features/duels/duel_setup.h"
#include "Classes/heroes/hero.h"

// The JSON that devices exchange about their heroes before an online duel.

Json::Value describeHero(const Hero& hero);
/// Reads the hero of another device. Impossible values are limited to what the game allows. `desc` is null if the data
/// isn't a hero.
Rival readPeerHero(int hero, const Json::Value& told);
