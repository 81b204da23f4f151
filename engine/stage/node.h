#pragma once
#include <cstdint>
#include <limits>
#include <memory>
#include <vector>

#include "engine/core/color.h"
#include "engine/core/geometry.h"
#include "engine/core/make.h"
#include "engine/draw/blend.h"
#include "engine/time/scheduler.h"

namespace engine {

class Action;
class ActionManager;
class Canvas;
class Shader;
struct NodeActions;

/// A thing on the stage, placed in its parent. Parents own their children; a child only knows its
/// parent. Timers and actions of a node run while it is on stage and wait while it is not.
///
/// A node's life: init → added → onEnter → onEnterTransitionFinished → … → onExitTransitionStarted
/// → onExit → (cleanup) → gone.
class Node : public Object {
 public:
  static constexpr int kNoTag = -1;

  static Node* create() { return make<Node>(); }
  Node();
  ~Node() override;
  virtual bool init() { return true; }

  // --- Place. The anchor is the point of the content (0..1 of its size) that lies on the position.
  Point getPosition() const { return position_; }
  virtual void setPosition(Point position);
  void setPosition(float x, float y) { setPosition(Point{x, y}); }
  float getPositionX() const { return position_.x; }
  float getPositionY() const { return position_.y; }
  void setPositionX(float x) { setPosition(Point{x, position_.y}); }
  void setPositionY(float y) { setPosition(Point{position_.x, y}); }
  Point getAnchorPoint() const { return anchor_; }
  virtual void setAnchorPoint(Point anchor);
  Point getAnchorPointInPoints() const { return {anchor_.x * size_.width, anchor_.y * size_.height}; }
  virtual Size getContentSize() const { return size_; }
  virtual void setContentSize(Size size);
  float getScaleX() const { return scale_.x; }
  float getScaleY() const { return scale_.y; }
  float getScale() const { return scale_.x; }
  virtual void setScaleX(float scale);
  virtual void setScaleY(float scale);
  virtual void setScale(float scale);
  void setScale(float x, float y) { setScaleX(x), setScaleY(y); }
  float getRotation() const { return rotation_; }  ///< degrees, clockwise
  virtual void setRotation(float degrees);
  bool isVisible() const { return visible_; }
  virtual void setVisible(bool visible) { visible_ = visible; }
  /// Layers and menus hang by their lower left corner, yet turn and scale about their anchor.
  void setAnchorIgnoredForPosition(bool ignored);
  bool isAnchorIgnoredForPosition() const { return cornerPlaced_; }

  /// From this node's space to its parent's, and to the stage's.
  const Transform& getTransform() const;
  Transform getWorldTransform() const;
  Point toWorld(Point local) const { return getWorldTransform()(local); }
  Point toLocal(Point world) const { return getWorldTransform().inverse()(world); }
  /// The upright box that it takes up in its parent.
  virtual Rect getBoundingBox() const;

  // --- Family. Smaller z-orders are drawn first, negative ones behind the parent's own picture;
  // ties in order of adding.
  virtual void addChild(Node* child, int z, int tag);
  void addChild(Node* child) { addChild(child, child->z_, child->tag_); }
  void addChild(Node* child, int z) { addChild(child, z, child->tag_); }
  /// With clean-up all its timers and actions end; without, it is kept as it is for adding again.
  virtual void removeChild(Node* child, bool cleanup = true);
  void removeChildByTag(int tag, bool cleanup = true);
  virtual void removeAllChildren(bool cleanup = true);
  void removeFromParent(bool cleanup = true);
  virtual void reorderChild(Node* child, int z);
  const std::vector<Ref<Node>>& getChildren() const;
  Node* getChildByTag(int tag) const;
  /// Whether this one, with all that is in it, comes before `other` in the drawing of one stage.
  bool isDrawnUnder(const Node& other) const;
  Node* getParent() const { return parent_; }
  int getZOrder() const { return z_; }
  void setZOrder(int z);
  int getTag() const { return tag_; }
  void setTag(int tag) { tag_ = tag; }

  // --- Colour and opacity: its own, and as displayed under cascading parents.
  Color getColor() const { return color_; }
  virtual void setColor(Color color);
  uint8_t getOpacity() const { return opacity_; }
  virtual void setOpacity(uint8_t opacity);
  Color getDisplayedColor() const { return shownColor_; }
  uint8_t getDisplayedOpacity() const { return shownOpacity_; }
  virtual void updateDisplayedColor(Color parents);
  virtual void updateDisplayedOpacity(uint8_t parents);
  bool isCascadeColorEnabled() const { return cascadeColor_; }
  bool isCascadeOpacityEnabled() const { return cascadeOpacity_; }
  virtual void setCascadeColorEnabled(bool enabled);
  virtual void setCascadeOpacityEnabled(bool enabled);
  /// Whether colour and opacity mean anything to it: plain nodes and layers only pass them on.
  virtual bool hasColor() const { return false; }

  // --- Looks
  Shader* getShaderProgram() const;  ///< none = the usual one
  virtual void setShaderProgram(Shader* shader);
  Blend getBlendFunc() const { return blend_; }
  virtual void setBlendFunc(Blend blend) { blend_ = blend; }
  /// Draws itself and its children. Override `draw` for an own picture, this for an own order.
  virtual void visit(Canvas& canvas);
  virtual void draw(Canvas&) {}

  // --- On stage. Overrides call the base, which enters (leaves) the children.
  bool isRunning() const { return running_; }
  /// On stage, and visible with all that it is in. Touches ask for this, not for visibility alone.
  bool isOnShow() const;
  /// Whether something that it is in shows only a part of its content, and not that place of the stage.
  bool isCutOffAt(Point world) const;
  /// Override it where children show only in part.
  virtual bool cutsOff(Point /*world*/) const { return false; }
  virtual void onEnter();
  virtual void onEnterTransitionFinished();
  virtual void onExitTransitionStarted();
  virtual void onExit();
  virtual void cleanup();

  // --- Time
  template <class T>
  void schedule(void (T::*tick)(float), float interval = 0, unsigned times = Timing::kForever, float delay = 0) {
    getScheduler()->schedule(static_cast<T*>(this), tick, timing({interval, times, delay}));
  }
  template <class T>
  void scheduleOnce(void (T::*tick)(float), float delay) {
    schedule(tick, 0, 1, delay);
  }
  template <class T>
  void unschedule(void (T::*tick)(float)) {
    getScheduler()->cancel(static_cast<T*>(this), tick);
  }
  template <class T>
  bool isScheduled(void (T::*tick)(float)) const {
    return getScheduler()->isScheduled(static_cast<T*>(const_cast<Node*>(this)), tick);
  }
  void unscheduleAll() { getScheduler()->cancelAll(this); }
  /// Calls `update` every frame, smallest priority first.
  void scheduleUpdate(int priority = 0);
  void unscheduleUpdate();
  virtual void update(float) {}

  /// Its own timers and actions, not its children's. Entering the stage resumes them, even paused
  /// ones; a scene that loads behind another is resumed by hand.
  void pause();
  void resume();

  /// None of its own = the director's. A new one ends what ran on the old one.
  Scheduler* getScheduler() const;
  virtual void setScheduler(Scheduler* scheduler);
  ActionManager* getActionManager() const;
  virtual void setActionManager(ActionManager* manager);

  Action* runAction(Action* action);
  void stopAction(Action* action);
  void stopActionByTag(int tag);
  void stopAllActions();
  Action* getActionByTag(int tag) const;
  size_t getRunningActionCount() const;

  // --- What callers hang on it
  Object* getUserObject() const { return userObject_; }
  void setUserObject(Object* object) { userObject_ = object; }
  intptr_t getUserValue() const { return userValue_; }  ///< a number or a pointer; never held
  void setUserValue(intptr_t value) { userValue_ = value; }

 protected:
  /// The transform may have changed: subclasses that place more than the standard does call this.
  void markMoved() { moved_ = true; }
  void sortChildren();

 private:
  friend class ActionManager;
  Timing timing(Timing wanted) const {
    wanted.paused = !awake_;
    return wanted;
  }
  bool isWithin(const Node& other) const;  ///< it itself, or one beneath it
  void enterChild(Node& child);
  void removeAt(size_t index, bool cleanup);

  // First what every frame touches.
  bool visible_ = true;
  bool running_ = false;
  bool awake_ = false;  // on stage, or resumed by hand: new timers and actions run at once
  bool shown_ = false;  // between "enter transition finished" and "exit transition started"
  mutable bool moved_ = true;
  bool cornerPlaced_ = false;
  bool unsorted_ = false;
  bool cascadeColor_ = false;
  bool cascadeOpacity_ = false;
  std::unique_ptr<NodeActions> actions_;
  Point position_;
  Point scale_{1, 1};
  float rotation_ = 0;
  Point anchor_;
  Size size_;
  mutable Transform transform_;
  Color shownColor_;
  uint8_t shownOpacity_ = 255;
  Color color_;
  uint8_t opacity_ = 255;
  Blend blend_;
  Ref<Shader> shader_;
  std::vector<Ref<Node>> children_;
  int z_ = 0;
  int tag_ = kNoTag;
  uint64_t added_ = 0;  // order of adding
  Node* parent_ = nullptr;
  Ref<Scheduler> scheduler_;
  Ref<ActionManager> actionManager_;
  Ref<Object> userObject_;
  intptr_t userValue_ = 0;
};

}  // namespace engine
