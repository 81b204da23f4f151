/*
 * Fetches the sign-in list and measures what the server gives for it by the spirit in the bag.
 */
#include "Classes/features/gifts/gift_manager.h"
#include "Classes/items/bag/bag.h"
#include "tests/account/gains/gain.h"

namespace {

const Gains gains = {{"what there is for signing in", [] { gifts().fetchSignInList(); },
                      [] { return static_cast<long long>(bag().getSpirit()); }, true}};

}  // namespace
