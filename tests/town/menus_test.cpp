// The boards in the menus of towns and fights, and their red points.
#include "Classes/account/player.h"
#include "Classes/app/global_manager.h"
#include "Classes/battle/hud/buff_component.h"
#include "Classes/battle/hud/hud_layer.h"
#include "Classes/data/data_manager.h"
#include "Classes/heroes/hero.h"
#include "Classes/town/town_scene.h"
#include "Classes/ui/boards/board.h"
#include "Classes/ui/marks/warn_mask_manager.h"
#include "Classes/ui/menus/social_button_layer.h"
#include "tests/battle/stage.h"
#include "tests/game_tables.h"

namespace {

// The least that a board needs here: a layer that can be created without arguments and leaves its
// parent when closed.
struct PlainBoard : Layer, QZBoardProtocol {
  static PlainBoard* create() { return make<PlainBoard>(); }
  void closeClicked(Object*) override { removeFromParent(); }
};

// Leaves the string alone, so a locked board gives no reason.
bool isGrownUp(std::string*) { return player().getHero()->getLevel() >= 20; }
// No test mentions these two objects; constructing them is what registers the boards. Only `pets`
// sets `inFights`, and it is the one looked for in the HUD as well.
const Board pets({.kind = BOARD_PETS,
                  .create = PlainBoard::create,
                  .sign = "btn_pop_pet.png",
                  .isOpen = isGrownUp,
                  .inFights = true,
                  .replaces = true}),
    mail({.kind = BOARD_MAIL,
          .create = PlainBoard::create,
          .sign = "btn_mails.png",
          .isOpen = isGrownUp,
          .replaces = true});

// Is the delegate of the HUD itself, so that tests can create one with `this`.
struct TownMenusTest : FightStage, QZHUDDelegate {
  const GameTables tables;

  TownMenusTest() {
    player().setHero(Hero::create(1));
    player().finishShowHelp(5);
    game().setToShowCallBoardWhenEnterWorldMapOrTown(false);
  }
  ~TownMenusTest() override {
    scene = nullptr;
    director().clear();
    QZGlobalManager::purgeSharedManager();
  }
  void hudBoardWanted(int) override {}

  /// Creates the town again, as after a fight.
  void arrive() {
    scene->removeAllChildren();
    town = QZTownScene::create();
    town->startLoading();
    // About 1.7 seconds of game time (50 frames of 1/30) let the loading proceed before the town
    // joins the scene.
    for (int frames = 0; frames < 50; ++frames) director().runFrame(1.f / 30);
    scene->addChild(town);
    play(.1f);
  }
  // Looks at direct children only and returns the first of the type, or null.
  template <class T>
  static T* find(const Node& in) {
    for (const auto& child : in.getChildren())
      if (auto* one = dynamic_cast<T*>(child.get())) return one;
    return nullptr;
  }
  // A point is recognised as a sprite directly below the button. The button must not be null.
  static bool hasPoint(const Node* button) {
    return std::ranges::any_of(button->getChildren(),
                               [](const auto& part) { return dynamic_cast<Sprite*>(part.get()); });
  }

  Ref<QZTownScene> town;
};

TEST_F(TownMenusTest, RegisteredBoardAppearsInAllMenusWhenUnlocked) {
  // The levels on both sides of the limit in isGrownUp(). Town and HUD are created anew for each,
  // after the level is set.
  for (const int level : {19, 20}) {
    player().getHero()->setLevel(level);
    arrive();
    auto* hud = QZHUDLayer::create(this);
    const bool open = level == 20;
    EXPECT_EQ(bool(find<QZPopMenuLayer>(*town)->getButtonByTag(BOARD_PETS)), open);
    EXPECT_EQ(bool(find<QZPopMenuLayer>(*hud)->getButtonByTag(BOARD_PETS)), open);
    EXPECT_EQ(bool(find<QZSocialButtonLayer>(*town)->getButtonByTag(BOARD_MAIL)), open);
  }
}

TEST_F(TownMenusTest, RedPointIsOnEachButtonThatLeadsToTheNews) {
  showWarn(BOARD_BAG);  // before any button exists
  arrive();
  // Left unseen, that news could keep a point on the menu buttons, and the "...." below would fail
  // for a reason that has nothing to do with the bag.
  QZWarnMaskManager::sharedManager()->seen(BOARD_MISSIONS);  // every new player has news there
  auto* hud = QZHUDLayer::create(this);
  scene->addChild(hud);
  const QZPopMenuLayer* menus[] = {find<QZPopMenuLayer>(*town), find<QZPopMenuLayer>(*hud)};
  // Gives one character per button: the town's bag and menu buttons, then the same two of the HUD.
  // "!!.." would mean that only the town shows the news.
  const auto marked = [&] {
    std::string all;
    for (const auto* menu : menus)
      for (const Node* button : {menu->getButtonByTag(BOARD_BAG), menu->getMenuButton()})
        all += hasPoint(button) ? '!' : '.';
    return all;
  };
  EXPECT_EQ(marked(), "!!!!");
  // Opening a board without news must leave the points alone. Opening the bag, below, clears all
  // four, even those in the HUD.
  EXPECT_TRUE(town->switchToBoard(BOARD_SKILLS, {}));
  EXPECT_EQ(marked(), "!!!!");
  EXPECT_TRUE(town->switchToBoard(BOARD_BAG, {}));
  EXPECT_EQ(marked(), "....");
}

}  // namespace
