#pragma once
#include "Classes/features/lessons/lesson_host.h"

/// What the player learns about his pets in any town: how one takes its last step, and what it can wear from then on.
/// A town has them by their names in its `Lessons`.
struct PetLessons {
  static bool canOneEvolve();
  static bool hasOneEvolved();
  static constexpr Lesson kEvolution{900029, 1, canOneEvolve}, kGear{900030, 1, hasOneEvolved};

  // Their steps. First he opens that page, and sees the pill that is for it.
  static constexpr unsigned kOpenPage = 900266, kPill = 900267, kEvolve = 900268;
  static constexpr unsigned kOpenSlot = 900271, kFindPiece = 900272, kWear = 900273, kBenefits = 900275;
  static constexpr unsigned kFindWorn = 900278, kEnhance = 900279, kRaise = 900280, kSwallow = 900282;
};
