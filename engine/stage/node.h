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

/// An element of the stage, placed in its parent. Parents own their children; a child has a plain pointer to its
/// parent. Timers and actions run while the node is on stage and pause while it isn't.
///
/// Life cycle: init → addChild → onEnter → onEnterTransitionFinished → … → onExitTransitionStarted → onExit → (cleanup)
/// → destroyed.
class Node : public Object {
 public:
  static constexpr int kNoTag = -1;

  static Node* create() { return make<Node>(); }
  Node();
  ~Node() override;
  virtual bool init() { return true; }

  // --- Position. The anchor is the point of the content (0 to 1 of its size) that is placed at the position.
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
  /// If true, the position places the lower left corner, while rotation and scale still use the anchor. Layers and
  /// menus do this.
  void setAnchorIgnoredForPosition(bool ignored);
  bool isAnchorIgnoredForPosition() const { return cornerPlaced_; }

  /// Transforms from this node's space to its parent's, and to the stage's.
  const Transform& getTransform() const;
  Transform getWorldTransform() const;
  Point toWorld(Point local) const { return getWorldTransform()(local); }
  Point toLocal(Point world) const { return getWorldTransform().inverse()(world); }
  /// Returns the bounding box in the parent's space.
  virtual Rect getBoundingBox() const;

  // --- Children. They are drawn by z-order, those below 0 before the parent's own picture;
  // --- equal ones in the order in which they were added.
  virtual void addChild(Node* child, int z, int tag);
  void addChild(Node* child) { addChild(child, child->z_, child->tag_); }
  void addChild(Node* child, int z) { addChild(child, z, child->tag_); }
  /// `cleanup` ends all timers and actions of the child. Without it the child can be added again and goes on.
  virtual void removeChild(Node* child, bool cleanup = true);
  void removeChildByTag(int tag, bool cleanup = true);
  virtual void removeAllChildren(bool cleanup = true);
  void removeFromParent(bool cleanup = true);
  virtual void reorderChild(Node* child, int z);
  const std::vector<Ref<Node>>& getChildren() const;
  Node* getChildByTag(int tag) const;
  /// Returns whether this node's own picture is drawn before `other` and its descendants.
  bool isDrawnUnder(const Node& other) const;
  Node* getParent() const { return parent_; }
  int getZOrder() const { return z_; }
  void setZOrder(int z);
  int getTag() const { return tag_; }
  void setTag(int tag) { tag_ = tag; }

  // --- Colour and opacity: the node's own values, and the displayed ones, which include parents that cascade.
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
  /// Returns whether the node uses its colour and opacity. Plain nodes and layers only pass them on.
  virtual bool hasColor() const { return false; }

  // --- Shader and drawing
  Shader* getShaderProgram() const;  ///< null: the standard shader
  virtual void setShaderProgram(Shader* shader);
  Blend getBlendFunc() const { return blend_; }
  virtual void setBlendFunc(Blend blend) { blend_ = blend; }
  /// Draws the node and its children. Override `draw` to draw a picture, and `visit` to change the order.
  virtual void visit(Canvas& canvas);
  virtual void draw(Canvas&) {}

  // --- Entering and leaving the stage. Overrides must call the base class, which passes the call on to the children.
  bool isRunning() const { return running_; }
  /// Returns whether the node is on stage and it and all its parents are visible. Touches use this.
  bool isOnShow() const;
  /// Returns whether a parent clips its content at this position of the stage.
  bool isCutOffAt(Point world) const;
  /// Override this in nodes that clip their children.
  virtual bool cutsOff(Point /*world*/) const { return false; }
  virtual void onEnter();
  virtual void onEnterTransitionFinished();
  virtual void onExitTransitionStarted();
  virtual void onExit();
  virtual void cleanup();

  // --- Timers and actions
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
  /// Calls `update` every frame. Smaller priorities are called first.
  void scheduleUpdate(int priority = 0);
  void unscheduleUpdate();
  virtual void update(float) {}

  /// Pauses the timers and actions of this node, not those of its children. Entering the stage resumes them, also after
  /// a call of `pause`. To run them while the node isn't on stage, call `resume`.
  void pause();
  void resume();

  /// By default, those of the director. Setting another scheduler cancels the node's timers. Setting another action
  /// manager stops its actions.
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

  // --- User data
  Object* getUserObject() const { return userObject_; }
  void setUserObject(Object* object) { userObject_ = object; }
  intptr_t getUserValue() const { return userValue_; }  ///< a number or a pointer; a pointer isn't held
  void setUserValue(intptr_t value) { userValue_ = value; }

 protected:
  /// Marks the transform as changed. Subclasses call this when their own members affect it.
  void markMoved() { moved_ = true; }
  void sortChildren();

 private:
  friend class ActionManager;
  Timing timing(Timing wanted) const {
    wanted.paused = !awake_;
    return wanted;
  }
  bool isWithin(const Node& other) const;  ///< Returns whether this node is `other` or one of its descendants.
  void enterChild(Node& child);
  void removeAt(size_t index, bool cleanup);

  // First the members that are used every frame.
  bool visible_ = true;
  bool running_ = false;
  bool awake_ = false;  // on stage, or resumed by `resume`: new timers and actions run at once
  bool shown_ = false;  // between `onEnterTransitionFinished` and `onExitTransitionStarted`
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
  uint64_t added_ = 0;  // counter for the order of adding
  Node* parent_ = nullptr;
  Ref<Scheduler> scheduler_;
  Ref<ActionManager> actionManager_;
  Ref<Object> userObject_;
  intptr_t userValue_ = 0;
};

}  // namespace engine
