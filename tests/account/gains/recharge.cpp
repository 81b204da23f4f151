/*
 * Makes a draw of ten and measures it by the number of entries in the bag, not by their amounts.
 */
#include "Classes/features/stores/lottery_manager.h"
#include "Classes/items/bag/bag.h"
#include "tests/account/gains/gain.h"

namespace {

void draw() { lotteries().requestDrawLottery(QZLotteryManager::TEN, {.id = 1, .ten = {180}}); }

const Gains gains = {{"what he has drawn", draw, [] { return static_cast<long long>(bag().getItems().size()); }, true}};

}  // namespace
