/*
 * Plays keyframed animations on a tree of bones and draws the pictures attached to them. update()
 * advances the clock and tells events and completed passes; like setAnimation(), setSkin() and
 * setAttachment(), it merely clears `posed_`. getPose() then rebuilds the cached pose on demand,
 * and the bounding box, drawing and copyPose() read it from there. Callbacks may set another
 * animation, so the code around them compares `turn_` before it goes on.
 */
#include "engine/figures/skeleton_node.h"

#include <algorithm>

#include "engine/core/tint.h"
#include "engine/draw/canvas.h"
#include "engine/time/time_tolerance.h"

namespace engine {
namespace {

constexpr int kNone = SkeletonData::kNone;

/// Returns the last entry that isn't after `time`, or `end()`.
template <class Moments>
auto latest(const Moments& moments, float time) {
  // The entries must be sorted by time. Of several at the same time the last wins: with entries at
  // 0, 0.5 and 0.5, time 0.5 gives the third.
  auto next = std::upper_bound(moments.begin(), moments.end(), time, [](float t, const auto& m) { return t < m.time; });
  return next == moments.begin() ? moments.end() : std::prev(next);
}

// Holds the first key's values before it and the last key's after it. `keys` must not be empty.
std::array<float, 4> valuesAt(const std::vector<SkeletonData::Key>& keys, float time) {
  const auto from = latest(keys, time);
  if (from == keys.end()) return keys.front().values;
  const auto to = std::next(from);
  if (to == keys.end()) return from->values;
  // `to` is later than `time` and `from` isn't, so the divisor is above 0 even if two keys share a
  // time.
  float way = (time - from->time) / (to->time - from->time);
  // Slow at both ends: 0.25 becomes 0.15625, 0.5 stays 0.5.
  if (from->eased) way = way * way * (3 - 2 * way);
  std::array<float, 4> values;
  for (size_t i = 0; i < values.size(); ++i) values[i] = from->values[i] + (to->values[i] - from->values[i]) * way;
  return values;
}

}  // namespace

bool SkeletonNode::init(SkeletonData* data) {
  if (!data) return false;
  data_ = data;
  skins_.resize(data->slots.size());
  for (const auto& slot : data->slots) attachments_.push_back(slot.attachment);
  return Node::init();
}

// --- Animation

bool SkeletonNode::setAnimation(std::string_view name, bool loop) {
  const auto* animation = data_->findAnimation(name);
  if (!animation) return false;
  Ref<SkeletonNode> self(this);
  const bool replaces = std::exchange(animation_, animation) != nullptr;
  const unsigned mine = ++turn_;
  looping_ = loop;
  atEnd_ = posed_ = false;
  time_ = 0;
  passes_ = 0;
  nextEvent_ = 0;
  if (replaces) ended_();
  // If the `ended_` handler has set another animation, that nested call has already sent its own
  // start, and this one is obsolete.
  if (turn_ == mine) started_();
  return true;
}

// Walks through as many loops as the step covers. With length 1, at 0.9, a step of 0.3 stops at 1,
// tells the events and the completed pass, then rewinds and goes on to 0.2.
void SkeletonNode::update(float seconds) {
  if (!animation_ || (atEnd_ && !looping_)) return;
  Ref<SkeletonNode> self(this);  // the handler may release it
  const unsigned mine = turn_;
  const double length = animation_->length;
  double left = seconds * timeScale_;
  do {
    // The rewind waits until more time is due, so a pass that ends with the step leaves the last
    // pose visible.
    if (std::exchange(atEnd_, false)) time_ = 0, nextEvent_ = 0;
    posed_ = false;
    time_ += left;
    left = time_ - length;
    atEnd_ = left + kTimeTolerance >= 0;
    if (atEnd_) time_ = length;
    tellEvents();
    if (!atEnd_ || turn_ != mine) return;
    completed_(++passes_);
    // An animation of length 0 completes once per call.
  } while (turn_ == mine && looping_ && left > kTimeTolerance && length > 0);
}

void SkeletonNode::tellEvents() {
  const unsigned mine = turn_;
  const auto& events = animation_->events;
  // The counter moves on before the handler runs, and `turn_` is compared before the next access:
  // after a nested setAnimation() the counter belongs to another list.
  while (turn_ == mine && nextEvent_ < events.size() && events[nextEvent_].time <= time_ + kTimeTolerance)
    event_(events[nextEvent_++].value);
}

// --- Skins

bool SkeletonNode::setSkin(int index) {
  if (index < 0 || static_cast<size_t>(index) >= data_->skins.size()) return false;
  const auto& dresses = data_->skins[index].dresses;
  for (size_t slot = 0; slot < skins_.size(); ++slot)
    if (dresses[slot]) skins_[slot] = index;
  posed_ = false;
  return true;
}

bool SkeletonNode::setAttachment(std::string_view slotName, std::string_view attachment) {
  const int slot = data_->findSlot(slotName);
  if (slot == kNone) return false;
  const auto& known = data_->slots[slot].attachments;
  const auto at = known.find(attachment);
  // An attachment that the present skin lacks is stored all the same, and a later setSkin() can
  // bring it into view.
  attachments_[slot] = at == known.end() ? kNone : at->second;
  posed_ = false;
  return attachment.empty() || pictureOf(slot, attachments_[slot]) != kNone;
}

int SkeletonNode::pictureOf(size_t slot, int attachment) const {
  if (attachment == kNone) return kNone;
  const int picture = data_->skins[skins_[slot]].pictures[attachment];
  return picture != kNone ? picture : data_->skins[0].pictures[attachment];
}

// --- Pose

const SkeletonPose& SkeletonNode::getPose() const {
  if (std::exchange(posed_, true)) return pose_;
  // Motions add to the present values or multiply them, so they must start from rest; otherwise
  // each new pose would build on the last one.
  takeRest();
  if (animation_) {
    const auto time = static_cast<float>(time_);
    for (const auto& motion : animation_->motions) move(motion, time);
    for (const auto& change : animation_->changes)
      if (auto now = latest(change.attachments, time); now != change.attachments.end())
        pose_.slots[change.slot].picture = pictureOf(change.slot, now->value);
    if (auto now = latest(animation_->orders, time); now != animation_->orders.end()) pose_.order = now->value;
  }
  placeBones();
  return pose_;
}

void SkeletonNode::takeRest() const {
  pose_.bones.resize(data_->bones.size());
  for (size_t i = 0; i < pose_.bones.size(); ++i) pose_.bones[i].place = data_->rest[i];
  pose_.slots.resize(data_->slots.size());
  pose_.order.resize(data_->slots.size());
  for (size_t i = 0; i < pose_.slots.size(); ++i) {
    pose_.slots[i] = {pictureOf(i, attachments_[i]), data_->slots[i].color};
    pose_.order[i] = static_cast<int>(i);
  }
}

void SkeletonNode::move(const SkeletonData::Motion& motion, float time) const {
  using Kind = SkeletonData::Motion::Kind;
  const auto values = valuesAt(motion.keys, time);
  const int target = motion.target;
  // Keys can hold values outside 0 to 255, which a cast to uint8_t can't represent: 300 becomes
  // 255.
  const auto part = [&](size_t i) { return static_cast<uint8_t>(std::clamp(values[i], 0.f, 255.f)); };
  switch (motion.kind) {
    case Kind::position:
      pose_.bones[target].place.position += {values[0], values[1]};
      break;
    case Kind::rotation:
      pose_.bones[target].place.rotation += values[0];
      break;
    case Kind::scale:
      pose_.bones[target].place.scale.x *= values[0];
      pose_.bones[target].place.scale.y *= values[1];
      break;
    case Kind::color:
      pose_.slots[target].color = {part(0), part(1), part(2), part(3)};
      break;
  }
}

void SkeletonNode::placeBones() const {
  for (size_t i = 0; i < pose_.bones.size(); ++i) {
    // Parents stand before their children, so the parent's `inNode` already belongs to this pose.
    const int parent = data_->bones[i].parent;
    const Transform own = pose_.bones[i].place.transform();
    pose_.bones[i].inNode = parent == kNone ? own : pose_.bones[parent].inNode * own;
  }
}

bool SkeletonNode::copyPose(const SkeletonNode& other) {
  if (other.data_ != data_) return false;
  pose_ = other.getPose();
  return posed_ = true;
}

// --- Drawing

Rect SkeletonNode::getBoundingBox() const {
  const SkeletonPose& pose = getPose();
  Point low, high;
  bool any = false;
  for (size_t slot = 0; slot < pose.slots.size(); ++slot) {
    if (pose.slots[slot].picture == kNone) continue;
    const auto& picture = data_->pictures[pose.slots[slot].picture];
    const Transform& bone = pose.bones[data_->slots[slot].bone].inNode;
    const Rect box = (getTransform() * bone * picture.place)(Rect(0, 0, 1, 1));
    if (!std::exchange(any, true)) low = high = box.origin;
    low = {std::min(low.x, box.minX()), std::min(low.y, box.minY())};
    high = {std::max(high.x, box.maxX()), std::max(high.y, box.maxY())};
  }
  return {low, {high.x - low.x, high.y - low.y}};
}

void SkeletonNode::draw(Canvas& canvas) {
  if (getDisplayedOpacity() == 0) return;
  const SkeletonPose& pose = getPose();
  const auto shown = std::count_if(pose.slots.begin(), pose.slots.end(), [](auto& s) { return s.picture != kNone; });
  if (shown == 0) return;
  const Color tint = getDisplayedColor();
  const uint8_t opacity = getDisplayedOpacity();
  const Transform node = canvas.transform();
  // The loop fills exactly this many quads, since the order names each slot once and it skips the
  // same slots that the count left out.
  Vertex* v = canvas.quads({data_->texture, getShaderProgram(), getBlendFunc()}, static_cast<size_t>(shown));
  for (int index : pose.order) {
    const auto& slot = pose.slots[index];
    if (slot.picture == kNone) continue;
    const auto& picture = data_->pictures[slot.picture];
    const Transform t = node * pose.bones[data_->slots[index].bone].inNode * picture.place;
    const ColorA& c = slot.color;
    const uint32_t color = premultiplied(multiply(tint, {c.r, c.g, c.b}), multiply(opacity, c.a));
    // `t` maps the unit square: (0, 0) goes to tx, ty; x adds a, b and y adds c, d. With y up, the
    // first two corners take the picture's bottom edge.
    v[0] = {t.tx, t.ty, picture.left, picture.bottom, color};
    v[1] = {t.tx + t.a, t.ty + t.b, picture.right, picture.bottom, color};
    v[2] = {t.tx + t.c, t.ty + t.d, picture.left, picture.top, color};
    v[3] = {t.tx + t.a + t.c, t.ty + t.b + t.d, picture.right, picture.top, color};
    v += 4;
  }
}

}  // namespace engine
