/*
 * Shows a window with one row per buff, an icon and a time that counts down once a second. Rows
 * are added first, then `renderBlock` fits the background to them. The same background decides
 * whether a touch counts as inside.
 */
#include "Classes/battle/hud/buff_info_layer.h"

#include "Classes/app/game_states.h"
#include "Classes/battle/hud/buff_component.h"
#include "Classes/lib/server_time.h"
#include "Classes/ui/layout/layout.h"
#include "Classes/world/field/game_scene_protocol.h"

using namespace ui;

namespace {

constexpr float kMargin = 20, kStep = 38, kWidth = 140;

std::string inWords(float seconds) {
  return seconds == kForever ? "" : qzConvertSeceondsToStringFormat3(static_cast<time_t>(seconds));
}

}  // namespace

QZBuffInfoLayer::QZBuffInfoLayer() = default;
QZBuffInfoLayer::~QZBuffInfoLayer() = default;

bool QZBuffInfoLayer::init() {
  setTouchPriority(-30000);
  setTouchEnabled(true);
  ground_ = patch("item_info_bg.png", {}, {16, 16});
  lay(*this, {{ground_, at(0, 0).by(kBottomLeft)}});
  return true;
}

void QZBuffInfoLayer::addBuff(unsigned iconId, float secondsLeft) {
  QZSprite* icon = picture(getBuffIconName(iconId));
  icon->setScale(.73f);
  addLine(icon, secondsLeft);
}

void QZBuffInfoLayer::addExpMultiple(int times, float secondsLeft) {
  addLine(picture(getExpMultipleIconName(times)), secondsLeft);
}

// The row's height comes from the number of lines before this one is stored, so the first buff is
// at the bottom, at y = 20, and the next at 58.
void QZBuffInfoLayer::addLine(Node* icon, float secondsLeft) {
  Label* time = text(inWords(secondsLeft), {13, kWhite});
  lay(*ground_, {{icon, at(kMargin, kMargin + kStep * static_cast<float>(lines_.size())).by(kBottomLeft)},
                 {time, rightOf(icon, 10)}});
  lines_.push_back({time, secondsLeft});
}

void QZBuffInfoLayer::renderBlock() {
  // Three lines give a height of 150.
  const Size size{kWidth, 40 * static_cast<float>(lines_.size()) + 30};
  ground_->setPreferredSize(size);
  setContentSize(size);
}

void QZBuffInfoLayer::onEnter() {
  Layer::onEnter();
  schedule(&QZBuffInfoLayer::_updateBuffInfoLayer, 1);
}

void QZBuffInfoLayer::_updateBuffInfoLayer(float) {
  const QZGameSceneProtocol* fight = gameStates().currentGameScene();
  // Skipping the tick while the fight is paused keeps the shown times still, like the fight
  // itself.
  if (!fight || fight->isPaused()) return;
  for (Line& line : lines_) {
    // Stops at zero; the row stays in the list. An endless buff keeps its empty text only while
    // its value still equals `kForever` after the subtraction.
    line.left = std::max(line.left - 1, 0.f);
    line.time->setString(inWords(line.left));
  }
}

bool QZBuffInfoLayer::touchBegan(Touch* touch) {
  if (ground_->getBoundingBox().contains(touch->getLocationIn(*this))) return true;
  // This may free the layer, so no member may be used afterwards.
  removeFromParent();
  return false;
}
