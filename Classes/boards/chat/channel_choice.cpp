/*
 * Keeps the selected channel and shows it on a button that opens a list of choices. Every change
 * goes through turnToChannelByType(), which sets the label and closes the list. Only a choice made
 * in the list is reported through the callback; code that calls turnToChannelByType() must react
 * to the result itself.
 */
#include "Classes/boards/chat/channel_choice.h"

#include <algorithm>

using namespace ui;

namespace {

constexpr struct {
  CHAT_CHANNEL_TYPE channel;
  const char* label;
} kChannels[] = {{CHAT_CHANNEL_WORLD, "世 界 "}, {CHAT_CHANNEL_PRIVATE, "私 聊 "}, {CHAT_CHANNEL_GUILD, "仙 盟 "}};

constexpr TextLook kLabel{.size = 15};

// The channel must be in kChannels, as the result of the search is used unchecked.
// turnToChannelByType() takes care of that.
const char* labelOf(CHAT_CHANNEL_TYPE channel) {
  return std::ranges::find(kChannels, channel, [](const auto& row) { return row.channel; })->label;
}

}  // namespace

bool QZChatChannelSelectLayer::init(Callback<CHAT_CHANNEL_TYPE> changed) {
  changed_ = std::move(changed);
  // Touches go on to what lies below, so a tap that closes the list can still work there.
  setSwallowsTouches(false);
  top_ = button(0, "btn_chat_channel.png", text("", kLabel), {this, &QZChatChannelSelectLayer::showPullDownMenu});
  lay(*this, {{top_, at(0, 0).by(kCentre)}});
  turnToChannelByType(channel_);
  return true;
}

void QZChatChannelSelectLayer::turnToChannelByType(CHAT_CHANNEL_TYPE channel) {
  // CHAT_CHANNEL_INTEGRATED, for example, has no row, so it turns to the world channel.
  const bool isThere = std::ranges::count(kChannels, channel, [](const auto& row) { return row.channel; });
  channel_ = isThere ? channel : CHAT_CHANNEL_WORLD;
  static_cast<Label*>(top_->getTitle())->setString(labelOf(channel_));
  hidePullDownMenu();
}

/// Opens the list of channels upwards. The selected channel is the lowest one and covers the button.
void QZChatChannelSelectLayer::showPullDownMenu(Object*) {
  constexpr float kStep = 27, kMargin = 5;
  constexpr Size kRow{54, 25};
  // Three channels make a list of 64 by 3 * 27 + 5 = 86.
  menu_ = patch("frm_chat_channel_bg.png",
                {kRow.width + 2 * kMargin, kStep * static_cast<float>(std::size(kChannels)) + kMargin});
  // Centre of the lowest row: 5 + 12.5 = 17.5. The next ones follow at 44.5 and 71.5.
  float y = kMargin + kRow.height / 2;
  const auto add = [&](const auto& row) {
    auto* choice =
        QZSingleButton::createWithDarkenSelectedEffect(row.channel, patch("frm_chat_channel.png", kRow),
                                                       text(row.label, kLabel), [this, channel = row.channel](Object*) {
                                                         // Keeps this layer alive until the callback has
                                                         // returned, even if the callback removes it.
                                                         const Ref<Node> alive(this);
                                                         // Comes before the callback, so that
                                                         // getSelectedChanelType() already gives the new
                                                         // channel there.
                                                         turnToChannelByType(channel);
                                                         changed_(channel);
                                                       });
    lay(*menu_, {{choice, at(kBottom, 0, y).by(kCentre)}});
    y += kStep;
  };
  // The first pass adds only the selected channel, the second the others in table order. With the
  // private channel selected, the rows from below are private, world, guild.
  for (const bool chosen : {true, false})
    for (const auto& row : kChannels)
      if ((row.channel == channel_) == chosen) add(row);
  // Lowers the list by 17.5, so that the centre of its lowest row falls on the button's centre.
  lay(*this, {{menu_, at(0, -kMargin - kRow.height / 2).by(kBottom), kNoTag, 1}});
  // The layer listens for touches only while the list is open.
  setTouchEnabled(true);
}

void QZChatChannelSelectLayer::hidePullDownMenu() {
  setTouchEnabled(false);
  if (menu_) menu_->removeFromParent();
  menu_ = nullptr;
}

bool QZChatChannelSelectLayer::touchBegan(Touch* touch) {
  if (menu_ && !touch->isOn(*menu_)) hidePullDownMenu();
  return false;
}
