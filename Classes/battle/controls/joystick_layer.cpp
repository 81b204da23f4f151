/*
 * Turns touches and keys into the same events for the delegate. Pad and direction keys end in
 * `turned`, buttons and their keys in `pressed`; both drop input while the layer is disabled.
 * `held_` keeps what the player pushes and `direction_` what the delegate was last told, so that a
 * direction can be mirrored, or resumed after a pause. `init` must run before the other methods,
 * which expect the buttons to exist.
 */
#include "Classes/battle/controls/joystick_layer.h"

#include "Classes/battle/controls/joystick_button.h"
#include "Classes/battle/controls/joystick_pad.h"
#include "Classes/lib/find.h"
#include "Classes/lib/shell/app.h"
#include "Classes/ui/guide/lesson_step.h"
#include "Classes/ui/layout/layout.h"
#include "engine/platform/keys.h"

using namespace ui;

namespace {

/// The buttons, with their positions in both layouts, relative to the lower right corner of the window, and their keys.
/// All but the hyper button are below the ground, so that they don't cover fighters.
struct ButtonRow {
  int unit, event;
  const char* picture;
  std::string_view key;
  // Indexed by DIRECTION_CONTROL_TYPE.
  Point places[2];
};
// Skill units count down: slot n has the unit UNIT_SKILL + 1 - n, so slot 3 is -128. The methods
// for skills rely on this.
const ButtonRow kButtons[] = {
    {UNIT_ATTACK, JOYSTICK_ATTACK, "joystick_attack.png", "attack", {{-46, 44}, {-46, 44}}},
    {UNIT_JUMP, JOYSTICK_JUMP, "joystick_jump.png", "jump", {{-104, 28}, {-104, 28}}},
    {UNIT_SKILL, JOYSTICK_SKILL + 1, "joystick_slot.png", "skill1", {{-104, 74}, {-146, 28}}},
    {UNIT_SKILL - 1, JOYSTICK_SKILL + 2, "joystick_slot.png", "skill2", {{-146, 74}, {-188, 28}}},
    {UNIT_SKILL - 2, JOYSTICK_SKILL + 3, "joystick_slot.png", "skill3", {{-188, 74}, {-230, 28}}},
    {UNIT_SKILL - 3, JOYSTICK_SKILL + 4, "joystick_slot.png", "skill4", {{-188, 28}, {-272, 28}}},
    {UNIT_MAGIC, JOYSTICK_MAGIC, "joystick_slot.png", "magic", {{-146, 28}, {-104, 74}}},
    {UNIT_HYPER, JOYSTICK_HYPER, "joystick_hyper.png", "hyper", {{-36, 106}, {-36, 106}}},
};
constexpr Point kPadPlace{70, 62};

const ButtonRow* findButton(std::string_view key) {
  for (const ButtonRow& row : kButtons)
    if (row.key == key) return &row;
  return nullptr;
}

}  // namespace

QZJoystickLayer::QZJoystickLayer() = default;
QZJoystickLayer::~QZJoystickLayer() = default;

bool QZJoystickLayer::init(DIRECTION_CONTROL_TYPE type, unsigned openSlots, QZJoystickUnitDelegate* delegate) {
  delegate_ = delegate;
  padUnit_ = type == SKILLS_IN_A_ROW ? UNIT_PAD_OF_SECOND_LAYOUT : UNIT_PAD;
  pad_ = QZJoystickPad::create({this, &QZJoystickLayer::turned});
  std::vector<Row> rows{{pad_, at(kPadPlace.x, kPadPlace.y), padUnit_}};
  for (const ButtonRow& row : kButtons) {
    // With two open slots the limit is -126 - 2 = -128, which locks slots 3 and 4. The other
    // buttons have units above -126, so they are never locked.
    const bool locked = row.unit <= UNIT_SKILL - static_cast<int>(openSlots);
    // The callback may keep a reference to the row, since the table lives as long as the program.
    auto* button = QZJoystickButton::create(locked ? "joystick_slot_locked.png" : row.picture,
                                            [this, &row](bool down) { pressed(row.unit, row.event, down); });
    buttons_[row.unit] = button;
    const Point place = row.places[type];
    rows.push_back({button, at(kBottomRight, place.x, place.y), row.unit});
  }
  lay(*this, rows);
  for (unsigned slot = 1; slot <= kSkillSlots; ++slot) setSkill(slot, 0);
  refreshMagic({});
  setUnitVisible(UNIT_HYPER, false);
  return true;
}

QZJoystickButton* QZJoystickLayer::getButton(int unit) const { return findAt(buttons_, unit); }

Rect QZJoystickLayer::getBoxOf(int unit) const {
  const QZJoystickButton* button = getButton(unit);
  return button && button->isVisible() ? boxOnStage(*button) : Rect();
}

void QZJoystickLayer::setEnabled(bool enabled) {
  if (enabled_ == enabled) return;
  const int held = held_;
  if (!enabled) {
    // The releases must come before `enabled_` becomes false, because `pressed`, `turned` and
    // `isHeld` do nothing for a disabled layer. Letting go also overwrites `held_`, hence the
    // copy: `turned(held)` below puts it back, and tells the delegate only if the controls are
    // enabled now.
    for (const ButtonRow& row : kButtons)
      if (isHeld(row.unit)) pressed(row.unit, row.event, false);
    turned(JOYSTICK_LET_GO);
  }
  enabled_ = enabled;
  turned(held);
  if (isHeld(UNIT_ATTACK)) pressed(UNIT_ATTACK, JOYSTICK_ATTACK, true);
}

void QZJoystickLayer::setUnitVisible(int unit, bool visible) {
  if (Node* part = getChildByTag(unit)) part->setVisible(visible);
}

void QZJoystickLayer::showWhoIsBehind(const std::function<bool(const Rect&)>& isSomebodyIn) {
  constexpr int kPale = 90, kFull = 255, kStep = 25;
  for (Node* part : getChildren()) {
    const int now = part->getOpacity(), wanted = isSomebodyIn(part->getBoundingBox()) ? kPale : kFull;
    // Fades in steps, to avoid flicker: from 255 to 90 takes seven frames, six of 25 and a last
    // one of 15.
    if (now != wanted) part->setOpacity(static_cast<uint8_t>(now + std::clamp(wanted - now, -kStep, kStep)));
  }
}

bool QZJoystickLayer::isHeld(int unit) const {
  if (!enabled_) return false;
  if (const auto* button = getButton(unit); button && button->isHeld()) return true;
  return std::any_of(keys_.begin(), keys_.end(), [&](const std::string& key) {
    const ButtonRow* row = findButton(key);
    return row && row->unit == unit;
  });
}

// --- Skills

void QZJoystickLayer::setSkill(unsigned slot, unsigned skillId) {
  if (slot < 1 || slot > kSkillSlots) return;
  // Setting the same icon again would clear its shade. 0 must go on even if the slot is already 0,
  // since `init` empties the buttons this way.
  if (std::exchange(skills_[slot - 1], skillId) == skillId && skillId) return;  // the skill may be cooling down
  getButton(UNIT_SKILL + 1 - static_cast<int>(slot))
      ->setIcon(skillId ? "interface/skills/role_" + std::to_string(skillId) + ".png" : "");
}

void QZJoystickLayer::updateSkillJoystickEnable(unsigned slot, bool usable) {
  if (slot >= 1 && slot <= kSkillSlots) getButton(UNIT_SKILL + 1 - static_cast<int>(slot))->setUsable(usable);
}

void QZJoystickLayer::updateSkillCDDisplayByID(unsigned skillId, float shareLeft) {
  for (int i = 0; i < static_cast<int>(kSkillSlots); ++i)
    if (skillId && skills_[i] == skillId) getButton(UNIT_SKILL - i)->setCooldown(shareLeft);
}

// --- The magic weapon

void QZJoystickLayer::refreshMagic(std::string_view icon) {
  getButton(UNIT_MAGIC)->setIcon(icon);
  setUnitVisible(UNIT_MAGIC, !icon.empty());
}
void QZJoystickLayer::updateMagicJoystickEnable(bool usable) { getButton(UNIT_MAGIC)->setUsable(usable); }
void QZJoystickLayer::updateMagicCD(float elapsed, float total) {
  // A quarter of the time elapsed leaves a share of 0.75. Without a total the weapon is ready, and
  // nothing is divided by zero.
  getButton(UNIT_MAGIC)->setCooldown(total > 0 ? 1 - elapsed / total : 0);
}

// --- Touches and keys

void QZJoystickLayer::turned(int direction) {
  held_ = direction;
  if (disturbed_ && direction != JOYSTICK_LET_GO) {
    const int ring = direction < JOYSTICK_RUN ? JOYSTICK_WALK : JOYSTICK_RUN;
    // Directions count clockwise from up in eighths, within a ring for walking or running. Right,
    // 2, becomes 8 - 2 = 6, left; up stays 0 thanks to the remainder.
    direction = ring + (8 - (direction - ring)) % 8;
  }
  // While disabled, `direction_` must stay as it is, so that enabling the controls still finds a
  // change to report.
  if (!enabled_ || std::exchange(direction_, direction) == direction) return;
  if (QZJoystickUnitDelegate* delegate = delegate_) delegate->raiseJoyStickEvent(padUnit_, direction);
}

void QZJoystickLayer::pressed(int unit, int event, bool down) {
  QZJoystickUnitDelegate* delegate = delegate_;
  const QZJoystickButton* button = getButton(unit);
  if (!enabled_ || !delegate || !button->isVisible() || button->isEmpty()) return;
  if (down)
    delegate->raiseJoyStickEvent(unit, event);
  else
    delegate->joyStickButtonReleased(unit);
}

void QZJoystickLayer::onEnter() {
  Layer::onEnter();
  // The player runs and attacks with two fingers at the same time, or uses the menu while the fight is paused.
  qzSetMultiTouchEnabled(true);
  events().observe(this, kKeyDown, [this](Object* key) { keyChanged(*unbox<std::string>(key), true); });
  events().observe(this, kKeyUp, [this](Object* key) { keyChanged(*unbox<std::string>(key), false); });
}

void QZJoystickLayer::onExit() {
  events().forget(this);
  // The release of a key that is still down won't be heard after this, so it would seem held on
  // the next entry.
  keys_.clear();
  qzSetMultiTouchEnabled(false);
  Layer::onExit();
}

void QZJoystickLayer::keyChanged(const std::string& key, bool down) {
  // A repeated report of a key that is already down changes nothing and is dropped.
  const bool changed = down ? keys_.insert(key).second : keys_.erase(key) > 0;
  if (!changed) return;
  if (const ButtonRow* row = findButton(key))
    pressed(row->unit, row->event, down);
  else
    turnByKeys();
}

void QZJoystickLayer::turnByKeys() {
  const auto held = [&](const char* key) { return static_cast<int>(keys_.count(key)); };
  // Cancels the JOYSTICK_RUN added below, so that the sum is exactly JOYSTICK_LET_GO.
  constexpr int kNone = JOYSTICK_LET_GO - JOYSTICK_RUN;
  // rows from bottom to top, columns from left to right
  constexpr int kEighths[3][3] = {{5, 4, 3}, {6, kNone, 2}, {7, 0, 1}};
  // Opposite keys cancel each other out. Up and right give row 2, column 2, so 1: running
  // diagonally. Keys never walk.
  turned(JOYSTICK_RUN + kEighths[1 + held("up") - held("down")][1 + held("right") - held("left")]);
}
