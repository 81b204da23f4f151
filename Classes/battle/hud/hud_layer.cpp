/*
 * Builds the displays at the edges of a fight, passes new values on to them, and reports buttons,
 * the back key and touched buffs to a delegate. Values are pushed in through the show and update
 * methods. The parts made in init() stay, while the hero's bar, the pet, the place name and the
 * clock are made on demand, so the code that touches them checks for null. The pause button, the
 * menu and the key all ask for boards through want(), and the enabled state of the pause button
 * serves as the flag for whether such requests are accepted.
 */
#include "Classes/battle/hud/hud_layer.h"

#include "Classes/app/sound_manager.h"
#include "Classes/battle/hud/buff_component.h"
#include "Classes/battle/hud/combo_counter.h"
#include "Classes/battle/hud/fight_bar.h"
#include "Classes/battle/hud/hud_number.h"
#include "Classes/battle/hud/role_info_bar.h"
#include "Classes/ui/layout/layout.h"
#include "Classes/ui/menus/board_menu.h"
#include "engine/motion/actions.h"
#include "engine/platform/keys.h"

using namespace ui;

namespace {

constexpr BOARD_ENUM kToTheLeft[] = {BOARD_MISSIONS, BOARD_PETS, BOARD_ROLE, BOARD_SKILLS, BOARD_BAG, BOARD_ARTIFACT},
                     kDown[] = {BOARD_MAGIC_WEAPONS};

}  // namespace

QZHUDLayer::QZHUDLayer() = default;
QZHUDLayer::~QZHUDLayer() = default;

bool QZHUDLayer::init(QZHUDDelegate* delegate) {
  delegate_ = delegate;
  addMenu();
  pause_ = QZSingleButton::createWithDarkenSelectedEffect(0, picture("btn_pause.png"), nullptr,
                                                          [this](Object*) { want(BOARD_OPTIONS); });

  // The delegate is held weakly, so it is looked up at each touch and may be null by then.
  buffs_ = QZBuffComponent::create([this](Point place) {
    if (QZHUDDelegate* delegate = delegate_) delegate->hudBuffsTouched(place);
  });
  boss_ = Node::create();
  boss_->setVisible(false);
  bossHp_ = QZFightBar::create({190, 14}, "pbar_role_hp.png", "pbar_role_hp_bg.png", 8);
  bossName_ = text("", {12, {255, 226, 150}});
  bossName_->setOutline({{{70, 20, 10}, 1}});
  // Fight bars are anchored at the middle of their left edge, so half the width of 190 is
  // subtracted to centre the bar under the name.
  lay(*boss_, {{bossHp_, at(-95, 0)}, {bossName_, at(0, 15)}});

  combo_ = QZComboCounter::create();
  goArrow_ = picture("tip_go_arrow.png");
  goArrow_->setScale(.75f);
  goArrow_->setVisible(false);
  QZSprite* toLeft = picture("frm_green_arrow.png");
  toLeft->setFlipX(true);
  toLeft_ = toLeft, toRight_ = picture("frm_green_arrow.png");
  for (Node* arrow : {toLeft_.get(), toRight_.get()}) arrow->setScale(.6f);
  // Hides both side arrows until an enemy has to be pointed out.
  pointAside(0);
  countdown_ = createHudNumber("0", "fonts/font_1_l.fnt");
  countdown_->setVisible(false);
  lay(*this, {{pause_, at(kTopRight, -22, -21)},
              {boss_, at(kTop, 42, -28), kNoTag, -1},  // drawn behind the menu
              {buffs_, at(kTopLeft, 50, -54)},
              {combo_, at(kRight, -14, 66)},
              {goArrow_, at(kRight, -46, 14)},  // between combo counter and buttons, where it doesn't cover platforms
              {toLeft_, at(kLeft, 46, 14)},
              {toRight_, at(kRight, -46, 14)},
              {countdown_, at(kCentre)}});
  return true;
}

void QZHUDLayer::addMenu() {
  constexpr float kButtonScale = .85f;
  menu_ = createBoardMenu(QZPopMenuLayer::POP_LEFT | QZPopMenuLayer::POP_DOWN, {kToTheLeft, kDown}, this);
  if (!menu_) return;
  menu_->setAnchorPoint({0, 0});
  menu_->setScale(kButtonScale);
  lay(*this, {{menu_, at(kTopRight, -62, -21)}});
}

// --- Hero and pet

void QZHUDLayer::createRoleInfoBar(unsigned roleId, unsigned level) {
  auto* role = QZRoleInfoBar::create(roleId);
  role->setLevel(level);
  // This also replaces an earlier bar. The new one starts with full HP and MP bars and no numbers
  // on them, so both values must be sent again.
  replaceChild(*this, role_, role, at(kTopLeft, 6, -4).by(kTopLeft));
}

void QZHUDLayer::updateRoleLevel(unsigned level) {
  if (role_) role_->setLevel(level);
}
void QZHUDLayer::updateRoleHp(float now, float full) {
  if (role_) role_->setHp(now, full);
}
void QZHUDLayer::updateRoleMp(float now, float full) {
  if (role_) role_->setMp(now, full);
}
void QZHUDLayer::updateRoleHyperEnergy(float share, bool isHyper) {
  if (role_) role_->setHyperEnergy(share, isHyper);
}

void QZHUDLayer::createPetInfoBar(std::string_view avatar) {
  if (pet_) pet_->removeFromParent();
  // Without a pet these stay null, which makes updatePetHp() and updatePetMp() do nothing. A new
  // pet gets new bars, so its values must be sent after this call.
  pet_ = petHp_ = petMp_ = nullptr;
  if (avatar.empty()) return;
  pet_ = Node::create();
  // Lets the opacity that updatePetHp() sets on this node reach the face and both bars.
  pet_->setCascadeOpacityEnabled(true);
  petHp_ = QZFightBar::create({70, 7}, "pbar_role_hp.png", "pbar_role_hp_bg.png");
  petMp_ = QZFightBar::create({58, 6}, "pbar_role_mp.png", "pbar_role_mp_bg.png");
  QZSprite* face = picture(avatar);
  face->setScale(.7f);
  lay(*pet_, {{petHp_, at(13, 4)}, {petMp_, at(13, -5)}, {face, at(0, 0)}});
  lay(*this, {{pet_, at(kTopLeft, 29, -70)}});
}

/// A defeated pet is shown pale, since the player can revive it on a board.
void QZHUDLayer::updatePetHp(float now, float full) {
  constexpr int kAwake = 255, kFallen = 110;
  if (!petHp_) return;
  petHp_->setValue(now, full);
  pet_->setOpacity(now > 0 ? kAwake : kFallen);
}
void QZHUDLayer::updatePetMp(float now, float full) {
  if (petMp_) petMp_->setValue(now, full);
}

// --- State of the fight

void QZHUDLayer::showBoss(std::string_view name, float hp, float full) {
  boss_->setVisible(true);
  bossName_->setString(name);
  bossHp_->setValue(hp, full);
}
void QZHUDLayer::hideBoss() { boss_->setVisible(false); }

void QZHUDLayer::increaseComboCounts(unsigned hits) { combo_->add(hits); }
unsigned QZHUDLayer::getHighestCombo() const { return combo_->getHighest(); }

void QZHUDLayer::setGoArrowVisible(bool visible) {
  // A repeated call with the same state must not start the sound and the swinging again.
  if (goArrow_->isVisible() == visible) return;
  goArrow_->setVisible(visible);
  goArrow_->stopAllActions();
  if (!visible) return;
  sounds().playSfx("SfxWayOn");
  goArrow_->runAction(act::forever(act::sequence(
      {act::moveBy(.35f, {10, 0})->ease(ease::sineOut()), act::moveBy(.35f, {-10, 0})->ease(ease::sineIn())})));
}

void QZHUDLayer::pointAside(int side) {
  toLeft_->setVisible(side < 0);
  toRight_->setVisible(side > 0);
}

void QZHUDLayer::showPlace(std::string_view name) {
  constexpr float kLarge = 2, kSettles = .6f;
  if (!place_) {
    place_ = text("", {13, {255, 244, 214}});
    place_->setOutline({{{40, 12, 10}, 1.5f}});
    lay(*this, {{place_, at(kTopRight, -4, -46).by(kRight)}});
  }
  place_->setString(name);
  // A name that is still shrinking from the previous call would otherwise go on changing the scale
  // beside the new action.
  place_->stopAllActions();
  place_->setScale(kLarge);
  place_->runAction(act::scaleTo(kSettles, 1));
}

void QZHUDLayer::updateCountdownTip(unsigned seconds) { countdown_->setString(std::to_string(seconds)); }

void QZHUDLayer::setCountdownVisible(bool visible) {
  // Each showing lasts 0.45 seconds and leaves the number transparent and enlarged. Changing the
  // text alone doesn't bring it back, so every new number needs another call with true, which
  // resets opacity and scale first.
  countdown_->stopAllActions();
  countdown_->setVisible(visible);
  if (!visible) return;
  countdown_->setOpacity(255);
  countdown_->setScale(1);
  countdown_->runAction(act::sequence({act::wait(.15f), act::together({act::fadeOut(.3f), act::scaleTo(.3f, 1.5f)})}));
}

void QZHUDLayer::showTimeLeft(unsigned seconds, std::string_view threat) {
  constexpr unsigned kMinute = 60, kSoon = 15;
  constexpr Color kCalm{255, 244, 214}, kUrgent{255, 96, 72};
  // This may be called every frame: the text is rebuilt, and the pulse below started, only when
  // the displayed second changes or the clock was hidden.
  if (clock_ && clock_->isVisible() && seconds == timeLeft_) return;
  if (!clock_) {
    clock_ = text("", {16});
    clock_->setOutline({{{40, 12, 10}, 1.5f}});
    lay(*this, {{clock_, at(kTopRight, -130, -52)}});
  }
  timeLeft_ = seconds;
  std::string words(threat);
  if (!threat.empty()) words += ' ';
  // Pads the seconds to two digits: 65 gives 1 and 5, so "1:05"; 130 gives "2:10". A threat goes
  // in front, separated by a space.
  words.append(std::to_string(seconds / kMinute)).append(seconds % kMinute < 10 ? ":0" : ":");
  clock_->setString(words.append(std::to_string(seconds % kMinute)));
  clock_->setVisible(true);
  clock_->setColor(seconds > kSoon ? kCalm : kUrgent);
  // From 15 seconds down, each new second makes the clock jump to 1.4 times its size and shrink
  // back.
  if (seconds > kSoon) return;
  clock_->stopAllActions();
  clock_->setScale(1.4f);
  clock_->runAction(act::scaleTo(.4f, 1));
}

void QZHUDLayer::hideTimeLeft() {
  if (clock_) clock_->setVisible(false);
}

void QZHUDLayer::showFullBagTip() {
  // The flag is set by the first call, so bumping into more items with a full bag doesn't stack up
  // tips.
  if (std::exchange(toldFullBag_, true)) return;
  Node* tip = patch("tip_common_bg.png", {170, 26});
  tip->setCascadeOpacityEnabled(true);
  lay(*tip, {{text("背包已满，无法拾取物品", {13, {255, 226, 150}}), at(kCentre)}});
  lay(*this, {{tip, at(kTop, 0, -70)}});
  // The tip removes itself at the end, so no member has to keep track of it.
  tip->runAction(act::sequence({act::fadeIn(.2f), act::wait(2), act::fadeOut(.4f), act::removeSelf()}));
}

// --- Input

void QZHUDLayer::setEnabled(bool enabled) {
  // The pause button's state is also read by want() and by the key handler, so it has to change
  // together with the menu and the combo counter.
  pause_->setEnabled(enabled);
  if (menu_) menu_->setEnabled(enabled);
  if (enabled)
    combo_->resume();
  else
    combo_->pause();
}

void QZHUDLayer::want(int board) {
  // The menu and the key handler come through here too, so no board is requested while the layer
  // is disabled.
  if (QZHUDDelegate* delegate = delegate_; delegate && pause_->isEnabled()) delegate->hudBoardWanted(board);
}

void QZHUDLayer::functionButtonTouched(QZPopMenuLayer*, int board) { want(board); }

void QZHUDLayer::onEnter() {
  Layer::onEnter();
  // One key has two meanings: during the fight it asks for the options, and while the layer is
  // disabled it tells the delegate that the player is done with the board.
  events().observe(this, kKeyDown, [this](Object* key) {
    if (*unbox<std::string>(key) != "pause") return;
    if (pause_->isEnabled()) return want(BOARD_OPTIONS);
    if (QZHUDDelegate* delegate = delegate_) delegate->hudBoardDone();
  });
}

void QZHUDLayer::onExit() {
  // The observer captures this layer, so it is dropped whenever the layer leaves the stage;
  // onEnter() registers it again.
  events().forget(this);
  Layer::onExit();
}
