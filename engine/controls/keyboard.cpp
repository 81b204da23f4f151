/*
 * Holds the text being edited as whole characters, applies the limit to typing and reports each
 * change to the current input as UTF-8.
 */
#include "engine/controls/keyboard.h"

#include <algorithm>

#include "engine/text/utf8.h"

namespace engine {

Keyboard& keyboard() {
  static auto* one = new Keyboard;  // never destroyed, since an edit box may close it during program exit
  return *one;
}

void Keyboard::open(TextInput* input, std::string_view text, size_t limit) {
  close();
  input_ = input;
  text_ = toCharacters(text);
  limit_ = limit;
  open_ = true;
  show();
}

void Keyboard::setText(std::string_view text) { text_ = toCharacters(text); }

void Keyboard::show() const {
  if (open_ && onSwitch) onSwitch(true);
}

void Keyboard::close() {
  // The state is cleared before the callbacks, so closing again from inside them does nothing.
  if (!std::exchange(open_, false)) return;
  const Weak<TextInput> input = std::exchange(input_, nullptr);
  if (onSwitch) onSwitch(false);
  if (input) input->keyboardClosed();
}

void Keyboard::type(std::string_view text) {
  std::u32string typed = toCharacters(text);
  std::erase_if(typed, [](char32_t c) { return c < U' '; });  // a text has only one line
  // With a limit of 10, a text of 8 leaves room for 2. A text of 12 set by code gives 10 - 10 = 0
  // instead of wrapping around.
  const size_t room = limit_ - std::min(limit_, text_.size());
  if (!open_ || typed.empty() || room == 0) return;
  text_.append(typed, 0, room);
  tell();
}

void Keyboard::erase() {
  if (!open_ || text_.empty()) return;
  text_.pop_back();
  tell();
}

void Keyboard::tell() {
  if (input_) input_->textTyped(toUtf8(text_));
}

}  // namespace engine
