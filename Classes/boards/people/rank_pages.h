#pragma once
#include "Classes/ui/boards/page.h"

enum RANKING : int;

/// Somebody's place and what he has it for, five to a page; the magnifier shows him, or his pet.
Page* createRankPage(RANKING which);

/// What lies in rare gift packs, how many are left, and who has got one.
Page* createGiftPackPage();
