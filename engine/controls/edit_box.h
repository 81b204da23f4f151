#pragma once
#include <limits>
#include <string>
#include <string_view>

#include "engine/controls/control.h"
#include "engine/controls/keyboard.h"

namespace engine {

class EditBox;
class Label;

class EditBoxDelegate : public virtual Watchable {
 public:
  virtual void editBoxEditingDidBegin(EditBox*) {}
  /// Called when the player changed the text, not when code did.
  virtual void editBoxTextChanged(EditBox*, const std::string& /*text*/) {}
  virtual void editBoxEditingDidEnd(EditBox*) {}
  /// Called right after "did end", however the keyboard was closed.
  virtual void editBoxReturn(EditBox*) {}
};

/// A line of text that can be edited after a tap. Until the return key ("done") or a tap elsewhere closes the keyboard,
/// it takes all touches. The delegate shows hints: it may set the text and its colour at any time, also in its own
/// callbacks.
class EditBox : public Control, private TextInput {
 public:
  /// A nine-patch background is resized to the box; any other node is centred.
  static EditBox* create(Size size, Node* background = nullptr) { return make<EditBox>(size, background); }
  bool init() override { return false; }
  bool init(Size size, Node* background);
  void setContentSize(Size size) override;

  EditBoxDelegate* getDelegate() const { return delegate_; }
  void setDelegate(EditBoxDelegate* delegate) { delegate_ = delegate; }

  const std::string& getString() const;
  void setString(std::string_view text);
  void setFontName(std::string_view name);
  void setFontSize(float points);
  void setFontColor(Color color);
  /// In characters. The limit applies only to typing, not to `setString`.
  size_t getMaxLength() const { return maxLength_; }
  void setMaxLength(size_t characters) { maxLength_ = characters; }

  /// Starts editing, for boxes that don't receive touches.
  void open();
  bool isEditing() const { return editing_; }

  void registerWithTouchDispatcher() override;
  bool touchBegan(Touch* touch) override;
  void onExit() override;

 protected:
  void tapped(Node&) override { open(); }

 private:
  void textTyped(const std::string& text) override;
  void keyboardClosed() override;
  void layOut();

  size_t maxLength_ = std::numeric_limits<size_t>::max();
  bool editing_ = false;
  Weak<EditBoxDelegate> delegate_;
  Ref<Node> background_, window_, caret_;
  Ref<Label> label_;
};

}  // namespace engine
