#pragma once
#include <array>
#include <string>

#include "Classes/lib/game.h"
#include "engine/stage/node.h"

class QZSprite;

/// The state of a place on the world map.
struct LvData {
  int id = -1;  ///< -1: it has no place there
  Point building;
  Point text;  ///< the name stands above this point; without one, above the building
  int zOrder = 0;
  bool hasIsland = false;  ///< it stands on an island, and floats with it
  bool hasLockedImage = false, hasRoad = false, hasAppend = false;
  bool hasDistinctIsland = false;  ///< behind clouds, which part when it opens
  Point island;                    ///< where the island lies, or the road and the addition
};

/// A place on the world map: a building with its name, and what belongs to it. The pictures lie in the map itself, each
/// at a height of its own, so that places may stand behind one another.
class QZLevelObj : public Node {
 public:
  /// Below the building's order, at it, or above.
  enum Piece { ISLAND, LIGHT_ISLAND, DARK_ISLAND, LOCKED, BUILDING, LIGHT, DARK, ROAD, APPEND, TEXT, PIECES };

  static QZLevelObj* create(int superLevelId) { return make<QZLevelObj>(superLevelId); }
  using Node::init;
  virtual bool init(int id);
  void addToMap(Node& map);

  const LvData& getLevelData() const { return data_; }
  std::string getPath() const;
  /// Null when this place has none.
  QZSprite* getPiece(Piece piece) const { return pieces_[piece]; }
  QZSprite* getBuildItem() const { return getPiece(BUILDING); }
  QZSprite* getLevelText() const { return getPiece(TEXT); }

  // --- Looks
  virtual void setFloat(bool showText, bool locked);
  void setFlicker();  ///< there is something to do
  void setLevelGray();

  // --- Clouds, on the left and on the right. Null where there are none.
  Node* getLeftDistinct() const { return clouds_[0]; }
  Node* getRightDistinct() const { return clouds_[1]; }
  bool tryToShowDistinctIslandAni();           ///< they part; false: there are none
  void handleDistinctIslandNode(bool isOpen);  ///< at once

  static void runFloatAction(Node* node, Point from, Point to, float firstWait, float secondWait);

 protected:
  virtual LvData generateLevelData(int id) const;
  virtual void initLevelItem();
  void setPiece(Piece piece, QZSprite* sprite, Point place);

 private:
  void gatherClouds();

  LvData data_;
  std::array<Ref<QZSprite>, PIECES> pieces_;
  std::array<Ref<Node>, 2> clouds_;  // left and right
};
