/*
 * Shows a line of text in a clipping window and edits it through the shared keyboard. Opening
 * first closes the keyboard, which ends the editing of another box, then registers this box with a
 * new priority and hands over its text. Typed text comes back through textTyped, and
 * keyboardClosed ends the mode and tells the delegate. editing_ steers priority, scrolling and
 * caret, so it changes before the steps that read it.
 */
#include "engine/controls/edit_box.h"

#include "engine/draw/canvas.h"
#include "engine/draw/nine_patch.h"
#include "engine/stage/director.h"
#include "engine/text/label.h"
#include "engine/touch/touch_dispatcher.h"

namespace engine {
namespace {

constexpr float kMargin = 5;
constexpr float kCaretWidth = 1;

/// Clips its children to its content.
struct Window : Node {
  void visit(Canvas& canvas) override {
    canvas.pushClip((canvas.transform() * getTransform())(Rect({}, getContentSize())));
    Node::visit(canvas);
    canvas.popClip();
  }
};

}  // namespace

bool EditBox::init(Size size, Node* background) {
  setAnchorIgnoredForPosition(false);
  background_ = background;
  window_ = make<Window>();
  label_ = Label::create();
  caret_ = ColorLayer::create(kWhite, {kCaretWidth, 0});
  if (background) addChild(background, -1);
  addChild(window_);
  for (Node* part : {static_cast<Node*>(label_), caret_.get()}) {
    part->setAnchorIgnoredForPosition(false);
    part->setAnchorPoint({0, .5f});
    window_->addChild(part);
  }
  setContentSize(size);
  return true;
}

void EditBox::setContentSize(Size size) {
  Control::setContentSize(size);
  if (!window_) return;  // before `init`
  if (auto* patch = dynamic_cast<NinePatch*>(background_.get())) patch->setPreferredSize(size);
  if (background_) background_->setPosition(Rect({}, size).center());
  window_->setPosition(kMargin, 0);
  // A box 200 wide leaves 200 - 2 * 5 = 190 for the text.
  window_->setContentSize({size.width - 2 * kMargin, size.height});
  layOut();
}

void EditBox::layOut() {
  // With a room of 190, a text of 250 gets x = 190 - 1 - 250 = -61 while editing, which puts the
  // caret at 189, just inside the right edge. A text of 100 stays at 0.
  const Size room = window_->getContentSize(), text = label_->getContentSize();
  // While editing, show the end of a long text, otherwise its beginning.
  const float x = editing_ ? std::min(0.f, room.width - kCaretWidth - text.width) : 0;
  label_->setPosition(x, room.height / 2);
  caret_->setPosition(x + text.width, room.height / 2);
  caret_->setContentSize({kCaretWidth, label_->getFontSize()});
  caret_->setColor(label_->getColor());
  caret_->setVisible(editing_);
}

// --- Text

const std::string& EditBox::getString() const { return label_->getString(); }

void EditBox::setString(std::string_view text) {
  label_->setString(text);
  // The keyboard reports its whole text after each key, so without this the next key would bring
  // the old text back.
  if (editing_) keyboard().setText(text);
  layOut();
}

void EditBox::setFontName(std::string_view name) {
  label_->setFontName(name);
  layOut();
}

void EditBox::setFontSize(float points) {
  label_->setFontSize(points);
  layOut();
}

void EditBox::setFontColor(Color color) {
  label_->setColor(color);
  layOut();
}

// --- Editing

void EditBox::open() {
  if (editing_) return;
  keyboard().close();
  if (!isRunning()) return;  // the delegate of the box that was edited before may have removed this one
  editing_ = true;
  registerWithTouchDispatcher();
  keyboard().open(this, getString(), maxLength_);
  layOut();
  if (delegate_) delegate_->editBoxEditingDidBegin(this);
}

void EditBox::textTyped(const std::string& text) {
  label_->setString(text);
  layOut();
  if (delegate_) delegate_->editBoxTextChanged(this, text);
}

void EditBox::keyboardClosed() {
  // The delegate may drop the last reference to the box in its first callback, and the second one
  // still needs it.
  const Ref<EditBox> self(this);
  editing_ = false;
  setTouchEnabled(isTouchEnabled());  // registers with the normal priority again
  layOut();
  if (delegate_) delegate_->editBoxEditingDidEnd(this);
  if (delegate_) delegate_->editBoxReturn(this);
}

void EditBox::onExit() {
  Control::onExit();
  if (editing_) keyboard().close();
}

// --- Touches

void EditBox::registerWithTouchDispatcher() {
  // The lowest int comes before the -128 of other controls.
  director().touches().add(this, editing_ ? std::numeric_limits<int>::min() : getTouchPriority(), true);
}

bool EditBox::touchBegan(Touch* touch) {
  // While editing, Control never stores the touch, so its later events do nothing. Claiming it
  // even outside the box keeps the closing tap from reaching what lies below.
  if (!editing_) return Control::touchBegan(touch);
  touch->isOn(*this) ? keyboard().show() : keyboard().close();
  return true;
}

}  // namespace engine
