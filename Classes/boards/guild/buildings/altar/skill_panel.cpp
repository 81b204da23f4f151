/*
 * Draws the panel for a skill of the altar without keeping the skill itself. init() creates the
 * labels, prices and buttons once and has to run first; show() then fills them from the info it is
 * given. From there showOutcome() deals with the damage of an unsaved upgrade, including the pulse
 * and the arrows, and showPrices() marks what the player can't afford. A tap is only passed on, as
 * the number of the button, to the callback from init(), so the owner of the panel decides what it
 * does.
 */
#include "Classes/boards/guild/buildings/altar/skill_panel.h"

#include "Classes/account/player.h"
#include "Classes/boards/guild/buildings/altar/altar_button.h"
#include "Classes/data/data_manager.h"
#include "Classes/data/fighters/skill_data.h"
#include "Classes/items/bag/bag.h"
#include "Classes/lib/item_ids.h"
#include "Classes/pictures/custom_shaders.h"
#include "Classes/ui/texts/rich_text_format_label.h"
#include "engine/motion/actions.h"

using namespace ui;

namespace {

constexpr Color kGreen{57, 207, 2}, kOnGrey{255, 240, 210};

/// Three arrows that light up one after another, as long as an upgrade isn't saved.
class Arrows final : public Node {
 public:
  bool init() override {
    constexpr float kApart = 10, kStep = .2f;
    // step() reaches the pictures by their index among the children, so they must stay the first
    // children and in this order.
    for (int i = 0; i < kCount; ++i)
      lay(*this, {{picture("frm_altar_skill_upgrade_tip_" + std::to_string(i + 1) + ".png"),
                   at(kApart * static_cast<float>(i), 0).by(kLeft)}});
    schedule(&Arrows::step, kStep);
    return true;
  }

 private:
  static constexpr int kCount = 3;
  void step(float) {
    // Goes through kCount + 1 = 4 states: one, two and three arrows lit, then none, and again from
    // one.
    lit_ = (lit_ + 1) % (kCount + 1);
    for (int i = 0; i < kCount; ++i)
      getChildren()[static_cast<size_t>(i)]->setShaderProgram(
          Shader::find(i < lit_ ? QZShaderAlphaColorMask : QZShaderDesaturation));
  }
  int lit_ = 0;
};

Label* value(Color color = kBrown) {
  Label* label = text("", {11, color});
  // The styled text in show() repeats kGreen and the colour of this outline as plain numbers, so a
  // change here has to be made there too.
  if (color == kGreen) label->setOutline(TextOutline{{10, 10, 10}, 1});
  return label;
}

void say(Label& label, const std::string& words, Color color = kBrown) {
  label.setString(words);
  label.setColor(color);
}

}  // namespace

bool SkillPanel::init(Callback<int> tapped) {
  constexpr Size kStrip{290, 18}, kPlate{120, 21};
  setContentSize(kSize);
  lay(*this, {{patch("frm_board_substrate.png", kSize), at(kCentre)},
              {patch("frm_gray_substrate.png", kStrip), at(7, 218).by(kBottomLeft)},
              {text("升级后技能每次的伤害均会提高", {12, kOnGrey}), at(152, 227)},
              {patch("frm_gray_substrate.png", kStrip), at(7, 5).by(kBottomLeft)},
              {text("使用点券升级会获得更大的伤害提升", {12, kOnGrey}), at(152, 14)}});
  // Each entry holds a reference to a field, so the assignment in the loop below sets name_,
  // level_ and the others.
  const struct {
    Ref<Label>& label;
    const char* caption;
    Point plate;
    Color color = kBrown;
  } values[] = {{name_, "名称：", {7, 185}},
                {level_, "目前等级：", {7, 162}},
                {damage_, "加成伤害：", {7, 139}},
                {nextName_, "名称：", {175, 185}},
                {nextLevel_, "等级：", {175, 162}, kGreen},
                {nextDamage_, "加成伤害：", {175, 139}, kGreen}};
  for (const auto& [label, caption, plate, color] : values) {
    Label* words = text(caption, {10});
    label = value(color);
    lay(*this, {{patch("frm_board_substrate.png", kPlate), at(plate.x, plate.y).by(kBottomLeft)},
                {words, at(plate.x + 10, plate.y + kPlate.height / 2).by(kLeft)},
                {label, rightOf(words, 2)}});
  }
  constexpr Size kButton{75, 32};
  // Indexed by Button, so the order must be that of FOR_CONTRIBUTION, FOR_POINTS and SAVE.
  const struct {
    const char *plate, *title;
    Point place;
  } looks[] = {{"btn_common_green_m.png", "btn_text_skill_upgrade_type_1.png", {65, 87}},
               {"btn_common_light_orange_m.png", "btn_text_skill_upgrade_type_2.png", {235, 87}},
               {"btn_common_green_m.png", "btn_text_skill_upgrade_confirm.png", {150, 45}}};
  // SAVE is the last value of Button and so serves as the upper limit. A value added after it
  // would get no button from this loop.
  for (int i = 0; i <= SAVE; ++i) {
    buttons_[i] = altarButton(looks[i].plate, kButton, looks[i].title, [tapped, i](Object*) { tapped(i); });
    lay(*this, {{buttons_[i], at(looks[i].place.x, looks[i].place.y)}});
  }
  // Stops before SAVE, as only the two kinds of upgrade have a price. It stands 24 above its
  // button.
  for (int i = 0; i < SAVE; ++i)
    lay(*this, {{prices_[i] = text("", {10}), at(looks[i].place.x, looks[i].place.y + 24)}});
  return true;
}

void SkillPanel::show(const QZGuildAltarSkillUpgradeInfo& skill) {
  const bool isAtLimit = skill.skillState == QZGuildAltarSkillUpgradeInfo::AT_LIMIT;
  const auto* record = gameData().getData<QZInitiativeSkillData>(static_cast<unsigned>(skill.skillID));
  // For a skill without a record, the panel keeps what it showed before.
  if (!record) return;
  const std::string next = std::to_string(skill.skillCurrLevel + 1);
  name_->setString(record->name);
  nextName_->setString(record->name);
  say(*level_, std::to_string(skill.skillCurrLevel) + (isAtLimit ? "(已达上限)" : ""), isAtLimit ? kRed : kBrown);
  nextLevel_->setString(next);
  damage_->setString(std::to_string(skill.skillDamagePlus));
  showOutcome(skill.skillNextDamagePlus);
  showPrices(skill);
  // The level is part of the styled text, so each call creates a new label, which takes the place
  // of the one in cost_.
  replaceChild(
      *this, cost_,
      QZRichTextFormatLabel::create(
          "提升到 <style=\"color:\"57,207,2\",\"stroke:\"10,10,10\"\">" + next + "</style> 级消耗", kFont, 10, kBrown),
      at(150, 120).by(kCentre));
  for (const auto& button : buttons_) button->setEnabled(!isAtLimit);
}

/// Shows the damage of an unsaved upgrade. 0 = there is none.
void SkillPanel::showOutcome(int damage) {
  constexpr float kLarge = 2, kSeconds = .2f;
  const std::string words = damage ? std::to_string(damage) : "?";
  // Has to be compared before the new text is set, or the two would always be equal. A change from
  // "?" to "120" pulses, while another show() with 120 leaves the label still.
  const bool isNew = damage && words != nextDamage_->getString();
  nextDamage_->setString(words);
  if (isNew) nextDamage_->runAction(act::sequence({act::scaleTo(kSeconds, kLarge), act::scaleTo(kSeconds, 1)}));
  // arrows_ also tells whether the arrows are there. It must become null on removal, or the next
  // unsaved upgrade would get none; while it is set, no second set is added.
  if (!damage && arrows_) arrows_->removeFromParent(), arrows_ = nullptr;
  if (damage && !arrows_) lay(*this, {{arrows_ = make<Arrows>(), at(134, 170)}});
}

void SkillPanel::showPrices(const QZGuildAltarSkillUpgradeInfo& skill) {
  // A cost of 500 contribution that the player can't pay reads "贡献：500(贡献不足)" in red. If they can,
  // the part in brackets is left out and the text is brown.
  const auto price = [](Label& label, const std::string& coin, int cost, bool isEnough) {
    say(label, coin + "：" + std::to_string(cost) + (isEnough ? "" : "(" + coin + "不足)"), isEnough ? kBrown : kRed);
  };
  const int contribution = skill.skillUpgradeContributionCost, points = skill.skillUpgradePointCost;
  // During the lesson, SkillsPage::buttonTapped() only simulates upgrades for contribution, so
  // that price counts as affordable whatever the bag holds. Points are really charged in the
  // lesson, so their price has no such exception.
  const bool isLesson = player().getCurrentGuideSequenceID() == kSkillLesson;
  price(*prices_[FOR_CONTRIBUTION], "贡献", contribution,
        isLesson || bag().has({contribution, ID_GUILD_CONTRIBUTION_}));
  price(*prices_[FOR_POINTS], "点券", points, bag().has({points, ID_POINT_}));
}
