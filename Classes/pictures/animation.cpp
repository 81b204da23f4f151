/*
 * Plays several layers of sprite frames in step. A description names a sheet and finds its frames
 * there; each one becomes a Strip, a sprite that maps a running index to a frame, with repeated
 * parts unrolled. Playing gives each strip an action that moves this index, and the longest strip
 * alone reports the end to the delegate. Sheets are registered before their frames are looked up,
 * and given back only after the strips are gone.
 */
#include "Classes/pictures/animation.h"

#include "Classes/lib/failure.h"
#include "Classes/lib/sheets.h"
#include "engine/core/log.h"
#include "engine/draw/sprite.h"
#include "engine/motion/actions.h"

// --- Descriptions

bool QZAnimationDesc::init(std::string_view file, std::string_view framePrefix, const std::vector<SubPart>& parts) {
  path = file;
  // Without a slash, find_last_of returns npos, and adding 1 wraps to 0, so the whole path is the
  // file name.
  fileName = file.substr(file.find_last_of("/\\") + 1);
  prefix = framePrefix;
  subParts = parts;
  return isFileExist(path);
}

bool QZAnimationDesc::isPicture() const {
  // The extension starts at the first dot, so "a.b.plist" would count as a picture. With a prefix,
  // a file is a sequence whatever its extension.
  return prefix.empty() && (fileName.find('.') == fileName.npos || fileName.substr(fileName.find('.')) != ".plist");
}

std::vector<Ref<SpriteFrame>> QZAnimationDesc::findFrames() const {
  std::vector<Ref<SpriteFrame>> frames;
  if (isPicture()) {
    if (SpriteFrame* picture = spriteFrames().find(fileName)) frames.emplace_back(picture);
    return frames;
  }
  const std::string name = fileName.substr(0, fileName.find('.')) + "_" + (prefix.empty() ? "" : prefix + "_");
  // The number of frames found so far is also the number of the next one, so frames after a gap in
  // the numbering are not found.
  while (SpriteFrame* frame = spriteFrames().find(name + std::to_string(frames.size()) + ".png"))
    frames.emplace_back(frame);
  return frames;
}

bool QZAnimationClip::init() {
  setCascadeColorEnabled(true);
  setCascadeOpacityEnabled(true);
  return Node::init();
}

// --- Layers

class QZAnimation::Strip final : public Sprite {
 public:
  using Frames = std::vector<Ref<SpriteFrame>>;

  void addPart(Frames frames, unsigned loops) {
    count_ += frames.size() * loops;
    parts_.push_back({std::move(frames), loops});
  }
  size_t getCount() const { return count_; }
  // Limits an index to the last frame: with 10 frames, 12 becomes 9. An empty strip gives 0, for
  // which find() returns null.
  size_t clamp(size_t index) const { return index < count_ ? index : std::max<size_t>(count_, 1) - 1; }

  // Skips whole parts, then wraps within one. With 3 frames twice and then 4 frames once, index 4
  // is frame 1 of the first part, and index 7 is frame 7 - 6 = 1 of the second. An empty part has
  // a count of 0 and is passed over, so the modulo never divides by zero.
  SpriteFrame* find(size_t index) const {
    for (const auto& [frames, loops] : parts_) {
      const size_t count = frames.size() * loops;
      if (index < count) return frames[index % frames.size()];
      index -= count;
    }
    return nullptr;
  }
  // Finds the picture, not the position in time: when 5 frames play twice, index 7 is reported as
  // 2.
  int findShown() const {
    size_t before = 0;
    for (const auto& [frames, loops] : parts_) {
      const auto at = std::find(frames.begin(), frames.end(), getSpriteFrame());
      if (at != frames.end()) return static_cast<int>(before + (at - frames.begin()));
      before += frames.size() * loops;
    }
    return -1;
  }

  void show(size_t index) {
    if (SpriteFrame* frame = find(index)) setSpriteFrame(frame);
  }
  // Runs the index from `first` to the count, so that the last frame also gets its full time: from
  // 2 to 10 with 0.1 seconds each takes 0.8 seconds. The final value is one past the end, and
  // showAt() clamps it.
  TimedAction* playFrom(size_t first, float delayPerUnit) {
    const auto from = static_cast<float>(first), to = static_cast<float>(count_);
    return act::value((to - from) * delayPerUnit, from, to, {this, &Strip::showAt});
  }

 private:
  void showAt(float index) {
    constexpr float kRounding = 1e-3f;  // tolerance, so that rounding errors don't delay a frame
    // The cast cuts off decimals, so 2.9995 would still show frame 2; with the tolerance it shows
    // frame 3.
    show(clamp(static_cast<size_t>(index + kRounding)));
  }

  struct Part {
    Frames frames;
    unsigned loops;
  };
  std::vector<Part> parts_;
  size_t count_ = 0;
};

// --- Creating

QZAnimation::QZAnimation() = default;

QZAnimation::~QZAnimation() {
  removeAllChildren();
  layers_.clear();  // removes the sprites first, since a texture in use stays in memory
  // The list has one entry for each preload in useSheet(), so each registration is given back
  // exactly once.
  for (const auto& sheet : sheets_) qz_remove_plist_img_res(sheet);
}

QZAnimation* QZAnimation::create(const Descriptions& descriptions, QZAnimationDelegate* delegate, float delayPerUnit,
                                 bool allowEmpty) {
  return makeWith<QZAnimation>([&](QZAnimation& animation) {
    return animation.initWithPlistFileList(descriptions, delegate, delayPerUnit, allowEmpty);
  });
}

bool QZAnimation::initWithPlistFileList(const Descriptions& descriptions, QZAnimationDelegate* delegate,
                                        float delayPerUnit, bool allowEmpty) {
  if (!QZAnimationClip::init()) return false;
  setDelegate(delegate);
  setDelayPerUnit(delayPerUnit);
  if (descriptions.empty() && !allowEmpty)
    reportFailure(AfterFailure::gameEnded, "游戏资源已损坏，请重新安装游戏(ERROR_ANI_2)");
  for (const auto& description : descriptions) {
    // A null description ends the list; those after it get no layer.
    if (!description) break;
    addLayer(*description);
  }
  return true;
}

void QZAnimation::useSheet(const std::string& path) {
  // A sheet that the level has loaded stays in memory for the next fighter.
  if (spriteFrames().isSheetLoaded(path) && qz_get_plist_img_res_retain_cnt(path) == 0) return;
  qz_preload_plist_img_res(path, true);
  sheets_.push_back(path);
}

void QZAnimation::addLayer(const QZAnimationDesc& description) {
  // Must come first, since findFrames() only searches sheets that are loaded.
  useSheet(description.path);
  const Strip::Frames frames = description.findFrames();
  if (frames.empty()) logOnce("animation without frames: " + description.path + " " + description.prefix);

  // A description without frames still gets a layer, which keeps layer indices equal to
  // description indices.
  Strip* layer = make<Strip>();
  if (description.subParts.empty()) layer->addPart(frames, 1);
  for (const auto& [start, end, loops] : description.subParts) {
    const size_t from = static_cast<size_t>(std::max(0, start));
    // Turns the inclusive end into an exclusive one. Of 8 frames, start 2 and end 4 give the range
    // 2 to 5, three frames; an end of 20 or -1 gives 8. A part that starts behind the last frame
    // is dropped.
    const size_t to = end < 0 ? frames.size() : std::min(frames.size(), static_cast<size_t>(end) + 1);
    if (from < to) layer->addPart({frames.begin() + from, frames.begin() + to}, loops);
  }
  // A plain picture doesn't count, so an animation made only of pictures keeps a frame count of 0.
  // Among layers of equal length the first one stays the main layer.
  const bool counts = !description.isPicture() || !description.subParts.empty();
  if (counts && layer->getCount() > frameCount_) {
    frameCount_ = static_cast<unsigned>(layer->getCount());
    mainIndex_ = layers_.size();
  }
  addChild(layer, 0, static_cast<int>(layers_.size()));
  layers_.emplace_back(layer);
}

// --- Playing

void QZAnimation::play(float delay, unsigned startFrame) {
  // Stops the old actions first, or two of them would set the frames of the same layer. Layers
  // shorter than `startFrame` begin with their last frame.
  for (size_t i = 0; i < layers_.size(); ++i) {
    Strip& layer = *layers_[i];
    const size_t first = layer.clamp(startFrame);
    layer.stopAllActions();
    layer.show(first);
    // Nothing moves in a loop of one frame. Without a loop even a single frame needs its action,
    // because the main layer must still report the end.
    if (getIfLoop() && layer.getCount() <= 1) continue;
    Action* frames = layer.playFrom(getIfLoop() ? 0 : first, getDelayPerUnit());
    if (getIfLoop())
      frames = act::forever(frames);
    else if (i == mainIndex_)
      frames = act::sequence(
          {act::repeat(std::max(1u, getRepeatTimes()), frames), act::call({this, &QZAnimation::finishedPlaying})});
    layer.runAction(act::sequence({act::wait(delay), frames}));
  }
}

void QZAnimation::finishedPlaying() {
  QZAnimationDelegate* delegate = getDelegate();
  // Holds the delegate until this method returns, even if the callback gives up the last other
  // reference to it.
  const Ref<Object> alive = keepAlive(delegate);
  if (delegate) delegate->animationFinishedPlaying(this);
}

void QZAnimation::pause() {
  for (auto& layer : layers_) layer->pause();
  Node::pause();
}

void QZAnimation::resume() {
  for (auto& layer : layers_) layer->resume();
  Node::resume();
}

// The index isn't clamped here: a layer that is too short keeps the frame it has.
void QZAnimation::displayStaticFrame(unsigned index) {
  for (auto& layer : layers_) {
    layer->stopAllActions();
    layer->show(index);
  }
}

void QZAnimation::setAnimationActionManager(ActionManager* manager) {
  for (auto& layer : layers_) layer->setActionManager(manager);
}

void QZAnimation::setAnimationScheduler(Scheduler* scheduler) {
  for (auto& layer : layers_) layer->setScheduler(scheduler);
}

// --- Current frames

int QZAnimation::getCurrentFrameIndex() const { return layers_.empty() ? -1 : layers_[mainIndex_]->findShown(); }

SpriteFrame* QZAnimation::getSpriteFrameByIndex(unsigned index, unsigned layer) const {
  return layer < layers_.size() ? layers_[layer]->find(index) : nullptr;
}

unsigned QZAnimation::getSubAnimationCount() const { return static_cast<unsigned>(layers_.size()); }

Rect QZAnimation::getBoundingBoxByFrameIndex(unsigned index) const {
  // Without layers, 0 - 1 wraps to the largest unsigned number, which the range check turns into
  // null, and the box is empty.
  const SpriteFrame* frame = getSpriteFrameByIndex(index, getSubAnimationCount() - 1);
  if (!frame) return {};
  const Size size = frame->getRect().size;
  // The offset is that of the frame's centre. Offset (4, 6) and size 20 x 10 give the origin (-6,
  // 1).
  return {frame->getOffset() - Point{size.width, size.height} / 2, size};
}

// Copies only the frames, in layer order. Colour, opacity and running actions stay behind.
QZAnimationClip* QZAnimation::displayClip() const {
  auto* clip = QZAnimationClip::create();
  for (auto& layer : layers_) {
    auto* still = Sprite::create();
    still->setSpriteFrame(layer->getSpriteFrame());
    clip->addChild(still);
  }
  return clip;
}
