/*
 * Lets the player choose how much of a material to donate and shows the reward for that amount.
 * init() reads the warehouse's terms and sets up the slider; amountChanged() then updates the
 * number and the reward cells with each move. donate() sends the amount that the slider has at
 * that time, and the reply closes the window and informs the caller.
 */
#include "Classes/boards/guild/buildings/warehouse/donate_window.h"

#include <algorithm>

#include "Classes/boards/items/gift_cell.h"
#include "Classes/features/guild/buildings/warehouse.h"
#include "Classes/features/guild/deals.h"
#include "Classes/features/guild/guild_manager.h"
#include "Classes/items/bag/bag.h"
#include "Classes/items/bag/stacks.h"
#include "Classes/ui/layout/ask.h"
#include "Classes/ui/values/amount_slider.h"
#include "engine/controls/slider.h"

using namespace ui;

namespace {

constexpr Size kWindow{304, 263}, kPaper{262, 152};

}  // namespace

bool DonateWindow::init(int material, const Callback<>& answered) {
  constexpr float kReward = 46, kLeftRim = 26;
  const QZGuildWarehouse* place = guilds().get<QZGuildWarehouse>();
  const QZGuildWarehouseDonateInfo* info = place ? place->getDonateInfo(material) : nullptr;
  // The terms are checked before the base window is built, so a material without info gives no
  // window at all.
  if (!info || !init(kWindow, {})) return false;
  material_ = material;
  answered_ = answered;
  // At least 1, so that the slider's range isn't empty. If the limit is 10 and the player may give
  // 4, the slider gets 10 and 4; if the player may give 0, the confirm button is disabled below.
  const int most = std::max<int>(info->maxDonateAmount, 1);
  const int allowed = std::min(most, GuildDeals::getMostToDonate(material));
  slider_ = createAmountSlider(most, allowed);
  slider_->onChange({this, &DonateWindow::amountChanged});
  auto* ok = button(TAG_OK, "btn_common_green_s.png", "btn_text_confirm.png", {this, &DonateWindow::donate},
                    {.titleOffset = {0, 4}, .grey = true});
  ok->setEnabled(allowed > 0);
  Label* got = text("获得道具", {14});
  // The entries of a braced list are evaluated from left to right. amount_ is therefore set before
  // rightOf(amount_) uses it, and the two must keep this order.
  lay(*getBackground(), {{text(info->materialItem->getName(), {18}), at(kTop, 0, -17).by(kTop)},
                         {patch("frm_board_substrate.png", kPaper), at(kTop, 0, -41).by(kTop)},
                         {text(info->materialItem->getIntroduction(),
                               {.size = 13, .color = kLightBrown, .width = 248, .align = HorizontalAlignment::left}),
                          at(kTopLeft, kLeftRim, -46).by(kTopLeft)},
                         {got, at(kTopLeft, kLeftRim, -96).by(kTopLeft)},
                         {amount_ = text("捐赠数量:1", {14}), at(kLeftRim, 88).by(kLeft)},
                         {slider_, rightOf(amount_, 20)},
                         {ok, at(192, 42)},
                         {button(TAG_CANCEL, "btn_common_orange_s.png", "btn_text_cancel.png",
                                 [this](Object*) { close(true); }, {{0, 4}}),
                          at(112, 42)}});
  for (const auto& reward : info->rewards) {
    auto* cell = QZGiftCell::create(reward);
    shrinkTo(*cell, kReward - 3);
    // rewards_.size() is the index of the new cell, as the cell is added afterwards: the cells
    // start at 0, 46 and 92. Shrunk to 43, they leave gaps of 3.
    lay(*getBackground(), {{cell, {kBottomLeft, {kReward * static_cast<float>(rewards_.size()), -5}, got, kTopLeft}}});
    rewards_.emplace_back(cell);
  }
  return true;
}

// The slider holds a fraction, and the cast cuts it off: 3.9 counts as 3.
int DonateWindow::getAmount() const { return static_cast<int>(slider_->getValue()); }

void DonateWindow::amountChanged(Object*) {
  amount_->setString("捐献数量:" + std::to_string(getAmount()));
  // The item's amount is the reward for a single unit: 5 per unit and 3 units show 15. It is read
  // from the item because multiplying the displayed number would add up with each move.
  for (const auto& cell : rewards_) cell->setGiftNum(static_cast<int>(cell->getItem()->getAmount()) * getAmount());
}

void DonateWindow::donate(Object*) {
  ask(
      *this, [this] { return guildDeals().requestToDonate(material_, getAmount()); },
      [this](const QZError*) {
        close(true);
        answered_();
      });
}
