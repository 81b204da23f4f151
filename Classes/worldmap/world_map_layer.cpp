/*
 * Shows a map of the world that can be scrolled, with places to tap, and leads from there to
 * windows, levels and other maps. init builds the scroll view first, because alignment, ways and
 * places need `view_` and `container_`. This layer and the scroll view both receive the touches:
 * the view moves the map, and the layer reacts to taps. A tapped place opens a window through the
 * stage, and onComponentTouchedByTag later enters a level or gives the controls back. The state of
 * places is read from levels() and applied by updatePlaces on entering.
 */
#include "Classes/worldmap/world_map_layer.h"

#include <algorithm>

#include "Classes/account/player.h"
#include "Classes/app/global_manager.h"
#include "Classes/data/data_manager.h"
#include "Classes/data/levels/level_data.h"
#include "Classes/features/islands/snatch_war_manager.h"
#include "Classes/heroes/hero.h"
#include "Classes/levels/level_manager.h"
#include "Classes/levels/level_obj.h"
#include "Classes/levels/time_limits.h"
#include "Classes/ui/layout/ask.h"
#include "Classes/ui/layout/layout.h"
#include "Classes/worldmap/level_entrance.h"
#include "Classes/worldmap/main_level_alert.h"
#include "engine/controls/control.h"
#include "engine/figures/tile_map.h"
#include "engine/motion/actions.h"

using namespace ui;

namespace {

constexpr int kTouchPriority = Control::kTouchPriority + 1;  // buttons are asked first
constexpr int kLastAlwaysColored = 100009;                   // places up to this id are never shown grey

const QZLevelData* recordOf(int id) { return gameData().getData<QZLevelData>(id); }

// Pictures get their anchor in the lower left corner, so that mapPosition means that corner.
Node* createMap(const std::string& file) {
  if (file.find(".tmx") != file.npos) return TileMap::create(file);
  Node* map = picture(file);
  map->setAnchorPoint({0, 0});
  return map;
}

}  // namespace

// An alignment of 0 means that of the description, and lets the map move on to the player's next
// place. With another value the map stays where the caller wants it.
bool QZWorldMapLayer::init(const QZWorldMapDesc_* desc, int alignment, WorldMapStage* stage) {
  if (!desc) return false;
  desc_ = desc;
  stage_ = stage;
  addMap();
  alignTo(alignment ? alignment : desc->alignment);
  addWays();
  addPlaces();
  if (!alignment) showNextPlace();
  setTouchPriority(kTouchPriority);
  setSwallowsTouches(false);
  setTouchEnabled(true);
  return true;
}

// --- Map

void QZWorldMapLayer::addMap() {
  container_ = Node::create();
  Node* map = createMap(desc_->mapFile);
  Size size = desc_->containerSize;
  if (map) {
    map->setPosition(desc_->mapPosition);
    // Lies below the edges at -1 and the places, which are added later.
    container_->addChild(map, -2);
    if (size == Size{}) size = map->getContentSize();
  }
  container_->setContentSize(size);
  // A view of 760 on a map of 608 gives 1.25. On narrower views the scale stays 1 and the map is
  // scrolled sideways.
  const float scale = std::max(1.f, getContentSize().width / size.width);  // some phones are wider than the map
  container_->setScale(scale);
  // A node's content size doesn't include its own scale. This outer node has the scaled size, from
  // which the scroll view gets the right limits.
  Node* scrolled = Node::create();
  scrolled->setContentSize(size * scale);
  scrolled->addChild(container_);
  view_ = QZScrollView::create(getContentSize(), scrolled);
  view_->setTouchPriority(kTouchPriority);
  view_->setSwallowsTouches(false);
  addChild(view_, 0);
}

void QZWorldMapLayer::alignTo(int alignment) {
  const Size view = view_->getViewSize(), map = view_->getContentSize();
  // With a view of 480 and a map of 608, room.x is -128: the offset is 0 for the left side, -64
  // for the centre and -128 for the right. Vertically, 0 shows the bottom.
  const Point room{view.width - map.width, view.height - map.height};
  // The low four bits hold the horizontal value and the next four the vertical one: MAP_RIGHT |
  // MAP_BOTTOM is 0x22, which gives 2 and 0x20.
  const int side = alignment & 0xf, height = alignment & 0xf0;
  view_->setContentOffset({side == MAP_RIGHT    ? room.x
                           : side == MAP_CENTRE ? room.x / 2
                                                : 0,
                           height == MAP_TOP      ? room.y
                           : height == MAP_MIDDLE ? room.y / 2
                                                  : 0});
}

void QZWorldMapLayer::addWays() {
  constexpr int kEdgeTag = 9999;
  const struct {
    QZScrollView::BOUNCEABLE_DIRECTION side;
    const QZWorldMapDesc_::Way* way;
    const char* edge;
    Point textOffset, edgePlace, edgeAnchor;
  } ends[] = {{QZScrollView::BOUNCEABLE_DIRECTION_TOP,
               desc_->pullDown,
               desc_->topEdge,
               {0, 20},
               {0, container_->getContentSize().height - 1},
               {0, 0}},
              {QZScrollView::BOUNCEABLE_DIRECTION_BOTTOM, desc_->pullUp, desc_->bottomEdge, {0, -20}, {0, 1}, {0, 1}}};
  int sides = 0;
  for (const auto& end : ends) {
    // An end without a way gets neither texts nor an edge.
    if (!end.way) continue;
    sides |= end.side;
    view_->enablePullDown(end.side, end.way->pulledText, end.way->releaseText, end.textOffset);
    view_->setPullDownTipStyle(end.side, kBlack, 14, true, kWhite);
    if (!*end.edge) continue;
    Node* edge = picture(end.edge);
    edge->setAnchorPoint(end.edgeAnchor);
    // The edge overlaps the map by one unit, so that no gap shows between them.
    edge->setPosition(end.edgePlace);
    container_->addChild(edge, -1, kEdgeTag);
  }
  view_->setPullDownDelegate(this);
  // The texts stay hidden until the first touch; touchBegan shows them.
  view_->setPullDownTipsVisible(false);
  if (sides == 0) view_->disablePullDown();
}

void QZWorldMapLayer::viewPulledDown(QZScrollView* view, int direction) {
  const auto* way = direction == QZScrollView::BOUNCEABLE_DIRECTION_TOP ? desc_->pullDown : desc_->pullUp;
  if (!way) return;
  // The level required is that of the destination. The main map requires 0, so the way back isn't
  // barred.
  const int required = qzGetWorldMapDesc(way->destination)->requiredLevel;
  if (player().getHero()->getLevel() < required) {
    game().showGameTip(LevelProgress::tooYoung(required));
    return view->relocateContainer(true);
  }
  // Stops further pulls and taps while the scene changes or the request is under way.
  setEnabled(false);
  way->destination == WORLD_MAP_STARS ? searchStars(*way) : game().setState(way->state);
}

/// Requests the islands, which only the server knows, and opens the map of the stars. Without a reply the player stays
/// here.
void QZWorldMapLayer::searchStars(const QZWorldMapDesc_::Way& way) {
  ui::ask(
      *this, [] { return snatchWars().requestFairyIslandList(false); },
      [this, state = way.state](const QZError* error) {
        if (!error) return game().setState(state);
        // Undoes what the pull left behind: input is off, and the map is still beyond its end.
        setEnabled(true);
        view_->relocateContainer(true);
      });
}

// --- Places

void QZWorldMapLayer::addPlaces() {
  // `places_` must follow the order of the description's levels, since getSuperLevelObjById uses
  // the index of one for the other.
  for (const int id : desc_->levels) {
    places_.emplace_back(QZLevelObj::create(id));
    places_.back()->addToMap(*container_);
  }
}

QZLevelObj* QZWorldMapLayer::getSuperLevelObjById(int id) const {
  const int index = qzGetIndexOfLevelInMapDesc(*desc_, id);
  return index < 0 ? nullptr : places_[static_cast<size_t>(index)].get();
}

Rect QZWorldMapLayer::getLevelBoxInWorld(int id) const {
  const QZLevelObj* place = getSuperLevelObjById(id);
  // The box is relative to `container_`, whose transform includes scrolling and scale. An id from
  // another map gives an empty rectangle.
  return place ? container_->getWorldTransform()(place->getBuildItem()->getBoundingBox()) : Rect{};
}

/// The list of highlighted places contains those of all maps, since it is only updated after another victory.
void QZWorldMapLayer::updatePlaces() {
  if (levels().getMarkFlickerLevelDirty())
    for (const auto map : {WORLD_MAP_MAIN, WORLD_MAP_PURGATORY})
      for (const int id : qzGetWorldMapDesc(map)->levels)
        if (!levels().isSuperLevelClosed(id) && levels().isSuperLevelFilckering(id)) levels().addFlickeringLevel(id);
  for (const int id : levels().getFilckeringLevels())
    if (QZLevelObj* place = getSuperLevelObjById(id)) place->setFlicker();
  for (const auto& place : places_) {
    const int id = place->getLevelData().id;
    // A closed place such as 100010 turns grey, while 100005 keeps its colours even if closed.
    // Neither of them floats.
    const bool closed = levels().isSuperLevelClosed(id), grey = closed && id > kLastAlwaysColored;
    place->setFloat(!closed && !levels().isSuperLevelLocked(id), grey);
    if (grey) place->setLevelGray();
  }
}

void QZWorldMapLayer::refreshTimeLimitOpenLevelIsland(bool animate) {
  for (const auto& place : places_) {
    const int id = place->getLevelData().id;
    const QZLevelData* record = recordOf(id);
    if (!record || !record->is_time_limit_open) continue;
    const bool isOpen = !levels().isSuperLevelLocked(id) && !timeLimits().isTimeLimitSuperLevelLocked(id);
    // tryToShowDistinctIslandAni comes last, so it is tried only for an open place with news. If
    // it returns false, the place takes the plain way below.
    if (animate && isOpen && timeLimits().isNews(id) && place->tryToShowDistinctIslandAni()) {
      // One animation per call is enough, as the map can centre on one place at a time. The
      // remaining places get their state at once.
      animate = false;
      centreOn(*place, 1);
    } else {
      place->handleDistinctIslandNode(isOpen);
    }
  }
}

/// Centres the place, within the limits of the map.
void QZWorldMapLayer::centreOn(const QZLevelObj& place, float seconds) {
  const Size view = view_->getViewSize();
  // With a view of 480, a map of 608 and a place at 500, the wanted offset is 240 - 500 = -260.
  // The lowest is -128, so the map stops at its right end.
  const Point wanted = Point{view.width / 2, view.height / 2} - place.getLevelData().building * container_->getScaleX(),
              low = view_->getMinOffset(), high = view_->getMaxOffset();
  const Point offset{std::clamp(wanted.x, low.x, high.x), std::clamp(wanted.y, low.y, high.y)};
  seconds > 0 ? view_->scrollTo(offset, seconds) : view_->setContentOffset(offset);
}

/// Scrolls to the last highlighted place of the main story, where the player continues. It may be far from the start of
/// the map.
void QZWorldMapLayer::showNextPlace() {
  // The loop runs to the end on purpose, as a later match replaces an earlier one. Entrances and
  // places with time limits don't count as story.
  const QZLevelObj* next = nullptr;
  for (const auto& place : places_)
    if (const int id = place->getLevelData().id; !levels().isSuperLevelClosed(id) &&
                                                 levels().isSuperLevelFilckering(id) && !recordOf(id)->is_entrance &&
                                                 !recordOf(id)->is_time_limit_open)
      next = place.get();
  if (next) showPlace(next->getLevelData().id);
}

void QZWorldMapLayer::showPlace(int id) {
  const QZLevelObj* place = getSuperLevelObjById(id);
  if (!place) return;
  const Point at = place->getLevelData().building * container_->getScaleX() + view_->getContentOffset();
  // Moves the map only if the place is out of view; otherwise the alignment stays. With a view of
  // 480 and an offset of -128, a place at 500 appears at 372 and nothing moves.
  if (!Rect({}, view_->getViewSize()).contains(at)) centreOn(*place, 0);
}

// --- Entering

void QZWorldMapLayer::onEnter() {
  Layer::onEnter();
  updatePlaces();
}

void QZWorldMapLayer::onEnterTransitionFinished() {
  Layer::onEnterTransitionFinished();
  if (!levels().isAnySuperLevelRequierUnlocking()) return;
  // Input stays off during the whole series; unlockNextPlace turns it on again when no place is
  // left.
  stage_->setEnable(false);
  unlockNextPlace();
}

/// Shows opened places one after the other.
void QZWorldMapLayer::unlockNextPlace() {
  // Takes one id per call, and 0 means that none is left. The call at the end repeats this until
  // then.
  const int id = levels().popIDOfAnySuperLevelRequireUnlocking();
  if (id == 0) {
    stage_->setEnable(true);
    return post(QZ_EVENT_UNLOCKING_ANI_END);
  }
  constexpr float kLook = 1.5f;
  if (const QZLevelObj* place = getSuperLevelObjById(id)) {
    // The name grows and settles in .9 seconds, which is less than the wait below, so it is
    // finished before the next place is shown.
    place->getLevelText()->runAction(
        act::sequence({act::scaleTo(.3f, 3), act::scaleTo(.2f, .9f), act::scaleTo(.2f, 1.1f), act::scaleTo(.2f, 1)}));
    centreOn(*place, 0);
  }
  // The wait also runs for a place that isn't on this map, which just shows nothing.
  runAction(act::sequence({act::wait(kLook), act::call({this, &QZWorldMapLayer::unlockNextPlace})}));
}

void QZWorldMapLayer::setEnabled(bool enabled) {
  enabled_ = enabled;
  setTouchEnabled(enabled);
  // The view moves only if both flags are set. Enabling the layer after a window therefore doesn't
  // release a map that setMapMovingEnabled holds still, though taps work again.
  view_->setTouchEnabled(enabled && movable_);
}

void QZWorldMapLayer::setMapMovingEnabled(bool enabled) {
  movable_ = enabled;
  view_->setTouchEnabled(enabled_ && movable_);
}

// --- Touches. The scroll view below gets them as well, and moves the map.

bool QZWorldMapLayer::touchBegan(Touch*) {
  moved_ = false;
  view_->setPullDownTipsVisible(true);
  return true;
}

void QZWorldMapLayer::touchMoved(Touch* touch) {
  // Once set, `moved_` stays until the next touch, so a drag that returns to its start doesn't
  // count as a tap.
  if (touch->getLocation().distance(touch->getStartLocation()) >= Touch::kTapSlack) moved_ = true;
}

void QZWorldMapLayer::touchEnded(Touch* touch) {
  if (!moved_) tapped(*touch);
}

void QZWorldMapLayer::tapped(const Touch& touch) {
  // Taken relative to `container_`, which accounts for scrolling and scale, so it can be compared
  // with the boxes of the places.
  const Point place = touch.getLocationIn(*container_);
  const QZLevelObj* touched = nullptr;
  // Where boxes overlap, the greatest zOrder wins; with equal values the earlier place in the list
  // stays.
  for (const auto& one : places_)
    if (one->getBuildItem()->getBoundingBox().contains(place) &&
        (!touched || touched->getLevelData().zOrder < one->getLevelData().zOrder))
      touched = one;
  if (touched) showSuperLevelBoardLayer(touched->getLevelData().id);
}

// --- Windows

/// Creates the window of a place: its own, or the list of its levels. A locked place usually has the list, which shows
/// how to unlock it.
Node* QZWorldMapLayer::createEntrance(int id) {
  using Entrance = Creator<LevelEntrance>;
  const bool locked = levels().isSuperLevelLocked(id);
  // The list of levels is used if the place is no entrance, if no window is registered for it, or
  // if it is locked and nothing is registered under whileLocked(id).
  if (!recordOf(id)->is_entrance || !Entrance::isKnown(id) ||
      (locked && !Entrance::isKnown(LevelEntrance::whileLocked(id)))) {
    auto* list = QZMainLevelAlertLayer::create(id, locked);
    list->setDelegate(this);
    return list;
  }
  LevelEntrance* entrance = Entrance::create(id);
  entrance->setEntranceDelegate(this);
  // LevelEntrance needn't be a node itself, so the cast goes across to the node part of the same
  // object.
  return dynamic_cast<Node*>(entrance);
}

void QZWorldMapLayer::showSuperLevelBoardLayer(int id) {
  // The refusals come before a window exists, so the stage stays enabled and no active place is
  // set.
  if (levels().isSuperLevelClosed(id)) return void(game().showGameTip("此地尚未开放"));
  const QZLevelData& record = *recordOf(id);
  if (record.is_time_limit_open && timeLimits().isTimeLimitSuperLevelEmpty(id))
    return void(game().showGameTip("暂无活动"));
  Node* window = createEntrance(id);
  // Remains set while the window is open; onComponentTouchedByTag sets it back to 0 on closing.
  levels().setCurrentActiveSuperLevelID(id);
  stage_->showAlert(window);
}

/// Handles a tap in a place's window. `tag` is a level id, or a small number if the window has closed.
void QZWorldMapLayer::onComponentTouchedByTag(Layer*, int tag) {
  constexpr int kFirstLevel = 700000;
  // Returns without enabling the stage, so the map can't be tapped while the level is being
  // entered.
  if (tag >= kFirstLevel) return levels().enterLevel(tag, 1, levels().getPreferredLevelEnterMode(tag));
  stage_->setEnable(true);
  levels().setCurrentActiveSuperLevelID(0);
}
