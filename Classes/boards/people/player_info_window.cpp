/*
 * Shows the name of the given player at once, with placeholders for the rest, and completes the
 * window when the server has answered. init() lays everything out, onEnter() requests the player
 * by id, and update() swaps who_ for the fuller record in ranks() and hands its description to the
 * cards and the figure. Later taps on the slots read the gear from that same who_.
 */
#include "Classes/boards/people/player_info_window.h"

#include "Classes/boards/items/open_item_window.h"
#include "Classes/boards/role/worn_cards.h"
#include "Classes/features/people/rank_manager.h"
#include "Classes/heroes/body/hero_figure.h"
#include "Classes/items/gear/equip_item.h"
#include "Classes/ui/frames/capsule_spr.h"
#include "Classes/ui/layout/ask.h"
#include "Classes/ui/marks/taoism_badge.h"
#include "engine/motion/actions.h"

using namespace ui;

namespace {

using E = QZEquipItem;
constexpr float kLeftCards = 64.5f, kRightCards = 234.5f;
const WornCardsLook kCards{.cards = {{E::WEAPON, {kLeftCards, 152.5f}},
                                     {E::MAGIC_WEAPON, {kRightCards, 152.5f}},
                                     {E::ARMOR, {kLeftCards, 99.5f}},
                                     {E::FASHION, {kRightCards, 99.5f}},
                                     {E::ACCESSORY, {kLeftCards, 46.5f}},
                                     {E::WING, {kRightCards, 46.5f}}}};
constexpr float kMiddle = 150;
constexpr const char* kUnknown = "未知";

// Negative points mean that the value is not known; zero is shown as a real score.
std::string pointsOf(int points) { return points < 0 ? kUnknown : std::to_string(points); }
std::string rankOf(const Person& who) {
  // A rank of zero counts as unset and gives way to the power rank: 0 and 37 show "37". A negative
  // rank is set, so -1 shows "outside the first 100" without a look at the power rank.
  const int rank = who.getRank() ? who.getRank() : who.getPowerRank();
  return rank < 0 ? "100名外" : std::to_string(rank);
}

}  // namespace

void QZPlayerInfoAlertLayer::loadLayerResources() {
  loadResources("interface/layers/layer_role_info_board/layer_role_info_board.plist");
}

bool QZPlayerInfoAlertLayer::init(Person* who) {
  constexpr float kCircleTurns = 6;  // seconds for a full turn
  if (!who || !QZAlertLayer::init({306, 310}, {})) return false;
  who_ = who;
  ground_ = picture("frm_karma_bg.png");
  ground_->setScaleY(1.18f);
  circle_ = picture("frm_magic_circle.png");
  circle_->setScale(.7f);
  circle_->runAction(act::forever(act::rotateBy(kCircleTurns, 360)));
  // The circle turns inside a parent that is flattened to .4 of its height, so it looks like a
  // disc lying on the ground. Flattening the circle itself would make the ellipse tumble as it
  // turns.
  Node* floor = Node::create();
  floor->setScaleY(.4f);
  lay(*floor, {{circle_, at(0, 0)}});
  const auto turnTo = [this](const char* title) {
    return button(0, "btn_common_gold.png", title, {this, &QZPlayerInfoAlertLayer::turnCards});
  };
  Node* plate = picture("lab_level_name_bg.png");
  lay(*plate, {{level_ = text(std::string("Lv ") + kUnknown, {15, kWhite}), at(kLeft, 28)},
               {name_ = text(who->getName().empty() ? kUnknown : who->getName(), {15, kWhite}), at(kLeft, 103)}});
  lay(*getBackground(), {{ground_, at(kMiddle, 99)},
                         {floor, at(kMiddle, 60)},
                         {plate, at(72, 249).by(kBottomLeft)},
                         {cards_ = WornCards::create(kCards, {this, &QZPlayerInfoAlertLayer::slotTouched}), at(0, 0)},
                         {karma_ = turnTo("frm_btn_karma.png"), at(kMiddle, 30), 0, 1},
                         {gear_ = turnTo("frm_btn_equip.png"), at(kMiddle, 30), 0, 1}});
  // Both buttons lie on the same spot. The cards start with the gear, so the way to karma is the
  // one offered first.
  gear_->setVisible(false);
  power_ = addCapsule("战斗力 ", 22, 218), rank_ = addCapsule("排名", 163, 218);
  duelPoints_ = addCapsule("决斗分 ", 22, 185), popularity_ = addCapsule("人气", 163, 185);
  return true;
}

// Returns the label of the value, which reads "unknown" until update() fills it.
Label* QZPlayerInfoAlertLayer::addCapsule(const char* caption, float x, float y) {
  Label* value = text(kUnknown, {14});
  lay(*getBackground(),
      {{QZCapsuleSpr::createWithDefaultImage({120, 22}, text(caption, {14}), value), at(x, y).by(kBottomLeft)}});
  return value;
}

void QZPlayerInfoAlertLayer::onEnter() {
  QZAlertLayer::onEnter();
  // With callNow, update() also runs when no request goes out, so a player that ranks() already
  // holds is still shown.
  askThen(
      *this, [this] { return ranks().requestRoleInfo(who_->getRid()); }, {this, &QZPlayerInfoAlertLayer::update},
      IfNothingSent::callNow);
}

void QZPlayerInfoAlertLayer::update() {
  const Ref<Person> known = ranks().getRole(who_->getRid());
  // Without a record the placeholders stay.
  if (!known) return;
  // The rank belongs to the list from which the window was opened. It must be copied before who_
  // is replaced, or rankOf() would go by whatever rank the record in ranks() has.
  known->setRank(who_->getRank());
  who_ = known;
  const QZRoleInfoDesc& hero = known->getDesc();
  name_->setString(known->getName());
  level_->setString("Lv " + std::to_string(hero.getRoleLevel()));
  rank_->setString(rankOf(*known));
  power_->setString(std::to_string(hero.getPower()));
  duelPoints_->setString(pointsOf(known->getDuelPoint()));
  popularity_->setString(std::to_string(hero.getPopularity()));
  const TaoismLook& path = taoismLook(known->getTaoismType());
  ground_->setColor(path.ground);
  circle_->setColor(path.circle);
  cards_->show(hero);
  showFigure(hero);
}

void QZPlayerInfoAlertLayer::showFigure(const QZRoleInfoDesc& hero) {
  if (figure_) figure_->removeFromParent();
  figure_ = HeroFigure::create(hero);
  // If no figure can be created, the window goes without one, and figure_ stays null for the next
  // call.
  if (!figure_) return;
  figure_->setScale(1.7f);
  lay(*getBackground(), {{figure_, at(kMiddle, 55)}});
}

void QZPlayerInfoAlertLayer::turnCards(Object*) {
  // If the cards do not turn now, the buttons must stay as they are, or they would name the wrong
  // side.
  if (!cards_->turn()) return;
  karma_->setVisible(!cards_->areTurned());
  gear_->setVisible(cards_->areTurned());
}

void QZPlayerInfoAlertLayer::slotTouched(QZItemPageCell* slot) {
  constexpr int kSuit = 9;
  // An empty slot has no data and opens nothing.
  QZItemInfoLayer* window = slot->getData() ? describeItem(*this, *slot) : nullptr;
  if (!window) return;
  // The worn gear has to be handed over before renderBlocks() builds the contents of the window.
  window->setBlockCreatorParamByKey(kSuit, {.worn = who_->getDesc().getEquipedItems()});
  window->renderBlocks();
}
