#pragma once
#include "Classes/features/chat/chat_msg.h"
#include "Classes/ui/texts/text_pieces.h"

/// How messages look on a board's ground.
struct ChatLook {
  Color channels[6];  ///< by CHAT_CHANNEL_TYPE
  Color me, others;   ///< names
  std::string_view font = "Helvetica";
  bool hasTrumpet = false;  ///< before what is pinned
};

/// What a tap does in a message.
struct ChatTaps {
  MenuItem::Handler name, guild, item;
};

/// A message as one reads it: "[世界]小满: 你好".
TextPieces::Pieces piecesOf(const QZChatMsg& message, const ChatLook& look, const ChatTaps& taps = {});
