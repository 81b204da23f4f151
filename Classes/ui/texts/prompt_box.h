#pragma once
#include "Classes/lib/game.h"
#include "engine/controls/edit_box.h"

/// The rules of a text field.
struct Prompt {
  const char* hint;  ///< shown while the field is empty
  size_t signs;      ///< maximum length in characters
  /// Returns null if the text is valid, otherwise the reason why not.
  const char* (*objection)(const std::string& text) = nullptr;
  const char* frame = "frm_board_substrate.png";
  float fontSize = 15;
  const char* lack = nullptr;  ///< the message for an empty field; null = the hint
};

/// Returns null if a name consists of Chinese characters, otherwise a message for the player.
const char* objectionToName(const std::string& name);
inline constexpr Prompt kHeroName{.hint = "请输入昵称", .signs = 6, .objection = objectionToName};

/// A text field that shows a hint, and checks the text.
///   code_ = PromptBox::create({180, 23}, {.hint = "请输入邀请码", .signs = 12});
///   if (const std::string code = code_->ask(); !code.empty()) …
class PromptBox : public EditBox, public EditBoxDelegate {
 public:
  static PromptBox* create(Size size, const Prompt& prompt) { return make<PromptBox>(size, prompt); }
  using EditBox::init;
  bool init(Size size, const Prompt& prompt);
  void setHint(const char* hint);

  /// Returns the text if it is valid. Otherwise shows the reason and returns an empty text.
  std::string ask();
  const std::string& getTyped() const { return typed_; }  ///< the typed text, valid or not
  /// Suggests a text, which is shown in place of the hint. `ask` returns it unless the player types another one.
  void suggest(std::string text);
  void clear();  ///< empties the field

  void editBoxEditingDidBegin(EditBox*) override;
  void editBoxEditingDidEnd(EditBox*) override;

 private:
  const std::string& text() const { return typed_.empty() ? suggested_ : typed_; }
  void show();

  Prompt prompt_;
  std::string typed_, suggested_;
};
