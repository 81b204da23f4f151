#pragma once
#include <vector>

#include "Classes/lib/event.h"
#include "Classes/ui/lists/scroll_view.h"
#include "Classes/ui/windows/wnd_layer_delegate.h"
#include "Classes/worldmap/world_map_desc.h"

class QZLevelObj;

inline constexpr Event<> QZ_EVENT_UNLOCKING_ANI_END{"UNLOCKING_ANI_END"};

/// Shows the windows that the map opens.
class WorldMapStage : public virtual Watchable {
 public:
  virtual void showAlert(Node* window) = 0;
  virtual void setEnable(bool enabled) = 0;
};

/// A map of the world that can be scrolled. A tap on a place opens its levels; pulling the map beyond its end leads to
/// the next one.
class QZWorldMapLayer : public Layer, public QZWndLayerDelegate, public QZPullDownDelegate {
 public:
  /// `alignment`: the part to show first; 0: the map's default, or the place where the player continues.
  static QZWorldMapLayer* createWithDesc(const QZWorldMapDesc_* desc, int alignment, WorldMapStage* stage) {
    return make<QZWorldMapLayer>(desc, alignment, stage);
  }
  using Layer::init;
  bool init(const QZWorldMapDesc_* desc, int alignment, WorldMapStage* stage);

  QZLevelObj* getSuperLevelObjById(int id) const;  ///< null if it isn't on this map
  Rect getLevelBoxInWorld(int id) const;           ///< the building of a place
  void showPlace(int id);                          ///< scrolls the map if necessary
  virtual void showSuperLevelBoardLayer(int id);
  /// If false, neither the map nor its places react.
  void setEnabled(bool enabled);
  /// Allows or forbids scrolling. Tutorials need their target to stay in place.
  void setMapMovingEnabled(bool enabled);
  /// Updates the clouds of places with time limits. At most one place opens with an animation.
  void refreshTimeLimitOpenLevelIsland(bool animate);

  void onEnter() override;
  void onEnterTransitionFinished() override;
  bool touchBegan(Touch* touch) override;
  void touchMoved(Touch* touch) override;
  void touchEnded(Touch* touch) override;

  using QZWndLayerDelegate::onComponentTouchedByTag;
  void onComponentTouchedByTag(Layer* window, int tag) override;
  void viewPulledDown(QZScrollView* view, int direction) override;

 protected:
  virtual void addPlaces();     ///< adds everything that can be tapped
  virtual void updatePlaces();  ///< updates the state of all places whenever the map is shown
  virtual void tapped(const Touch& touch);
  Node& getMap() const { return *container_; }
  QZScrollView& getView() const { return *view_; }
  WorldMapStage* getStage() const { return stage_; }

 private:
  void addMap();
  void searchStars(const QZWorldMapDesc_::Way& way);
  void alignTo(int alignment);
  void addWays();
  void showNextPlace();
  void centreOn(const QZLevelObj& place, float seconds);
  Node* createEntrance(int id);
  void unlockNextPlace();

  const QZWorldMapDesc_* desc_ = nullptr;
  Weak<WorldMapStage> stage_;
  Ref<QZScrollView> view_;
  Ref<Node> container_;
  std::vector<Ref<QZLevelObj>> places_;
  bool enabled_ = true, movable_ = true, moved_ = false;
};
