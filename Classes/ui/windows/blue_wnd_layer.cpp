/*
 * Builds a modal blue window around a content node and animates its opening and closing. Derived
 * classes call initWithBaseStyle, whose style bits choose the mask, the close button and the
 * animation, and add their parts with addExtenseComponent. Every change of size goes through
 * setWndSize to the virtual doLayout. Button taps arrive in onComponentTouched, which informs the
 * delegate first and then, for the close button, starts the exit.
 */
#include "Classes/ui/windows/blue_wnd_layer.h"

#include "Classes/pictures/scale9_with_shading_sprite.h"
#include "Classes/ui/effects/focused_mask_layer.h"
#include "engine/motion/actions.h"
#include "engine/stage/director.h"
#include "engine/touch/touch_dispatcher.h"

using namespace ui;

namespace {

constexpr float kTransition = .5f;

}  // namespace

void QZBlueWndLayer::loadLayerResources() {
  loadResources("interface/scenes/scene_login/scene_login_7/scene_login_7.plist");
}

bool QZBlueWndLayer::initWithBaseStyle(unsigned style, Size size) {
  if (!QZSelfControlResourcesLayer::init()) return false;  // called from the `init` of derived classes
  // Kept because the transitions choose their animation by it later.
  style_ = style;
  setTouchPriority(-25000);
  setTouchEnabled(true);
  director().touches().setModal(this, true);

  if (style & STYLE_PLAIN_MASK) maskNode_ = ColorLayer::create({0, 0, 0, 128});
  // If both mask bits are set, this one replaces the plain mask.
  if (style & STYLE_FOCUSED_MASK) maskNode_ = QZFocusedMaskLayer::createWithMaskOpacity(128);
  contentNode_ = Node::create();
  // Colour and opacity reach all parts through this node, so the exit can fade the whole window
  // with one action.
  contentNode_->setCascadeColorEnabled(true);
  contentNode_->setCascadeOpacityEnabled(true);
  // With its origin in the centre of the screen, parts are placed relative to the window's middle,
  // and scaling keeps the window centred.
  lay(*this, {{maskNode_, at(0, 0)}, {contentNode_, at(kCentre)}});

  frameSprite_ = QZScale9WithShadingSprite::createWithSpriteFrameName("u_blue_frm.png", "u_white_cloud_shading.png",
                                                                      {14, 14, 14, 224});
  separator_ = picture("u_blue_separator.png");
  closeButton_ = QZSingleButton::createWithDarkenSelectedEffect(kCloseTag, picture("u_red_close_btn.png"), nullptr,
                                                                {this, &QZBlueWndLayer::onComponentTouched});
  // The frame is added first, so that it is drawn below the others.
  for (Node* part :
       {static_cast<Node*>(frameSprite_), static_cast<Node*>(separator_), static_cast<Node*>(closeButton_)})
    addExtenseComponent(part);
  setCloseBtnVisible(style & STYLE_CLOSE_BUTTON);
  // Must follow the creation of the parts, since doLayout uses the button and the separator. An
  // override of doLayout also runs here, before the derived class has made its own parts.
  setWndSize(size);
  return true;
}

void QZBlueWndLayer::setWndSize(Size size) {
  wndSize_ = size;
  doLayout();
}

void QZBlueWndLayer::doLayout() {
  if (frameSprite_) frameSprite_->setPreferredSize(wndSize_);  // null if its pictures are missing
  const Point corner{wndSize_.width / 2, wndSize_.height / 2};
  // For 260 x 140 the corner is (130, 70), so the button goes to (119, 59) and the separator to
  // (108, 59).
  closeButton_->setPosition(corner - Point{11, 11});
  separator_->setPosition(corner - Point{22, 11});
}

void QZBlueWndLayer::setCloseBtnVisible(bool visible) {
  closeButton_->setVisible(visible);
  separator_->setVisible(visible);
}

void QZBlueWndLayer::addExtenseComponent(Node* node) {
  // Null and nodes that are already inside are ignored, so a part may be passed twice.
  if (node && node->getParent() != contentNode_) contentNode_->addChild(node);
}

void QZBlueWndLayer::onComponentTouched(Object* sender) {
  auto* part = dynamic_cast<Node*>(sender);
  // Read before the delegate is called, since the delegate may remove the part. The sender must be
  // a node.
  const int tag = part->getTag();
  // The delegate is fetched anew for each call, as the one before may have cleared it.
  if (QZWndLayerDelegate* owner = getWndDelegate()) owner->onComponentTouched(this, part);
  if (QZWndLayerDelegate* owner = getWndDelegate()) owner->onComponentTouchedByTag(this, tag);
  if (QZWndLayerDelegate* owner = getWndDelegate()) owner->onComponentTouchedByTag(this, tag, nullptr);
  // Other buttons do not close the window here; that is left to the delegate.
  if (tag == kCloseTag) closeClicked(sender);
}

void QZBlueWndLayer::closeClicked(Object*) {
  // Called when the exit begins, so with an animation the window stays on the screen for another
  // kTransition.
  if (QZWndLayerDelegate* owner = getWndDelegate()) owner->wndWillBeRemoved(this);
  startExitTransitionAni();
}

// --- Opening and closing

void QZBlueWndLayer::onEnter() {
  QZSelfControlResourcesLayer::onEnter();
  startEnterTransitionAni();
}

void QZBlueWndLayer::startEnterTransitionAni() {
  // Without an animation the window is simply there, and onEnterTransitionAniDone is not called.
  if (!(style_ & (STYLE_SPRING | STYLE_ZOOM))) return;
  rest(true);
  const bool spring = style_ & STYLE_SPRING;
  // A spring starts close to full size and overshoots, while a zoom grows from almost nothing.
  // With both bits set, the spring wins.
  contentNode_->setScale(spring ? .9f : .01f);
  contentNode_->runAction(act::scaleTo(kTransition, 1)->ease(spring ? ease::elasticOut() : ease::sineOut()));
  if (maskNode_) {
    // The mask's own opacity has to be read before it is set to 0, as it is the target of the
    // fade.
    const uint8_t shown = maskNode_->getOpacity();
    maskNode_->setOpacity(0);
    maskNode_->runAction(act::fadeTo(kTransition, shown));
  }
  runAction(act::sequence({act::wait(kTransition), act::call({this, &QZBlueWndLayer::onEnterTransitionAniDone})}));
}

void QZBlueWndLayer::startExitTransitionAni() {
  // Without an animation the exit is completed at once, within the same call.
  if (!(style_ & (STYLE_SPRING | STYLE_ZOOM))) return onExitTransitionAniDone();
  rest(true);
  if (style_ & STYLE_SPRING) {
    contentNode_->runAction(act::scaleTo(kTransition, .9f)->ease(ease::sineOut()));
    // At .9 the window would still be plainly visible, so a spring also needs a fade. A zoom ends
    // at .01 and needs none.
    contentNode_->runAction(act::fadeOut(kTransition));
  } else {
    contentNode_->runAction(act::scaleTo(kTransition, .01f)->ease(ease::sineIn()));
  }
  if (maskNode_) maskNode_->runAction(act::fadeTo(kTransition, 0));
  // Runs on the window itself and lasts as long as the animations of its parts, so the exit is
  // completed when they end.
  runAction(act::sequence({act::wait(kTransition), act::call({this, &QZBlueWndLayer::onExitTransitionAniDone})}));
}
