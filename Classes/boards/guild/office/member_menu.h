#pragma once

namespace engine {
class Node;
}
class QZGuildMember;

/// What the player may do with somebody of his guild, or with his own place in it, in a menu beside the thing that he
/// has tapped.
void openMemberMenu(engine::Node& page, engine::Node& tapped, const QZGuildMember& who);
