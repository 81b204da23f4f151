/*
 * Lets the player raise the pour level of the hero's karma and shows the result as a coloured
 * ball. update() derives all texts and colours from the hero's current level. A pour runs in two
 * halves: pour() raises the level and starts the stream animation, whose end calls poured() to
 * redraw the window, free the button and announce the gain. A tap on the glass opens the details
 * in a QZTaoismInfoLayer.
 */
#include "Classes/boards/role/spirit_pour_window.h"

#include "Classes/account/player.h"
#include "Classes/app/notices.h"
#include "Classes/boards/role/karma_lesson.h"
#include "Classes/boards/role/taoism_info_layer.h"
#include "Classes/heroes/hero.h"
#include "Classes/items/craft/karma_manager.h"
#include "Classes/ui/boards/show_over.h"
#include "Classes/ui/guide/lesson_step.h"
#include "Classes/ui/layout/ask.h"
#include "Classes/ui/texts/rich_text_format_label.h"
#include "Classes/ui/values/grade_colors.h"
#include "Classes/ui/values/power_ball.h"
#include "engine/motion/actions.h"
#include "engine/motion/animation.h"

using namespace ui;

namespace {

using K = QZKarmaManager;

/// Creates an animation that plays once, then calls `ended`.
QZSprite* show(const std::string& frames, int count, float scale, const Callback<>& ended) {
  // Collects the frames numbered 0 to count - 1. At .1 seconds each, the 8 frames of the stream
  // last .8 seconds.
  std::vector<SpriteFrame*> pictures;
  for (int i = 0; i < count; ++i)
    pictures.push_back(spriteFrames().find("frm_spirit_pour_" + frames + "_" + std::to_string(i) + ".png"));
  QZSprite* sprite = QZSprite::create(false);
  sprite->setScale(scale);
  // The sprite removes itself at the end, so callers place it and keep no reference. `ended` runs
  // just before that.
  sprite->runAction(
      act::sequence({act::animate(Animation::create(pictures, .1f)), act::call(ended), act::removeSelf()}));
  return sprite;
}

/// Shows the gain of the last level in several lines.
void showGain(const QZRoleInfoDesc& hero) {
  // Expects the level to be raised already, since it compares the current level with the one
  // below.
  const auto karma = hero.getEquipedKarmaArr();
  const int path = K::calculateTaoismType(karma), level = hero.getSpiritPourGrade();
  if (!path) return showTip("人物业力装备并没有形成道，暂无加成");
  const int grade = K::calculateTaoismGrade(karma, path);
  // The grade of the worn pieces limits which level takes effect. If the new level and the
  // previous one come out the same, the pour has added nothing yet.
  if (K::getKarmaSuitEffectGrade(level, grade) == K::getKarmaSuitEffectGrade(level - 1, grade))
    return showTip("人物业力装备综合品质限制，暂无加成");
  std::vector<Ref<Object>> tips;
  for (const char* key : {HP, MP, STR, DEF}) {
    const float gain = K::getKarmaSuitEffect(karma, level, key) - K::getKarmaSuitEffect(karma, level - 1, key);
    // Leaves out gains too small to read: below .1 for attributes shown with decimals, below 1 for
    // the others. A gain of .6 in a whole-number attribute is skipped.
    if (gain >= (isAttributeDisplayedInDecimal(key) ? .1f : 1))
      tips.emplace_back(
          box(std::string(getReadableAttributeNameInStr(key)) + ":+" + getAttributeValueInStr(key, gain)));
  }
  notices().showGameTip(tips, 1.5f);
}

}  // namespace

void QZSpiritPourWindow::loadLayerResources() {
  loadResources("interface/layers/layer_role_info_board/layer_spirit_pour/layer_spirit_pour.plist");
}

bool QZSpiritPourWindow::initWithFrameSize(Size size) {
  constexpr float kBall = 42;  // above the centre
  if (!QZAlertFrameLayer::initWithFrameSize(size)) return false;
  ball_ = QZPowerBall::createWithColorStr("blue");
  glow_ = picture("frm_spirit_pour_ball_grow.png");
  glow_->setScale(.5f);
  base_ = picture("frm_spirit_pour_ball_base.png");
  base_->setScale(.6f);
  // Laid after ball_ at the same place, so the glass covers the ball and takes the taps for it.
  glass_ = button(0, "frm_spirit_pour_ball.png", "", {this, &QZSpiritPourWindow::explain});
  cost_ = QZRichTextFormatLabel::create("", kFont, 11, kBrown);
  lay(getWindowNode(), {{patch("frm_board_substrate.png", {220, 150}), at(kCentre, 0, kBall)},
                        {glow_, at(kCentre, 0, kBall)},
                        {base_, at(kCentre, 0, kBall - 44)},
                        {ball_, at(kCentre, 0, kBall).by(kCentre)},
                        {glass_, at(kCentre, 0, kBall)},
                        {quality_ = text("", {13}), at(kCentre, 0, 106)},
                        {text("点击能量球查看当前灌注属性", {11}), at(kCentre, 0, -43)},
                        {text("实际生效的灌注属性由业力综合决定", {11}), at(kCentre, 0, -58)},
                        {cost_, at(kCentre, 0, -76).by(kCentre)}});
  // Only the player's own hero can be poured. For a hired one pour_ stays null, which callers of
  // getPourButton() must expect.
  if (&shownHero() == player().getHero()) {
    pour_ = button(0, "btn_common_green_m.png", "btn_text_spirit_pour.png", {this, &QZSpiritPourWindow::pour});
    lay(getWindowNode(), {{pour_, at(kBottom, 0, 30)}});
  }
  // Comes after all nodes exist, because update() uses them without a test.
  update();
  return true;
}

void QZSpiritPourWindow::update() {
  const int level = shownHero().getSpiritPourGrade(), next = level + 1;
  const auto nameOf = [](int level) { return std::string(K::getGradeName(K::stageOf(level))); };
  // Level 0 has no step, so the name of its stage stands alone.
  quality_->setString("品质:" + nameOf(level) + (level ? std::to_string(K::stepOf(level)) + "级" : ""));
  const Color colour = gradeColor(K::stageOf(level));
  quality_->setColor(onPaper(colour));
  glow_->setColor(colour);
  glow_->setVisible(K::stageOf(level) > 1);
  base_->setColor(colour);
  // Uses step 1 as the least, so at level 0 the ball looks as it does at the first step.
  ball_->updateSpiritPowerBall(static_cast<float>(std::max(K::stepOf(level), 1)), K::kStage);
  // Price and target are those of the next level, so the highest level has neither and gets a
  // notice instead.
  cost_->setString(next > K::kHighestPour
                       ? "已经达到等级上限"
                       : "使用<style=\"color:\"255,0,0\"\">" + std::to_string(K::calculatePoulSpiritCost(next)) +
                             "</style>灵魂提升至" + nameOf(next) + std::to_string(K::stepOf(next)) + "段");
}

void QZSpiritPourWindow::pour(Object*) {
  // A refused pour ends here, with its reason shown and the window unchanged.
  if (showRefusal(K::poulSpirit())) return;
  // Stays off until poured(), so a second tap can't pour during the stream. showGain() relies on
  // this, as it reports a single level.
  pour_->setEnabled(false);
  QZSprite* stream = show("ani", 8, 1.5f, {this, &QZSpiritPourWindow::poured});
  lay(getWindowNode(), {{stream, at(kBottom, 0, 28).by(kBottom)}});
}

void QZSpiritPourWindow::poured() {
  lay(getWindowNode(), {{show("blow_ani", 6, 1.25f, {}), at(kCentre, 0, 55)}});
  // The level rose in pour(), but the window shows it only now, when the stream has ended.
  update();
  pour_->setEnabled(true);
  showGain(shownHero().getRoleInfoDesc());
  finishLessonStep(KarmaLesson::kPour, *glass_->getCore());
}

void QZSpiritPourWindow::windowWillBeRemoved() { finishLessonStep(KarmaLesson::kClose); }

void QZSpiritPourWindow::explain(Object* ball) {
  // The sender is the glass button, and the details open at its origin.
  auto* info = QZTaoismInfoLayer::create(static_cast<Node*>(ball)->toWorld({}));
  info->addPour(shownHero().getRoleInfoDesc());
  info->renderBlocks();
  showOver(*this, info);
  finishLessonStep(KarmaLesson::kBall);
}
