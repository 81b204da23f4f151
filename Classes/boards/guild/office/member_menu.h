#pragma once

namespace engine {
class Node;
}
class QZGuildMember;

/// Opens a menu beside `tapped`. It has the player's actions for a member of the guild, or for their own membership.
void openMemberMenu(engine::Node& page, engine::Node& tapped, const QZGuildMember& who);
