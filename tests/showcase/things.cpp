/*
 * Makes the pieces that both scenes are put together from. addLandscape() adds its nodes to the
 * scene itself; the other functions return a node that the caller has to add. The knight also has
 * to be placed by the caller, while the rest take their place as an argument.
 */
#include "tests/showcase/things.h"

#include "engine/draw/nine_patch.h"
#include "engine/draw/sprite.h"
#include "engine/motion/actions.h"
#include "engine/stage/layer.h"
#include "engine/text/label.h"

namespace showcase {

using namespace engine;

// The sky is added first and the hills last, from the back to the front.
void addLandscape(Scene& scene, ColorA skyAbove, ColorA skyBelow, Color light) {
  scene.addChild(GradientLayer::create(skyAbove, skyBelow));
  for (const Point place : {Point{60, 285}, Point{300, 255}, Point{440, 295}}) {
    auto* cloud = Sprite::create("cloud.png");
    cloud->setPosition(place);
    cloud->setColor(light);
    cloud->setOpacity(190);
    // The two moves cancel out, 30 there and 30 back, so a cloud doesn't drift away however often
    // they repeat.
    cloud->runAction(act::forever(act::sequence({act::moveBy(9, {30, 0}), act::moveBy(9, {-30, 0})})));
    scene.addChild(cloud);
  }
  auto* hills = Sprite::create("hills.png");
  hills->setAnchorPoint({0, 0});
  hills->setColor(light);
  scene.addChild(hills);
}

SkeletonNode* knight(std::string_view skin, std::string_view animation) {
  auto* node = SkeletonNode::create(SkeletonData::create("walker.json", "walker.atlas", 1));
  node->setSkin(skin);
  node->setAnimation(animation, true);
  return node;
}

Menu* button(std::string_view text, Point place, MenuItem::Handler handler) {
  // Makes a new node at each call, since the item needs two: one in full white and one dimmed to
  // 190.
  const auto look = [&](Color light) {
    auto* patch = NinePatch::create("button.png");
    patch->setPreferredSize({110, 34});
    patch->setColor(light);
    return patch;
  };
  auto* item = MenuItem::create(look(kWhite), look({190, 190, 190}), std::move(handler));
  auto* label = Label::create(text, "Helvetica-Bold", 16);
  label->setOutline(TextOutline{{110, 40, 15}, 1});
  // Half of 110 by 34, the middle of the button.
  label->setPosition({55, 17});
  item->addChild(label, 1);
  // The place goes to the item; the menu that is returned keeps its own position.
  item->setPosition(place);
  return Menu::create({item});
}

Node* panel(Size size, Point place) {
  auto* patch = NinePatch::create("panel.png");
  patch->setPreferredSize(size);
  patch->setPosition(place);
  return patch;
}

Node* title(std::string_view text, Point place) {
  auto* label = Label::create(text, "Helvetica-Bold", 26);
  label->setColor({255, 226, 120});
  label->setOutline(TextOutline{{90, 50, 20}, 2});
  label->setPosition(place);
  return label;
}

}  // namespace showcase
