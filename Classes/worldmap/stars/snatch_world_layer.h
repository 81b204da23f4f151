#pragma once
#include "Classes/worldmap/stars/island_item.h"
#include "Classes/worldmap/world_map_layer.h"

class QZPlanetNode;
class StoneBelt;

/// The map of the stars: islands that float before a planet in its belt of stones. What is nearer passes faster.
class QZSnatchWorldLayer final : public QZWorldMapLayer {
 public:
  static QZSnatchWorldLayer* createWithDesc(const QZWorldMapDesc_* desc, WorldMapStage* stage) {
    return make<QZSnatchWorldLayer>(desc, 0, stage);
  }

  /// He flies on, to other islands. They come in once the answer is there, and the flight has lasted for a while;
  /// `arrived` hears of it.
  void startPlayingMapChangeEffect();
  void endPlayingMapChangeEffect(Callback<> arrived);

  void onEnter() override;
  void onEnterTransitionFinished() override { Layer::onEnterTransitionFinished(); }
  void update(float seconds) override;
  using QZWorldMapLayer::onComponentTouchedByTag;
  void onComponentTouchedByTag(Layer* window, int tag) override;

 private:
  void addPlaces() override;
  void updatePlaces() override;  ///< the islands of the list that he sees
  void tapped(const Touch& touch) override;
  void setPeriod(float seconds, float within);
  void farEnough();
  void arrive();

  Ref<Node> far_, near_;        // follow the map, each in its way
  Ref<Node> system_, islands_;  // in them; a flight moves these
  Ref<QZPlanetNode> planet_;
  Ref<StoneBelt> belt_;
  std::vector<Ref<QZFairyIslandEntranceItem>> items_;
  float turns_ = 0, speed_ = 0;  // of the planet; a second
  bool isFarEnough_ = false, isAnswered_ = false;
  Callback<> arrived_;
};
