#include "Classes/ui/texts/name_box.h"

#include "Classes/app/global_manager.h"
#include "Classes/lib/texts.h"
#include "Classes/ui/layout/layout.h"

using namespace ui;

namespace {

constexpr size_t kLongest = 6;
constexpr const char* kHint = "请输入昵称";
constexpr Color kHintColor{155, 95, 50};

}  // namespace

bool NameBox::init(Size size) {
  if (!EditBox::init(size, patch("frm_board_substrate.png", size, {10, 10}))) return false;
  setFontName(kFont);
  setFontSize(15);
  setMaxLength(kLongest);
  setDelegate(this);
  show();
  return true;
}

std::string NameBox::askForName() const {
  if (qzIsUTF8StringInZhHan(name_)) return name_;
  QZGlobalManager::sharedManager()->showGameTip(name_.empty() ? kHint : "输入字符不合法，请重新输入中文 ");
  return {};
}

void NameBox::editBoxEditingDidBegin(EditBox*) {
  setString(name_);
  setFontColor(kBrown);
}

void NameBox::editBoxEditingDidEnd(EditBox*) {
  name_ = getString();
  show();
}

void NameBox::show() {
  setString(name_.empty() ? kHint : name_);
  setFontColor(name_.empty() ? kHintColor : kBrown);
}
