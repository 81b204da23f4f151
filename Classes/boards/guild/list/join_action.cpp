#include "Classes/boards/people/person_menu.h"
#include "Classes/features/guild/joining.h"
#include "Classes/ui/layout/ask.h"

// Who reads of a guild in the chat may ask it to take him.

static const PersonAction joins(QZCommonPopMenuLayer::BLOCK_JOIN, [](Node& board, Person& who) {
  ui::askThen(board, [&who] { return guildJoining().requestToJoinGuild(who.getGid()); }, {});
});
