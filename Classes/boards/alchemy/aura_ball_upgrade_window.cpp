/*
 * Builds a window around one hole in a piece of gear and the ball in it. init keeps the hole and
 * fixes the frame height, then update creates the ball panel on the left and, depending on
 * breaking_, the upgrade or the limit-break panel on the right. Both right-hand panels fill a Step
 * that createPanel turns into nodes, so they differ in data rather than in layout. The button
 * handlers pass the hole to QZAuraBoostManager, show a refusal if there is one, and redraw through
 * update, or close the window once the ball is out.
 */
#include "Classes/boards/alchemy/aura_ball_upgrade_window.h"

#include "Classes/boards/items/open_item_window.h"
#include "Classes/boards/items/value_rows.h"
#include "Classes/boards/slots/cost_line.h"
#include "Classes/items/gear/aura_balls.h"
#include "Classes/items/gear/bonuses.h"
#include "Classes/lib/item_ids.h"
#include "Classes/ui/layout/ask.h"
#include "Classes/ui/windows/answer.h"

using namespace ui;

namespace {

constexpr float kLeftWidth = 84, kRightWidth = 262, kValue = 25;

// The values are looked up once and move into the returned function, which therefore stays valid
// after this call.
ValuesOf valuesAt(int ball, int level) {
  return [boost = getAuraBoostValue(ball, level)](std::string_view key) { return boost.getAttribute(key); };
}

// Level 1 stands for the ball as a whole: an attribute that is missing there gets no row at higher
// levels either. init also uses the number of rows for the height of the window.
std::vector<ValueRow> valuesOf(int ball) {
  const QZItemAttributes boost = getAuraBoostValue(ball, 1);
  std::vector<ValueRow> rows;
  for (const std::string_view key : getReadableAttributes())
    if (boost.has(key)) rows.push_back({.key = key});
  return rows;
}

/// A possible upgrade and its price.
struct Step {
  const char* words;
  int now;
  Node* values;  // the attributes that change; null: none
  struct {
    const char* caption;
    CostLine* line;
  } costs[2];
  bool isLast;      // the highest level is reached
  const char* why;  // why raising is refused; null: allowed
  QZSingleButton* button;
};

Node* createPanel(const Step& step, float height) {
  const auto plate = [&](int number) {
    // The plate can be narrower next to a list of values, where the words are just "Lv". The
    // limit-break panel has no values and a longer caption.
    Node* plate = patch("lab_level_bg.png", {step.values ? 62.f : 104.f, 20});
    lay(*plate, {{text(step.words + std::to_string(number), {14, kWhite}), at(kCentre)}});
    return plate;
  };
  Node *panel = patch("frm_board_substrate.png", {kRightWidth, height}), *arrow = picture("tip_green_arrow.png");
  lay(*panel, {{arrow, at(kTop, 0, -22)},
               {plate(step.now), {kRight, {-24, 0}, arrow, kRight}},
               {plate(step.now + 1), rightOf(arrow, 12)},
               {step.values, at(kTop, 0, -42).by(kTop)}});
  // At the highest level there is nothing left to pay for, so both cost lines are left out.
  // Otherwise they stand at heights 46 and 20.
  for (int i = 0; i < 2 && !step.isLast; ++i) {
    const float y = 46 - 26 * static_cast<float>(i);
    lay(*panel, {{text(step.costs[i].caption, {14}), at(14, y).by(kLeft)}, {step.costs[i].line, at(86, y).by(kLeft)}});
  }
  const Place place = step.isLast ? at(kBottom, 0, 34) : at(kBottomRight, -50, 34);
  const TextLook red{.size = 13, .color = kRed, .width = step.isLast ? 0.f : 84.f};
  // The reason for a refusal takes the place of the button, so a step that isn't allowed offers
  // nothing to tap.
  lay(*panel, {{step.why ? static_cast<Node*>(text(step.why, red)) : step.button, place}});
  return panel;
}

}  // namespace

bool QZAuraBallUpgradeWindow::init(const AuraHole& hole) {
  hole_ = hole;
  // The base height of 230 already holds one row, and each further row adds 25: three rows give
  // 280. The size is converted to float before 1 is taken off, since an unsigned 0 would wrap
  // around.
  const auto more = static_cast<float>(valuesOf(hole.getBall()).size()) - 1;
  if (!initWithFrameSize({394, 230 + kValue * more})) return false;
  update();
  return true;
}

/// Creates everything again, since each upgrade changes nearly everything.
void QZAuraBallUpgradeWindow::update() {
  const float middle = getFrameSize().height / 2;
  auto* content = Node::create();
  lay(*content, {{createBallPanel(), at(64, middle)},
                 {breaking_ ? createLimitBreakPanel() : createUpgradePanel(), at(240, middle)}});
  // The whole content is swapped for the new one, so the handlers needn't track which labels or
  // buttons a change affects.
  replaceChild(getWindowNode(), content_, content, at(0, 0));
}

Node* QZAuraBallUpgradeWindow::createBallPanel() {
  Node* panel = patch("frm_board_substrate.png", {kLeftWidth, getFrameSize().height - 50});
  const auto freed = freedBall(hole_.get());
  // Without a ball in the hole the panel stays empty, as its buttons and its name label all need
  // one.
  if (!freed) return panel;
  auto* ball = QZItemPageCell::create();
  ball->setData(freed->ball);
  ball->setTouchEnabled(true);
  ball->setDelegate(this);
  // The button names the panel it leads to, not the one that is showing.
  const char* other = breaking_ ? "btn_text_go_to_upgrade.png" : "btn_text_go_to_limit_break.png";
  lay(*panel,
      {{ball, at(kTop, 0, -32).by(kCentre)},
       {text(freed->ball->getName(), {.size = 11, .width = 66}), at(kTop, 0, -60).by(kTop)},
       {button(7, "btn_common_green_s.png", other, {this, &QZAuraBallUpgradeWindow::switchPanel}), at(kBottom, 0, 66)},
       {button(0, "btn_common_green_s.png", "btn_text_unload.png", {this, &QZAuraBallUpgradeWindow::askToUnload}),
        at(kBottom, 0, 24)}});
  return panel;
}

Node* QZAuraBallUpgradeWindow::createUpgradePanel() {
  const int ball = hole_.getBall(), level = hole_.get().level;
  Step step{
      .words = "Lv ",
      .now = level,
      .values = ValueRows::compare(valuesAt(ball, level), valuesAt(ball, level + 1), valuesOf(ball)),
      .costs = {{"消耗灵魂:", CostLine::create(ID_REWARD_SPIRIT_)}, {"消耗仙气:", CostLine::create(ID_REWARD_AURA_)}},
      .isLast = level >= getAuraBallMaxLevel(ball) + hole_.get().limitBroken,
      .why = QZAuraBoostManager::auraBoostUpgradeTestByIndex(hole_),
      .button =
          button(1, "btn_common_green_s.png", "btn_text_upgrade_s.png", {this, &QZAuraBallUpgradeWindow::upgrade})};
  // The price is that of the level to be reached, not of the current one. At the highest level the
  // lines are filled too, but createPanel doesn't show them.
  step.costs[0].line->setNeeded(getUpgradeSpiritNeeded(level + 1, ball));
  step.costs[1].line->setNeeded(getUpgradeAuraNeeded(level + 1, ball));
  return createPanel(step, getFrameSize().height - 50);
}

Node* QZAuraBallUpgradeWindow::createLimitBreakPanel() {
  // times is the number of the break that would come next, so it is one more than those already
  // made. With a maximum of 10 and 2 broken limits, times is 3 and the plates read 12 and 13.
  const int ball = hole_.getBall(), times = hole_.get().limitBroken + 1;
  const auto price = QZAuraBoostManager::getLimitBreakPointNeeded(times, ball);
  Step step{.words = "最大阶数 ",
            .now = getAuraBallMaxLevel(ball) + times - 1,
            .values = nullptr,
            .costs = {{"消耗道具:", CostLine::create(getLimitBreakNeedItemID(), CostLine::withOwned)},
                      {"消耗点券:", CostLine::create(ID_POINT_)}},
            .isLast = times > getAuraBallLimitBreakMaxLevel(ball),
            .why = QZAuraBoostManager::auraBoostLimitBreakTestByIndex(hole_),
            .button = button(6, "btn_common_green_s.png", "btn_text_limit_break.png",
                             {this, &QZAuraBallUpgradeWindow::breakLimit})};
  step.costs[0].line->setNeeded(getLimitBreakItemNeeded(times, ball));
  // The price in points may be unknown; the line then gets no amount.
  if (price.isKnown()) step.costs[1].line->setNeeded(price.now, price.usual);
  return createPanel(step, getFrameSize().height - 50);
}

// --- Buttons

void QZAuraBallUpgradeWindow::pageCellTouched(QZItemPage*, QZItemPageCell* ball, int) { describeItem(*this, *ball); }

// breaking_ outlives the redraw, so after an upgrade or a break the player stays on the same
// panel.
void QZAuraBallUpgradeWindow::switchPanel(Object*) {
  breaking_ = !breaking_;
  update();
}

// The manager answers at once, with a refusal or without one. The window is redrawn in both cases.
void QZAuraBallUpgradeWindow::upgrade(Object*) {
  showRefusal(QZAuraBoostManager::upgradeAuraBall(hole_));
  update();
}

// Unlike in upgrade, the redraw is handed to the manager as a callback, and this method doesn't
// redraw by itself.
void QZAuraBallUpgradeWindow::breakLimit(Object*) {
  showRefusal(
      QZAuraBoostManager::sharedManager()->limitBreakAuraBall(*this, hole_, {this, &QZAuraBallUpgradeWindow::update}));
}

void QZAuraBallUpgradeWindow::askToUnload(Object*) {
  confirm("启灵珠拆卸将损耗启灵珠内存储的50%的仙气，确定要卸下吗？ ", {this, &QZAuraBallUpgradeWindow::unload});
}

// Without a ball the window has nothing to show, so it closes after success. After a refusal it
// stays open.
void QZAuraBallUpgradeWindow::unload() {
  if (!showRefusal(QZAuraBoostManager::unloadAuraBall(hole_))) closeWindow();
}
