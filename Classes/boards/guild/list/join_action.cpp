#include "Classes/boards/people/person_menu.h"
#include "Classes/features/guild/joining.h"
#include "Classes/ui/layout/ask.h"

// The menu entry behind a guild's name in the chat. It applies to join that guild.

static const PersonAction joins(QZCommonPopMenuLayer::BLOCK_JOIN, [](Node& board, Person& who) {
  ui::askThen(board, [&who] { return guildJoining().requestToJoinGuild(who.getGid()); }, {});
});
