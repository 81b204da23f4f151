#pragma once
#include "Classes/account/player.h"
#include "Classes/data/data_manager.h"
#include "Classes/heroes/hero.h"
#include "Classes/items/bag/bag.h"
#include "Classes/items/gear/equip_item.h"
#include "Classes/items/lists/item_data_source_cache.h"
#include "engine/text/label.h"
#include "tests/game_tables.h"
#include "tests/net/play.h"
#include "tests/ui/stage.h"

/// Loads the game's real tables, whose key differs from the server's.
struct OwnTables : UiTest {
  const GameTables tables;

  /// Returns all visible texts, in drawing order.
  static std::string read(const Node& node) {
    std::string all;
    if (const auto* label = dynamic_cast<const Label*>(&node)) all += label->getString() + ' ';
    for (const auto& child : node.getChildren())
      if (child->isVisible()) all += read(*child);
    return all;
  }
};

/// A hero with an empty bag, the real items, a stage for boards, and a server.
struct BoardsTest : OwnTables, OwnServer {
  BoardsTest() { player().setHero(Hero::create(1)); }
  ~BoardsTest() override {
    scene->removeAllChildren();
    purgeBag();
    QZItemDataSourceCache::purgeSharedCache();
    QZPlayer::purgePlayer();
  }

  static QZItem* get(int id, unsigned amount = 1) {
    QZItem* item = createItemByID(id);
    item->setAmount(amount);
    EXPECT_TRUE(bag().addItemToBag(item, false, true)) << id;
    return item;
  }
  /// Returns the messages for the player since the last call.
  static std::string told() {
    std::string tips;
    for (size_t at = 0; (at = log.find("tip: ", at)) != std::string::npos; at += 5)
      tips += log.substr(at + 5, log.find('\n', at) - at - 5) + ' ';
    log.clear();
    return tips;
  }
  /// Finds the first node of this class at any depth.
  template <class T>
  static T* find(const Node& node) {
    for (const auto& child : node.getChildren()) {
      if (auto* found = dynamic_cast<T*>(child.get())) return found;
      if (auto* found = find<T>(*child)) return found;
    }
    return nullptr;
  }
};

/// A fixture for one board:
///   struct MagicBoardTest : BoardTest<QZMagicListBoardLayer> {};
template <class Board>
struct BoardTest : BoardsTest {
  void open() {
    board = Board::create();
    scene->addChild(board);
    play(1);
  }
  /// Returns the window above the board; null if it is of another class.
  template <class T>
  T* opened() const {
    return dynamic_cast<T*>(board->getChildren().back().get());
  }
  Ref<Board> board;
};
