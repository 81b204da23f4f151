/*
 * Shows the guild's plate above a list of its buildings, the hall excepted. updateContent()
 * collects the building infos for the list and builds a new plate. A tap on a plus button arrives
 * in tapped(), which starts a purchase of uses or of shields. Changes of a building come back as
 * events, which lead to another updateContent() in the next frame.
 */
#include "Classes/boards/guild/buildings/hall/buildings_page.h"

#include "Classes/boards/guild/buildings/works/building_deeds.h"
#include "Classes/boards/guild/guild_plate.h"
#include "Classes/features/guild/guild_manager.h"
#include "Classes/ui/boards/page.h"
#include "Classes/ui/layout/layout.h"
#include "Classes/ui/lists/record_list.h"

using namespace ui;

namespace {

// The default width 0 is for the single-line texts; the upgrade description passes a width of its
// own.
Label* line(const std::string& words, float width = 0) {
  return text(words, {.size = 13, .color = kLightBrown, .width = width, .align = HorizontalAlignment::left});
}

/// A building in the list: its level, a text about its next upgrade, and its shields. Its plus buttons buy more
/// shields, or more uses.
class BuildingCell final : public RecordCell<Ref<QZGuildBuildingInfo>> {
 public:
  static constexpr float kHeight = 91;
  // These values are the tags of the two buttons and come back as the element in
  // BuildingsPage::tapped().
  enum Element { MORE_TIMES, MORE_SHIELDS };

 private:
  void _updateInfo() override {
    constexpr float kText = 76, kWidth = 290;
    const QZGuildBuildingInfo& building = *getData();
    const std::string id = std::to_string(building.getBuildingID());
    // Null for a kind of building that has no daily uses to show. Such a row has no uses line and
    // no button to buy more.
    const char* times = building.getKind().timesToday;
    removeAllChildren();
    Label* shields = line("剩余护盾次数: " + std::to_string(building.getRemainProtectedCount()) + "次");
    // The description stands at height 54 if it has the space to itself, and at 42 if the uses
    // line has to fit above it at 70.
    lay(*this,
        {{patch("frm_board_substrate.png", {getContentSize().width, 85}), at(0, 0).by(kBottomLeft)},
         {picture("icon_hall_construction_" + id + ".png"), at(37, 52)},
         {text(building.getBuildingName() + ":Lv " + std::to_string(building.getBuildingLevel()), {12}), at(37, 14)},
         {line(building.getUpgradeDescription(), kWidth), at(kText, times ? 42 : 54).by(kLeft)},
         {shields, at(kText, 16).by(kLeft)}});
    // More shields are offered only for a building that has been built; the count itself is shown
    // in either case.
    if (building.isBuilt())
      lay(*this, {{element(button(MORE_SHIELDS, "btn_green_plus.png", "", {})), rightOf(shields, 4)}});
    if (!times) return;
    // With 3 uses left of 5, the label's words are followed by "3/5".
    Label* left = line(times + std::to_string(building.getTotalRemainTimes()) + "/" +
                       std::to_string(building.getMaxTotalRemainTimes()));
    lay(*this, {{left, at(kText, 70).by(kLeft)},
                {element(button(MORE_TIMES, "btn_green_plus.png", "", {})), rightOf(left, 4)}});
  }
};

class BuildingsPage final : public Page {
 public:
  bool init() override {
    if (!Page::init()) return false;
    list_ = RecordList<BuildingCell>::create({390, 202}, "暂无建筑");
    list_->onTap({this, &BuildingsPage::tapped});
    lay(*this, {{list_, at(kBottom, 0, 8).by(kBottom)}});
    return true;
  }
  void onEnter() override {
    Page::onEnter();
    observe(this, QZ_EVENT_GUILD_BUILDING_INFO_CHANGED,
            [this](QZGuildBuildingInfo*) { scheduleOnce(&BuildingsPage::changed, 0); });
  }

 private:
  /// Updates the page in the next frame, once for all events of a reply: each building posts one.
  void changed(float) { updateContent(); }

  void updateContent() override {
    QZGuildInfo* guild = guilds().getGuild();
    // Without a guild, the list and the plate stay as they are.
    if (!guild) return;
    std::vector<Ref<QZGuildBuildingInfo>> buildings;
    // The rows follow the order of guildBuildingKinds(). The hall is left out because this page
    // belongs to the hall's own board.
    for (const GuildBuildingKind& kind : guildBuildingKinds())
      if (kind.id != GUILD_HALL) buildings.emplace_back(guild->getBuildingInfo(kind.id, true));
    list_->show(buildings);
    showGuild(*guild);
  }

  void showGuild(const QZGuildInfo& guild) {
    auto* plate = patch("frm_board_substrate.png", {390, 38});
    Label* prosperity = line(std::to_string(guild.getProsperity()));
    lay(*plate,
        {{createGuildPlate(guild.getLevel(), guild.getName()), at(5, 19).by(kLeft)},
         {line("人数：" + std::to_string(guild.getMemberAmount()) + "/" + std::to_string(guild.getMemberAmountMax())),
          at(kRight, -8, 9).by(kRight)},
         {prosperity, at(kRight, -8, -9).by(kRight)}});
    // The icon hangs on the left edge of the number, so it moves along when the number gets wider.
    // The number must be on the plate before the icon is placed by it.
    lay(*plate, {{picture("img_hall_prosperity.png"), {kLeft, {-5, 0}, prosperity, kRight}}});
    // guild_ remembers the current plate, so that the next update replaces it and doesn't stack a
    // second one on top.
    replaceChild(*this, guild_, plate, at(kTop, 0, -10).by(kTop));
  }

  void tapped(BuildingCell* cell, int element) {
    const int building = cell->getData()->getBuildingID();
    // Everything except MORE_TIMES is taken as a request for shields. A third button in the cell
    // would need a case of its own here.
    element == BuildingCell::MORE_TIMES ? buyMoreTimes(*this, building) : protectBuilding(*this, building);
  }

  Ref<RecordList<BuildingCell>> list_;
  Ref<Node> guild_;
};

}  // namespace

Page* createBuildingsPage() { return make<BuildingsPage>(); }
