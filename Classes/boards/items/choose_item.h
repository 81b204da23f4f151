#pragma once
#include "Classes/boards/items/item_table.h"
#include "Classes/ui/windows/alert_layer.h"

struct ItemChoice {
  std::string title;  ///< "": the type of the first item, such as "武器"
  /// text of the only button in the item's window; "": all normal buttons, and nothing can be chosen
  std::string verb;
  std::string none;                     ///< message if the list is empty
  QZItemDataSource::Items ticked = {};  ///< items that are already chosen: a tap only shows their description
  Ref<QZItem> instead = nullptr;        ///< the item to be replaced, shown beside the new one
  /// called for a tap on a dimmed item that the player doesn't own, to offer a purchase
  std::function<void(QZItem*)> missing = nullptr;
};

/// A window with a list of items: the player's, or those in the handbook.
class QZItemsWindow : public QZAlertLayer, public QZItemTableDelegate {
 public:
  using Chosen = std::function<bool(QZItem* item)>;
  using QZAlertLayer::init;
  bool init(QZItemDataSource* list, const ItemChoice& choice, Chosen chosen);

  QZItemDataSource* getDataSource() const { return table_->getDataSource(); }
  void setEnabled(bool enabled) override;
  Rect getBoxOfFirst() const;  ///< for tutorials
  void itemCellTouched(QZItemTable* table, QZItemPage* page, QZItemPageCell* cell, int tag) override;

 private:
  ItemChoice choice_;
  Chosen chosen_;
  Ref<QZItemTable> table_;
};

/// Lets the player choose an item for a board. `chosen` returns whether the item is accepted, which closes the window.
///   chooseItem(*this, QZItemDataSourceCache::sharedCache()->dataSourceForKey(35),
///              {.title = "涅槃丹", .verb = "放入", .none = "没有涅槃丹"},
///              [this](QZItem* pill) { return put(pill); });
/// Returns null if the list is empty.
QZItemsWindow* chooseItem(Node& board, QZItemDataSource* list, const ItemChoice& choice,
                          QZItemsWindow::Chosen chosen = nullptr);
