/*
 * Connects the buttons of the menu about another player with the functions registered for them.
 * PersonAction's constructor fills one shared table; openPersonMenu() reads it to leave out
 * buttons without an action, and the Listener reads it again on a tap to run the action.
 */
#include "Classes/boards/people/person_menu.h"

#include "Classes/ui/boards/show_over.h"

namespace {

// The table is created on first use, so actions can be registered by constants in other files,
// whatever order those are constructed in.
std::map<int, PersonAction::Act>& actions() {
  static std::map<int, PersonAction::Act> all;
  return all;
}

/// A node in the menu that handles taps on its buttons.
struct Listener : Node, QZWndLayerDelegate {
  using Node::init;
  bool init(Node* board, Person* who) {
    board_ = board, who_ = who;
    return true;
  }
  using QZWndLayerDelegate::onComponentTouchedByTag;
  void onComponentTouchedByTag(Layer* menu, int tag) override {
    // Removing the menu drops its hold on this child; `held` keeps board_ and who_ usable until
    // the action has run.
    const Ref<Listener> held = this;
    const PersonAction::Act act = PersonAction::find(tag - 1);  // a tag is the button's number plus 1
    if (!act) return;
    menu->removeFromParent();
    if (board_) act(*board_, *who_);
  }

  // Weak, so an open menu does not keep the board alive; a tap after the board has gone runs no
  // action.
  Weak<Node> board_;
  Ref<Person> who_;
};

}  // namespace

PersonAction::PersonAction(QZCommonPopMenuLayer::BLOCK_TYPE button, Act act) { actions()[button] = act; }

PersonAction::Act PersonAction::find(int button) {
  const auto at = actions().find(button);
  return at == actions().end() ? nullptr : at->second;
}

void openPersonMenu(Node& board, Node& tapped, Person& who,
                    const std::vector<QZCommonPopMenuLayer::BLOCK_TYPE>& buttons) {
  const Size size = tapped.getContentSize();
  auto* menu = QZCommonPopMenuLayer::create(tapped.toWorld({size.width / 2, size.height / 2}));
  for (const auto button : buttons)
    if (PersonAction::find(button)) menu->addBlock(button);
  auto* listener = make<Listener>(&board, &who);
  menu->addChild(listener);
  menu->setWndDelegate(listener);
  menu->renderBlocks();
  ui::showOver(board, menu);
}
