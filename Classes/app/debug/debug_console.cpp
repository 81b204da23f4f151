/*
 * Builds a row of buttons and a text box, and hangs two views into the tree or takes them out of
 * it. The buttons share one handler, which picks the action by the sender's tag. Both views are
 * held by references of the console's own, so taking one off the screen doesn't destroy it. What
 * is entered in the box goes to QZDebugManager.
 */
#include "Classes/app/debug/debug_console.h"

#include <climits>

#include "Classes/app/debug/debug_manager.h"
#include "Classes/app/debug/debug_net_show.h"
#include "engine/controls/menu.h"
#include "engine/draw/nine_patch.h"
#include "engine/stage/director.h"
#include "engine/text/label.h"

namespace {

constexpr int kOpen = 0, kReplies = 1, kItems = 2;  // tags of the buttons
constexpr int kMenuPriority = -30003, kBoxPriority = -30002;

LabelItem* button(const char* letter, int tag, Color color, LabelItem::Handler handler) {
  LabelItem* item = LabelItem::create(Label::create(letter, "Helvetica", 32), std::move(handler));
  item->setColor(color);
  item->setTag(tag);
  item->setAnchorPoint({0, 0});
  return item;
}

/// Adds a node to the console, or removes it.
void show(Node* console, Node* thing, bool on, int z) {
  // The parent tells whether the node is shown, so a repeated call with `on` set doesn't add it
  // twice.
  if (!on)
    thing->removeFromParent();
  else if (!thing->getParent())
    console->addChild(thing, z);
}

}  // namespace

bool QZDebugConsole::init() {
  const Size window = director().getWinSize();
  const LabelItem::Handler handler{this, &QZDebugConsole::_buttonTouched};

  LabelItem* open = button("D", kOpen, kYellow, handler);
  // The anchor is the lower left corner, so the button's own width is taken off: 20 wide in a
  // window of 480, it starts at 460.
  open->setPosition(window.width - open->getContentSize().width, 0);
  Menu* menu = Menu::create({open});
  menu->setTouchPriority(kMenuPriority);
  addChild(menu, INT_MAX);

  const float height = open->getContentSize().height;
  editBox_ = EditBox::create({window.width, height}, NinePatch::createWithSpriteFrameName("sd"));
  editBox_->setTouchPriority(kBoxPriority);
  editBox_->setAnchorPoint({0, 0});
  editBox_->setPosition(0, height);
  editBox_->setVisible(false);
  editBox_->setDelegate(this);
  addChild(editBox_, INT_MAX - 1);

  LabelItem* replies = button("N", kReplies, {0, 0, 255}, handler);
  LabelItem* items = button("C", kItems, {255, 0, 0}, handler);
  items->setPosition(items->getContentSize().width + 4, 0);
  Menu* tools = Menu::create({replies, items});
  tools->setTouchPriority(kMenuPriority);
  tools->setVisible(false);
  addChild(tools, INT_MAX - 1);
  tools_ = tools;

  // It is created here but not added. _showNetworkJson uses it without a null check, so it has to
  // exist from now on.
  netShow_ = QZDebugNetShow::create();
  return true;
}

void QZDebugConsole::_buttonTouched(Object* sender) {
  switch (static_cast<Node*>(sender)->getTag()) {
    case kOpen:
      editBox_->setVisible(!editBox_->isVisible());
      return tools_->setVisible(editBox_->isVisible());
    case kReplies:
      return _showNetworkJson(!netShow_->getParent(), -1);
    case kItems:
      return _showDebugLayer(!debugLayer_ || !debugLayer_->getParent());
  }
}

void QZDebugConsole::_showNetworkJson(bool on, int index) {
  // Prev and Next count on from the stored index: after -1, Next asks for 0.
  netShow_->setIdxShowing(index);
  show(this, netShow_, on, 1);
  if (on) netShow_->showNetByIndex(index);
}

void QZDebugConsole::_showDebugLayer(bool on) {
  // Made at the first use and then kept. Without a registered function the button does nothing.
  if (!debugLayer_ && createDebugLayer) debugLayer_ = createDebugLayer();
  if (debugLayer_) show(this, debugLayer_, on, 2);
}

/// Draws the console. It may be drawn without being part of a running scene: then it enables its touches itself.
void QZDebugConsole::visit(Canvas& canvas) {
  Node::visit(canvas);
  if (!isRunning()) onEnter();
}

void QZDebugConsole::editBoxReturn(EditBox* box) { QZDebugManager::sharedManager()->excuteCommand(box->getString()); }
