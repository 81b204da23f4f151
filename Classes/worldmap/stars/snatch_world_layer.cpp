/*
 * Shows a planet with its belt of stones and, in front of it, the islands on offer, and animates
 * the flight to another set of islands. update turns the planet and shifts the two layers by
 * different amounts as the player scrolls, which gives depth. A flight begins with
 * startPlayingMapChangeEffect and lands in arrive, once the minimum time has passed and
 * endPlayingMapChangeEffect has been called, in whichever order. updatePlaces rebuilds the islands
 * on landing and after a window has closed.
 */
#include "Classes/worldmap/stars/snatch_world_layer.h"

#include <cmath>

#include "Classes/boards/islands/island_window.h"
#include "Classes/features/islands/snatch_war_manager.h"
#include "Classes/ui/layout/ask.h"
#include "Classes/ui/layout/layout.h"
#include "Classes/worldmap/stars/planet_node.h"
#include "Classes/worldmap/stars/stone_belt.h"
#include "engine/motion/actions.h"

using namespace ui;

namespace {

constexpr float kPlanetScale = 2.8f, kTilt = 10, kBeltHeight = 80;  // scale, degrees, and half of the height
// Seconds for one turn of the planet, and its turns for one turn of the belt. Usually the belt
// therefore needs 360 seconds.
constexpr float kUsualPeriod = 60, kFlightPeriod = 1.5f, kTurnsInBelt = 6;
constexpr float kLeaves = 2, kFlight = 3;  // in seconds
constexpr float kSmall = .01f;

/// Returns the way that islands fly when they disappear. New islands come from the opposite side.
Point wayOut(float planetWidth, float view, float share) {
  constexpr float kTilted = kTilt * 3.14159f / 180, kNarrowest = 480;
  // The way follows the tilt of the belt. A wider view needs a longer one: at 480 only the
  // planet's share counts, while 680 adds 100.
  return Point{std::cos(kTilted), std::sin(kTilted)} * (planetWidth * share + (view - kNarrowest) / 2);
}

}  // namespace

void QZSnatchWorldLayer::addPlaces() {
  far_ = Node::create(), near_ = Node::create();
  system_ = Node::create(), islands_ = Node::create();
  planet_ = QZPlanetNode::create();
  planet_->setScale(kPlanetScale);
  planet_->setRotation(kTilt);  // compensates the tilt of the belt
  // Measured after scaling and rotating, so that the belt fits the planet as it is displayed.
  belt_ = StoneBelt::create({planet_->getBoundingBox().size.width, kBeltHeight});
  belt_->setRotation(-kTilt);
  belt_->addChild(planet_);
  // Planet and belt hang together under system_, so one scale action shrinks both during a flight.
  system_->addChild(belt_);
  far_->addChild(system_);
  near_->addChild(islands_);
  const float middle = getMap().getContentSize().width / 2;
  system_->setPosition(middle, 150);
  getMap().addChild(far_, 0);
  getMap().addChild(near_, 1);
  setPeriod(kUsualPeriod, 0);
}

void QZSnatchWorldLayer::updatePlaces() {
  islands_->removeAllChildren();
  items_.clear();
  for (const auto& island : snatchWars().getShownList()) {
    // The number of items so far is the next free place, so the islands fill the places in the
    // order of the list.
    auto* item = QZFairyIslandEntranceItem::createWithIndexAndInfo(static_cast<int>(items_.size()), island);
    if (!item) break;  // the map has no place left
    items_.emplace_back(item);
    item->addToMap(*islands_);
    item->setFloat(true, false);
    item->showOccupantMark(island == snatchWars().getSelfOccupiedIsland());
  }
}

void QZSnatchWorldLayer::onEnter() {
  QZWorldMapLayer::onEnter();
  scheduleUpdate();
}

void QZSnatchWorldLayer::update(float seconds) {
  constexpr float kFar = .2f, kNear = .6f;
  // Adds up the turns instead of deriving them from the time, so a new speed doesn't make the
  // planet jump.
  turns_ += speed_ * seconds;
  planet_->setTurns(turns_);
  belt_->setTurns(turns_ / kTurnsInBelt);
  // The offset at which the map is centred: a view of 480 and a content of 800 give -160. There
  // both layers rest at their origin.
  const float middle = (getView().getViewSize().width - getView().getContentSize().width) / 2;
  const Point moved = (getView().getContentOffset() - Point{middle, 0}) / getMap().getScaleX();
  // The shift is relative to the map. At 50 map units left of the middle, the far layer moves by
  // -10 and the near one by -30.
  far_->setPosition(moved * kFar);
  near_->setPosition(moved * kNear);
}

void QZSnatchWorldLayer::setPeriod(float seconds, float within) {
  // Speed is in turns per second, so a period of 60 gives 1/60. Without a transition it applies at
  // once; otherwise it changes gradually from the present speed.
  if (within <= 0) return void(speed_ = 1 / seconds);
  runAction(act::value(within, speed_, 1 / seconds, [this](float speed) { speed_ = speed; }));
}

// --- Islands

void QZSnatchWorldLayer::tapped(const Touch& touch) {
  // Converted into the layer's own coordinates, because scrolling and flights move the layer.
  const Point place = touch.getLocationIn(*islands_);
  const QZFairyIslandEntranceItem* touched = nullptr;
  // There is no early exit, so where boxes overlap the later island in the list wins.
  for (const auto& item : items_)
    if (item->getBuildItem()->getBoundingBox().contains(place)) touched = item;
  if (!touched) return;
  auto* window = QZFairyIslandInfoLayer::create(touched->getInfo());
  if (!window) return showTip("仙岛信息获取失败！");
  window->setWndDelegate(this);
  getStage()->showAlert(window);
}

/// Updates the islands when a window has closed: the player may have given up an island.
void QZSnatchWorldLayer::onComponentTouchedByTag(Layer*, int) {
  updatePlaces();
  getStage()->setEnable(true);
}

// --- Flying to other islands

void QZSnatchWorldLayer::startPlayingMapChangeEffect() {
  // Both flags must be cleared first, or the results of an earlier flight would let this one land
  // at once.
  isFarEnough_ = isAnswered_ = false;
  const Size view = getView().getViewSize();
  // Centres the map within a second, while the islands are still leaving.
  getView().scrollTo({(view.width - getView().getContentSize().width) / 2, getView().getContentOffset().y}, 1);
  system_->runAction(act::scaleTo(kLeaves, .5f)->ease(ease::sineIn()));
  const Point away = wayOut(planet_->getBoundingBox().size.width, view.width, .75f);
  islands_->runAction(act::sequence({act::together({act::moveTo(kLeaves, away)->ease(ease::sineIn()),
                                                    act::scaleTo(kLeaves, kSmall)->ease(ease::sineIn())}),
                                     act::hide()}));
  setPeriod(kFlightPeriod, kLeaves);
  // The flight lasts at least 3 seconds, one more than the departure, so the islands are hidden
  // before arrive replaces them.
  runAction(act::sequence({act::wait(kFlight), act::call({this, &QZSnatchWorldLayer::farEnough})}));
}

void QZSnatchWorldLayer::farEnough() {
  isFarEnough_ = true;
  // Whichever condition is met last triggers the landing: an answer after 1 second waits until 3,
  // and one after 5 seconds lands immediately.
  if (isAnswered_) arrive();
}

void QZSnatchWorldLayer::endPlayingMapChangeEffect(Callback<> arrived) {
  // Stored before the check below, as arrive may call it right away.
  arrived_ = std::move(arrived);
  isAnswered_ = true;
  if (isFarEnough_) arrive();
}

void QZSnatchWorldLayer::arrive() {
  // The exchange happens while the layer is still hidden.
  updatePlaces();
  system_->runAction(act::scaleTo(kLeaves, 1)->ease(ease::sineOut()));
  // The minus sign puts the new islands on the opposite side. With a planet 200 wide and a view of
  // 480, the old ones left over 150 units and the new ones come from 120.
  islands_->setPosition(-wayOut(planet_->getBoundingBox().size.width, getView().getViewSize().width, .6f));
  islands_->runAction(act::sequence({act::show(), act::together({act::moveTo(kLeaves, {0, 0})->ease(ease::sineOut()),
                                                                 act::scaleTo(kLeaves, 1)->ease(ease::sineOut())})}));
  setPeriod(kUsualPeriod, kLeaves);
  // Called as the landing begins, so the islands are still moving for another 2 seconds.
  arrived_();
}
