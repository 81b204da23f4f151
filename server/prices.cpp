#include "server/prices.h"

namespace server {

const std::map<int, int> kPrices = {
    {20001, 398},                              // magic reset
    {20002, 60},                               // a pet's attributes again: as the pill in the store
    {20003, 60},                               // a pet's skill qualities again, too
    {20004, 10},                               // skills again
    {20005, 198},                              // revival in a battle
    {20006, 398},                              // quicksand river and chaos gate again
    {20007, 200}, {20008, 400}, {20009, 800},  // aura slots
    {20010, 198},                              // other goods in the mysterious store
    {20015, 50},                               // a mission at once
    {20017, 20},                               // an item shown in the chat
    {20023, 100},                              // other rivals
    {20037, 30},                               // a pet shown in the chat
    {20048, 50},                               // equipment taken apart
    {20051, 10},  {20052, 20},  {20053, 30},   {20054, 40}, {20055, 50}, {20056, 60},  // limit breaks
    {20062, 30},                                                                       // other heroes for hire
    {20083, 60},                                                                       // a guild mission at once
    {20084, 100},                                                                      // the guild's shield
    {20096, 50},                                                                       // a pinned message
    {20103, 10},  {20104, 10},                                                         // declarations of war
    {20106, 20},                                                                       // the guild's warehouse
    {20115, 100},                                                                      // an expired role
    {30035, 500}, {30036, 2},   {30037, 1000},                                         // jumps in the tower
};

}  // namespace server
