/*
 * Draws floating islands and puts them on the map of the stars, at one of ten fixed places chosen
 * by index. init stores the island's data before it starts the base class, because initLevelItem
 * builds the picture from it.
 */
#include "Classes/worldmap/stars/island_item.h"

#include <algorithm>

#include "Classes/lib/random.h"
#include "Classes/ui/layout/layout.h"

using namespace ui;

static constexpr Point kPlaces[] = {{43, 103},  {51, 232}, {149, 143}, {247, 215}, {259, 72},
                                    {353, 175}, {427, 88}, {473, 204}, {568, 109}, {591, 240}};

QZSprite* createFairyIsland(const QZFairyIslandInfo& island) {
  constexpr int kGrandest = 3;
  // Keeps the file name within the levels 1 to 3: level 0 uses picture 1, and level 7 uses picture
  // 3.
  const int level = std::clamp<int>(island.getIsLandLevel(), 1, kGrandest);
  QZSprite* building =
      picture("swm_build_" + std::to_string(island.getIslandType()) + "_" + std::to_string(level) + ".png");
  Label* name = text(island.getIslandName(), {10, {255, 255, 255}});
  name->setOutline(TextOutline{{50, 50, 50}, 1});
  lay(*building, {{name, at(kBottom, 0, 8)}});
  return building;
}

bool QZFairyIslandEntranceItem::init(int index, QZFairyIslandInfo* info) {
  // Indices 0 to 9 have a place. Index 10 fails, which tells the caller that the map is full.
  if (!info || index < 0 || index >= static_cast<int>(std::size(kPlaces))) return false;
  info_ = info;
  return QZLevelObj::init(index);
}

LvData QZFairyIslandEntranceItem::generateLevelData(int index) const {
  const Point place = kPlaces[index];
  // Islands further down cover those behind them: y = 72 gives -72, which is above the -240 of y =
  // 240.
  return {.id = index, .building = place, .zOrder = static_cast<int>(-place.y)};
}

void QZFairyIslandEntranceItem::initLevelItem() {
  QZSprite* island = createFairyIsland(*info_);
  setPiece(BUILDING, island, getLevelData().building);
  mark_ = picture("swm_mark_my_island.png");
  mark_->setScale(.6f);
  mark_->setVisible(false);
  lay(*island, {{mark_, at(kTop, 0, 4)}});
}

/// Lets the island move up and down, each with its own phase.
void QZFairyIslandEntranceItem::setFloat(bool, bool) {
  // The island swings 3 units to either side of its place; neither argument matters here.
  constexpr Point kReach{0, 3};
  const Point place = getLevelData().building;
  runFloatAction(getBuildItem(), place - kReach, place + kReach, qzChance(), qzChance());
}

void QZFairyIslandEntranceItem::showOccupantMark(bool isOwn) { mark_->setVisible(isOwn); }
