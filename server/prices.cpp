#include "server/prices.h"

namespace server {

const std::map<int, int> kPrices = {
    {20001, 398},  // resets a magic weapon
    {20002, 60},   // resets a pet's attributes; costs the same as the pill in the store
    {20003, 60},   // resets a pet's skills
    {20004, 10},   // resets the hero's skills
    {20005, 198},  // revives the hero in a battle
    {20006, 398},  // resets the quicksand river
    {20007, 200},  // opens the second aura slot; the first one is free
    {20008, 400},  // opens the third aura slot
    {20009, 800},  // opens the fourth aura slot
    {20010, 198},  // new goods in the mystery store
    {20015, 50},   // completes a mission at once
    {20017, 20},   // shows an item in the chat
    {20023, 100},  // another list of rivals
    {20037, 30},   // shows a pet in the chat
    {20048, 50},   // takes equipment apart
    // Break the limit of an aura ball, by its grade from 2 on:
    {20051, 10},
    {20052, 20},
    {20053, 30},
    {20054, 40},
    {20055, 50},
    {20056, 60},
    {20062, 30},    // another list of heroes for hire
    {20083, 60},    // completes a guild mission at once
    {20084, 100},   // shields for a guild's building
    {20096, 50},    // pins a chat message
    {20103, 10},    // forces a guild into a war; in declaration tokens
    {20104, 10},    // declares war on a guild; in declaration tokens
    {20106, 20},    // makes a declaration token, from wood in the guild's warehouse
    {20115, 100},   // unlocks an expired role
    {30035, 500},   // another run through the tower on the same day
    {30036, 2},     // price per floor to start further up in the tower
    {30037, 1000},  // price per floor to start further up in the tower; in spirit
};

}  // namespace server
