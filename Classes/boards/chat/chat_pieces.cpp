/*
 * Turns a chat message into coloured pieces of text in reading order: channel, guild, speaker,
 * then the words or the item on show. The look supplies font and most colours, and the taps supply
 * the handlers. No state is kept here, so two boards can draw the same message differently.
 */
#include "Classes/boards/chat/chat_pieces.h"

#include "Classes/lib/texts.h"
#include "Classes/ui/values/grade_colors.h"

namespace {

/// Shortens a player's or guild's name, so that it leaves room for the message.
std::string shortName(const std::string& name) {
  constexpr size_t kLongest = 8;
  return qzShortenText(name, kLongest);
}
std::string inBrackets(const std::string& name) { return "[" + name + "]"; }

}  // namespace

TextPieces::Pieces piecesOf(const QZChatMsg& message, const ChatLook& look, const ChatTaps& taps) {
  constexpr float kTrumpet = .4f;
  const CHAT_CHANNEL_TYPE channel = message.getChannelType();
  const bool isPrivate = channel == CHAT_CHANNEL_PRIVATE, isSystem = channel == CHAT_CHANNEL_SYSTEM;
  // The channel's number is the index, so a new channel type needs a colour in
  // `ChatLook::channels` too.
  const Color plain = look.channels[channel];
  TextPieces::Pieces pieces;
  const auto say = [&](const std::string& words, Color color, const MenuItem::Handler& onTap = {}) {
    if (words.empty()) return;
    pieces.push_back({words, {.size = 12, .color = ui::onDark(color), .font = look.font}, {}, onTap});
  };

  if (channel == CHAT_CHANNEL_TOP && look.hasTrumpet)
    pieces.push_back({.picture = "img_trumpet.png", .scale = kTrumpet});
  say(inBrackets(nameOf(channel)), plain);
  if (const std::string& guild = message.getSender().getGuildName(); !guild.empty())
    say(inBrackets(shortName(guild)), plain, taps.guild);
  if (!isSystem) {
    const bool isMine = message.isMine();
    const std::string name = shortName(message.getPersonChatTo().getName());
    // In a private message of one's own, the name is that of the recipient, so it gets the colour
    // of others and stays tappable below.
    const Color color = channel == CHAT_CHANNEL_TOP ? plain : isMine && !isPrivate ? look.me : look.others;
    if (isPrivate && isMine) say("你对", plain);
    say(name, color, isPrivate || !isMine ? taps.name : MenuItem::Handler());
    if (isPrivate && !isMine) say("对你", plain);
  }
  if (QZItem* item = message.getItemShowed()) {
    constexpr int kPets = 4;  // pets have no grade: their names get the colour of this one
    const int grade = item->getData()->type == PET_DATA ? kPets : item->getGrade();
    say("非常自豪的拿出了", plain);
    say(inBrackets(item->getName()), ui::gradeColor(grade), taps.item);
    say("炫耀了一番 ", plain);
  } else {
    // System messages show no name, so they need no colon. A private one reads "你对小满说: 你好", a
    // public one "小满: 你好".
    say((isSystem ? "" : isPrivate ? "说: " : ": ") + message.getMessage(), plain);
  }
  return pieces;
}
