#pragma once
#include "Classes/ui/boards/page.h"

enum RANKING : int;

/// Creates a page with a ranking. The magnifier of a row opens a window about the player, or about the pet.
Page* createRankPage(RANKING which);

/// Creates the page about rare gift packs: their best reward, how many packs are left, and who has won the reward.
Page* createGiftPackPage();
