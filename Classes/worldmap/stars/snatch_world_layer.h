#pragma once
#include "Classes/worldmap/stars/island_item.h"
#include "Classes/worldmap/world_map_layer.h"

class QZPlanetNode;
class StoneBelt;

/// The map of the stars: islands that float in front of a planet with a belt of stones. Near objects scroll faster.
class QZSnatchWorldLayer final : public QZWorldMapLayer {
 public:
  static QZSnatchWorldLayer* createWithDesc(const QZWorldMapDesc_* desc, WorldMapStage* stage) {
    return make<QZSnatchWorldLayer>(desc, 0, stage);
  }

  /// Shows a flight to other islands. They appear after the server's reply, but not before the flight has lasted for a
  /// while; then `arrived` is called.
  void startPlayingMapChangeEffect();
  void endPlayingMapChangeEffect(Callback<> arrived);

  void onEnter() override;
  void onEnterTransitionFinished() override { Layer::onEnterTransitionFinished(); }
  void update(float seconds) override;
  using QZWorldMapLayer::onComponentTouchedByTag;
  void onComponentTouchedByTag(Layer* window, int tag) override;

 private:
  void addPlaces() override;
  void updatePlaces() override;  ///< shows the islands of the current list
  void tapped(const Touch& touch) override;
  void setPeriod(float seconds, float within);
  void farEnough();
  void arrive();

  Ref<Node> far_, near_;        // scroll with the map at different speeds
  Ref<Node> system_, islands_;  // children of `far_` and `near_`, which the flight moves
  Ref<QZPlanetNode> planet_;
  Ref<StoneBelt> belt_;
  std::vector<Ref<QZFairyIslandEntranceItem>> items_;
  float turns_ = 0, speed_ = 0;  // rotations of the planet, and rotations per second
  bool isFarEnough_ = false, isAnswered_ = false;
  Callback<> arrived_;
};
