/*
 * Keeps two registries for the item window: actions by button, and special windows by a test on
 * the item. Registration objects fill them from their constructors, and the lookups return null
 * where nothing was entered. CreateItemInfoLayer() asks for a special window first and otherwise
 * creates the default one; only the default one gets the item to compare.
 */
#include "Classes/boards/item_window/item_entries.h"

#include <algorithm>
#include <map>

#include "Classes/lib/find.h"

// --- Buttons

static std::map<int, ItemAction::Act>& actions() {
  // Created on first use, because registration objects in other source files may be constructed
  // before the globals of this one.
  static std::map<int, ItemAction::Act> all;
  return all;
}

void ItemAction::enter(int button, Act act) { actions()[button] = std::move(act); }

const ItemAction::Act* ItemAction::find(int button) { return findAt(actions(), button); }

// --- Windows

namespace {
struct Kind {
  bool (*suits)(const QZItem& item);
  AnyItemWindow::Create create;
};
std::vector<Kind>& kinds() {
  static std::vector<Kind> all;
  return all;
}
}  // namespace

AnyItemWindow::AnyItemWindow(bool (*suits)(const QZItem& item), Create create) {
  kinds().push_back({suits, std::move(create)});
}

const AnyItemWindow::Create* AnyItemWindow::find(const QZItem& item) {
  // The first registered test that accepts the item wins, so the order of registration matters if
  // two tests overlap.
  const auto kind = std::find_if(kinds().begin(), kinds().end(), [&](const Kind& one) { return one.suits(item); });
  return kind == kinds().end() ? nullptr : &kind->create;
}

QZItemInfoLayer* CreateItemInfoLayer(Point origin, QZItem* item, QZItem* compareItem) {
  const auto* own = item ? AnyItemWindow::find(*item) : nullptr;
  return own ? (*own)(origin, item) : QZItemInfoLayer::create(origin, item, compareItem);
}
