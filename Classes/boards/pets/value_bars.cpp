/*
 * Draws a column of captions and bars that compare a pet's values with their maximums. init builds
 * one line for each row and stores the row with its bar and label in rows_; show then calls the
 * row's two getters on a pet and updates both. The rows are copied, so the caller's list may go
 * away after init.
 */
#include "Classes/boards/pets/value_bars.h"

#include "Classes/pets/pet.h"
#include "Classes/ui/layout/layout.h"
#include "Classes/ui/values/percent_bar.h"

using namespace ui;

const std::vector<ValueBar> ValueBars::kQualifications{
    {"生命资质", &Pet::getHPQualifications, &Pet::getMaxHPQualifications},
    {"魔法资质", &Pet::getMPQualifications, &Pet::getMaxMPQualifications},
    {"攻击资质", &Pet::getStrQualifications, &Pet::getMaxStrQualifications},
    {"防御资质", &Pet::getDefQualifications, &Pet::getMaxDefQualifications}};

bool ValueBars::init(const std::vector<ValueBar>& rows, float width, float caption) {
  constexpr float kStep = 18;
  setContentSize({width, kStep * static_cast<float>(rows.size())});
  // Starts at the middle of the top line and goes down. Four rows give a height of 72, with the
  // lines at 63, 45, 27 and 9.
  float y = getContentSize().height - kStep / 2;
  for (const ValueBar& row : rows) {
    const float room = width - caption;
    auto* bar = QZPercentBar::createWithNodeBg({room - 2, 13}, patch("lab_percent_bg_ver2.png", {room, 15}), row.front);
    Label* words = text("", {11, kWhite});
    lay(*this, {{text(row.caption, {12}), at(0, y).by(kLeft)},
                {bar, at(caption + room / 2, y)},
                {words, at(caption + room / 2, y)}});
    rows_.push_back({row, bar, words});
    y -= kStep;
  }
  show(nullptr);
  return true;
}

void ValueBars::show(const Pet* pet) {
  for (const Shown& one : rows_) {
    const float value = pet ? one.row.value(*pet) : 0, highest = pet ? one.row.highest(*pet) : 0;
    // The bar gets a share from 0 to 1: 12 of 30 gives 0.4. A value above its maximum shows a full
    // bar, and a maximum of 0 an empty one instead of a division by zero.
    one.bar->setPercent(highest > 0 ? std::min(value / highest, 1.f) : 0);
    // Cuts the fraction off, so 12.9 is shown as 12.
    const auto whole = [](float number) { return std::to_string(static_cast<int>(number)); };
    one.words->setString(pet ? whole(value) + "/" + whole(highest) : "????");
  }
}
