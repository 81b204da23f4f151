#include <gtest/gtest.h>

#include <string>

#include "engine/controls/menu.h"
#include "engine/stage/director.h"
#include "engine/stage/scene.h"
#include "engine/text/label.h"
#include "engine/touch/touch_dispatcher.h"

namespace engine {
namespace {

Node* picture(float width, float height) {
  Node* node = Node::create();
  node->setContentSize({width, height});
  return node;
}

struct ControlsTest : testing::Test {
  ControlsTest() {
    director().replaceScene(scene);
    director().runFrame(0);
  }
  ~ControlsTest() override {
    touches.cancelAll();
    scene = nullptr;
    director().clear();
  }

  void press(Point place) { touches.began(1, place); }
  void move(Point place) { touches.moved(1, place); }
  void release(Point place) { touches.ended(1, place); }
  void tap(Point place) { press(place), release(place); }

  TouchDispatcher& touches = director().touches();
  Ref<Scene> scene{Scene::create()};
};

// --- Menus

struct MenuTest : ControlsTest {
  MenuTest() { scene->addChild(menu); }

  /// 20 × 20 points around its place. A tap writes its tag.
  MenuItem* add(int tag, Point place) {
    auto* item = MenuItem::create(picture(20, 20), picture(30, 30), write, picture(5, 5));
    item->setPosition(place);
    menu->addChild(item, 0, tag);
    return item;
  }
  std::string tapsOf(Point place) {
    tap(place);
    return std::exchange(taps, {});
  }
  static std::string look(const MenuItem* item) {
    std::string shown;
    if (item->getNormalImage()->isVisible()) shown += "normal";
    if (item->getSelectedImage()->isVisible()) shown += "selected";
    if (item->getDisabledImage()->isVisible()) shown += "disabled";
    return shown;
  }

  std::string taps;
  MenuItem::Handler write = [this](Object* sender) { taps += std::to_string(dynamic_cast<Node*>(sender)->getTag()); };
  Ref<Menu> menu{Menu::create()};
};

TEST_F(MenuTest, AReleaseInsideTapsTheItem) {
  MenuItem* item = add(1, {50, 50});
  add(2, {90, 50});
  EXPECT_EQ(item->getContentSize(), (Size{20, 20}));
  press({59, 59});
  EXPECT_EQ(look(item), "selected");
  move({61, 59});
  EXPECT_EQ(look(item), "normal");
  move({50, 50});
  EXPECT_EQ(look(item), "selected");
  EXPECT_EQ(taps, "");
  release({50, 50});
  EXPECT_EQ(look(item), "normal");
  EXPECT_EQ(std::exchange(taps, {}), "1");

  press({50, 50});
  release({90, 50});  // outside, and on another one
  press({50, 50});
  touches.cancelled(1);
  EXPECT_EQ(taps, "");
  EXPECT_EQ(look(item), "normal");
}

TEST_F(MenuTest, TakesOnlyTouchesForWhatCanBeTapped) {
  MenuItem* low = add(1, {50, 50});
  MenuItem* high = add(2, {55, 50});
  // Below it lies another menu, which gets what this one leaves.
  auto* below = MenuItem::create(picture(100, 100), nullptr, write);
  scene->addChild(Menu::create({below}), -1, 0);
  touches.add(menu, Control::kTouchPriority - 1, true);
  below->setTag(3);
  below->setPosition({50, 50});

  EXPECT_EQ(tapsOf({50, 50}), "2");
  high->setEnabled(false);
  EXPECT_EQ(look(high), "disabled");
  EXPECT_EQ(tapsOf({50, 50}), "1");
  low->setVisible(false);
  EXPECT_EQ(tapsOf({50, 50}), "3");
  high->setEnabled(true);
  high->setScale(0);  // as boards are when they begin to open
  EXPECT_EQ(tapsOf({50, 50}), "3");
  high->setScale(1);
  menu->setEnabled(false);
  EXPECT_EQ(tapsOf({50, 50}), "3");
  menu->setEnabled(true);
  scene->setVisible(false);
  EXPECT_EQ(tapsOf({50, 50}), "");
}

TEST_F(MenuTest, NothingIsTappedThatWasTakenAwayWhileHeld) {
  MenuItem* item = add(1, {50, 50});
  const std::function<void()> ways[] = {
      [&] { menu->setEnabled(false), menu->setEnabled(true); },
      [&] { menu->setTouchEnabled(false), menu->setTouchEnabled(true); },
      [&] { menu->removeFromParent(), scene->addChild(menu); },
      [&] { item->setEnabled(false); },
      [&] { item->setVisible(false); },
      [&] { item->removeFromParent(); },
  };
  for (auto& takeAway : ways) {
    item->setEnabled(true);
    item->setVisible(true);
    press({50, 50});
    EXPECT_TRUE(item->isSelected());
    takeAway();
    release({50, 50});
    EXPECT_EQ(taps, "");
  }
}

TEST_F(MenuTest, ASecondFingerNeitherTapsNorFallsThrough) {
  add(1, {50, 50});
  add(2, {90, 50});
  auto* below = MenuItem::create(picture(200, 200), nullptr, write);
  scene->addChild(Menu::create({below}), -1, 0);
  menu->setTouchPriority(-200);
  press({50, 50});
  touches.began(2, {90, 50});
  touches.ended(2, {90, 50});
  EXPECT_EQ(taps, "");
  release({50, 50});
  EXPECT_EQ(taps, "1");
}

TEST_F(MenuTest, AHandlerMayFreeItsMenu) {
  add(1, {50, 50})->onTap([&](Object*) {
    menu->removeFromParent();
    menu = nullptr;
    endFrame();
    taps += "gone";
  });
  EXPECT_EQ(tapsOf({50, 50}), "gone");
}

/// A close button: twice as large as its picture, which stands in the middle of it.
TEST_F(MenuTest, PicturesLieByTheirOwnAnchors) {
  Node* image = picture(20, 20);
  auto* item = MenuItem::create(image, image, write);  // the same node for both states
  menu->addChild(item, 0, 7);
  EXPECT_EQ(image->toWorld({}), (Point{-10, -10}));
  image->setAnchorPoint({-.25f, -.25f});
  EXPECT_EQ(image->toWorld({}), (Point{-5, -5}));
  press({});
  EXPECT_TRUE(image->isVisible());
  release({});
  EXPECT_TRUE(image->isVisible());
  EXPECT_EQ(taps, "7");
}

TEST_F(MenuTest, ALabelItemIsAsLargeAsItsText) {
  auto* item = LabelItem::create(Label::create("a", "Helvetica", 12), write);
  menu->addChild(item, 0, 4);
  const float narrow = item->getContentSize().width;
  EXPECT_EQ(tapsOf({narrow, 0}), "");
  item->setString("a longer one");
  EXPECT_EQ(item->getContentSize(), item->getLabel()->getContentSize());
  press({narrow, 0});
  EXPECT_GT(item->getScale(), 1);
  release({narrow, 0});
  EXPECT_EQ(item->getScale(), 1);
  EXPECT_EQ(taps, "4");
}

TEST_F(MenuTest, TogglesFlipBeforeTheirHandler) {
  MenuItem* states[] = {MenuItem::create(picture(20, 20), picture(20, 20)), MenuItem::create(picture(60, 20))};
  states[1]->setUserValue(6);
  auto* toggle = ToggleItem::create({states[0], states[1]});
  menu->addChild(toggle);
  toggle->onTap([&](Object*) { taps += std::to_string(toggle->getSelectedItem()->getUserValue()); });

  press({});
  EXPECT_TRUE(states[0]->getSelectedImage()->isVisible());
  release({});
  EXPECT_EQ(std::exchange(taps, {}), "6");
  EXPECT_FALSE(states[0]->isVisible());
  EXPECT_EQ(toggle->getContentSize(), (Size{60, 20}));
  EXPECT_EQ(tapsOf({29, 0}), "0");
  EXPECT_EQ(tapsOf({29, 0}), "");  // the first state is narrower

  toggle->onTap([&](Object*) { toggle->setSelectedIndex(0); });  // a tab that must not open
  tap({});
  EXPECT_EQ(toggle->getSelectedIndex(), 0);
  toggle->setSelectedIndex(2);
  EXPECT_EQ(toggle->getSelectedIndex(), 0);
}

}  // namespace
}  // namespace engine
