/*
 * Shows a window that asks for a guild name and offers one button per currency. Both buttons lead
 * to the same handler, which tells them apart by their tags and sends the name with the chosen
 * currency. The window closes after a success and stays open after an error, so the player can try
 * again.
 */
#include "Classes/boards/guild/list/create_guild_window.h"

#include "Classes/features/guild/joining.h"
#include "Classes/ui/layout/ask.h"
#include "Classes/ui/texts/prompt_box.h"
#include "Classes/ui/texts/rich_text_format_label.h"

using namespace ui;

namespace {

using J = GuildJoining;

std::string priceWords() {
  // The text counts spirit in units of ten thousand (万), hence the division: a price of 500000
  // reads as 50.
  return "确定花费<style=\"color:\"230,0,0\"\">" + std::to_string(J::priceIn(J::POINTS)) +
         "点券 </style>或 <style=\"color:\"125,160,230\"\">" + std::to_string(J::priceIn(J::SPIRIT) / 10000) +
         "万灵魂 </style>创建仙盟吗?";
}

}  // namespace

bool CreateGuildWindow::init() {
  if (!initWithFrameSize({320, 180})) return false;
  name_ = PromptBox::create({206, 27}, {.hint = "请输入仙盟名称 ",
                                        .signs = J::kNameSigns,
                                        .objection = objectionToName,
                                        .frame = "chat_input_bg.png",
                                        .lack = "请输入仙盟名字 "});
  auto* price = QZRichTextFormatLabel::create(priceWords(), kFont, 14, kLightBrown);
  const QZSingleButton::Handler found{this, &CreateGuildWindow::found};
  lay(getWindowNode(),
      {{picture("title_guilid_create.png"), at(kTop, 0, -26)},
       {name_, at(kCentre, 0, 22).by(kCentre)},
       {price, at(kCentre, 0, -6).by(kCentre)},
       {text("（等级要求" + std::to_string(J::kLevel) + "级）", {14, kLightBrown}), at(kCentre, 0, -24)},
       {button(J::POINTS, "btn_common_light_orange_m.png", "btn_text_point_create.png", found, {{0, 2}}),
        at(kBottom, -56, 34)},
       {button(J::SPIRIT, "btn_common_green_m.png", "btn_text_spirit_create.png", found, {{0, 2}}),
        at(kBottom, 56, 34)}});
  return true;
}

void CreateGuildWindow::found(Object* sender) {
  const std::string name = name_->ask();
  // Without a name the tap ends here, before any request is made.
  if (name.empty()) return;
  const auto currency = static_cast<J::Currency>(static_cast<Node*>(sender)->getTag());
  // The first lambda borrows the locals `name` and `currency`, so it has to run before this method
  // returns. The second may run later and therefore captures just `this`.
  ask(
      *this, [&] { return guildJoining().requestToCreateGuild(name, currency); },
      [this](const QZError* error) {
        if (error) return;
        showTip("创建仙盟成功");
        closeWindow();
      });
}
