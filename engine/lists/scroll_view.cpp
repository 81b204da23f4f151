#include "engine/lists/scroll_view.h"

#include <algorithm>
#include <cmath>

#include "engine/core/lists.h"
#include "engine/draw/canvas.h"
#include "engine/time/time_tolerance.h"

namespace engine {
namespace {

constexpr float kBounce = .2f;     // fraction of the view
constexpr float kFriction = .95f;  // per frame
constexpr float kSettling = .15f;  // seconds until the content is back between its ends
constexpr int kRest = 3;           // after this many frames without a move the content doesn't glide

}  // namespace

ScrollView::ScrollView() {
  setTouchEnabled(true);
  setSwallowsTouches(false);  // other views inside or around this one may need the same touch
}

bool ScrollView::init(Size viewSize, Node* container) {
  Node::setContentSize(viewSize);
  if (!container) {
    container = Node::create();
    container->setContentSize(viewSize);
  }
  setContainer(container);
  return Layer::init();
}

void ScrollView::setContainer(Node* container) {
  if (container_) removeChild(container_);
  container_ = container;
  container->setAnchorIgnoredForPosition(false);
  container->setAnchorPoint({});
  addChild(container);
}

Size ScrollView::getContentSize() const { return container_ ? container_->getContentSize() : getViewSize(); }

void ScrollView::setContentSize(Size size) { container_->setContentSize(size); }

Rect ScrollView::getBoundingBox() const { return getTransform()(Rect({}, getViewSize())); }

// --- Offsets

Point ScrollView::getMinOffset() const {
  const Size view = getViewSize(), content = getContentSize();
  return {std::min(0.f, view.width - content.width * container_->getScaleX()),
          view.height - content.height * container_->getScaleY()};
}

Point ScrollView::getMaxOffset() const { return {0, std::max(0.f, getMinOffset().y)}; }

Point ScrollView::getMinDragOffset() const {
  const Size view = getViewSize();
  return bounceable_ ? getMinOffset() - Point{view.width, view.height} * kBounce : getMinOffset();
}

Point ScrollView::getMaxDragOffset() const {
  const Size view = getViewSize();
  return bounceable_ ? getMaxOffset() + Point{view.width, view.height} * kBounce : getMaxOffset();
}

Point ScrollView::inRange(Point offset) const {
  const Point low = getMinOffset(), high = getMaxOffset();
  if (direction_ != Direction::vertical) offset.x = std::clamp(offset.x, low.x, high.x);
  if (direction_ != Direction::horizontal) offset.y = std::clamp(offset.y, low.y, high.y);
  return offset;
}

Point ScrollView::allowed(Point step) const {
  const Point from = getContentOffset(), low = getMinDragOffset(), high = getMaxDragOffset();
  // Content that code has moved beyond a limit may move back, but not further.
  const auto limit = [](float at, float by, float low, float high) {
    return std::clamp(at + by, std::min(low, at), std::max(high, at)) - at;
  };
  return {direction_ == Direction::vertical ? 0 : limit(from.x, step.x, low.x, high.x),
          direction_ == Direction::horizontal ? 0 : limit(from.y, step.y, low.y, high.y)};
}

void ScrollView::setContentOffset(Point offset, bool animated) {
  if (animated) return scrollTo(offset, kSettling);
  container_->setPosition(offset);
  didScroll();
}

void ScrollView::didScroll() {
  ScrollViewDelegate* delegate = delegate_;
  if (!delegate) return;
  const Ref<Object> alive = keepAlive(delegate);
  delegate->scrollViewDidScroll(this);
}

void ScrollView::relocateContainer(bool animated) {
  const Point target = inRange(getContentOffset());
  if (target != getContentOffset()) setContentOffset(target, animated);
}

void ScrollView::contentResized(Point shift) {
  container_->setPosition(getContentOffset() + shift);
  lastOffset_ += shift;
  way_ = {way_.from + shift, inRange(way_.to + shift), way_.seconds, way_.gone};
  if (!isDragging() && !isMoving()) container_->setPosition(inRange(getContentOffset()));
}

// --- Movement. The timer runs during a drag, and while the content glides or scrolls to an offset.

bool ScrollView::isSlow() const { return std::abs(scrollDistance_.x) <= 1 && std::abs(scrollDistance_.y) <= 1; }

void ScrollView::scrollTo(Point offset, float seconds) {
  if (seconds <= 0) return setContentOffset(offset);
  way_ = {getContentOffset(), offset, seconds};
  startMoving();
}

void ScrollView::startMoving() {
  lastOffset_ = getContentOffset();
  schedule(&ScrollView::move);
}

void ScrollView::stopMoving() {
  way_ = {};
  scrollDistance_ = {};
  unschedule(&ScrollView::move);
}

void ScrollView::move(float seconds) {
  if (isDragging()) {
    if (++framesAtRest_ == kRest) scrollDistance_ = {};
    return;
  }
  if (getContentOffset() != lastOffset_) return stopMoving();  // other code has moved the content
  if (way_.seconds > 0) {
    followWay(seconds);
  } else {
    glide();
    if (isSlow()) settle();
  }
  lastOffset_ = getContentOffset();
}

void ScrollView::followWay(float seconds) {
  way_.gone += seconds;
  if (way_.gone + kTimeTolerance < way_.seconds) {
    const Point next = way_.from + (way_.to - way_.from) * (way_.gone / way_.seconds);
    scrollDistance_ = next - getContentOffset();
    return setContentOffset(next);
  }
  arrive();
}

void ScrollView::arrive() {
  const Point end = way_.seconds > 0 ? way_.to : inRange(getContentOffset());
  stopMoving();  // first, since the handler may start another movement
  setContentOffset(end);
}

void ScrollView::glide() {
  const Point step = allowed(scrollDistance_);
  scrollDistance_ = step * kFriction;  // first, so that the handler can tell that this is the last step
  setContentOffset(getContentOffset() + step);
}

void ScrollView::settle() {
  if (way_.seconds == 0) relocateContainer(true);
  if (way_.seconds == 0) return stopMoving();
  schedule(&ScrollView::move);
}

// --- Touches

bool ScrollView::touchBegan(Touch* touch) {
  const Point place = touch->getLocation();
  const bool inWindow = Rect({}, getViewSize()).contains(toLocal(place));
  if (!inWindow || !isOnShow() || isCutOffAt(place)) return false;
  if (!isDragging()) {
    stopMoving();
    touchMoved_ = false;
  }
  touches_.emplace_back(touch);
  return true;
}

void ScrollView::touchMoved(Touch* touch) {
  if (!isDragging() || touches_.front() != touch) return;
  const Point place = touch->getLocationIn(*this);
  if (!touchMoved_ && !isDrag(place - toLocal(touch->getStartLocation()))) return;
  touchMoved_ = true;
  way_ = {};
  const Point step = allowed(place - touch->getPreviousLocationIn(*this));
  // A touch can report several moves per frame, which are added up.
  scrollDistance_ = std::exchange(framesAtRest_, 0) == 0 ? scrollDistance_ + step : step;
  schedule(&ScrollView::move);
  if (step != Point{}) setContentOffset(getContentOffset() + step);
}

bool ScrollView::isDrag(Point way) const {
  if (direction_ == Direction::both) return way.length() >= Touch::kTapSlack;
  // A finger that moves across the scroll direction is meant for another view, inside or around this one.
  const bool upright = direction_ == Direction::vertical;
  const float along = std::abs(upright ? way.y : way.x), across = std::abs(upright ? way.x : way.y);
  return along >= Touch::kTapSlack && along >= across;
}

void ScrollView::touchEnded(Touch* touch) {
  if (!removeFrom(touches_, touch) || isDragging()) return;
  unschedule(&ScrollView::move);  // during a drag it only counts the frames without a move
  letGo();
  touchMoved_ = false;
}

void ScrollView::letGo() {
  if (isSlow()) return settle();
  way_ = {};
  startMoving();
}

void ScrollView::touchCancelled(Touch* touch) {
  if (contains(touches_, touch)) dropTouches();
}

void ScrollView::dropTouches() {
  if (!isDragging()) return;
  touches_.clear();
  touchMoved_ = false;
  stopMoving();
  relocateContainer(isRunning());
}

void ScrollView::setTouchEnabled(bool enabled) {
  if (!enabled) dropTouches();
  Layer::setTouchEnabled(enabled);
}

void ScrollView::onExit() {
  Layer::onExit();
  dropTouches();  // the view gets no more events for its touches
  if (isMoving()) arrive();
}

// --- Drawing

bool ScrollView::cutsOff(Point world) const { return clipping_ && !Rect({}, getViewSize()).contains(toLocal(world)); }

void ScrollView::visit(Canvas& canvas) {
  if (!isVisible()) return;
  if (clipping_) canvas.pushClip((canvas.transform() * getTransform())(Rect({}, getViewSize())));
  Layer::visit(canvas);
  if (clipping_) canvas.popClip();
}

}  // namespace engine
