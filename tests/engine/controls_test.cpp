/*
 * Sends touches and typed text to menus, sliders and edit boxes, and checks what their handlers
 * and delegates are told. The base fixture makes a scene current and sends touches through the
 * director's dispatcher, so priorities, swallowing and hit tests take part as in a running game.
 * Each group of tests adds its controls and a record of the calls: a string of tags, a list of
 * values or a log of events. Many cases take a control away during a touch or from inside its own
 * callback, where the order of release matters.
 */
#include <gtest/gtest.h>

#include <string>

#include "engine/controls/edit_box.h"
#include "engine/controls/menu.h"
#include "engine/controls/slider.h"
#include "engine/draw/sprite.h"
#include "engine/stage/director.h"
#include "engine/stage/scene.h"
#include "engine/text/label.h"
#include "engine/touch/touch_dispatcher.h"

namespace engine {
namespace {

// Menu items need only the size and visibility of their pictures, so a bare node will do and no
// texture is loaded.
Node* picture(float width, float height) {
  Node* node = Node::create();
  node->setContentSize({width, height});
  return node;
}

struct ControlsTest : testing::Test {
  ControlsTest() {
    director().replaceScene(scene);
    // A frame of no duration lets the director take up the new scene before the first touch
    // arrives.
    director().runFrame(0);
  }
  ~ControlsTest() override {
    // Fingers that a test left down are cancelled while the scene still exists. Then the test
    // gives up its own reference, so that it doesn't keep the scene alive past clear().
    touches.cancelAll();
    scene = nullptr;
    director().clear();
  }

  // These helpers use finger 1 throughout; a test with a second finger calls the dispatcher
  // itself.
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

  /// Adds an item of 20 × 20 points, centred at `place`. A tap writes its tag.
  MenuItem* add(int tag, Point place) {
    // The three pictures differ in size, so a test can tell which of them sets the item's touch
    // area.
    auto* item = MenuItem::create(picture(20, 20), picture(30, 30), write, picture(5, 5));
    item->setPosition(place);
    menu->addChild(item, 0, tag);
    return item;
  }
  std::string tapsOf(Point place) {
    tap(place);
    return std::exchange(taps, {});
  }
  // Pictures shown together give a joined word such as "normalselected", so comparing with one
  // name also proves that the others are hidden. The item must have all three pictures, as those
  // from add() do.
  static std::string look(const MenuItem* item) {
    std::string shown;
    if (item->getNormalImage()->isVisible()) shown += "normal";
    if (item->getSelectedImage()->isVisible()) shown += "selected";
    if (item->getDisabledImage()->isVisible()) shown += "disabled";
    return shown;
  }

  std::string taps;
  MenuItem::Handler write = [this](Object* sender) { taps += std::to_string(dynamic_cast<Node*>(sender)->getTag()); };
  // The reference keeps the menu alive while a test takes it out of the scene and puts it back.
  Ref<Menu> menu{Menu::create()};
};

TEST_F(MenuTest, ItemIsTappedWhenTheFingerIsReleasedOnIt) {
  MenuItem* item = add(1, {50, 50});
  add(2, {90, 50});
  EXPECT_EQ(item->getContentSize(), (Size{20, 20}));
  press({59, 59});
  EXPECT_EQ(look(item), "selected");
  // The item spans 40 to 60. This point is outside it but within the selected picture, which
  // reaches 65, so the touch area mustn't grow while the item is pressed.
  move({61, 59});
  EXPECT_EQ(look(item), "normal");
  move({50, 50});
  EXPECT_EQ(look(item), "selected");
  EXPECT_EQ(taps, "");
  release({50, 50});
  EXPECT_EQ(look(item), "normal");
  EXPECT_EQ(std::exchange(taps, {}), "1");

  press({50, 50});
  release({90, 50});  // released outside, and on another item
  press({50, 50});
  touches.cancelled(1);
  EXPECT_EQ(taps, "");
  EXPECT_EQ(look(item), "normal");
}

TEST_F(MenuTest, TouchesThatHitNoItemGoToTheMenuBelow) {
  MenuItem* low = add(1, {50, 50});
  MenuItem* high = add(2, {55, 50});
  // The menu below gets the touches that this one doesn't claim.
  auto* below = MenuItem::create(picture(100, 100), nullptr, write);
  scene->addChild(Menu::create({below}), -1, 0);
  // The lower number puts this menu ahead of the one below, and swallowing keeps the touches it
  // claims from going further.
  touches.add(menu, Control::kTouchPriority - 1, true);
  below->setTag(3);
  below->setPosition({50, 50});

  // Both items cover this point; the one added last is on top and wins.
  EXPECT_EQ(tapsOf({50, 50}), "2");
  high->setEnabled(false);
  EXPECT_EQ(look(high), "disabled");
  EXPECT_EQ(tapsOf({50, 50}), "1");
  low->setVisible(false);
  EXPECT_EQ(tapsOf({50, 50}), "3");
  high->setEnabled(true);
  // A scale of 0 leaves no area to hit, and no inverse by which a touch could be mapped into the
  // item.
  high->setScale(0);  // like the small chat when it starts to open
  EXPECT_EQ(tapsOf({50, 50}), "3");
  high->setScale(1);
  menu->setEnabled(false);
  EXPECT_EQ(tapsOf({50, 50}), "3");
  menu->setEnabled(true);
  scene->setVisible(false);
  EXPECT_EQ(tapsOf({50, 50}), "");
}

TEST_F(MenuTest, RemovedItemsAreNotTapped) {
  MenuItem* item = add(1, {50, 50});
  // After the first three ways everything is enabled and in place again, so only a forgotten touch
  // explains the missing tap. Removing the item has to come last, since nothing puts it back and
  // nothing else may be keeping it alive.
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
    // Without this check the loop would also pass if the press had never reached the item.
    EXPECT_TRUE(item->isSelected());
    takeAway();
    release({50, 50});
    EXPECT_EQ(taps, "");
  }
}

TEST_F(MenuTest, SecondFingerIsSwallowed) {
  add(1, {50, 50});
  add(2, {90, 50});
  // Centred at the origin, it reaches to 100 and so lies under both items. If the second finger
  // were passed on, this item would write its tag.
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

/// A list scrolls with the finger, so the finger never leaves a button in it.
TEST_F(MenuTest, DragInAScrollingListIsNoTap) {
  add(1, {50, 50});
  for (const bool swallows : {false, true}) {
    // The item spans 40 to 60, so neither drag leaves it. Without swallowing, 3 points still count
    // as a tap and 6 don't, even though the finger returns to where it began: the way travelled
    // decides, not the end point.
    menu->setSwallowsTouches(swallows);
    press({50, 50});
    move({53, 50});
    release({50, 50});
    EXPECT_EQ(std::exchange(taps, {}), "1");
    press({50, 50});
    move({56, 50});
    release({50, 50});
    EXPECT_EQ(std::exchange(taps, {}), swallows ? "1" : "");
  }
}

/// Shield layers take the touches in their regions, and pass them on to some controls.
TEST_F(MenuTest, OtherLayersMayPassTouchesOn) {
  MenuItem* item = add(1, {50, 50});
  menu->setTouchEnabled(false);
  EXPECT_EQ(tapsOf({50, 50}), "");
  Ref<Touch> touch = make<Touch>(1, Point{50, 50});
  // With touches off, the menu gets nothing from the dispatcher but still answers direct calls.
  EXPECT_TRUE(menu->touchBegan(touch));
  menu->touchEnded(touch);
  EXPECT_EQ(std::exchange(taps, {}), "1");
  menu->touchBegan(touch);
  touch = make<Touch>(1, Point{50, 50});  // the shield has dropped the last touch without calling the menu
  endFrame();
  EXPECT_TRUE(item->isSelected());
  // The first touch was neither ended nor cancelled. A new one must still be accepted, and it
  // gives one tap, not two.
  menu->touchBegan(touch);
  menu->touchEnded(touch);
  EXPECT_EQ(taps, "1");
}

TEST_F(MenuTest, HandlerMayReleaseItsMenu) {
  // The lambda still uses its captured `this` after the menu is released, so the handler has to
  // stay alive until it returns, even if its item doesn't.
  add(1, {50, 50})->onTap([&](Object*) {
    menu->removeFromParent();
    menu = nullptr;
    endFrame();
    taps += "gone";
  });
  EXPECT_EQ(tapsOf({50, 50}), "gone");
}

/// A button holds its handler weakly.
TEST_F(MenuTest, TapIsIgnoredAfterTheHandlerIsDestroyed) {
  struct Board : Object {
    void close(Object*) { ++*closed; }
    int* closed = nullptr;
  };
  int closed = 0;
  Ref<Board> board(new Board);
  // The counter lives outside the board, so it can be read once the board is gone.
  board->closed = &closed;
  menu->addChild(MenuItem::create(picture(20, 20), nullptr, {board.get(), &Board::close}));
  tap({});
  board = nullptr;
  tap({});
  EXPECT_EQ(closed, 1);
}

/// For example, a close button is twice as large as its centred picture.
TEST_F(MenuTest, PicturesOfItemsArePlacedByTheirAnchors) {
  Node* image = picture(20, 20);
  auto* item = MenuItem::create(image, image, write);  // the same node for both states
  menu->addChild(item, 0, 7);
  EXPECT_EQ(image->toWorld({}), (Point{-10, -10}));
  image->setAnchorPoint({-.25f, -.25f});
  // The picture's anchor point goes to the item's lower left corner, at -10. An anchor of -.25
  // lies 5 points before the picture's own corner, so the picture starts at -10 + 5 = -5.
  EXPECT_EQ(image->toWorld({}), (Point{-5, -5}));
  // One node serves as both pictures, so hiding one state after showing the other would make the
  // button vanish.
  press({});
  EXPECT_TRUE(image->isVisible());
  release({});
  EXPECT_TRUE(image->isVisible());
  EXPECT_EQ(taps, "7");
}

TEST_F(MenuTest, LabelItemIsAsLargeAsItsText) {
  auto* item = LabelItem::create(Label::create("a", "Helvetica", 12), write);
  menu->addChild(item, 0, 4);
  const float narrow = item->getContentSize().width;
  // The item is centred at 0 and reaches only half of `narrow`; the same point is hit once the
  // longer text has widened it.
  EXPECT_EQ(tapsOf({narrow, 0}), "");
  item->setString("a longer one");
  EXPECT_EQ(item->getContentSize(), item->getLabel()->getContentSize());
  press({narrow, 0});
  // There is no second picture for the pressed state, so the label grows instead.
  EXPECT_GT(item->getScale(), 1);
  release({narrow, 0});
  EXPECT_EQ(item->getScale(), 1);
  EXPECT_EQ(taps, "4");
}

TEST_F(MenuTest, ToggleChangesItsStateBeforeTheHandlerIsCalled) {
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
  // At 60 wide the second state reaches x 30, so 29 hits it. That tap switches back to the first
  // state, which reaches only 10, and the same point then misses.
  EXPECT_EQ(tapsOf({29, 0}), "0");
  EXPECT_EQ(tapsOf({29, 0}), "");  // the first state is smaller

  toggle->onTap([&](Object*) { toggle->setSelectedIndex(0); });  // the handler refuses the new state
  tap({});
  EXPECT_EQ(toggle->getSelectedIndex(), 0);
  // There are two states, so index 2 is out of range and changes nothing.
  toggle->setSelectedIndex(2);
  EXPECT_EQ(toggle->getSelectedIndex(), 0);
}

// --- Sliders

struct SliderTest : ControlsTest {
  static Sprite* sprite(float width, float height) {
    // The frame may be larger than its texture, as only its size counts here.
    return Sprite::createWithSpriteFrame(SpriteFrame::create(Texture::createEmpty(8, 8), {0, 0, width, height}));
  }
  SliderTest() {
    slider->setPosition(100, 100);
    // Reads the value from the slider, so the slider has to store it before it calls.
    slider->onChange([this](Object*) { told.push_back(slider->getValue()); });
    scene->addChild(slider);
  }

  std::vector<float> told;
  Slider* slider = Slider::create(sprite(100, 10), sprite(100, 10), sprite(20, 20));  // the track goes from x 50 to 150
};

TEST_F(SliderTest, DraggingChangesTheValue) {
  slider->setMaximumValue(10);
  // The track is 10 high and ends at y 105, so only the thumb, centred at x 50, is hit at 109. The
  // value is (55 - 50) / 100 × 10 = .5.
  press({55, 109});
  EXPECT_EQ(slider->getValue(), .5f);
  move({120, 300});  // the slider follows a touch that has left it
  move({120, 200});  // same value: no call
  release({200, 100});
  move({70, 100});
  EXPECT_EQ(told, (std::vector<float>{.5f, 7, 10}));
  // At value 10 the thumb is centred at x 150 and reaches 160.
  tap({158, 100});  // beyond the end of the track, but still on the thumb
  EXPECT_EQ(slider->getValue(), 10);
  tap({42, 100});
  EXPECT_EQ(slider->getValue(), 10) << "there is no thumb now";
}

/// Boards allow a smaller range than that of the track. This keeps the whole thumb on the track.
TEST_F(SliderTest, AllowedRangeCanBeSmallerThanTheRange) {
  slider->setMaximumValue(11);
  slider->setMinimumValue(-1);
  slider->setMinimumAllowedValue(0);
  slider->setMaximumAllowedValue(10);
  slider->setValue(12);
  slider->setValue(-5);
  // The end of the track means 11, which is cut to the allowed 10.
  tap({150, 100});
  EXPECT_EQ(told, (std::vector<float>{10, 0, 10}));
  slider->setMaximumAllowedValue(3);  // the value changes, too
  slider->setMaximumValue(20);        // resets the allowed maximum
  slider->setValue(15);
  EXPECT_EQ(told, (std::vector<float>{10, 0, 10, 3, 15}));
  EXPECT_EQ(slider->getMinimumAllowedValue(), 0);
  // The allowed maximum is below the minimum, for example when the player owns none.
  slider->setMinimumAllowedValue(1);
  slider->setMaximumAllowedValue(0);
  tap({150, 100});
  // The touch asks for 20. With the limits crossed, the allowed minimum wins.
  EXPECT_EQ(slider->getValue(), 1);
}

TEST_F(SliderTest, SetValueCallsTheHandler) {
  slider->setMaximumValue(10);
  // Unlike a drag that stays on the same value, setting the present value by code does call the
  // handler.
  slider->setValue(0);  // labels are updated only by the handler
  EXPECT_EQ(told, std::vector<float>{0});
  slider->onChange([this](Object*) {
    told.push_back(slider->getValue());
    slider->setValue(std::round(slider->getValue()));
  });
  // The handler is told 3.7 and sets 4, which calls it once more, nested. That call sets 4 again,
  // and the recursion has to end there.
  slider->setValue(3.7f);
  EXPECT_EQ(told, (std::vector<float>{0, 3.7f, 4}));
}

// --- Edit boxes

/// Records the calls: Began, each text, Ended, Return. Can run code in all but the last.
struct Writer : Object, EditBoxDelegate {
  void editBoxEditingDidBegin(EditBox*) override { hear("B", began); }
  void editBoxTextChanged(EditBox*, const std::string& text) override { hear(text, changed); }
  void editBoxEditingDidEnd(EditBox*) override { hear("E", ended); }
  void editBoxReturn(EditBox*) override { hear("R", nullptr); }
  void hear(const std::string& what, const std::function<void()>& then) {
    // Logs before running the hook, so events that the hook itself causes come after the one it
    // belongs to.
    log += what + " ";
    if (then) then();
  }

  std::string log;
  std::function<void()> began, changed, ended;
};

struct EditBoxTest : ControlsTest {
  EditBoxTest() {
    show();
    below->setPosition({300, 100});
    scene->addChild(Menu::create({below}));
  }
  void show() {
    box = EditBox::create({80, 20});
    box->setPosition(100, 100);
    box->setDelegate(writer);
    scene->addChild(box);
  }
  std::string heard() { return std::exchange(writer->log, {}); }

  Ref<Writer> writer{new Writer};
  Ref<EditBox> box;
  // Shows whether a tap got past the edit box, as its word lands in the same log as the delegate's
  // calls.
  MenuItem* below = MenuItem::create(picture(20, 20), nullptr, [this](Object*) { writer->log += "tapped "; });
};

TEST_F(EditBoxTest, DelegateIsCalledForTypingAndHoweverItEnds) {
  const std::pair<std::string, std::function<void()>> ends[] = {
      {"return", [] { keyboard().close(); }},
      {"a tap elsewhere",
       [&] {
         // This hits the button at {300, 100}, yet "tapped" is missing from the expected log: the
         // open box takes the touch.
         tap({300, 100});
       }},
      {"another box",
       [&] {
         // The new box is the last child of the scene, since it has just been added.
         scene->addChild(EditBox::create({1, 1})), dynamic_cast<EditBox&>(*scene->getChildren().back()).open();
       }},
      {"its leaving", [&] { box->removeFromParent(), scene->addChild(box); }},
  };
  int shown = 0;
  keyboard().onSwitch = [&](bool open) { shown += open; };
  for (auto& [name, end] : ends) {
    // The case with another box leaves that one open, so each round starts by closing the
    // keyboard.
    keyboard().close();
    box->setString("");
    tap({100, 100});
    EXPECT_TRUE(keyboard().isOpen());
    keyboard().type("a");
    shown = 0;
    tap({100, 100});  // a tap on the box itself doesn't close it
    EXPECT_EQ(shown, 1) << "a phone may have hidden its keys meanwhile";
    // One character of three bytes; erasing has to remove all of them and leave "a".
    keyboard().type("仙");
    keyboard().erase();
    EXPECT_EQ(heard(), "B a a仙 a ") << name;
    end();
    EXPECT_EQ(heard(), "E R ") << name;
    EXPECT_FALSE(box->isEditing());
    EXPECT_EQ(box->getString(), "a");
  }
  keyboard().close();
  // The callback refers to the local `shown`, and the keyboard outlives this test.
  keyboard().onSwitch = nullptr;
  tap({300, 100});
  EXPECT_EQ(heard(), "tapped ") << "it takes all touches only while it is open";
}

TEST_F(EditBoxTest, LengthIsLimitedInCharactersNotBytes) {
  box->setMaxLength(3);
  box->open();
  keyboard().type("仙盟");
  // The line break is dropped, and of the three characters only the first still fits.
  keyboard().type("\n花果山");
  EXPECT_EQ(box->getString(), "仙盟花");
  // The box is full, so the text stays as it is and the delegate isn't called.
  keyboard().type("x");
  EXPECT_EQ(heard(), "B 仙盟 仙盟花 ");
}

/// Hints are set as texts: they may exceed the limit, and are removed when typing begins.
TEST_F(EditBoxTest, SettingTheTextByCodeCallsNothing) {
  box->setMaxLength(3);
  box->setString("a hint");
  writer->began = [&] { box->setString(""); };
  writer->changed = [&] {
    if (box->getString() == "ab") box->setString("A");
  };
  writer->ended = [&] { box->setString("another hint"); };
  tap({100, 100});
  keyboard().type("ab");
  // The delegate turned "ab" into "A", so two more characters fit: "Acd".
  keyboard().type("cde");
  keyboard().close();
  EXPECT_EQ(heard(), "B ab Acd E R ");
  EXPECT_EQ(box->getString(), "another hint");
}

TEST_F(EditBoxTest, DelegateMayReleaseTheBox) {
  // The box is released in turn while it opens, while text is typed and while it closes. Whatever
  // follows, such as typing after it has gone, must find no box, and the hook must stay usable
  // until it returns.
  for (auto* call : {&writer->began, &writer->changed, &writer->ended}) {
    *call = [&] {
      box->removeFromParent();
      box = nullptr;
      endFrame();
    };
    box->open();
    keyboard().type("a");
    keyboard().close();
    EXPECT_FALSE(box);
    EXPECT_FALSE(keyboard().isOpen());
    *call = nullptr;
    show();
  }
  // Leaving the scene ends the editing, so E and R follow in each round. In the last one the box
  // is dropped during E, and R still arrives, without a second E.
  EXPECT_EQ(heard(), "B E R B a E R B a E R ");
}

TEST_F(EditBoxTest, BoxWithoutTouchesIsOpenedByCode) {
  box->setTouchEnabled(false);
  tap({100, 100});
  EXPECT_FALSE(box->isEditing());
  box->open();
  tap({300, 100});
  EXPECT_EQ(heard(), "B E R ") << "the tap that closes it does nothing else";
  // An open box takes touches even if its own are turned off, so closing it has to undo that
  // registration.
  EXPECT_FALSE(touches.isRegistered(box));
}

}  // namespace
}  // namespace engine
