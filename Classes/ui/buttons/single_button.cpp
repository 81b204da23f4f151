#include "Classes/ui/buttons/single_button.h"

#include "Classes/app/sound_manager.h"
#include "Classes/pictures/custom_shaders.h"
#include "Classes/pictures/scale9_sprite.h"
#include "Classes/pictures/sprite.h"
#include "engine/text/label.h"

namespace {

/// The same picture or text once more, with what lies on it; null for any other node.
Node* copyOf(const Node& node) {
  Node* copy = nullptr;
  if (auto* sprite = dynamic_cast<const Sprite*>(&node)) {
    auto* same = QZSprite::create(false);
    same->setSpriteFrame(sprite->getSpriteFrame());
    same->setFlipX(sprite->isFlipX());
    same->setFlipY(sprite->isFlipY());
    copy = same;
  } else if (auto* patch = dynamic_cast<const NinePatch*>(&node)) {
    copy = QZScale9Sprite::createWithSpriteFrame(patch->getSpriteFrame(), patch->getCapInsets());
  } else if (auto* label = dynamic_cast<const Label*>(&node)) {
    copy = Label::create(label->getString(), label->getFontName(), label->getFontSize(), label->getDimensions(),
                         label->getHorizontalAlignment(), label->getVerticalAlignment());
  } else {
    return nullptr;
  }
  copy->setContentSize(node.getContentSize());
  copy->setScale(node.getScaleX(), node.getScaleY());
  copy->setAnchorPoint(node.getAnchorPoint());
  copy->setPosition(node.getPosition());
  copy->setColor(node.getColor());
  copy->setShaderProgram(node.getShaderProgram());
  copy->setCascadeColorEnabled(true);
  copy->setCascadeOpacityEnabled(true);
  for (const auto& child : node.getChildren())
    if (Node* part = copyOf(*child)) copy->addChild(part, child->getZOrder(), child->getTag());
  return copy;
}

void stretch(Node& node, QZSpriteParam param) {
  if (param != QZSpriteParam()) node.setScale(param.scaleX, param.scaleY);
}

}  // namespace

QZSingleButton* QZSingleButton::createWithDarkenSelectedEffect(int tag, Node* normal, Node* title, Handler onTap,
                                                               QZSpriteParam scale, QZSpriteParam titleScale) {
  return makeWith<QZSingleButton>([&](QZSingleButton& button) {
    return button.initWithDarkenSelectedEffect(tag, normal, title, std::move(onTap), scale, titleScale);
  });
}

QZSingleButton* QZSingleButton::createWithScalingSelectedEffect(int tag, Node* normal, Node* title, Handler onTap,
                                                                float scale) {
  return makeWith<QZSingleButton>([&](QZSingleButton& button) {
    return button.initWithScalingSelectedEffect(tag, normal, title, std::move(onTap), scale);
  });
}

bool QZSingleButton::init(int tag, Node* normal, Node* selected, Node* title, Handler onTap, QZSpriteParam titleScale) {
  core_ = MenuItem::create(normal, selected, std::move(onTap));
  core_->setTag(tag);
  setTag(tag);
  addChild(core_);
  for (Node* node : {static_cast<Node*>(this), static_cast<Node*>(core_), normal, selected}) {
    if (!node) continue;
    node->setCascadeColorEnabled(true);
    node->setCascadeOpacityEnabled(true);
  }
  setLabel(title, titleScale);
  return true;
}

bool QZSingleButton::initWithDarkenSelectedEffect(int tag, Node* normal, Node* title, Handler onTap,
                                                  QZSpriteParam scale, QZSpriteParam titleScale) {
  Node* pressed = normal ? copyOf(*normal) : nullptr;
  if (!pressed) return false;
  for (Node* image : {normal, pressed}) stretch(*image, scale);
  pressed->setColor(kPressed);
  return init(tag, normal, pressed, title, std::move(onTap), titleScale);
}

bool QZSingleButton::initWithScalingSelectedEffect(int tag, Node* normal, Node* title, Handler onTap, float scale) {
  Node* pressed = normal ? copyOf(*normal) : nullptr;
  if (!pressed || !init(tag, normal, pressed, title, std::move(onTap), {})) return false;
  pressed->setScale(scale);
  const float middle = (scale - 1) / 2 / std::max(scale, std::numeric_limits<float>::epsilon());
  pressed->setAnchorPoint({middle, middle});
  return true;
}

void QZSingleButton::setLabel(const Node* title, QZSpriteParam scale) {
  for (Node* image : {getNormalImage(), getSelectedImage()}) {
    if (!image) continue;
    image->removeChildByTag(kTitleTag);
    Node* copy = title ? copyOf(*title) : nullptr;
    if (!copy) continue;
    stretch(*copy, scale);
    copy->setPosition(image->getContentSize().width / 2, image->getContentSize().height / 2);
    image->addChild(copy, 0, kTitleTag);
  }
}

void QZSingleButton::setLabelOffset(Point offset) {
  for (Node* image : {getNormalImage(), getSelectedImage(), getDisabledImage()})
    if (Node* title = image ? image->getChildByTag(kTitleTag) : nullptr)
      title->setPosition(title->getPosition() + offset);
}

void QZSingleButton::setEnabled(bool enabled) {
  Menu::setEnabled(enabled);
  if (greysWhenDisabled_) setGray(!enabled);
}

void QZSingleButton::useDesaturationDisableEffect(bool on) {
  if (on == greysWhenDisabled_) return;
  greysWhenDisabled_ = on;
  setGray(on && !isEnabled());
}

void QZSingleButton::setGray(bool gray) {
  Shader* shader = gray ? Shader::find(QZShaderDesaturation) : Shader::standard();
  for (Node* image : {getNormalImage(), getSelectedImage(), getDisabledImage()}) {
    if (!image) continue;
    image->setShaderProgram(shader);
    for (const auto& child : image->getChildren()) child->setShaderProgram(shader);
  }
}

void QZSingleButton::disableForSeconds(float seconds) {
  if (seconds <= 0) return;
  setEnabled(false);
  scheduleOnce(&QZSingleButton::enableAgain, seconds);
}

Rect QZSingleButton::buttonBox() const {
  const Rect box = core_->getBoundingBox();
  return {box.origin + getPosition(), box.size};
}

void QZSingleButton::setBtnContentSize(Size size, bool resizeImages) {
  core_->setContentSize(size);
  if (!resizeImages) return;
  for (Node* image : {getNormalImage(), getSelectedImage(), getDisabledImage()})
    if (auto* patch = dynamic_cast<NinePatch*>(image)) patch->setPreferredSize(size);
}

/// Parents may have given it another tag than it was made with.
void QZSingleButton::tapped(Node& part) {
  QZSoundManager::sharedManager()->playSfx("SfxTap");
  part.setTag(getTag());
  Menu::tapped(part);
}
