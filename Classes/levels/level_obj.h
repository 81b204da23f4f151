#pragma once
#include <array>
#include <string>

#include "Classes/lib/game.h"
#include "engine/stage/node.h"

class QZSprite;

/// The layout of a place on the world map.
struct LvData {
  int id = -1;  ///< -1: not on the map
  Point building;
  Point text;  ///< the name is above this point; by default above the building
  int zOrder = 0;
  bool hasIsland = false;  ///< the place stands on a floating island
  bool hasLockedImage = false, hasRoad = false, hasAppend = false;
  bool hasDistinctIsland = false;  ///< covered by clouds, which open with the place
  Point island;                    ///< position of the island, or of the road and the additional picture
};

/// A place on the world map: a building with its name and other pictures. They are children of the map, each with its
/// own z-order, so that places can cover each other.
class QZLevelObj : public Node {
 public:
  /// The pictures of a place: its island, the building in its states, and additions.
  enum Piece { ISLAND, LIGHT_ISLAND, DARK_ISLAND, LOCKED, BUILDING, LIGHT, DARK, ROAD, APPEND, TEXT, PIECES };

  static QZLevelObj* create(int superLevelId) { return make<QZLevelObj>(superLevelId); }
  using Node::init;
  virtual bool init(int id);
  void addToMap(Node& map);

  const LvData& getLevelData() const { return data_; }
  std::string getPath() const;
  /// Returns null if this place has none.
  QZSprite* getPiece(Piece piece) const { return pieces_[piece]; }
  QZSprite* getBuildItem() const { return getPiece(BUILDING); }
  QZSprite* getLevelText() const { return getPiece(TEXT); }

  // --- Appearance
  virtual void setFloat(bool showText, bool locked);
  void setFlicker();  ///< highlights a place where the player has something to do
  void setLevelGray();

  // --- Clouds, left and right. Null if the place has none.
  Node* getLeftDistinct() const { return clouds_[0]; }
  Node* getRightDistinct() const { return clouds_[1]; }
  bool tryToShowDistinctIslandAni();           ///< opens them with an animation; returns false if there are none
  void handleDistinctIslandNode(bool isOpen);  ///< shows or hides the clouds without an animation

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
