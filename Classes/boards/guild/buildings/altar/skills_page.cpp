/*
 * Runs the altar's page of skills, with a list to choose from and a panel for the chosen skill.
 * The list holds only ids, and skillOf() looks up the info whenever it is needed, so the page
 * keeps no pointer to it. A tap on a cell goes through tapped() and choose() to updateContent(),
 * which fills the list and the panel anew. A tap on a button of the panel goes to buttonTapped(),
 * which simulates an upgrade for the lesson or sends a request through deal().
 */
#include "Classes/boards/guild/buildings/altar/skills_page.h"

#include "Classes/account/player.h"
#include "Classes/boards/guild/buildings/building_show.h"
#include "Classes/features/guild/altar.h"
#include "Classes/features/guild/guild_manager.h"
#include "Classes/ui/guide/lesson_step.h"
#include "Classes/ui/windows/answer.h"

using namespace ui;

namespace {

using Skill = QZGuildAltarSkillUpgradeInfo;

QZGuildAltarBuilding* altar() { return guilds().get<QZGuildAltarBuilding>(); }
// Gives null if there is no altar, so callers test the result before they use it.
const Skill* skillOf(int id) { return altar() ? altar()->getSkillUpgradeInfoByID(id) : nullptr; }

}  // namespace

void AltarSkillCell::_updateInfo() {
  constexpr Point kIcon{27, 23};
  // The cell is built anew each time, so nothing remains of an earlier skill, level or choice.
  removeAllChildren();
  const Skill* skill = skillOf(getData());
  if (!skill) return;
  auto* icon = QZSingleButton::createWithDarkenSelectedEffect(
      0, QZSprite::create("interface/skills/role_" + std::to_string(getData()) + ".png"), nullptr);
  // A locked skill only looks disabled. Its icon can still be tapped, and tapped() then names the
  // altar level it needs.
  icon->setGray(skill->skillState == Skill::LOCKED);
  if (isChosen()) lay(*this, {{picture("frm_altar_skill_bg.png"), at(kIcon.x, kIcon.y)}});
  lay(*this, {{element(icon), at(kIcon.x, kIcon.y)},
              {text("Lv:" + std::to_string(skill->skillCurrLevel), {12, {50, 7, 0}}), at(48, 6).by(kBottomLeft)}});
}

bool SkillsPage::init() {
  constexpr Size kShow{75, 242}, kList{75, 200};
  if (!Page::init()) return false;
  list_ = RecordList<AltarSkillCell>::create(kList);
  list_->onTap({this, &SkillsPage::tapped});
  panel_ = SkillPanel::create({this, &SkillsPage::buttonTapped});
  const int look = QZGuildBuildingShow::WITHOUT_PICTURE | QZGuildBuildingShow::COMPACT;
  lay(*this, {{QZGuildBuildingShow::create(GUILD_ALTAR, look, kShow), at(14, 9).by(kBottomLeft)},
              {text("技能选择", {14, {50, 7, 0}}), at(52, 242)},
              {list_, at(15, 34).by(kBottomLeft)},
              {panel_, at(100, 9).by(kBottomLeft)}});
  return true;
}

const Skill* SkillsPage::getSkill() const {
  // A negative index means that no cell is chosen.
  const int chosen = list_->getChosen();
  return chosen < 0 ? nullptr : skillOf(list_->getRecords()[static_cast<size_t>(chosen)]);
}

void SkillsPage::updateContent() {
  std::vector<int> skills;
  if (altar())
    for (const Skill& skill : altar()->getSkills()) skills.push_back(skill.skillID);
  list_->show(skills);
  // Keeps a choice that still leads to a skill. Otherwise it takes the first skill, or -1 if the
  // list is empty, in which case list and panel are hidden below.
  if (!getSkill()) list_->choose(skills.empty() ? -1 : 0);
  list_->setVisible(getSkill());
  panel_->setVisible(getSkill());
  getSkill() ? panel_->show(*getSkill()) : showTip("没有可以升级的技能！");
}

void SkillsPage::choose(int index) {
  list_->choose(index);
  updateContent();
}

/// Selects another skill. If the previous skill has an unsaved upgrade, asks whether to save it.
void SkillsPage::tapped(AltarSkillCell* cell, int) {
  const int index = cell->getIndex();
  const Skill *skill = skillOf(cell->getData()), *last = getSkill();
  // Both pointers come from the same lookup, so equal ones mean a tap on the skill that is already
  // selected.
  if (!skill || skill == last) return;
  if (skill->skillState == Skill::LOCKED)
    return showTip("需要祭坛等级" + std::to_string(skill->altarLevelRequired) + "级");
  // A next damage of 0 means that no upgrade waits to be saved, so the selection can change
  // without a question.
  if (!last || !last->skillNextDamagePlus) return choose(index);
  // Takes the id of the previous skill now, because choose() changes what getSkill() returns, and
  // the request must still save the old skill.
  const auto save = [this, index, id = last->skillID.raw()] {
    choose(index);
    deal([id] { return guildAltar().requestToConfirmUpgradeSkill(id); });
  };
  // The tapped skill is selected with either answer. The last function does so without saving the
  // upgrade.
  confirm(*this, "技能提升的结果尚未保存，是否保存？", save, 15, [this, index] { choose(index); });
}

void SkillsPage::buttonTapped(int button) {
  constexpr unsigned kSecondAttempt = 900291;
  constexpr int kFirst = 10, kSecond = 15;
  if (!getSkill()) return;
  const int skill = getSkill()->skillID;
  const bool isLesson = player().getCurrentGuideSequenceID() == kSkillLesson;
  // The skill, the lesson and the step are read before anything is changed, since the branches
  // below can move them on. finishLessonStep() has to get the step in which the button was tapped.
  const unsigned step = player().getCurrentGuideStepID();
  if (button == SkillPanel::FOR_CONTRIBUTION && isLesson) {
    guildAltar().simulateToUpgradeSkill(skill, step == kSecondAttempt ? kSecond : kFirst);
    // This branch sends no request, so there is no answer that would refresh the page as in
    // deal().
    updateContent();
  } else if (button == SkillPanel::SAVE) {
    deal([=] { return guildAltar().requestToConfirmUpgradeSkill(skill); });
  } else {
    const auto currency = button == SkillPanel::FOR_POINTS ? GuildAltar::POINTS : GuildAltar::CONTRIBUTION;
    // A restarted lesson would charge the points a second time.
    if (isLesson) player().markGuideSequenceComplete(kSkillLesson);
    deal([=] { return guildAltar().requestToUpgradeSkill(skill, currency); });
  }
  if (isLesson) finishLessonStep(step);
}

void SkillsPage::deal(const std::function<Sent()>& request) {
  // The requests passed in hold copies of the id and the currency, so they don't depend on the
  // locals of the caller.
  ask(*this, request, [this](const QZError*) { noticeSuperBoardToUpdateContent(); });
}
