#pragma once
#include "Classes/lib/item_ids.h"

/// A possible daily reward of the quicksand river and the chaos gate. The server picks one at random.
struct DayPrize {
  int id;
  unsigned amount = 1;
};
inline constexpr int kDayPrizes = 6;
inline constexpr DayPrize kRiverPrizes[][kDayPrizes] = {{{504101}, {502123}, {503020}, {505524}, {502109}, {502111}},
                                                        {{503021}, {504109}, {502124}, {505527}, {502108}, {502110}},
                                                        {{503022}, {504204}, {502124}, {505530}, {502108}, {502110}},
                                                        {{503027}, {504200}, {502123}, {505533}, {502109}, {502111}}};
inline constexpr DayPrize kGatePrizes[][kDayPrizes] = {
    {{500207}, {500208}, {500209}, {502122}, {502107}, {503012}},
    {{500207}, {500208}, {500209}, {502123}, {ID_REWARD_AURA_, 500}, {503012}},
    {{500207}, {500208}, {500209}, {502123}, {ID_REWARD_AURA_, 2000}, {503012}}};
