#pragma once
#include "Classes/boards/items/item_table.h"
#include "Classes/ui/windows/alert_layer.h"

struct ItemChoice {
  std::string title;  ///< "": what the first one is
  std::string verb;   ///< on the only button of each item's window; "": that has all its buttons, and nothing is chosen
  std::string none;   ///< what he reads when there is nothing to choose from
  QZItemDataSource::Items ticked = {};             ///< those that he has chosen before: he only reads about them
  Ref<QZItem> instead = nullptr;                   ///< the one that another would replace: he compares them
  std::function<void(QZItem*)> missing = nullptr;  ///< a tap on what he has none of, which is dim: to buy some
};

/// A window with one list of the player's items.
class QZItemsWindow : public QZAlertLayer, public QZItemTableDelegate {
 public:
  using Chosen = std::function<bool(QZItem* item)>;
  using QZAlertLayer::init;
  bool init(QZItemDataSource* list, const ItemChoice& choice, Chosen chosen);

  QZItemDataSource* getDataSource() const { return table_->getDataSource(); }
  void setEnabled(bool enabled) override;
  Rect getBoxOfFirst() const;  ///< for lessons
  void itemCellTouched(QZItemTable* table, QZItemPage* page, QZItemPageCell* cell, int tag) override;

 private:
  ItemChoice choice_;
  Chosen chosen_;
  Ref<QZItemTable> table_;
};

/// Lets the player choose an item for a board. `chosen` answers whether that will do: true closes the window.
///   chooseItem(*this, list(35), {.title = "涅槃丹", .verb = "放入", .none = "没有涅槃丹"},
///              [this](QZItem* pill) { return put(pill); });
/// Null when there is none to choose from.
QZItemsWindow* chooseItem(Node& board, QZItemDataSource* list, const ItemChoice& choice,
                          QZItemsWindow::Chosen chosen = nullptr);
