#include "Classes/pets/body/grown.h"

// The fox: it bites, and the older it gets, the more often.

using namespace rows;

namespace {

const PetClass<QZPetObject> pet210{210,
                                   {.closeRangeSqr = 1000,
                                    .coreRect = {-15, 4, 30, 25},
                                    .sprOffset = {0, 12},
                                    .poses = {{210000}, {210010}},
                                    .skills = {{.id = 210000, .to = 2500}, {.id = 210010, .to = 3600}}}};

}  // namespace
