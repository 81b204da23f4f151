#pragma once
#include <functional>
#include <string>
#include <string_view>

#include "engine/core/handles.h"

namespace engine {

/// Receives typed text.
class TextInput : public virtual Watchable {
 public:
  /// Called with the whole text after each change by the player.
  virtual void textTyped(const std::string& text) = 0;
  /// Called when the keyboard is closed, for any reason: the return key ("done"), a tap elsewhere, another input.
  virtual void keyboardClosed() = 0;
};

/// The on-screen keyboard. An edit box opens it, and the host passes on what the player types.
///   keyboard().onSwitch = [](bool open) { open ? SDL_StartTextInput() : SDL_StopTextInput(); };
class Keyboard {
 public:
  /// The input is held weakly. `limit` is the maximum number of characters.
  void open(TextInput* input, std::string_view text, size_t limit);
  /// Replaces the text being edited, without calling the input.
  void setText(std::string_view text);
  void close();
  /// Shows the keyboard again, after the player has hidden it or left the app.
  void show() const;
  bool isOpen() const { return open_; }

  // Used by the host or a script.
  std::function<void(bool open)> onSwitch;
  void type(std::string_view text);  ///< appends to the text
  void erase();                      ///< deletes the last character

 private:
  void tell();

  Weak<TextInput> input_;
  std::u32string text_;
  size_t limit_ = 0;
  bool open_ = false;
};

Keyboard& keyboard();

}  // namespace engine
