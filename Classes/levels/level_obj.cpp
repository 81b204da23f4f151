/*
 * Builds a place of the world map from a layout table and animates its pictures. `init` looks up
 * the layout and creates only the sprites that it asks for, so a missing piece is null and has to
 * be checked. `addToMap` then hands the sprites to the map, each at the place's z-order plus its
 * own offset. Afterwards `setFloat` chooses what is visible and starts the swaying, `setFlicker`
 * adds the pulsing highlight, and places with a distinct island have two groups of clouds that can
 * drift apart.
 */
#include "Classes/levels/level_obj.h"

#include <algorithm>

#include "Classes/lib/random.h"
#include "Classes/pictures/custom_shaders.h"
#include "Classes/pictures/sprite.h"
#include "engine/motion/actions.h"

namespace {

/// Places that are lower on the map are usually drawn in front.
constexpr LvData kPlaces[] = {
    // The main map
    {.id = 100001, .building = {371, 46}, .zOrder = 120},
    {.id = 100002, .building = {480, 84}, .zOrder = 108, .hasRoad = true, .island = {426, 62}},
    {.id = 100003, .building = {321, 162}, .text = {323, 167}, .zOrder = 80, .hasIsland = true, .island = {321, 136}},
    {.id = 100004, .building = {214, 92}, .zOrder = 105},
    {.id = 100005, .building = {112, 66}, .zOrder = 114, .hasAppend = true, .island = {156, 60}},
    {.id = 100006, .building = {62, 160}, .zOrder = 81},
    {.id = 100007, .building = {178, 196}, .zOrder = 70, .hasIsland = true, .island = {178, 170}},
    {.id = 100008, .building = {426, 190}, .zOrder = 72},
    {.id = 100009, .building = {544, 168}, .zOrder = 78},
    {.id = 100010, .building = {524, 276}, .zOrder = 58},
    {.id = 100011, .building = {404, 292}, .zOrder = 54, .hasIsland = true, .island = {404, 266}},
    {.id = 100012, .building = {286, 268}, .zOrder = 60},
    {.id = 100032, .building = {150, 300}, .zOrder = 52, .hasIsland = true, .island = {150, 274}},
    {.id = 100025, .building = {250, 372}, .zOrder = 40, .hasIsland = true, .island = {250, 346}},
    {.id = 100026, .building = {364, 392}, .zOrder = 36},
    {.id = 100027, .building = {140, 404}, .zOrder = 34},
    {.id = 100028, .building = {54, 258}, .zOrder = 62},
    {.id = 100033, .building = {446, 374}, .zOrder = 39},
    {.id = 100038, .building = {240, 450}, .zOrder = 30},
    {.id = 100045, .building = {532, 392}, .zOrder = 152, .hasDistinctIsland = true},
    {.id = 100046, .building = {44, 341}, .zOrder = 152, .hasLockedImage = true},
    // Purgatory
    {.id = 100041, .building = {160, 292}, .zOrder = 100},
    {.id = 100044, .building = {356, 356}, .zOrder = 90},
};

/// The pictures of a place, in the order of `Piece`.
constexpr struct {
  // The file name is `before`, the id of the place, then `after`.
  const char *before, *after;
  // Added to the place's `zOrder`.
  int z;
  // The flag in the layout that asks for this picture; null: created for every place.
  bool LvData::*wanted = nullptr;
} kPictures[QZLevelObj::PIECES] = {
    {"item_lv_", "_island.png", -3, &LvData::hasIsland},
    {"item_lv_", "_island.png", -1, &LvData::hasIsland},  // shown alternately with the dark island
    {"item_lv_", "_island.png", -2, &LvData::hasIsland},
    {"item_lv_", "_locked.png", 0, &LvData::hasLockedImage},
    {"item_lv_", ".png", 1},
    {"item_lv_", ".png", 3},
    {"item_lv_", ".png", 2},
    {"item_road_", ".png", 4, &LvData::hasRoad},
    {"item_lv_", "_addend.png", 5, &LvData::hasAppend},
    {"text_lv_", ".png", 6},
};
// Above all pieces of the same place, whose highest offset is 6.
constexpr int kCloudsZ = 7;

// The pieces that sway with the island. The road isn't among them and stays still.
constexpr QZLevelObj::Piece kStandOnIsland[] = {QZLevelObj::ISLAND, QZLevelObj::LIGHT_ISLAND, QZLevelObj::DARK_ISLAND,
                                                QZLevelObj::LOCKED, QZLevelObj::BUILDING,     QZLevelObj::LIGHT,
                                                QZLevelObj::DARK,   QZLevelObj::APPEND,       QZLevelObj::TEXT};
constexpr Color kDark{188, 188, 188};
constexpr Point kAbove{0, 38};

// A text point of {0, 0} counts as not set. Place 100003 has {323, 167}, so its name is at {323,
// 205}; place 100001 has none, so its building at {371, 46} puts the name at {371, 84}.
Point textPlace(const LvData& data) { return (data.text == Point{} ? data.building : data.text) + kAbove; }

}  // namespace

// An id that isn't in the table gives the default layout, with the id -1.
LvData QZLevelObj::generateLevelData(int id) const {
  const auto* place = std::find_if(std::begin(kPlaces), std::end(kPlaces), [&](auto& one) { return one.id == id; });
  return place == std::end(kPlaces) ? LvData() : *place;
}

bool QZLevelObj::init(int id) {
  if (!Node::init()) return false;
  // The layout must be known before the pictures are created, since it decides which ones exist
  // and where. Both steps are virtual, so a derived class can replace either.
  data_ = generateLevelData(id);
  initLevelItem();
  return true;
}

std::string QZLevelObj::getPath() const { return "item_lv_" + std::to_string(data_.id) + ".png"; }

void QZLevelObj::setPiece(Piece piece, QZSprite* sprite, Point place) {
  sprite->setPosition(place);
  // The other pieces stay hidden until `setFloat` or `setFlicker` shows them.
  sprite->setVisible(piece == BUILDING || piece == ISLAND);
  pieces_[piece] = sprite;
}

void QZLevelObj::initLevelItem() {
  for (int i = 0; i < PIECES; ++i) {
    const auto& picture = kPictures[i];
    // Place 100004 has no flags, so it gets only the building, its light and dark forms, and the
    // name.
    if (picture.wanted && !(data_.*picture.wanted)) continue;
    // Relies on the order of `Piece`: the three islands come first, up to `DARK_ISLAND`.
    const bool besideIt = i <= DARK_ISLAND || i == ROAD || i == APPEND;
    setPiece(static_cast<Piece>(i),
             QZSprite::createWithSpriteFrameName(picture.before + std::to_string(data_.id) + picture.after),
             i == TEXT  ? textPlace(data_)
             : besideIt ? data_.island
                        : data_.building);
  }
  // The light and dark forms use the same image file as the normal one. Only this tint makes them
  // differ.
  for (const Piece dark : {DARK, DARK_ISLAND})
    if (QZSprite* sprite = getPiece(dark)) sprite->setColor(kDark);
  if (data_.hasDistinctIsland) gatherClouds();
}

void QZLevelObj::addToMap(Node& map) {
  // Offsets let the pieces of neighbours interleave. The name of place 100003 gets 80 + 6 = 86, so
  // it is drawn over the building of place 100006 at 81 + 1 = 82, although that place has the
  // higher `zOrder`.
  for (int i = 0; i < PIECES; ++i)
    if (pieces_[i]) map.addChild(pieces_[i], data_.zOrder + kPictures[i].z);
  for (const auto& clouds : clouds_)
    if (clouds) map.addChild(clouds, data_.zOrder + kCloudsZ);
}

// --- Appearance

void QZLevelObj::setFloat(bool showText, bool locked) {
  // The normal building is hidden only if there is a locked picture to take its place. Otherwise a
  // locked place looks like an open one here.
  const bool lockedImage = locked && getPiece(LOCKED);
  const auto show = [this](Piece piece, bool shown) {
    if (QZSprite* sprite = getPiece(piece)) sprite->setVisible(shown);
  };
  show(LOCKED, lockedImage);
  show(BUILDING, !lockedImage);
  show(TEXT, showText);
  show(ROAD, true);
  show(APPEND, true);
  for (const auto& clouds : clouds_)
    if (clouds) clouds->setVisible(true);
  // Places without an island don't sway.
  if (!data_.hasIsland) return;

  constexpr Point kReach{0, 3};
  const float firstWait = qzBetween(0, 1), secondWait = qzBetween(0, 1);  // equal for all pieces, which move together
  for (const Piece piece : kStandOnIsland) {
    QZSprite* sprite = getPiece(piece);
    // Hidden pieces get no motion. If the light and dark forms are to sway too, `setFlicker` has
    // to show them before this runs.
    if (!sprite || !sprite->isVisible()) continue;
    const Point place = piece == TEXT ? textPlace(data_) : piece <= DARK_ISLAND ? data_.island : data_.building;
    // The building of place 100003, at height 162, moves between 159 and 165.
    runFloatAction(sprite, place - kReach, place + kReach, firstWait, secondWait);
  }
}

// Runs two actions side by side: the first rise to `to`, and an endless swing that begins when the
// rise is over. The wait of 0.8 s must equal the duration of the rise, or both would move the node
// at once. A full swing takes 5.1 s plus both waits. The targets are absolute positions, so the
// node doesn't drift.
void QZLevelObj::runFloatAction(Node* node, Point from, Point to, float firstWait, float secondWait) {
  const auto swing = [](Point place) { return act::moveTo(2.5f, place)->ease(ease::sineInOut()); };
  node->runAction(act::sequence({act::show(), act::moveTo(.8f, to)->ease(ease::sineIn())}));
  node->runAction(
      act::sequence({act::wait(.8f), act::forever(act::sequence({act::wait(firstWait), swing(from), act::wait(.1f),
                                                                 act::wait(secondWait), swing(to)}))}));
}

void QZLevelObj::setFlicker() {
  for (const auto& [light, dark] : {std::pair(LIGHT, DARK), std::pair(LIGHT_ISLAND, DARK_ISLAND)}) {
    // Both forms of a pair depend on the same flag in `kPictures`, so the dark one exists whenever
    // the light one does.
    if (!getPiece(light)) continue;
    getPiece(dark)->setVisible(true);
    getPiece(light)->setVisible(true);
    // The light form lies one step above the dark one, which stays visible. Fading it out and in
    // makes the place pulse, once in 1.2 s.
    getPiece(light)->runAction(act::forever(act::sequence({act::fadeOut(.6f), act::fadeIn(.6f)})));
  }
}

void QZLevelObj::setLevelGray() {
  for (const auto& piece : pieces_)
    if (piece) piece->setShaderProgram(Shader::find(QZShaderDesaturation));
}

// --- Clouds

void QZLevelObj::gatherClouds() {
  constexpr int kClouds = 4;
  for (auto& side : clouds_) {
    side = Node::create();
    for (int i = 0; i < kClouds; ++i) {
      QZSprite* cloud = QZSprite::create("interface/scenes/scene_world_map/world_map_common/world_map_cloud.png");
      cloud->setScale(qzBetween(.6f, 1));
      // Stacks the clouds at heights -20, -6, 8 and 22, with a random shift to the side.
      cloud->setPosition(qzBetween(-20, 20), static_cast<float>(i) * 14 - 20);
      side->addChild(cloud);
    }
  }
  // They start hidden. `setFloat` shows them.
  handleDistinctIslandNode(true);
}

bool QZLevelObj::tryToShowDistinctIslandAni() {
  // Both sides are created together, so checking one is enough.
  if (!clouds_[0]) return false;
  constexpr Point kWay{60, 0};
  // Puts the clouds back, visible and opaque, so that a repeated call starts from the closed
  // state.
  handleDistinctIslandNode(false);
  for (const int side : {0, 1}) {
    // After a second, each side moves from 28 to 88 points away from the building while its clouds
    // fade, and is then hidden.
    clouds_[side]->runAction(act::sequence({act::wait(1), act::moveBy(1, side ? kWay : -kWay), act::hide()}));
    for (const auto& cloud : clouds_[side]->getChildren())
      cloud->runAction(act::sequence({act::wait(1), act::fadeOut(1)}));
  }
  return true;
}

void QZLevelObj::handleDistinctIslandNode(bool isOpen) {
  constexpr float kApart = 28;
  for (const int side : {0, 1}) {
    if (!clouds_[side]) continue;
    clouds_[side]->stopAllActions();
    clouds_[side]->setPosition(data_.building + Point{side ? kApart : -kApart, 0});
    // Open means that the clouds are gone.
    clouds_[side]->setVisible(!isOpen);
    // Also undoes a fade that was stopped halfway.
    for (const auto& cloud : clouds_[side]->getChildren()) cloud->stopAllActions(), cloud->setOpacity(255);
  }
}
