#pragma once
#include <functional>
#include <string>
#include <string_view>

#include "engine/core/handles.h"

namespace engine {

/// Who is being typed into.
class TextInput : public virtual Watchable {
 public:
  /// All of the text, after each change that the player made.
  virtual void textTyped(const std::string& text) = 0;
  /// By the return key ("done"), by a tap elsewhere, or because somebody else is typed into now.
  virtual void keyboardClosed() = 0;
};

/// Where typed text comes in. An edit box opens it; the host tells what the player types.
///   keyboard().onSwitch = [](bool open) { open ? SDL_StartTextInput() : SDL_StopTextInput(); };
class Keyboard {
 public:
  /// Whoever is typed into is watched, not held. `limit` is the most characters that typing can reach.
  void open(TextInput* input, std::string_view text, size_t limit);
  /// The text that typing goes on from; nobody is told.
  void setText(std::string_view text);
  void close();
  /// Once more: the player may have put it away, or been elsewhere.
  void show() const;
  bool isOpen() const { return open_; }

  // The host, or a script.
  std::function<void(bool open)> onSwitch;
  void type(std::string_view text);  ///< behind what stands there
  void erase();                      ///< the last character

 private:
  void tell();

  Weak<TextInput> input_;
  std::u32string text_;
  size_t limit_ = 0;
  bool open_ = false;
};

Keyboard& keyboard();

}  // namespace engine
