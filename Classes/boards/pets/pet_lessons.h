#pragma once
#include "Classes/features/lessons/lesson_host.h"

/// The lessons about pets, which can begin in any town. They teach the last evolution of a pet, and the gear that it
/// can wear afterwards. Each town names them in its `Lessons`.
struct PetLessons {
  static bool canOneEvolve();
  static bool hasOneEvolved();
  static constexpr Lesson kEvolution{900029, 1, canOneEvolve}, kGear{900030, 1, hasOneEvolved};

  // Numbers of the steps: the first line belongs to kEvolution, the others to kGear.
  static constexpr unsigned kOpenPage = 900266, kPill = 900267, kEvolve = 900268;
  static constexpr unsigned kOpenSlot = 900271, kFindPiece = 900272, kWear = 900273, kBenefits = 900275;
  static constexpr unsigned kFindWorn = 900278, kEnhance = 900279, kRaise = 900280, kSwallow = 900282;
};
