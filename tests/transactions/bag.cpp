/*
 * Lists transactions of the bag, each with the things it takes and the call that starts it. The
 * pouch and the ore return a text if they are refused; the other two return an empty string in any
 * case.
 */
#include "Classes/items/bag/bag_manager.h"
#include "tests/transactions/transaction_case.h"

namespace {

constexpr unsigned kPouch = 503101, kGiftPack = 502400, kOre = 502000;

const Transactions transactions = {
    {"cells for the bag",
     {},
     nullptr,
     [](Node&) { return QZBagManager::sharedManager()->requestToOpenBag(8), std::string(); }},
    {"a gift pack",
     {{kGiftPack, 1}},
     nullptr,
     [](Node&) { return QZBagManager::sharedManager()->openGiftPacks(kGiftPack, 1), std::string(); }},
    {"a used pouch",
     {{kPouch, 1}},
     nullptr,
     [](Node&) {
       // The "?" makes even a refusal without a message differ from success.
       std::string message;
       return bag().useItemInBag(thing(kPouch), &message) ? "" : message + "?";
     }},
    {"sold ore",
     {{kOre, 5}},
     nullptr,
     [](Node&) { return std::string(bag().sellItemFromBag(thing(kOre)) ? "" : "not sold"); }},
};

}  // namespace
