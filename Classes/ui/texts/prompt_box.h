#pragma once
#include "Classes/lib/game.h"
#include "engine/controls/edit_box.h"

/// The rules of a box: what belongs into it.
struct Prompt {
  const char* hint;  ///< stands there until he has typed
  size_t signs;      ///< that fit in
  /// Null when the text will do, else what is wrong with it.
  const char* (*objection)(const std::string& text) = nullptr;
  const char* frame = "frm_board_substrate.png";
  float fontSize = 15;
  const char* lack = nullptr;  ///< what he reads when it is still empty, if not the hint
};

/// Names are made of Chinese signs.
const char* objectionToName(const std::string& name);
inline constexpr Prompt kHeroName{.hint = "请输入昵称", .signs = 6, .objection = objectionToName};

/// A line that the player fills in. It tells him what belongs there, and what is wrong with his text.
///   code_ = PromptBox::create({180, 23}, {.hint = "请输入邀请码", .signs = 12});
///   if (const std::string code = code_->ask(); !code.empty()) …
class PromptBox : public EditBox, public EditBoxDelegate {
 public:
  static PromptBox* create(Size size, const Prompt& prompt) { return make<PromptBox>(size, prompt); }
  using EditBox::init;
  bool init(Size size, const Prompt& prompt);
  void setHint(const char* hint);

  /// Empty when it won't do: then he has been told why.
  std::string ask();
  const std::string& getTyped() const { return typed_; }  ///< whether it will do or not
  /// Stands there in place of the hint, and will do unless he types something better.
  void suggest(std::string text);
  void clear();  ///< for another one

  void editBoxEditingDidBegin(EditBox*) override;
  void editBoxEditingDidEnd(EditBox*) override;

 private:
  const std::string& text() const { return typed_.empty() ? suggested_ : typed_; }
  void show();

  Prompt prompt_;
  std::string typed_, suggested_;
};
