#pragma once
#include <vector>

#include "Classes/lib/event.h"
#include "Classes/ui/lists/scroll_view.h"
#include "Classes/ui/windows/wnd_layer_delegate.h"
#include "Classes/worldmap/world_map_desc.h"

class QZLevelObj;

inline constexpr Event<> QZ_EVENT_UNLOCKING_ANI_END{"UNLOCKING_ANI_END"};

/// Shows the windows that the map wants to open.
class WorldMapStage : public virtual Watchable {
 public:
  virtual void showAlert(Node* window) = 0;
  virtual void setEnable(bool enabled) = 0;
};

/// A map of the world under the player's finger, with its places. A tap on one opens its levels; pulled past its end,
/// the map leads to the next one.
class QZWorldMapLayer : public Layer, public QZWndLayerDelegate, public QZPullDownDelegate {
 public:
  /// Where to begin: 0 = as the map says.
  static QZWorldMapLayer* createWithDesc(const QZWorldMapDesc_* desc, int alignment, WorldMapStage* stage) {
    return make<QZWorldMapLayer>(desc, alignment, stage);
  }
  using Layer::init;
  bool init(const QZWorldMapDesc_* desc, int alignment, WorldMapStage* stage);

  QZLevelObj* getSuperLevelObjById(int id) const;  ///< null when it isn't on this map
  Rect getLevelBoxInWorld(int id) const;           ///< of its building
  void showPlace(int id);                          ///< moves the map, if it has to
  virtual void showSuperLevelBoardLayer(int id);
  /// Off, neither the map nor its places react.
  void setEnabled(bool enabled);
  /// For lessons: what is shown must stay where it is.
  void setMapMovingEnabled(bool enabled);
  /// Places that are open only at times: at most one may part its clouds.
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
  virtual void addPlaces();     ///< what one can tap, into the map
  virtual void updatePlaces();  ///< what of it is open, each time the map shows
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
  Node* createEntrance(int id) const;
  void unlockNextPlace();

  const QZWorldMapDesc_* desc_ = nullptr;
  Weak<WorldMapStage> stage_;
  Ref<QZScrollView> view_;
  Ref<Node> container_;
  std::vector<Ref<QZLevelObj>> places_;
  bool enabled_ = true, movable_ = true, moved_ = false;
};
