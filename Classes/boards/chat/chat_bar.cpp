/*
 * Puts together the bar for writing messages and arranges it by channel. A choice in the channel
 * list reaches layOut() through the callback, while turnToChannelByType() calls layOut() itself.
 * send() decides between a normal and a pinned message, and success starts a pause that
 * updateButtonCD() counts down on a schedule until the button works again. pinPrice_ is both the
 * switch for pinning and the price the player agreed to.
 */
#include "Classes/boards/chat/chat_bar.h"

#include <cmath>

#include "Classes/features/chat/chat_manager.h"
#include "Classes/lib/server_time.h"
#include "Classes/paying/pay.h"
#include "Classes/ui/layout/ask.h"
#include "Classes/ui/windows/answer.h"
#include "engine/draw/progress_bar.h"

using namespace ui;

namespace {

constexpr const char* kHint = "（字数不得超过30个字） ";
constexpr Prompt kWords{
    .hint = kHint, .signs = 30, .frame = "chat_input_bg.png", .fontSize = 13, .lack = "请输入聊天内容 "};

// Positions from the left edge, and the bar's height.
constexpr float kChannel = 40, kTarget = 112, kTrumpet = 349, kSend = 387, kHeight = 30;
constexpr float kBeforeTrumpet = 17, kBeforeSend = 25;
constexpr float kSendScale = .8f, kTrumpetScale = .65f;

// Read from the store each time, because send() compares it with the accepted price.
int priceOfPin() { return store().getPurchaseDirectlyPriceByType(QZStoreManager::SEND_CHAT_MESSAGE); }

}  // namespace

bool QZChatBar::init() {
  constexpr Color kShade{0, 0, 0};
  channels_ = QZChatChannelSelectLayer::create({this, &QZChatBar::layOut});
  words_ = PromptBox::create({kTrumpet - kTarget, kHeight}, kWords);
  send_ = button(0, "btn_chat.png", "", {this, &QZChatBar::send});
  send_->setScale(kSendScale);
  shade_ = ProgressBar::create(picture("btn_chat.png"));
  shade_->setColor(kShade);
  shade_->setOpacity(158);
  shade_->setScale(kSendScale);
  trumpet_ = button(1, "img_trumpet.png", "", {this, &QZChatBar::togglePin});
  trumpet_->setScale(kTrumpetScale);
  forbidden_ = picture("img_forbidden.png");
  // The text box gets its place and width only in layOut(), so the owner has to choose a channel
  // after creating the bar. The channel list is one layer higher, so that it opens above the text
  // box.
  lay(*this, {{channels_, at(kChannel, 0), kNoTag, 1},
              {words_},
              {send_, at(kSend, 0).by(kCentre)},
              {shade_, at(kSend, 0)},
              {trumpet_, at(kTrumpet, 0).by(kCentre)},
              {forbidden_, at(kTrumpet, 0)}});
  return true;
}

void QZChatBar::onEnter() {
  Layer::onEnter();
  // A pause from an earlier message may still be running when the bar appears.
  beginPause();
}

void QZChatBar::turnToChannelByType(CHAT_CHANNEL_TYPE channel) {
  channels_->turnToChannelByType(channel);
  layOut(channels_->getSelectedChanelType());
}

/// Lays out the bar for a channel. Only the private channel has a recipient, and only the world channel has pinned
/// messages.
void QZChatBar::layOut(CHAT_CHANNEL_TYPE channel) {
  constexpr Size kPlate{79, kHeight};
  constexpr Color kNobody{166, 166, 166};
  const bool isPrivate = channel == CHAT_CHANNEL_PRIVATE, isWorld = channel == CHAT_CHANNEL_WORLD;
  // The plate is built anew each time, since the recipient may have changed even if the channel
  // hasn't.
  if (target_) target_->removeFromParent();
  target_ = nullptr;
  if (isPrivate) {
    const Person* who = chats().getChatTarget();
    target_ = patch("frm_chat_channel.png", kPlate);
    lay(*target_,
        {{text(who ? "[" + who->getName() + "]" : "请选私聊对象 ", {12, who ? kBrown : kNobody, kPlate.width}),
          at(kCentre)}});
  }
  // The text box fills what the other parts leave. World: from 72 to 332, 260 wide. Private: from
  // 153.5 to 362, 208.5 wide. Guild: from 72 to 362, 290 wide.
  const float from = isPrivate ? kTarget + kPlate.width / 2 + 2 : kChannel + 32;
  const float to = isWorld ? kTrumpet - kBeforeTrumpet : kSend - kBeforeSend;
  words_->setContentSize({to - from, kHeight});
  lay(*this, {{target_, at(kTarget, 0)}, {words_, at(from, 0).by(kLeft)}});
  trumpet_->setVisible(isWorld);
  // An accepted price outlasts a visit to another channel, so the cross has to be worked out again
  // here.
  forbidden_->setVisible(isWorld && !pinPrice_);
}

// --- Sending

void QZChatBar::send(Object*) {
  const std::string words = words_->ask();
  if (words.empty()) return;
  CHAT_CHANNEL_TYPE channel = channels_->getSelectedChanelType();
  if (channel == CHAT_CHANNEL_WORLD && pinPrice_) {
    // If the player accepted 10 and the price is now 20, nothing is sent and the text stays. The
    // old price must be cleared first, or togglePin() would just switch pinning off instead of
    // asking.
    if (pinPrice_ != priceOfPin()) return setPinPrice(0), togglePin(nullptr);  // the price has changed: asks again
    channel = CHAT_CHANNEL_TOP;
  }
  const auto request = [&] { return Sent(chats().sendChatMsg(channel, words)); };
  ui::ask(*this, request, [this](const QZError* error) {
    if (error) return;  // the text stays, so that the player can try again
    words_->clear();
    beginPause();
  });
}

void QZChatBar::beginPause() {
  // The server's clock may have been set back since the last message.
  pause_ = static_cast<float>(std::min(chats().getNextTurn() - qzGetServerNow(), QZChatManager::kPause));
  // The difference is negative when the next turn has already come; then the button works at once.
  send_->setEnabled(pause_ <= 0);
  // Sets shade and hint right now instead of at the first tick.
  updateButtonCD(0);
  // Must follow the direct call, which unschedules the countdown when no pause is left. In that
  // case the first tick ends the schedule again.
  schedule(&QZChatBar::updateButtonCD);
}

void QZChatBar::updateButtonCD(float seconds) {
  pause_ = std::max(0.f, pause_ - seconds);
  shade_->setPercentage(pause_ / QZChatManager::kPause * 100);
  // The hint changes only when the whole second does. Rounding up turns 2.3 into 3, so 0 appears
  // only when the pause is over.
  if (const int left = static_cast<int>(std::ceil(pause_)); std::exchange(shownSeconds_, left) != left) {
    hint_ = left > 0 ? "（" + std::to_string(left) + "秒后可再次发送聊天内容）" : kHint;
    // The string is a member, so the pointer stays valid after this method returns.
    words_->setHint(hint_.c_str());
  }
  if (pause_ > 0) return;
  unschedule(&QZChatBar::updateButtonCD);
  send_->setEnabled(true);
}

// --- Pinned messages

void QZChatBar::togglePin(Object*) {
  // Switching off needs no question, only switching on costs something.
  if (pinPrice_) return setPinPrice(0);
  // Remembers the price at the time of the question. If it changes before the message goes out,
  // send() notices the difference.
  const int price = priceOfPin();
  if (!isForSale(QZStoreManager::SEND_CHAT_MESSAGE)) return;
  const std::string words = store().getPriceStringOfPurchaseDirectly(QZStoreManager::SEND_CHAT_MESSAGE);
  confirm(*this, "确定发送置顶消息?(每条置顶消息需要花费" + words + ")", [this, price] { setPinPrice(price); });
}

void QZChatBar::setPinPrice(int price) {
  pinPrice_ = price;
  forbidden_->setVisible(!price);
}
