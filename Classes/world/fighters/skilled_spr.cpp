/*
 * Adds an HP frame, an HP bar and a name to the picture of a fighter. Frame and bar are created
 * hidden with the sprite, and showHP brings them up for a second; the name label is built on first
 * demand. A new animation offset moves these signs together, and mirroring the sprite is undone on
 * each of them.
 */
#include "Classes/world/fighters/skilled_spr.h"

#include <algorithm>

#include "Classes/data/fighters/game_obj_data.h"
#include "Classes/pictures/sprite.h"
#include "Classes/pictures/stroked_label_ttf.h"
#include "Classes/ui/layout/layout.h"
#include "Classes/world/objects/game_obj.h"
#include "engine/motion/actions.h"

namespace {
constexpr Point kNameAboveBar{0, 11};
}

bool QZSkilledSpr::init(QZGameObj* enemy) {
  if (!QZGameSpr::init(enemy)) return false;
  frame_ = QZSprite::createWithSpriteFrameName("enemy_hp_frame.png");
  bar_ = ProgressBar::create(QZSprite::createWithSpriteFrameName("enemy_hp_bar.png"));
  for (Node* node : {frame_.get(), static_cast<Node*>(bar_.get())}) {
    node->setVisible(false);
    addChild(node);
  }
  return true;
}

void QZSkilledSpr::setNameVisible(bool visible) {
  if (!name_ && visible) {
    const auto* data = dynamic_cast<const QZGameObjData*>(getMovableObj()->getData());
    auto* label = QZStrokedLabelTTF::create(data ? data->name : "", ui::kFont, 11);
    label->setColor(kYellow);
    label->setOutline(TextOutline{{10, 10, 10}, .75f});
    // The label may have missed earlier calls of setAnimationOffset and setScaleX, so it takes
    // place and mirroring from the frame.
    label->setPosition(frame_->getPosition() + kNameAboveBar);
    label->setScaleX(frame_->getScaleX());
    addChild(label);
    name_ = label;
  }
  if (name_) name_->setVisible(visible);
}

void QZSkilledSpr::showHP(const QZGameObj& enemy) {
  constexpr float kFull = 99.9f, kShowing = 1;
  frame_->setVisible(true);
  bar_->setVisible(true);
  // Without stopping the old actions, the hide of an earlier call would cut the new display short.
  frame_->stopAllActions();
  bar_->stopAllActions();
  frame_->runAction(act::fadeOut(kShowing));
  bar_->setPercentage(enemy.getHP() / enemy.getSumHPBase() * kFull);
  bar_->runAction(act::sequence({act::wait(kShowing), act::hide()}));
}

void QZSkilledSpr::setAnimationOffset(Point offset) {
  QZGameSpr::setAnimationOffset(offset);
  constexpr float kMaxAboveBody = 26;  // above the body, pictures may have much more empty space
  // With an offset of 40 and a body top of 50, the signs sit at min(80, 76) = 76.
  const Point above{0, std::min(2 * offset.y, getMovableObj()->getBodyRect().maxY() + kMaxAboveBody)};
  frame_->setPosition(above);
  bar_->setPosition(above);
  if (name_) name_->setPosition(above + kNameAboveBar);
}

/// Mirrors the picture, but not the name and the bar.
void QZSkilledSpr::setScaleX(float scale) {
  QZGameSpr::setScaleX(scale);
  // The signs inherit the sprite's negative scale; a second -1 makes them readable again.
  for (const auto& sign : signs())
    if (sign) sign->setScaleX(scale < 0 ? -1 : 1);
}
