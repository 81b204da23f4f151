/*
 * Plays a banner across the screen: a band opens, a hero's face slides in, drifts and shoots out,
 * and the band closes. `init` builds the nodes, `play` starts the motions and the sounds, and
 * `stop` ends it and tells the caller. `showRound` can add a title. The motions run side by side
 * without waiting for each other and stay in step only because they share the same three
 * durations.
 */
#include "Classes/battle/hud/cut_in_animation.h"

#include "Classes/app/notices.h"
#include "Classes/app/sound_manager.h"
#include "Classes/ui/layout/layout.h"
#include "engine/motion/actions.h"
#include "engine/stage/director.h"
#include "engine/stage/layer.h"
#include "engine/text/bitmap_font.h"
#include "engine/text/bitmap_label.h"

using namespace ui;

namespace {

// Each sequence adds up to .3 + 2.1 + .2 = 2.6 seconds, so a change here must keep the sums in
// `play` and `showRound` equal.
constexpr float kIn = .3f, kStay = 2.1f, kOut = .2f;
constexpr float kBandHeight = 150;
constexpr const char* kRoundFont = "fonts/font_9_orange.fnt";

/// Adds lines that move past the face.
void addRays(Node& band) {
  constexpr int kRays = 14;
  const float width = band.getContentSize().width, way = width + 200;
  for (int i = 0; i < kRays; ++i) {
    // 37 and 14 have no common factor, so each ray gets a different fourteenth of its period as
    // delay. Ray 1 has 9/14 of .4 seconds, about .26.
    const float start = static_cast<float>(i * 37 % kRays) / kRays, seconds = .35f + .05f * static_cast<float>(i % 4);
    QZSprite* ray = picture("cut_in_ray.png");
    ray->setScale(2 + static_cast<float>(i % 3), 1);
    ray->setOpacity(static_cast<uint8_t>(90 + 40 * (i % 4)));
    lay(band, {{ray, at(width + 100, kBandHeight * (static_cast<float>(i) + .5f) / kRays)}});
    // `place` takes the position that `lay` has just set, so the ray must be laid out first.
    // Twelve passes of at least .35 seconds last 4.2 seconds, longer than the banner.
    ray->runAction(act::sequence(
        {act::wait(start * seconds),
         act::repeat(12, act::sequence({act::moveBy(seconds, {-way, 0}), act::place(ray->getPosition())}))}));
  }
}

}  // namespace

bool QZCutInAnimation::init(unsigned roleId) {
  const Size window = director().getWinSize();
  setContentSize(window);
  shade_ = ColorLayer::create({0, 0, 0, 150}, window);
  band_ = GradientLayer::create({150, 30, 20, 235}, {236, 130, 30, 235}, {1, 0});
  band_->setContentSize({window.width, kBandHeight});
  band_->setAnchorIgnoredForPosition(false);
  face_ = picture("cut_in_hero_" + std::to_string(roleId) + ".png");
  // The rays take their distance from the band's width, so its size must be set before this.
  addRays(*band_);
  for (const float y : {0.f, kBandHeight}) {
    Node* edge = ColorLayer::create({255, 236, 170, 255}, {window.width, 2});
    edge->setAnchorIgnoredForPosition(false);
    lay(*band_, {{edge, at(window.width / 2, y)}});
  }
  lay(*band_, {{face_, at(kLeft, -150), kNoTag, 1}});
  lay(*this, {{shade_, at(0, 0)}, {band_, at(kCentre)}});
  return true;
}

void QZCutInAnimation::play(Callback<> ended) {
  ended_ = std::move(ended);
  const Size window = director().getWinSize();
  sounds().playSfx("SfxCutInStart");
  band_->setScaleY(0);
  // Opens in .15 seconds and then waits for the rest of `kIn` as well, so that it closes just as
  // the face leaves.
  band_->runAction(act::sequence({act::scaleTo(kIn / 2, 1, 1), act::wait(kIn / 2 + kStay), act::scaleTo(kOut, 1, 0)}));
  face_->runAction(
      act::sequence({act::moveTo(kIn, {window.width * .22f, kBandHeight / 2})->ease(ease::sineOut()),
                     act::moveBy(kStay, {30, 0}), act::moveBy(kOut, {window.width, 0})->ease(ease::sineIn())}));
  runAction(act::sequence({act::wait(kIn + kStay), act::call([] { sounds().playSfx("SfxCutInEnd"); }), act::wait(kOut),
                           act::call({this, &QZCutInAnimation::stop})}));
}

void QZCutInAnimation::preload() {
  BitmapFont::load(kRoundFont);
  for (const char* sound : {"SfxCutInStart", "SfxCutInEnd"}) sounds().preloadSfx(std::string_view(sound));
}

// Call it together with `play`, since the title runs on its own timing. If the font can't be
// loaded, a tip appears and the banner goes on without a title.
void QZCutInAnimation::showRound(unsigned round) {
  constexpr int kAboveFace = 999;
  constexpr float kLarge = 4;
  auto* title = BitmapLabel::create("第" + std::to_string(round) + "回", kRoundFont);
  if (!title) return void(notices().showGameTip("资源丢失(" + std::string(kRoundFont) + ")"));
  title->setScale(kLarge);
  title->runAction(act::sequence(
      {act::scaleTo(kIn, 1), act::wait(kStay), act::together({act::scaleTo(kOut, kLarge), act::fadeOut(kOut)})}));
  lay(*this, {{title, at(kCentre, 0, 32), kNoTag, kAboveFace}});
}

void QZCutInAnimation::stop() {
  // Keeps this node alive until the end of the method, even if its parent held the last reference.
  const Ref<Node> self(this);
  // Emptying the member first means that a second `stop` doesn't call back again, and that the
  // callback may start a new `play` with its own.
  const Callback<> ended = std::exchange(ended_, nullptr);
  if (removes_) removeFromParent();
  if (ended) ended();
}
