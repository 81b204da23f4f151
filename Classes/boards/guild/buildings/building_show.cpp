/*
 * Shows a building's picture, its name with the level, up to two lines of numbers and a plus
 * button for more uses. init() creates the labels empty, and updateContent() fills them from the
 * guild's building info. It runs once at the end of init(), again on each entry to the stage and
 * whenever a building info changes.
 */
#include "Classes/boards/guild/buildings/building_show.h"

#include <algorithm>

#include "Classes/boards/guild/buildings/works/building_deeds.h"
#include "Classes/features/guild/buildings/hall.h"
#include "Classes/features/guild/guild_manager.h"
#include "Classes/ui/layout/ask.h"
#include "Classes/ui/layout/layout.h"

using namespace ui;

namespace {

Label* onPicture() {
  Label* label = text("", {13, {255, 255, 255}});
  label->setOutline(TextOutline{{50, 7, 0}, 1});
  return label;
}

// Replaces the first "%d", so "需求建设度：%d" with 30 becomes "需求建设度：30". The words must contain the
// placeholder; otherwise replace() throws std::out_of_range.
std::string filled(std::string words, int number) { return words.replace(words.find("%d"), 2, std::to_string(number)); }

}  // namespace

bool QZGuildBuildingShow::init(int building, int flags, Size size) {
  if (!Node::init()) return false;
  building_ = building;
  setContentSize(size);
  // COMPACT shortens the plate but not the node: a height of 242 gives a plate of 222, hung from
  // the top edge.
  const float shorter = flags & COMPACT ? 20 : 0;
  auto* plate = patch("frm_board_substrate.png", {size.width, size.height - shorter});
  lay(*this, {{plate, at(kTop).by(kTop)}});
  if (!(flags & WITHOUT_PICTURE))
    lay(*plate, {{picture("img_building_show_" + std::to_string(building) + ".png"), at(kTop, 0, 4).by(kTop)}});
  name_ = text("", {13, {255, 255, 255}});
  auto* sign = patch("lab_common_name_bg.png", {std::min(size.width, 117.f), 16});
  lay(*sign, {{name_, at(kCentre)}});
  first_ = onPicture(), second_ = onPicture();
  more_ = button(0, "btn_green_plus.png", "", {this, &QZGuildBuildingShow::askForMoreTimes});
  lay(*this, {{sign, at(kBottom, 0, 12)},
              {first_, at(kBottom, 0, 32)},
              {second_, at(kBottom, 0, 50)},
              {more_, rightOf(first_, 2)}});
  updateContent();
  observe(this, QZ_EVENT_GUILD_BUILDING_INFO_CHANGED, [this](QZGuildBuildingInfo*) { updateContent(); });
  return true;
}

void QZGuildBuildingShow::onEnter() {
  Node::onEnter();
  updateContent();
}

bool QZGuildBuildingShow::canBuyMoreTimes() const {
  const GuildBuildingKind* kind = guildBuildingKind(building_);
  return kind && kind->moreTimes;
}

void QZGuildBuildingShow::updateContent() {
  const QZGuildBuildingInfo* info = guilds().getGuildBuildingInfo(building_);
  // Without info the labels keep what they showed before.
  if (!info) return;
  name_->setString(info->getBuildingName() + "  Lv " + std::to_string(info->getBuildingLevel()));
  if (const char* words = info->getKind().timesLeft) first_->setString(filled(words, info->getTotalRemainTimes()));
  // Only the hall fills the second line. The difference is clamped, so 120 points of a required
  // 100 show 0 and not -20.
  if (const auto* hall = dynamic_cast<const QZGuildHall*>(info))
    second_->setString(filled("需求建设度：%d", std::max(hall->getNextExp() - hall->getExp(), 0)));
  more_->setVisible(canBuyMoreTimes());
  // The button is placed again because the width of first_ changes with its number.
  lay(*this, {{more_, rightOf(first_, 2)}});
}

void QZGuildBuildingShow::askForMoreTimes(Object*) { buyMoreTimes(*this, building_); }
