/*
 * Drives the strip of skills and the details of the skill at its centre. When the strip centres a
 * skill, its id is stored and updateContent() fills in the texts, price and button with what the
 * subclass's describe() returns. Events about the skills or the player lead to the same update, so
 * learn() needn't redraw anything itself. The page displays skills(), which can belong to a hired
 * hero, but learning goes to the shared manager. For tutorials, offerSkill() picks a skill and
 * supplies the spirit for it.
 */
#include "Classes/boards/skills/skill_page.h"

#include <climits>

#include "Classes/account/hiring.h"
#include "Classes/account/player.h"
#include "Classes/app/notices.h"
#include "Classes/boards/slots/cost_line.h"
#include "Classes/data/data_manager.h"
#include "Classes/heroes/skills/skill_manager.h"
#include "Classes/items/bag/bag.h"
#include "Classes/items/bag/lesson_items.h"
#include "Classes/items/item.h"
#include "Classes/lib/game_events.h"
#include "Classes/lib/item_ids.h"
#include "Classes/ui/guide/lesson_step.h"
#include "Classes/ui/layout/layout.h"
#include "Classes/ui/tips/tip_layer.h"
#include "Classes/ui/values/currency_row.h"

using namespace ui;

namespace {

constexpr Size kStrip{192, 60};

// Tips for refused attempts. A result without a row here, CanLearn among them, shows no tip.
constexpr struct {
  QZSkillManager::Check check;
  const char* text;
} kRefusals[] = {{QZSkillManager::SlotsFull, "您已学满5个技能 "},
                 {QZSkillManager::SpiritTooShort, "灵魂不足"},
                 {QZSkillManager::ExploitsTooShort, "战功不足"},
                 {QZSkillManager::LevelTooLow, "人物等级不足"}};

/// Returns false for active skills that work by themselves, and need no button.
bool isCast(const QZSkillObj& skill) {
  // A skill without data in this table counts as not cast, just like one that costs no MP.
  const auto* data = gameData().getData<QZInitiativeSkillData>(skill.getSkillID());
  return data && data->mp_cost > 0;
}

}  // namespace

// Asked for anew at each use instead of being stored, because the hero on show can change.
QZSkillManager& SkillPage::skills() { return shownSkills(); }
bool SkillPage::isLent() { return hiring().getIsUsingHireRole(); }

bool SkillPage::init(const Look& look) {
  strip_ = QZSkillTable::create(&skills(), kStrip, look.list);
  strip_->setSkillTableDelegate(this);
  strip_->setDelegate(this);
  name_ = text("", {17});
  description_ = text("", {.size = 13, .width = 235, .align = HorizontalAlignment::left});
  lent_ = text(look.lent, {14, kRed});
  learn_ = button(1, "btn_common_green_m.png", "btn_text_learn_skill.png", {this, &SkillPage::learn});
  done_ = look.done;
  purse_ = look.purse;

  price_ = Node::create();
  price_->setContentSize({220, 23});
  spirit_ = CostLine::create(ID_REWARD_SPIRIT_), exploits_ = CostLine::create(ID_EXPLOITS_);
  lay(*price_, {{patch("frm_board_substrate.png", price_->getContentSize()), at(kCentre)},
                {text("需要 ", {13}), at(kLeft, 12).by(kLeft)},
                {spirit_, at(kLeft, 60).by(kLeft)},
                {exploits_, at(kLeft, 140).by(kLeft)}});

  // learn_, done_ and lent_ occupy nearly the same spot; updateContent() makes at most one of them
  // visible.
  lay(*this, {{patch("frm_board_substrate.png", {269, 235}), at(268, 131)},
              {patch("frm_board_substrate.png", {250, 23}), at(268, 228)},
              {text(look.hint, {12}), at(268, 228)},
              {strip_, at(268 - kStrip.width / 2, 154)},
              {arrow(-1), at(268 - kStrip.width / 2 - 14, 184).by(kCentre)},
              {arrow(1), at(268 + kStrip.width / 2 + 14, 184).by(kCentre)},
              {name_, at(268, 142)},
              {description_, at(150, 127).by(kTopLeft)},
              {price_, at(268, 76).by(kCentre)},
              {learn_, at(268, 41)},
              {done_, at(268, 41)},
              {lent_, at(268, 55)},
              {purse_, at(396, 277)}});
  return true;
}

QZSingleButton* SkillPage::arrow(int way) {
  auto* arrow = QZSingleButton::createWithScalingSelectedEffect(
      0, picture("btn_arrow.png"), nullptr, [this, way](Object*) { centre(strip_->getLastCenteredCell(), way); }, 1.1f);
  // The picture serves both directions: way = 1 gives a scale of -1 and mirrors it.
  arrow->setScaleX(static_cast<float>(-way));
  return arrow;
}

/// Scrolls this cell, or one at the distance `away`, to the centre. The empty cells at both ends are skipped.
void SkillPage::centre(const TableViewCell* cell, int away) {
  // With five skills there are seven cells, so `blank` is 6 and indices 1 to 5 are accepted. A
  // step beyond either end does nothing, and neither does a null cell, which yields index 0.
  const int blank = skills().numberOfCellsInTableView(strip_) - 1, index = cell ? cell->getIndex() + away : 0;
  if (0 < index && index < blank) strip_->alignCellToCenter(index, true);
}

/// The currencies are outside the page, beside the tabs, so the board must pass touches on to them.
void SkillPage::setSuperBoardFrame(QZBoardFrameLayer* board) {
  Page::setSuperBoardFrame(board);
  for (const auto& currency : purse_->getCurrencies()) board->unshieldUIComponent(currency);
}

void SkillPage::setEnabled(bool enabled) {
  strip_->setEnabled(enabled);
  learn_->setEnabled(enabled);
}

void SkillPage::onEnter() {
  for (const auto change : {QZ_EVENT_ROLE_SKILL_CHANGED, QZ_EVENT_PLAYER_INFO_CHANGED})
    observe(this, change, [this](Object*) { updateContent(); });
  // A hero may have been hired or dismissed since the strip was built, and it would then still
  // list the other hero's skills. The reset below must come after this change.
  if (strip_->getDataSource() != &skills()) strip_->setDataSource(&skills());
  Page::onEnter();
  strip_->reset();
}

void SkillPage::skillWillBeCentered(SkillFace* skill) {
  // Id 0 stands for no skill; the update then empties the texts and hides button and price.
  centred_ = skill ? skill->getSkillID() : 0;
  updateContent();
}

void SkillPage::updateContent() {
  // Looked up by id on each update, since a kept pointer could belong to another hero's manager.
  const QZSkillObj* skill = skills().getSkillObjByID(centred_);
  const Said said = skill ? describe(*skill) : Said();
  const bool canLearn = skill && !said.isDone;
  name_->setString(said.name);
  description_->setString(said.description);
  learn_->setVisible(canLearn && !isLent());
  price_->setVisible(canLearn && !isLent());
  done_->setVisible(said.isDone && !isLent());
  lent_->setVisible(isLent());
  // The price is hidden in this case, so its old amounts can stay.
  if (!canLearn) return;
  spirit_->setNeeded(skill->getNextGradeRequiredSpirit());
  exploits_->setNeeded(skill->getNextGradeRequiredExploit());
  // Hides the exploits when the next grade needs none. The amount has to be set first, because
  // this reads it back.
  exploits_->setVisible(exploits_->getNeeded() > 0);
}

// Includes the arrows on both sides: 192 + 2 * 28 gives a width of 248, at the strip's height of
// 60.
Rect SkillPage::getStripBoxInWorld() const {
  constexpr float kArrow = 28;
  return {strip_->toWorld({-kArrow, 0}), {kStrip.width + 2 * kArrow, kStrip.height}};
}

/// Selects a skill that the player can learn, and gives the spirit for it. Prefers the current skill if it is
/// affordable, then the cheapest one that is cast, then the cheapest of all.
Rect SkillPage::offerSkill() {
  const QZSkillManager& all = skills();
  const auto& listed = strip_->getTag() == 0 ? all.getInitiativeSkills() : all.getPassiveSkills();
  // Asks whether the skill could be learned with this much spirit. LLONG_MAX takes the spirit out
  // of the question, so what remains are obstacles that the gift can't remove, such as full slots
  // or a low level.
  const auto canLearn = [&](const QZSkillObj& skill, long long spirit) {
    return all.checkSkillCanLearn(skill.getSkillID(), spirit) == QZSkillManager::CanLearn;
  };
  const QZSkillObj* offered = nullptr;
  int cell = 0;
  for (int i = 0; const auto& skill : listed) {
    ++i;  // the first cell is empty
    const bool isChosen = skill->getSkillID() == centred_ && canLearn(*skill, bag().getSpirit());
    // Pairs compare their first part first, and false is less than true. A cast skill for 500
    // spirit therefore beats one for 100 that works by itself; among equals the lower price wins.
    const auto cost = [](const QZSkillObj& one) { return std::pair(!isCast(one), one.getNextGradeRequiredSpirit()); };
    const bool isCheaper = !offered || cost(*skill) < cost(*offered);
    // The current skill replaces a cheaper one found earlier, and the loop then ends so that
    // nothing can displace it.
    if (isChosen || (isCheaper && canLearn(*skill, LLONG_MAX))) offered = skill, cell = i;
    if (isChosen) break;
  }
  // Must precede the gift: without a skill to offer, or with a hired hero, the player gets no
  // spirit.
  if (!offered || isLent()) return {};
  giveLessonSpirit(static_cast<int>(offered->getNextGradeRequiredSpirit()));
  strip_->alignCellToCenter(cell, false);
  return boxOnStage(*learn_->getCore());
}

// Uses the shared manager rather than skills(); the button is hidden while a hired hero is shown.
void SkillPage::learn(Object*) {
  auto* skills = QZSkillManager::sharedManager();
  const auto check = skills->checkSkillCanLearn(centred_, bag().getSpirit());
  // The check just selects the tip. learnSkill() is called after a refusal as well, and its own
  // result is what tried() receives.
  for (const auto& [refusal, text] : kRefusals)
    if (refusal == check)
      if (QZTipLayer* tip = notices().showGameTip(text)) tip->setSwallowTouch(check != QZSkillManager::SlotsFull);
  tried(skills->learnSkill(centred_));
}
