/*
 * Wraps a single menu item, the core, in a menu of its own and gives it a title and effects for
 * the pressed state. The special init variants first run the basic init, which creates the core;
 * the title, size and picture methods use it without a check, so they need a successful init. The
 * core owns the reaction to a press: it shows a separate picture, scales the normal one or darkens
 * everything. A tap goes through tapped, which gives the item the button's current tag before the
 * handler sees it.
 */
#include "Classes/ui/buttons/single_button.h"

#include "Classes/lib/app_core.h"
#include "Classes/pictures/custom_shaders.h"
#include "Classes/pictures/scale9_sprite.h"
#include "engine/core/log.h"

namespace {

// The default scale of 1 means "leave it alone", so a picture that was scaled or mirrored
// beforehand stays that way.
void stretch(Node& node, QZSpriteParam param) {
  if (param != QZSpriteParam()) node.setScale(param.scaleX, param.scaleY);
}

/// Colours the nodes that don't inherit their parent's colour.
void shadeTheRest(const Node& node, Color by) {
  // Children of a node that cascades its colour already have it. The search still goes on below
  // them, since a deeper node may not cascade.
  for (const auto& child : node.getChildren()) {
    if (!node.isCascadeColorEnabled()) child->updateDisplayedColor(by);
    shadeTheRest(*child, by);
  }
}

void fadeWithItsParent(Node& node) {
  node.setCascadeOpacityEnabled(true);
  for (const auto& child : node.getChildren()) fadeWithItsParent(*child);
}

void shadeAll(Node& node, Shader* shader) {
  node.setShaderProgram(shader);
  for (const auto& child : node.getChildren()) shadeAll(*child, shader);
}

/// A button's item. If it has no separate picture for the pressed state, the normal one becomes darker or changes its
/// size.
class Core : public MenuItem {
 public:
  using MenuItem::init;
  float growth = 1;
  Ref<Node> title;

  void setSelected(bool selected) override {
    // A repeated press must stop here. Otherwise grow would take the enlarged scale for the
    // picture's own: with a growth of 1.2, the second call would lead to 1.44.
    if (selected == isSelected()) return;
    MenuItem::setSelected(selected);
    // The title is a child of just one picture, so it has to move to the one that is shown now.
    // This comes after the base call because shownImage depends on isSelected.
    if (getSelectedImage() && title) shownImage()->addChild(title);
    if (getSelectedImage()) return;
    if (growth != 1) return grow(selected);
    setColor(selected ? QZSingleButton::kPressed : kWhite);
    shadeTheRest(*this, getColor());
  }

  Node* shownImage() const { return isSelected() && getSelectedImage() ? getSelectedImage() : getNormalImage(); }

 private:
  /// Scales the picture around its centre.
  void grow(bool pressed) {
    Node& image = *getNormalImage();
    if (pressed) ownScale_ = {image.getScaleX(), image.getScaleY()};
    // Moving the anchor by this fraction offsets the growth. With a growth of 1.2, a picture 60
    // wide becomes 72 wide and `middle` is 1/12, so it shifts left by 6, half of the extra 12. On
    // release `middle` is 0 and the anchor returns to the corner.
    const float now = pressed ? growth : 1, middle = (now - 1) / 2 / now;
    image.setScale(ownScale_.x * now, ownScale_.y * now);
    image.setAnchorPoint({middle, middle});
  }

  Point ownScale_{1, 1};
};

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
  // A missing picture makes init fail. A picture without a size is only logged, and the button is
  // still created.
  if (!normal || normal->getContentSize() == Size())
    logError("button " + std::to_string(tag) + (normal ? " has no size: nobody can tap it" : " has no picture"));
  if (!normal) return false;
  core_ = make<Core>(normal, selected, std::move(onTap));
  core_->setTag(tag);
  setTag(tag);
  addChild(core_);
  fadeWithItsParent(*this);
  // Opacity is passed down at every depth, but colour only from these nodes to their children. For
  // deeper levels, shadeTheRest passes on the colour of a press.
  for (Node* node : {static_cast<Node*>(this), static_cast<Node*>(core_), normal, selected})
    if (node) node->setCascadeColorEnabled(true);
  setLabel(title, titleScale);
  return true;
}

bool QZSingleButton::initWithDarkenSelectedEffect(int tag, Node* normal, Node* title, Handler onTap,
                                                  QZSpriteParam scale, QZSpriteParam titleScale) {
  if (!init(tag, normal, nullptr, title, std::move(onTap), titleScale)) return false;
  // The title is a child of the picture, so this scale multiplies its own: a `scale` of 2 with a
  // `titleScale` of .5 shows the title at its natural size.
  stretch(*normal, scale);
  return true;
}

bool QZSingleButton::initWithScalingSelectedEffect(int tag, Node* normal, Node* title, Handler onTap, float scale) {
  if (!init(tag, normal, nullptr, title, std::move(onTap), {})) return false;
  // The cast holds because init always creates a Core. A growth of 1 selects the darkening effect
  // instead.
  static_cast<Core&>(*core_).growth = scale;
  return true;
}

Node* QZSingleButton::getTitle() const { return static_cast<Core&>(*core_).title; }

void QZSingleButton::setLabel(Node* title, QZSpriteParam scale) {
  auto& core = static_cast<Core&>(*core_);
  // The old title goes first, so a null `title` simply removes it.
  if (core.title) core.title->removeFromParent();
  core.title = title;
  if (!title) return;
  Node& image = *core.shownImage();
  stretch(*title, scale);
  fadeWithItsParent(*title);
  // The new title starts in the centre of the shown picture, so an offset given to the previous
  // title is lost.
  title->setPosition(image.getContentSize().width / 2, image.getContentSize().height / 2);
  image.addChild(title, 0);
}

void QZSingleButton::setLabelOffset(Point offset) {
  // Offsets add up: two calls with {3, 0} move the title by 6.
  if (Node* title = getTitle()) title->setPosition(title->getPosition() + offset);
}

void QZSingleButton::setEnabled(bool enabled) {
  Menu::setEnabled(enabled);
  if (greysWhenDisabled_) setGray(!enabled);
}

void QZSingleButton::useDesaturationDisableEffect(bool on) {
  if (on == greysWhenDisabled_) return;
  greysWhenDisabled_ = on;
  // Applies the choice to the present state at once. Switching it off restores the standard shader
  // even while the button is disabled.
  setGray(on && !isEnabled());
}

void QZSingleButton::setGray(bool gray) {
  Shader* shader = gray ? Shader::find(QZShaderDesaturation) : Shader::standard();
  for (const auto& image : core_->getChildren()) shadeAll(*image, shader);
}

void QZSingleButton::disableForSeconds(float seconds) {
  if (seconds <= 0) return;
  setEnabled(false);
  // The timer ends in setEnabled, so the grey look is removed together with the lock.
  scheduleOnce(&QZSingleButton::enableAgain, seconds);
}

// The item's box is in the button's own coordinates. The transform adds the button's position,
// scale and mirroring.
Rect QZSingleButton::buttonBox() const { return getTransform()(core_->getBoundingBox()); }

void QZSingleButton::setBtnContentSize(Size size, bool resizeImages) {
  // The area for touches changes in any case. Of the pictures, only nine-patches can follow; the
  // cast also skips those that are null.
  core_->setContentSize(size);
  if (!resizeImages) return;
  for (Node* image : {getNormalImage(), getSelectedImage(), getDisabledImage()})
    if (auto* patch = dynamic_cast<NinePatch*>(image)) patch->setPreferredSize(size);
}

/// Passes on the tag of the whole button, which a parent may have changed.
void QZSingleButton::tapped(Node& part) {
  appCore().playTapSound();
  part.setTag(getTag());
  Menu::tapped(part);
}
