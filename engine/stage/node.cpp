/*
 * Runs the tree of stage elements: it places, adds, removes and draws nodes, passes colour and
 * opacity down, and tells nodes when they enter and leave the stage. Setters only mark the
 * transform or the order of the children as stale; `getTransform`, `getChildren` and `visit` catch
 * up. Life cycle callbacks may change the tree or release nodes, so the loops that call them run
 * over snapshots that hold the children. The flags `running_`, `awake_` and `shown_` decide which
 * callbacks a node still gets and whether new timers start paused.
 */
#include "engine/stage/node.h"

#include <algorithm>

#include "engine/core/tint.h"
#include "engine/draw/canvas.h"
#include "engine/draw/shader.h"
#include "engine/motion/action.h"
#include "engine/stage/director.h"

namespace engine {
namespace {

/// A snapshot of a list of nodes, so that the list can change during the loop. All snapshots share one stack, to avoid
/// allocations.
class Snapshot {
 public:
  // Takes the range from `first_` to `end_` on top of the shared stack. Snapshots must therefore
  // end in the reverse order of their creation, as locals and temporaries do: with 3 nodes in an
  // outer one, a nested one starts at index 3 and is gone before the outer one ends.
  explicit Snapshot(const std::vector<Ref<Node>>& nodes) : first_(held().size()), end_(first_ + nodes.size()) {
    held().insert(held().end(), nodes.begin(), nodes.end());
  }
  ~Snapshot() {
    while (held().size() > first_) {
      // released last, since its destructor may create another snapshot
      const Ref<Node> last = std::move(held().back());
      held().pop_back();
    }
  }
  Snapshot(const Snapshot&) = delete;
  template <class Visit>
  void forEach(Visit visit) const {
    // By index, since a nested snapshot may grow the vector and move its elements. `visit` gets
    // the node itself, which stays where it is.
    for (size_t i = first_; i < end_; ++i) visit(*held()[i].get());
  }

 private:
  static std::vector<Ref<Node>>& held() {
    // Never deleted, so nodes that are destroyed while the program exits can still use it. It has
    // no lock: the tree has to be changed on one thread.
    static auto* all = new std::vector<Ref<Node>>;
    return *all;
  }
  const size_t first_, end_;
};

}  // namespace

Node::Node() = default;

Node::~Node() {
  if (actions_) getActionManager()->forget(*this);
  // Children that someone else still holds outlive this node, and their plain pointer would
  // dangle.
  for (auto& child : children_) child->parent_ = nullptr;
}

// --- Position

void Node::setPosition(Point position) {
  position_ = position;
  moved_ = true;
}

void Node::setAnchorPoint(Point anchor) {
  anchor_ = anchor;
  moved_ = true;
}

void Node::setContentSize(Size size) {
  size_ = size;
  moved_ = true;
}

void Node::setScaleX(float scale) {
  scale_.x = scale;
  moved_ = true;
}

void Node::setScaleY(float scale) {
  scale_.y = scale;
  moved_ = true;
}

void Node::setScale(float scale) {
  setScaleX(scale);
  setScaleY(scale);
}

void Node::setRotation(float degrees) {
  rotation_ = degrees;
  moved_ = true;
}

void Node::setAnchorIgnoredForPosition(bool ignored) {
  cornerPlaced_ = ignored;
  moved_ = true;
}

// Recalculates only after a setter has set `moved_`. Example: scale 2, no rotation, position (100,
// 100) and the anchor at (50, 20) points give a translation of (0, 60), so the anchor lands at 2 ·
// 50 + 0 = 100 and 2 · 20 + 60 = 100, exactly on the position.
const Transform& Node::getTransform() const {
  if (!moved_) return transform_;
  moved_ = false;
  const Point anchor = getAnchorPointInPoints();
  Transform t{scale_.x, 0, 0, scale_.y, position_.x, position_.y};
  if (rotation_ != 0) {
    const Point way = Point::direction(rotation_);
    t.a = way.x * scale_.x, t.b = way.y * scale_.x;
    t.c = -way.y * scale_.y, t.d = way.x * scale_.y;
  }
  // Moves the anchor to where it would be without scale and rotation. At scale 1 and rotation 0
  // the two steps below cancel this, and the lower left corner lies on the position.
  if (cornerPlaced_) t.tx += anchor.x, t.ty += anchor.y;
  t.tx -= t.a * anchor.x + t.c * anchor.y;
  t.ty -= t.b * anchor.x + t.d * anchor.y;
  return transform_ = t;
}

Transform Node::getWorldTransform() const {
  Transform world = getTransform();
  // Parents are multiplied from the left, so a point passes through the node's own transform first
  // and the root's last.
  for (const Node* node = parent_; node; node = node->parent_) world = node->getTransform() * world;
  return world;
}

Rect Node::getBoundingBox() const { return getTransform()(Rect({}, getContentSize())); }

// --- Parent and children

const std::vector<Ref<Node>>& Node::getChildren() const {
  const_cast<Node*>(this)->sortChildren();
  return children_;
}

void Node::addChild(Node* child, int z, int tag) {
  // Refuses this node itself and its ancestors, which would close the tree into a ring and make
  // the loops over `parent_` endless.
  if (!child || isWithin(*child)) return;
  const Ref<Node> held(child);
  // Without cleanup, so that timers and actions survive the move. `held` keeps the child alive
  // when the old parent lets go of it.
  if (child->parent_) child->removeFromParent(false);
  // the child's `onExit` may have added the child, or this node, somewhere else
  if (child->parent_ || isWithin(*child)) return;
  static uint64_t added = 0;
  child->added_ = ++added;
  child->z_ = z;
  child->tag_ = tag;
  child->parent_ = this;
  // An appended child is the newest, so it is in place unless the last one has a higher z. After z
  // 0 and 1, adding another 1 needs no sorting, but adding a 0 does.
  unsorted_ |= !children_.empty() && children_.back()->z_ > z;
  children_.push_back(child);
  child->updateDisplayedColor(cascadeColor_ ? shownColor_ : kWhite);
  child->updateDisplayedOpacity(cascadeOpacity_ ? shownOpacity_ : 255);
  if (running_) enterChild(*child);
}

bool Node::isWithin(const Node& other) const {
  const Node* node = this;
  while (node && node != &other) node = node->parent_;
  return node != nullptr;
}

void Node::enterChild(Node& child) {
  const Ref<Node> self(this);  // `onEnter` and `onExit` of a child may release this node
  child.onEnter();
  // During a transition all nodes get `onEnterTransitionFinished` together at its end.
  const bool waits = !shown_ && director().isInTransition();
  // The child may have left the stage again in its own `onEnter`, or may have had this call
  // already.
  if (!waits && child.running_ && !child.shown_) child.onEnterTransitionFinished();
}

void Node::removeAt(size_t index, bool cleanup) {
  const Ref<Node> self(this), child = children_[index];
  if (child->running_) {
    child->onExitTransitionStarted();
    child->onExit();
  }
  if (cleanup) child->cleanup();
  // `onExit` may have moved or removed children.
  auto at = std::find(children_.begin(), children_.end(), child);
  // The child may have a new parent by now, so its `parent_` must stay as it is.
  if (at == children_.end()) return;
  child->parent_ = nullptr;
  children_.erase(at);
}

void Node::removeChild(Node* child, bool cleanup) {
  auto at = std::find_if(children_.begin(), children_.end(), [&](const auto& c) { return c.get() == child; });
  if (at != children_.end()) removeAt(static_cast<size_t>(at - children_.begin()), cleanup);
}

void Node::removeChildByTag(int tag, bool cleanup) { removeChild(getChildByTag(tag), cleanup); }

// Works in two passes: all running children leave the stage first, and only then are they cleaned
// up and detached. Children that a callback has moved to another parent are skipped.
void Node::removeAllChildren(bool cleanup) {
  const Ref<Node> self(this);
  const Snapshot leaving(children_);
  leaving.forEach([this](Node& child) {
    if (child.parent_ != this || !child.running_) return;
    child.onExitTransitionStarted();
    child.onExit();
  });
  leaving.forEach([&](Node& child) {
    if (child.parent_ != this) return;
    if (cleanup) child.cleanup();
    child.parent_ = nullptr;
  });
  // Goes by `parent_`, so children added by the callbacks stay. The snapshot still holds the
  // removed ones, so none is destroyed in the middle of erasing.
  std::erase_if(children_, [&](const auto& child) { return child->parent_ != this; });
}

void Node::removeFromParent(bool cleanup) {
  if (parent_) parent_->removeChild(this, cleanup);
}

void Node::reorderChild(Node* child, int z) {
  if (!child || child->parent_ != this) return;
  child->z_ = z;
  // `added_` stays the same, so among equal z the child goes back to its place in the order of
  // adding.
  unsorted_ = true;
}

void Node::setZOrder(int z) {
  if (parent_)
    parent_->reorderChild(this, z);
  else
    z_ = z;
}

// Searches direct children only. If several have the tag, the first in the list wins, and sorting
// can change which one that is.
Node* Node::getChildByTag(int tag) const {
  for (auto& child : children_)
    if (child->tag_ == tag) return child.get();
  return nullptr;
}

// Follows both paths up to the root and strips the ancestors they share. What is left at the ends
// are two siblings, and their order decides for everything below them. Nodes in different trees
// have no order, which gives false.
bool Node::isDrawnUnder(const Node& other) const {
  const auto rootWards = [](const Node* node) {
    std::vector<const Node*> path;
    for (; node; node = node->parent_) path.push_back(node);
    return path;
  };
  auto mine = rootWards(this), others = rootWards(&other);
  if (mine.back() != others.back()) return false;
  while (!mine.empty() && !others.empty() && mine.back() == others.back()) mine.pop_back(), others.pop_back();
  if (others.empty()) return false;  // this node is `other` or one of its descendants
  // this node is an ancestor: its own picture is drawn before children with z ≥ 0
  if (mine.empty()) return others.back()->z_ >= 0;
  const Node &a = *mine.back(), &b = *others.back();
  // The same rule as in `sortChildren`, so the answer is right even while the list is still
  // unsorted.
  return a.z_ != b.z_ ? a.z_ < b.z_ : a.added_ < b.added_;
}

void Node::sortChildren() {
  if (!std::exchange(unsorted_, false)) return;
  // `std::sort` may swap equal elements, but `added_` differs for each child, so there are none.
  std::sort(children_.begin(), children_.end(),
            [](const auto& a, const auto& b) { return a->z_ != b->z_ ? a->z_ < b->z_ : a->added_ < b->added_; });
}

// --- Colour and opacity

void Node::setColor(Color color) {
  color_ = color;
  updateDisplayedColor(parent_ && parent_->cascadeColor_ ? parent_->shownColor_ : kWhite);
}

void Node::setOpacity(uint8_t opacity) {
  opacity_ = opacity;
  updateDisplayedOpacity(parent_ && parent_->cascadeOpacity_ ? parent_->shownOpacity_ : 255);
}

void Node::updateDisplayedColor(Color parents) {
  shownColor_ = multiply(color_, parents);
  if (cascadeColor_)
    for (auto& child : children_) child->updateDisplayedColor(shownColor_);
}

// Multiplies down the tree as long as nodes cascade: 128 under a cascading parent shown at 128
// becomes about 64. Under a parent that doesn't cascade, 255 leaves the node's own value.
void Node::updateDisplayedOpacity(uint8_t parents) {
  shownOpacity_ = multiply(opacity_, parents);
  if (cascadeOpacity_)
    for (auto& child : children_) child->updateDisplayedOpacity(shownOpacity_);
}

void Node::setCascadeColorEnabled(bool enabled) {
  cascadeColor_ = enabled;
  for (auto& child : children_) child->updateDisplayedColor(enabled ? shownColor_ : kWhite);
}

void Node::setCascadeOpacityEnabled(bool enabled) {
  cascadeOpacity_ = enabled;
  for (auto& child : children_) child->updateDisplayedOpacity(enabled ? shownOpacity_ : 255);
}

// --- Shader and drawing

Shader* Node::getShaderProgram() const { return shader_; }
void Node::setShaderProgram(Shader* shader) {
  // null stands for the standard shader: nodes with the same value share draw calls
  shader_ = shader == Shader::standard() ? nullptr : shader;
}

void Node::visit(Canvas& canvas) {
  if (!visible_) return;
  // Both loops below rely on this order: with z -2, -1, 0 and 3, two children are drawn before the
  // node's own picture and two after it.
  sortChildren();
  const Transform outer = canvas.enter(getTransform());
  // By index, since `draw` may add children, though it shouldn't.
  size_t i = 0;
  for (; i < children_.size() && children_[i]->z_ < 0; ++i) children_[i]->visit(canvas);
  draw(canvas);
  for (; i < children_.size(); ++i) children_[i]->visit(canvas);
  canvas.leave(outer);
}

// --- Entering and leaving the stage

bool Node::isOnShow() const {
  for (const Node* node = this; node; node = node->parent_)
    if (!node->visible_) return false;
  return running_;
}

bool Node::isCutOffAt(Point world) const {
  for (const Node* node = parent_; node; node = node->parent_)
    if (node->cutsOff(world)) return true;
  return false;
}

void Node::onEnter() {
  if (running_) return;
  const Ref<Node> self(this);
  // Set before the children enter: a child added by one of their callbacks isn't in the snapshot,
  // but `addChild` now lets it enter by itself.
  running_ = true;
  Snapshot(children_).forEach([this](Node& child) {
    if (child.parent_ == this && !child.running_) child.onEnter();
  });
  // A callback may have taken this node off the stage again; its timers must then stay paused.
  if (running_) Node::resume();
}

void Node::onEnterTransitionFinished() {
  // Set first, so that children added by the callbacks below get their own call at once, even
  // during a transition.
  shown_ = true;
  Snapshot(children_).forEach([this](Node& child) {
    if (child.parent_ == this && child.running_ && !child.shown_) child.onEnterTransitionFinished();
  });
}

void Node::onExitTransitionStarted() {
  shown_ = false;
  Snapshot(children_).forEach([this](Node& child) {
    if (child.parent_ == this) child.onExitTransitionStarted();
  });
}

void Node::onExit() {
  pause();
  // `pause` leaves this flag alone. Once it is false, `timing` makes new timers start paused until
  // `onEnter` or `resume`.
  awake_ = false;
  running_ = false;
  shown_ = false;
  Snapshot(children_).forEach([this](Node& child) {
    if (child.parent_ == this && child.running_) child.onExit();
  });
}

void Node::cleanup() {
  const Ref<Node> self(this);  // cancelling the timers may release the last references
  stopAllActions();
  unscheduleAll();
  Snapshot(children_).forEach([](Node& child) { child.cleanup(); });
}

// --- Timers and actions

void Node::scheduleUpdate(int priority) {
  getScheduler()->schedule(this, &Node::update, timing({.priority = priority}));
}

void Node::unscheduleUpdate() { getScheduler()->cancel(this, &Node::update); }

void Node::pause() {
  getScheduler()->pause(this);
  if (actions_) actions_->paused = true;
}

void Node::resume() {
  awake_ = true;
  getScheduler()->resume(this);
  if (actions_) actions_->paused = false;
}

Scheduler* Node::getScheduler() const { return scheduler_ ? scheduler_.get() : director().getScheduler(); }

void Node::setScheduler(Scheduler* scheduler) {
  if (!scheduler) scheduler = director().getScheduler();
  // Held because the assignment below may release the last reference to the old scheduler, which
  // is still needed to cancel the timers.
  const Ref<Scheduler> old(getScheduler());
  if (scheduler == old) return;
  scheduler_ = scheduler;
  old->cancelAll(this);  // last, since this may destroy the node
}

ActionManager* Node::getActionManager() const {
  return actionManager_ ? actionManager_.get() : director().getActionManager();
}

void Node::setActionManager(ActionManager* manager) {
  if (!manager) manager = director().getActionManager();
  if (manager == getActionManager()) return;
  // Has to come before the assignment, after which `getActionManager` returns the new manager.
  if (actions_) getActionManager()->forget(*this);
  actionManager_ = manager;
}

Action* Node::runAction(Action* action) {
  if (action) getActionManager()->run(*this, action);
  return action;
}

void Node::stopAction(Action* action) { getActionManager()->stop(*this, action); }

void Node::stopActionByTag(int tag) { stopAction(getActionByTag(tag)); }

void Node::stopAllActions() { getActionManager()->stopAll(*this); }

Action* Node::getActionByTag(int tag) const {
  if (actions_)
    for (auto& action : actions_->running)
      if (action && action->getTag() == tag) return action.get();
  return nullptr;
}

size_t Node::getRunningActionCount() const { return actions_ ? actions_->count() : 0; }

}  // namespace engine
