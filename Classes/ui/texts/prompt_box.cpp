#include "Classes/ui/texts/prompt_box.h"

#include "Classes/lib/app_core.h"
#include "Classes/lib/texts.h"
#include "Classes/ui/layout/layout.h"

using namespace ui;

const char* objectionToName(const std::string& name) {
  return qzIsUTF8StringInZhHan(name) ? nullptr : "输入字符不合法，请重新输入中文 ";
}

bool PromptBox::init(Size size, const Prompt& prompt) {
  if (!EditBox::init(size, patch(prompt.frame, size, {10, 10}))) return false;
  prompt_ = prompt;
  setFontName(kFont);
  setFontSize(prompt.fontSize);
  setMaxLength(prompt.signs);
  setDelegate(this);
  show();
  return true;
}

std::string PromptBox::ask() {
  const char* lack = prompt_.lack ? prompt_.lack : prompt_.hint;
  const char* objection = text().empty() ? lack : prompt_.objection ? prompt_.objection(text()) : nullptr;
  if (!objection) return text();
  appCore().showTip(objection);
  if (!suggested_.empty()) typed_.clear(), show();  // back to the suggestion: the player's keyboard may have no Chinese
  return {};
}

void PromptBox::suggest(std::string text) {
  suggested_ = std::move(text);
  if (!isEditing()) show();
}

void PromptBox::clear() {
  typed_.clear();
  suggested_.clear();
  show();
}

/// Removes the suggested text or the hint, so that only typed text stays.
void PromptBox::editBoxEditingDidBegin(EditBox*) {
  setString(typed_);
  setFontColor(kBrown);
}

void PromptBox::editBoxEditingDidEnd(EditBox*) {
  typed_ = getString();
  show();
}

void PromptBox::setHint(const char* hint) {
  prompt_.hint = hint;
  if (!isEditing()) show();
}

void PromptBox::show() {
  setString(text().empty() ? prompt_.hint : text());
  setFontColor(text().empty() ? kLightBrown : kBrown);
}
