/*
 * Puts the hero's figure, worn cards and attribute table on one board and redraws them together.
 * init() builds the fixed parts; onEnter() then refreshes the hero, sets up the figure and calls
 * update(), which reads the shown hero afresh and sets texts, colours and button visibility. Two
 * conditions steer the board: whether the shown hero is hired, and whether the cards are turned to
 * the karma side. Handlers that alter the board call update() themselves, while the others open a
 * window or a tip over it. Several also finish a tutorial step, after the window or turn it
 * belongs to.
 */
#include "Classes/boards/role/role_info_board_layer.h"

#include "Classes/account/hiring.h"
#include "Classes/account/player.h"
#include "Classes/account/role_manager.h"
#include "Classes/app/global_manager.h"
#include "Classes/boards/item_window/suit_info_layer.h"
#include "Classes/boards/items/items_watcher.h"
#include "Classes/boards/items/open_item_window.h"
#include "Classes/boards/role/choose_gear.h"
#include "Classes/boards/role/karma_lesson.h"
#include "Classes/boards/role/karma_relation_window.h"
#include "Classes/boards/role/role_values.h"
#include "Classes/boards/role/spirit_pour_window.h"
#include "Classes/boards/role/taoism_info_layer.h"
#include "Classes/boards/role/worn_cards.h"
#include "Classes/heroes/body/hero_figure.h"
#include "Classes/heroes/hero.h"
#include "Classes/items/bag/bag.h"
#include "Classes/items/craft/karma_manager.h"
#include "Classes/items/gear/equip_item.h"
#include "Classes/items/gear/suits.h"
#include "Classes/lib/server_time.h"
#include "Classes/ui/boards/board.h"
#include "Classes/ui/boards/show_over.h"
#include "Classes/ui/guide/lesson_step.h"
#include "Classes/ui/layout/ask.h"
#include "Classes/ui/layout/layout.h"
#include "Classes/ui/marks/taoism_badge.h"
#include "Classes/ui/windows/easy_info_alert_layer.h"
#include "engine/motion/actions.h"

using namespace ui;

namespace {

const Board registration({.kind = BOARD_ROLE,
                          .create = QZRoleInfoBoardLayer::create,
                          .sign = "btn_pop_role_info.png",
                          .inFights = true,
                          .kept = true});

// Compares addresses, not contents: the hero counts as hired when shownHero() is another object
// than the player's own hero.
bool isHired() { return &shownHero() != player().getHero(); }

constexpr std::string_view kHelp =
    "• 生命:影响角色的生命值。 <br>"
    "• 魔法:影响角色的魔法值。 <br>"
    "• 攻击:影响角色的攻击力。 <br>"
    "• 防御:影响角色的防御力。 <br>"
    "• 幸运:影响角色的暴击和掉落物品的概率。 <br>"
    "• 魔抗:影响角色受到魔法攻击受到的伤害。 <br>"
    "• 暴击:影响角色攻击时暴击的概率。 <br>"
    "• 闪避:影响角色受到攻击时闪避的概率。 <br>"
    "• 回血:影响角色在战斗中每秒回复的生命值。 <br>"
    "• 回蓝:影响角色在战斗中每秒回复的魔法值。 <br>"
    "• 豁免:减少PK时受到的伤害。 <br>"
    "• 神力:提高PK时造成的伤害。 ";

constexpr float kFeet = 26;        // above the lower edge of the pedestal
constexpr float kNameWidth = 120;  // a longer name would overlap the help button
// Each place serves two buttons, which update() keeps from showing together. On the left, karma_
// belongs to unturned cards and gear_ to turned ones; on the right, relations_ needs turned cards,
// while the fashion switch is built for unturned ones.
const Place kLeftButton = at(19, 19), kRightButton = at(kBottomRight, -19, 19);

}  // namespace

void QZRoleInfoBoardLayer::loadLayerResources() {
  loadResources("interface/layers/layer_role_info_board/layer_role_info_board.plist");
}

bool QZRoleInfoBoardLayer::init() {
  if (!FullBoard::init()) return false;
  // Must come before lay(), which places the stand_ created here.
  composeStand();
  addChild(ItemsWatcher::create({this, &QZRoleInfoBoardLayer::update}, {QZ_EVENT_SPIRIT_COUNT_CHANGED}));
  cards_ = WornCards::create({this, &QZRoleInfoBoardLayer::slotTouched});
  values_ = RoleValues::create();
  lay(*this, {{stand_, atDesign(136, 213).by(kCentre)},
              {picture("frm_equip_bg.png"), atDesign(136, 79)},
              {cards_, atDesign(60, 103)},
              {values_, atDesign(258, 25).by(kBottomLeft)},
              {button(0, "btn_strategy.png", "", {this, &QZRoleInfoBoardLayer::openGuide}), atDesign(22, 298)},
              {button(0, "btn_help.png", "", {this, &QZRoleInfoBoardLayer::showHelp}), atDesign(58, 298)}});
  return true;
}

void QZRoleInfoBoardLayer::composeStand() {
  constexpr float kCircle = .4f, kSecondsATurn = 6;
  stand_ = Node::create();
  stand_->setContentSize({223, 142});
  ground_ = picture("frm_karma_bg.png");
  circle_ = picture("frm_magic_circle.png");
  circle_->setScale(kCircle);
  // The turn repeats without end, so update() has nothing to do for it and changes just the
  // circle's colour.
  circle_->runAction(act::forever(act::rotateBy(kSecondsATurn, 360)));
  const auto golden = [this](const char* title, void (QZRoleInfoBoardLayer::*act)(Object*)) {
    return button(0, "btn_common_gold.png", title, {this, act});
  };
  karma_ = golden("frm_btn_karma.png", &QZRoleInfoBoardLayer::turnToKarma);
  gear_ = golden("frm_btn_equip.png", &QZRoleInfoBoardLayer::turnToGear);
  pour_ = golden("frm_btn_pour.png", &QZRoleInfoBoardLayer::openPour);
  relations_ = golden("frm_btn_karma_relation.png", &QZRoleInfoBoardLayer::openRelations);
  suits_ = button(0, "btn_magnifier.png", "", {this, &QZRoleInfoBoardLayer::showSuits});
  lay(*stand_, {{ground_, at(kCentre)},
                {circle_, at(kCentre, 0, -35)},
                {karma_, kLeftButton},
                {gear_, kLeftButton},
                {pour_, at(54, 19)},
                {relations_, kRightButton},
                {suits_, at(kTopRight, -21, -21)},
                {name_ = text("", {22, kBrown}), at(kTop, 5, 16)},
                {deadline_ = text("", {12, kWhite}), at(kTop, 0, -10)}});
  deadline_->setOutline(TextOutline{kBrown, 1});
}

// --- Opening and closing

void QZRoleInfoBoardLayer::onEnter() {
  FullBoard::onEnter();
  // Comes before update(), so that the table shows refreshed sums.
  shownHero().refreshRoleProperties();
  cards_->layAnew();
  // Has to precede update(), which passes the hero's description to figure_.
  setUpFigure();
  update();
  // Switched on just while the board is on stage; onExit() switches it off again.
  bag().setShowTipPowerChange(true);
  // Comes last, so the board already shows the known numbers while the answer is awaited.
  askForPopularity();
}

void QZRoleInfoBoardLayer::onExit() {
  bag().setShowTipPowerChange(false);
  FullBoard::onExit();
}

/// When karma is unlocked, a tap on the figure explains it.
void QZRoleInfoBoardLayer::setUpFigure() {
  constexpr Size kBody{60, 90};
  // onEnter() can run again for the same board, so the body from the previous visit is taken off
  // first.
  if (body_) body_->removeFromParent();
  figure_ = HeroFigure::create(shownHero().getRoleInfoDesc());
  // A hero may have no figure; update() tests figure_ for null for that reason.
  if (!figure_) return;
  figure_->setScale(1.8f);
  Node* body = Node::create();
  body->setContentSize(kBody);
  // Lets a colour set on this plain node reach the figure inside it; otherwise tinting the
  // button's content would not show.
  body->setCascadeColorEnabled(true);
  lay(*body, {{figure_, at(kBottom)}});
  body_ = QZSingleButton::createWithDarkenSelectedEffect(0, body, nullptr, {this, &QZRoleInfoBoardLayer::explainKarma});
  body_->setEnabled(player().isKarmaOpened());
  // The place is that of the body's centre, hence half its height: 26 + 90 / 2 = 71 puts the lower
  // edge, where the figure stands, 26 above the edge of the stand.
  lay(*stand_, {{body_, at(kBottom, 0, kFeet + kBody.height / 2)}});
}

void QZRoleInfoBoardLayer::askForPopularity() {
  QZRoleInfoDesc& hero = shownHero().getRoleInfoDesc();
  // The player's own hero takes its RID from the saved game before the request goes out; a hired
  // hero keeps the one it has.
  if (!isHired()) hero.setRID(savedGame().getCurrentNumRid());
  // The request gets a pointer to the hero's own description, not to a copy. The callback ignores
  // its error argument, so update() also runs after a failure and shows whatever the description
  // holds then.
  ask(
      *this, [&hero] { return QZRoleManager::sharedManager()->requestRolePowerAndPopularity(&hero); },
      [this](const QZError*) { update(); });
}

// --- Content

void QZRoleInfoBoardLayer::update() {
  const Hero& hero = shownHero();
  // The deadline is that of the player's current role, so it is left out while a hired hero is
  // shown.
  const bool isLent = !isHired() && player().isCurrentRoleHadDeadline();
  name_->setString(isHired() ? hero.getRoleInfoDesc().getRoleName() : player().getCurrentRoleName());
  // Follows setString(), because the width to fit is that of the new text.
  shrinkTo(*name_, kNameWidth);
  deadline_->setString(isLent ? qzGetTimeStringFormat2(player().getRoleExpiredTime()) + "前可用" : "");
  if (figure_) figure_->show(hero.getRoleInfoDesc());
  cards_->show(hero.getRoleInfoDesc());
  values_->show(hero);
  karma_->setVisible(!cards_->areTurned());
  for (QZSingleButton* button : {gear_.get(), pour_.get(), relations_.get()}) button->setVisible(cards_->areTurned());
  // The path is worked out from the worn karma pieces at every update, so the ground and circle
  // follow a change of pieces.
  const TaoismLook& path = taoismLook(QZKarmaManager::calculateTaoismType(hero.getRoleInfoDesc().getEquipedKarmaArr()));
  ground_->setColor(path.ground);
  circle_->setColor(path.circle);
  updateFashionSwitch();
}

/// Shows the fashion, crossed out while it is hidden and the armour is visible.
void QZRoleInfoBoardLayer::updateFashionSwitch() {
  constexpr float kPicture = 26;
  // The switch is built anew each time, since its picture and the cross depend on the current item
  // and flag.
  if (fashion_) fashion_->removeFromParent();
  // Null in three cases, which leave the stand without a switch: the hero is hired, the cards are
  // turned, or no fashion is worn.
  const QZItem* fashion = isHired() || cards_->areTurned() ? nullptr : bag().equipedItem(QZEquipItem::FASHION);
  if (!fashion) return;
  QZSprite* look = QZSprite::create(fashion->getItemImgPath());
  // Scales by the width alone, which keeps the proportions: a picture 52 wide gets 26 / 52 = .5.
  look->setScale(kPicture / look->getContentSize().width);
  fashion_ = button(0, "btn_common_gold.png", look, {this, &QZRoleInfoBoardLayer::switchFashion});
  if (!bag().getFashionEquipVisible()) lay(*fashion_->getCore(), {{picture("img_forbidden.png"), at(kCentre), 9, 9}});
  lay(*stand_, {{fashion_, kRightButton}});
}

// --- Touches

void QZRoleInfoBoardLayer::slotTouched(QZItemPageCell* slot) {
  using W = QZItemInfoLayer;
  // A filled slot opens its item, for a hired hero without actions. An empty slot leads to a
  // choice of gear by the slot's tag, or to a refusal if the hero is hired.
  if (slot->getData()) {
    openItemWindow(*this, *slot, isHired() ? W::SHOW_ONLY : W::SHOW_EQUIP_ACTIONS | W::SHOW_WORN_ACTIONS);
    finishLessonStep(KarmaLesson::kPiece);
  } else if (isHired())
    showTip("雇佣角色无法更换装备");
  else
    chooseGear(*this, slot->getTag());
}

void QZRoleInfoBoardLayer::openGuide(Object*) {
  game().openStrategyWebView(1, shownHero().getRoleInfoDesc().getRoleID());
}

void QZRoleInfoBoardLayer::showHelp(Object*) { showOver(*this, QZEasyInfoAlertLayer::explain(kHelp, {345, 270})); }

void QZRoleInfoBoardLayer::showSuits(Object*) {
  // Created up front because the loop fills it; if no suit is complete, a tip appears instead and
  // the window is never shown.
  auto* window = QZSuitInfoLayer::create(suits_->getCore()->toWorld({}));
  bool any = false;
  for (const auto& [suit, effect] : getSuitEffects(shownHero().getRoleInfoDesc().getEquipedItems()))
    if (effect->is_integrated) {
      window->addSuit(*suit, *effect);
      any = true;
    }
  if (!any) return showTip("当前没有任何套装效果! ");
  // Runs once all suits are added and before the window is shown; explainKarma() keeps the same
  // order.
  window->renderBlocks();
  showOver(*this, window);
}

void QZRoleInfoBoardLayer::switchFashion(Object*) {
  bag().setFashionEquipVisible(!bag().getFashionEquipVisible());
  // Stands between the new flag and update(), so that the table shows sums made under the new
  // setting.
  Bag::addAvailableEquipAttributesToRole(&shownHero());
  update();
}

void QZRoleInfoBoardLayer::turnToKarma(Object*) {
  if (!player().isKarmaOpened()) return showTip("业力将在35级引导后开放~");
  turnCards();
  // Follows the turn, because the gear button handed over here is hidden until the cards are
  // turned.
  finishLessonStep(KarmaLesson::kTurn, *gear_->getCore());
}
void QZRoleInfoBoardLayer::turnToGear(Object*) { turnCards(); }

void QZRoleInfoBoardLayer::turnCards() {
  // turn() tells whether the cards did turn. If not, the buttons still fit the side on show and
  // nothing is redrawn.
  if (cards_->turn()) update();
}

// --- Karma

void QZRoleInfoBoardLayer::openPour(Object*) {
  auto* window = QZSpiritPourWindow::create();
  showOver(*this, window);
  // The window has no pour button for a hired hero, and the lesson step then stays unfinished.
  if (QZSingleButton* pour = window->getPourButton()) finishLessonStep(KarmaLesson::kOpen, *pour->getCore());
}
void QZRoleInfoBoardLayer::openRelations(Object*) {
  auto* window = QZKarmaRelationDescWindow::create();
  showOver(*this, window);
  finishLessonStep(KarmaLesson::kRelations, *window->getFirstPath()->getCore());
}

void QZRoleInfoBoardLayer::explainKarma(Object*) {
  // figure_ needs no test here: the tap comes from body_, which is built around a figure.
  auto* info = QZTaoismInfoLayer::create(figure_->toWorld({0, 20}));
  info->addPath(shownHero().getRoleInfoDesc());
  info->addPour(shownHero().getRoleInfoDesc());
  info->renderBlocks();
  showOver(*this, info);
  // One tap may complete either of two lesson steps, so both are reported.
  for (const unsigned step : {KarmaLesson::kNoPath, KarmaLesson::kPath}) finishLessonStep(step);
}

Rect QZRoleInfoBoardLayer::getBoxOfWorn(int type) const {
  const QZItemPageCell& slot = cards_->getSlot(type);
  return slot.getData() ? boxOnStage(slot) : Rect();
}
