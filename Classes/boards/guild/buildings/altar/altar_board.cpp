#include "Classes/boards/guild/buildings/altar/pray_page.h"
#include "Classes/boards/guild/buildings/altar/skills_page.h"
#include "Classes/boards/guild/buildings/building_board.h"
#include "Classes/features/guild/guild_manager.h"
#include "Classes/ui/boards/board.h"
#include "Classes/ui/guide/lesson_step.h"

using namespace ui;

namespace {

/// Returns why the player can't pray at the altar yet, or an empty text if they can.
std::string whyNoPrayers() {
  constexpr int kLevel = QZGuildAltarBuilding::getLevelRequiredForOpenPrayEquip();
  if (!guilds().getGuild()) return "您还未加入任何仙盟";
  const auto* altar = guilds().getGuild()->getGuildAltarBuilding();
  if (!altar) return "请先完成祭坛建造";
  return altar->getBuildingLevel() < kLevel ? std::to_string(kLevel) + "级祭坛开启问仙" : "";
}

class AltarBoard final : public BuildingBoard {
 public:
  AltarBoard() : BuildingBoard(GUILD_ALTAR) {}
  bool tabWillBeClicked(unsigned index) override {
    return !(index == PRAYERS && showRefusal(whyNoPrayers())) && BuildingBoard::tabWillBeClicked(index);
  }
  SkillsPage& getSkills() const { return *skills_; }

 private:
  enum TabIndex : unsigned { SKILLS, PRAYERS };
  std::vector<Tab> tabs() override {
    skills_ = make<SkillsPage>();
    return {{"tab_text_altar", skills_}, {"tab_text_pray", createPrayPage()}, help()};
  }
  Ref<SkillsPage> skills_;
};

const Board registration({.kind = BOARD_GUILD_ALTAR, .create = [] { return make<AltarBoard>(); }});

/// Returns a lesson step that points at a button. Updates the page first, since the lesson changes the prices.
LessonStep stepAt(unsigned step, SkillPanel::Button button) {
  return {step, BOARD_GUILD_ALTAR, [button](Node& board) {
            SkillsPage& skills = static_cast<AltarBoard&>(board).getSkills();
            skills.updateContent();
            return boxOnStage(*skills.getPanel().getButton(button));
          }};
}

/// The lesson: two upgrades for contribution, one for points, then the result is saved.
const LessonStep steps[] = {stepAt(900290, SkillPanel::FOR_CONTRIBUTION), stepAt(900291, SkillPanel::FOR_CONTRIBUTION),
                            stepAt(900293, SkillPanel::FOR_POINTS), stepAt(900294, SkillPanel::SAVE)};

}  // namespace
