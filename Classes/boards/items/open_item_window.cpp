/*
 * Builds the window of an item and puts it over a board. The three public functions differ in the
 * buttons they want, and each passes that set-up as a function to open(), which creates the
 * window, runs the set-up, adds an Actor as child and delegate, then renders and shows it. From
 * then on the Actor handles taps and item changes, and reaches the window as its parent. The two
 * functions that offer buttons finally call teach(), so that a running tutorial can point at one
 * of them.
 */
#include "Classes/boards/items/open_item_window.h"

#include <algorithm>

#include "Classes/account/player.h"
#include "Classes/boards/bag/change_name_layer.h"
#include "Classes/boards/item_window/item_buttons.h"
#include "Classes/boards/item_window/item_entries.h"
#include "Classes/boards/items/items_watcher.h"
#include "Classes/boards/pets/pet_lessons.h"
#include "Classes/data/items/equip_data.h"
#include "Classes/items/bag/bag.h"
#include "Classes/items/bag/bag_events.h"
#include "Classes/items/gear/equip_item.h"
#include "Classes/ui/boards/show_over.h"
#include "Classes/ui/guide/guide_layer.h"
#include "Classes/ui/guide/lesson_step.h"

namespace {

using W = QZItemInfoLayer;

// --- Tutorials that lead to a button

enum Tag : int { WEAR = 7, CHOOSE = 11, USE = 14, RAISE_DEGREE = 16 };
// Ties a button to two tutorial steps. teach() finishes `find` when a window with that button
// opens during this step, and the Actor finishes `touch` when the button is tapped. For WEAR these
// are 900218 and 900219.
constexpr struct Lesson {
  int button;
  unsigned find, touch;  // steps of the tutorial: opening the item, and tapping the button
} kLessons[] = {{WEAR, 900218, 900219},
                {USE, 900202, 900203},
                {CHOOSE, PetLessons::kFindPiece, PetLessons::kWear},
                {RAISE_DEGREE, PetLessons::kFindWorn, PetLessons::kRaise}};

Rect boxOfButton(const W& window, int tag) { return {window.getButtonPosInWorldSpace(tag), window.getButtonSize(tag)}; }

/// Points the guide at the tutorial's button. Does nothing for items without that button.
void teach(const W& window) {
  // Read once before the loop: finishing a step may move the tutorial on, and the new step must
  // not match a later entry for the same window.
  const unsigned step = player().getCurrentGuideStepID();
  for (const Lesson& lesson : kLessons)
    if (lesson.find == step && window.getButtonSize(lesson.button) != Size()) {
      aimGuide(boxOfButton(window, lesson.button));
      finishLessonStep(step);
    }
}

// --- Opening the window

/// A child of the window that handles its buttons.
struct Actor : Node, QZWndLayerDelegate {
  using Node::init;
  bool init(const W& window, std::function<void(QZItem*)> act) {
    // Items that aren't in the bag can be shown too. For them, a later look into the bag would say
    // nothing, so this is settled when the window opens.
    isOwned_ = bag().containsItem(window.getItem());
    if (const QZItem* beside = window.getCompareItem()) stateBeside_ = beside->getState();
    act_ = std::move(act);
    addChild(ItemsWatcher::create({this, &Actor::lookAgain}));
    observe(this, QZ_EVENT_CHANGENAME_CALLBACK,
            [this](QZItem* card) { ui::showOver(*getParent(), QZChangeNameLayer::create(card->getIdentify())); });
    return true;
  }
  /// Closes or updates the window if the item is removed or its amount changes.
  void lookAgain() {
    // The Actor is the window's child, so close() could release both while this method still runs.
    // The Ref prevents that.
    const Ref<W> window(static_cast<W*>(getParent()));
    const QZItem* beside = window->getCompareItem();
    const bool isThere = !isOwned_ || bag().containsItem(window->getItem());
    // A change of the compared item's state, for example when it is taken off, makes the
    // comparison outdated, so the window closes. Otherwise it is drawn again with the current
    // values.
    isThere && (!beside || beside->getState() == stateBeside_) ? window->renderBlocks() : window->close();
  }

  using QZWndLayerDelegate::onComponentTouchedByTag;
  void onComponentTouchedByTag(Layer* layer, int tag) override {
    // Both Refs last until the action has returned, even if close() or the action itself drops the
    // window or the item.
    const Ref<W> window(static_cast<W*>(layer));
    const Ref<QZItem> item = window->getItem();
    // The caller's action takes precedence over the common one for this button. The window closes
    // first, so that whatever the action opens doesn't end up beneath it.
    if (act_ && tag == CHOOSE) {
      window->close();
      return act_(item);
    }
    // The tag leads to the button's entry, and the entry's flag to the action. Tags without an
    // entry or an action are ignored, and the window stays open.
    const auto buttons = itemButtons();
    const auto button = std::find_if(buttons.begin(), buttons.end(), [tag](auto& one) { return one.tag == tag; });
    const ItemAction::Act* action = button == buttons.end() ? nullptr : ItemAction::find(button->flag);
    if (!action) return;
    // The watcher reports a removal only in the next frame, so a tap can come before it. The
    // action is then skipped, and the window closes.
    const bool isThere = !isOwned_ || bag().containsItem(item);
    const bool stays = isThere && (*action)(item, *window->getParent()) == ItemAction::stays;
    for (const Lesson& lesson : kLessons)
      if (lesson.button == tag) finishLessonStep(lesson.touch);
    if (!stays) window->close();
  }

 private:
  bool isOwned_ = false;
  int stateBeside_ = 0;
  // If empty, CHOOSE is handled by the common action like the other buttons.
  std::function<void(QZItem*)> act_;
};

/// Returns what the hero wears in the place of this item.
QZItem* wornInPlaceOf(QZItem* item) {
  // The cast gives null for items that aren't equipment. These, and gear for another role, are
  // shown with nothing beside them.
  const auto* equip = dynamic_cast<const QZEquipItem*>(item);
  const bool isForHero = equip && equip->getEquipData()->isFor(session().getCurrentRoleDataID());
  return isForHero ? bag().equipedItem(equip->getEquipType()) : nullptr;
}

// Returns null if no window could be created. `addButtons` runs before the first rendering and
// isn't kept, so it may capture the caller's variables by reference.
W* open(Node& board, const ShownItem& shown, const std::function<void(W&)>& addButtons,
        std::function<void(QZItem*)> act, QZItem* instead = nullptr) {
  W* window = CreateItemInfoLayer(shown.place, shown.item, instead ? instead : wornInPlaceOf(shown.item));
  if (!window) return nullptr;
  addButtons(*window);
  if (instead) window->setBlockCreatorParamByKey(W::BLOCK_TITLE_COMPARE, {.titles = {"所选装备 ", "已选装备 "}});
  Actor* actor = make<Actor>(*window, std::move(act));
  window->addChild(actor);
  window->setWndDelegate(actor);
  window->renderBlocks();
  ui::showOver(board, window);
  return window;
}

}  // namespace

QZItemInfoLayer* openItemWindow(Node& board, const ShownItem& shown, int modes, std::function<void(QZItem*)> change) {
  constexpr int kPrice = 10;
  const auto all = [modes](W& window) {
    window.setShowMode(modes);
    window.addButton(W::BUTTON_ORIGIN);
    window.addBlock(kPrice, W::BLOCK_PRICE);
  };
  W* window = open(board, shown, all, std::move(change));
  if (window) teach(*window);
  return window;
}

QZItemInfoLayer* openItemWindow(Node& board, const ShownItem& shown, const std::string& verb,
                                std::function<void(QZItem*)> act, QZItem* instead) {
  const auto one = [&](W& window) {
    window.setShowMode(W::SHOW_ONLY);
    window.setVisbleButtonFlag(W::BUTTON_CHANGE);
    window.setButtonText(W::BUTTON_CHANGE, verb);
  };
  W* window = open(board, shown, one, std::move(act), instead);
  if (window) teach(*window);
  return window;
}

QZItemInfoLayer* describeItem(Node& board, const ShownItem& shown, QZItem* instead) {
  const auto none = [](W& window) { window.setShowMode(W::SHOW_ONLY); };
  return open(board, shown, none, nullptr, instead);
}

// Looks the window up over the board at each call, so tutorials needn't keep a pointer to a window
// that may have closed.
Rect boxOfItemButton(const Node& board, int tag) {
  const W* window = windowOver<W>(board);
  return window ? boxOfButton(*window, tag) : Rect();
}
