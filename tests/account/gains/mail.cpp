/*
 * Asks the server for what is attached to letter 1 and measures it by the spirit in the bag.
 */
#include "Classes/features/gifts/mail_manager.h"
#include "Classes/items/bag/bag.h"
#include "tests/account/gains/gain.h"

namespace {

const Gains gains = {{"what lies in a letter", [] { mails().requestReciveMailAttachments({.id = 1}); },
                      [] { return static_cast<long long>(bag().getSpirit()); }, true}};

}  // namespace
