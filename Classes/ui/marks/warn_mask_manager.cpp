/*
 * Keeps one flat list of buttons, linked to their parents, and derives from it which of them carry
 * a red point. News arrives by type in showWarn and marks the matching entries; news_ keeps the
 * type for buttons that are registered later. Touches and seen clear the marks again. These paths
 * end in refresh, which compares each button with the wanted state and adds or removes its point.
 */
#include "Classes/ui/marks/warn_mask_manager.h"

#include <algorithm>

#include "Classes/lib/game_managers.h"
#include "Classes/ui/buttons/single_button.h"
#include "Classes/ui/layout/layout.h"

using namespace ui;

static const GameManager registration({.purge = {GameManager::usual, QZWarnMaskManager::purgeSharedManager}});

void QZWarnMaskManager::init() { observe(this, QZ_EVENT_WARN_CONTAINER_TOUCHED, &QZWarnMaskManager::touched); }

// --- Buttons

QZWarnMaskManager::Warn& QZWarnMaskManager::warnOf(Node* button) {
  // Drops entries whose button no longer exists. This and the emplace_back below can move entries,
  // so a reference from an earlier call must not be used after a new one.
  std::erase_if(warns_, [](const Warn& warn) { return !warn.button; });
  const auto known = std::ranges::find_if(warns_, [&](const Warn& warn) { return warn.button == button; });
  return known != warns_.end() ? *known : warns_.emplace_back(Warn{button});
}

void QZWarnMaskManager::enter(WARN_TYPE type, Node* button, Node* parent, bool isInside) {
  // The parent is entered first, because its call could invalidate the reference to the button's
  // entry. A parent that is new to the list gets the type kMenu.
  if (parent) warnOf(parent);
  Warn& warn = warnOf(button);
  warn.parent = parent;
  warn.type = type;
  warn.isInside = isInside;
  // Picks up news that came before this button existed.
  warn.isNew = news_.contains(type);
  refresh();
}

void QZWarnMaskManager::addContainer(WARN_TYPE type, Node* button, Node* parent) { enter(type, button, parent, false); }

void QZWarnMaskManager::addInside(WARN_TYPE type, Node* part) {
  const auto opens = [&](const Warn& warn) { return warn.button && warn.type == type && !warn.isInside; };
  // The board's button becomes the parent of the part, so a new part lights that button and,
  // through it, the menu button above.
  const auto opener = std::ranges::find_if(warns_, opens);
  enter(type, part, opener == warns_.end() ? nullptr : opener->button.get(), true);
}

void QZWarnMaskManager::cleanContainerMap() {
  warns_.clear();
  news_.clear();
}

// --- News

void QZWarnMaskManager::showWarn(WARN_TYPE type) {
  news_.insert(type);
  for (Warn& warn : warns_)
    if (warn.type == type) warn.isNew = true;
  refresh();
}

void QZWarnMaskManager::seen(WARN_TYPE type) {
  const auto waitsInside = [&](const Warn& warn) {
    return warn.button && warn.button->isVisible() && warn.type == type && warn.isInside && warn.isNew;
  };
  // A visible part that is still new keeps the marks of the board's button as they are.
  if (std::ranges::any_of(warns_, waitsInside)) return;
  for (Warn& warn : warns_)
    if (warn.type == type && !warn.isInside) warn.isNew = false;
  forgetSeen(type);
}

void QZWarnMaskManager::touched(const Node* node) {
  for (Warn& warn : warns_) {
    // buttons post the event with their item
    const bool isIt = warn.button == node || warn.button == node->getParent();
    if (!isIt || !std::exchange(warn.isNew, false)) continue;
    // Touching the last new part also clears the button that opens the board. Neither call may add
    // or erase entries, since this loop is still running over them.
    warn.isInside ? seen(warn.type) : forgetSeen(warn.type);
  }
}

void QZWarnMaskManager::forgetSeen(WARN_TYPE type) {
  const auto isNew = [&](const Warn& warn) { return warn.button && warn.type == type && warn.isNew; };
  // While a live button of this type is still new, the type stays, so that buttons registered
  // later light up too.
  if (std::ranges::none_of(warns_, isNew)) news_.erase(type);
  refresh();
}

// --- Red points

bool QZWarnMaskManager::hasPoint(const Warn& warn) const {
  // Searches down through the children, so the parent links must not form a loop.
  const auto isLitIn = [&](const Warn& other) {
    return other.button && other.parent == warn.button && hasPoint(other);
  };
  return warn.isNew || std::ranges::any_of(warns_, isLitIn);
}

void QZWarnMaskManager::refresh() {
  for (Warn& warn : warns_) {
    // Skips buttons whose point is already right, so repeated calls add no second point.
    if (!warn.button || hasPoint(warn) == bool(warn.point)) continue;
    if (warn.point) {
      warn.point->removeFromParent();
      warn.point = nullptr;
      continue;
    }
    // A menu is a layer as large as the window. Its visible part is centred on its origin.
    const bool isMenu = dynamic_cast<Menu*>(warn.button.get());
    const auto* button = dynamic_cast<QZSingleButton*>(warn.button.get());
    const Size size = button ? button->getBtnContentSize() : warn.button->getContentSize();
    // A QZSingleButton is measured from its centre, other nodes from their corner: at 100 by 40
    // that gives (35, 14) or (85, 34), the same spot.
    const Point corner = button   ? Point{.35f * size.width, .35f * size.height}
                         : isMenu ? Point{17, 17}
                                  : Point{.85f * size.width, .85f * size.height};
    QZSprite* point = picture("frm_red_point_mask.png");
    point->setScale(.4f);
    lay(*warn.button, {{point, at(corner.x, corner.y)}});
    warn.point = point;
  }
}
