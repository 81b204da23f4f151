/*
 * Builds a page of five glass balls around a middle button and fills it from the hero's artifact.
 * init() creates one ball for each row of kBalls, and updateContent() pairs ball and attribute by
 * index through QZArtifactObj::BALLS, so the two tables have to keep the same order. The button
 * handlers leave the decision to the manager: a refusal is shown and ends the action, otherwise
 * the surrounding board is asked to update its content.
 */
#include "Classes/boards/artifact/develop_page.h"

#include "Classes/boards/artifact/artifact_parts.h"
#include "Classes/heroes/hero.h"
#include "Classes/items/artifact/artifact_manager.h"
#include "Classes/lib/random.h"
#include "Classes/ui/effects/streak_effect_sprite.h"
#include "Classes/ui/layout/ask.h"
#include "Classes/ui/values/power_ball.h"
#include "engine/motion/actions.h"

using namespace ui;

namespace {

using Manager = QZArtifactManager;

/// The artifact's five balls, in the order of QZArtifactObj::BALLS.
constexpr struct {
  const char *liquid, *name;
  Color color;
  Point place;
  // Also the middle part of two image names, see showBreakOut().
  const char* light;  // light that the ball sends out when the artifact reaches the next level, with its trail
  Point leaves;       // way of the light before it flies to the artifact
  // The five angles are 72 degrees apart, a fifth of a turn.
  float turn;
} kBalls[] = {{"red", "生命", {235, 0, 23}, {253, 177}, "hp", {-20, 40}, 18},
              {"blue", "魔法", {125, 160, 230}, {271, 119}, "mp", {-20, -40}, 306},
              {"purple", "攻击", {230, 100, 220}, {353, 119}, "str", {20, -40}, 234},
              {"grey", "防御", {128, 128, 128}, {371, 177}, "def", {20, 40}, 162},
              {"yellow", "残念", {255, 204, 51}, {312, 217}, "special", {0, 40}, 90}};
// Both are in the page's coordinates, because the lights are added to the page itself.
constexpr Point kMiddle{312, 161}, kArtifact{96, 190};

constexpr const char* kRules =
    R"(1、点击吞噬之后，所有可吞噬的碎片将都会被吞噬。而当能量球达到满时，点击吞噬之后不会再额外吞噬相应的碎片。
2、当前碎片物品栏显示的是与灵物等阶相同的碎片。碎片一共有五种，生命碎片，魔法碎片，防御碎片，攻击碎片和残念。
3、吞噬不同的碎片灵物会得到相应的属性成长，能量球会慢慢填充到满，当5个能量球都填充满的时候，便可进行突破，进入到下一个阶段的培养。)";

// Looked up anew for each use, so the page holds no reference that could outlive a change of hero.
QZArtifactObj& artifact() { return artifactHero().getRoleInfoDesc().getArtifact(); }

}  // namespace

bool QZArtifactDevelopLayer::init() {
  constexpr float kCircle = .68f, kGlass = .5f;
  Node* circle = picture("frm_spirit_artifact_bg.png");
  circle->setScale(kCircle);
  breakOut_ = button(0, "tab_text_breakout.png", "", {this, &QZArtifactDevelopLayer::breakOut});
  lay(*this, {{circle, at(kMiddle.x, kMiddle.y)},
              {breakOut_, at(kMiddle.x, kMiddle.y - 4)},
              {patch("frm_board_substrate.png", {194, 46}), at(kMiddle.x, 58)},
              {button(0, "btn_common_green_m_2.png", "tab_text_swallow.png", {this, &QZArtifactDevelopLayer::swallow}),
               at(kMiddle.x, 18)},
              {button(0, "btn_text_aritfact_about_ver2.png", "", {this, &QZArtifactDevelopLayer::explain}),
               at(kMiddle.x + 55, 18)}});
  for (const auto& row : kBalls) {
    // This reference is good only until the next emplace_back(), which may move the elements.
    Ball& ball = balls_.emplace_back();
    ball.glass = QZPowerBall::createWithColorStr(row.liquid);
    ball.glass->setScale(kGlass);
    ball.percent = text("", {10, kWhite});
    Label* name = text(row.name, {10, row.color});
    for (Label* words : {ball.percent.get(), name}) words->setOutline(TextOutline{kBrown, 1});
    lay(*this, {{ball.glass, at(row.place.x, row.place.y).by(kCentre)},
                {ball.percent, at(row.place.x, row.place.y)},
                {name, at(row.place.x, row.place.y - 26)}});
  }
  return true;
}

void QZArtifactDevelopLayer::updateContent() {
  constexpr float kStep = 38;
  const QZArtifactObj& own = artifact();
  const int level = own.getArtifactLevel();
  // The old row of cells goes away as a whole, so cells of an earlier update don't pile up.
  replaceChild(*this, splits_, Node::create(), at(kMiddle.x, 58));
  for (size_t i = 0; i < balls_.size(); ++i) {
    const char* key = QZArtifactObj::BALLS[i];
    const float has = own.getAttribute(key, QZArtifactObj::ARTIFACT_ATTR_EXP),
                room = own.getAttribute(key, QZArtifactObj::ARTIFACT_ATTR_LIMIT);
    balls_[i].glass->updateSpiritPowerBall(has, room);
    // A limit of 0 counts as an empty ball and avoids a division by zero. 30 of 120 gives 0.25.
    balls_[i].percent->setString(artifactValueInStr(CRITICAL, room > 0 ? has / room : 0));

    QZGiftCell* cell = ownedSplits(key, level);
    cell->setScale(.85f);
    // Counts from the middle cell: index 0 lies at -2 * 38 = -76, index 2 at 0 and index 4 at 76.
    lay(*splits_, {{cell, at((static_cast<float>(i) - 2) * kStep, 0)}});
  }
  // At the highest level the button is grey even if the balls are full.
  breakOut_->setGray(!Manager::canBreakOut(own) || level >= QZArtifactObj::MAX_LEVEL);
}

void QZArtifactDevelopLayer::swallow(Object*) {
  // showRefusal() returns true when there was something to refuse. Then nothing has changed and no
  // update is needed.
  if (!showRefusal(Manager::swallowSplit(artifact()))) noticeSuperBoardToUpdateContent();
}

void QZArtifactDevelopLayer::breakOut(Object*) {
  if (showRefusal(Manager::breakOut(artifact()))) return;
  // The lights are children of the page and not of splits_, so they fly on when updateContent()
  // replaces that node.
  showBreakOut();
  noticeSuperBoardToUpdateContent();
}

/// A light flies from each ball into the artifact.
void QZArtifactDevelopLayer::showBreakOut() {
  constexpr float kApart = .3f, kLeaves = .2f;
  constexpr int kAboveAll = 100;
  for (const auto& ball : kBalls) {
    const std::string light = std::string("streak/frm_") + ball.light + "_ball";
    // Each light draws its own delay, so that they don't all start together. The image follows the
    // head by 0.1.
    const float delay = qzChance() * kApart;
    // The first move is relative and the second absolute. The red light goes from (253, 177) by
    // (-20, 40) to (233, 217), and from there to the artifact at (96, 190).
    addChild(QZStreakEffectSprite::create(
                 {.imageFile = light + ".png",
                  .streakTexture = light + "_streak.png",
                  .position = ball.place,
                  .rotation = ball.turn,
                  .action = act::sequence({act::moveBy(kLeaves, ball.leaves), act::moveTo(kLeaves, kArtifact)}),
                  .imageDelay = delay + .1f,
                  .headDelay = delay,
                  .lifeTime = 1}),
             kAboveAll);
  }
}

void QZArtifactDevelopLayer::explain(Object*) { showArtifactRules(*this, kRules); }
