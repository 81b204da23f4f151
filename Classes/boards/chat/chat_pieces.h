#pragma once
#include "Classes/features/chat/chat_msg.h"
#include "Classes/ui/texts/text_pieces.h"

/// The colours and the font of chat messages. They depend on the board's background.
struct ChatLook {
  Color channels[6];  ///< indexed by CHAT_CHANNEL_TYPE
  Color me, others;   ///< colours of names: this player's, and those of other players
  std::string_view font = "Helvetica";
  bool hasTrumpet = false;  ///< whether pinned messages begin with a picture of a trumpet
};

/// Callbacks for taps on the parts of a message.
struct ChatTaps {
  MenuItem::Handler name, guild, item;
};

/// Returns a chat message as text with colours, such as "[世界]小满: 你好".
TextPieces::Pieces piecesOf(const QZChatMsg& message, const ChatLook& look, const ChatTaps& taps = {});
