#pragma once
#include "Classes/data/levels/map_data.h"
#include "Classes/features/guild/guild.h"
#include "engine/core/callback.h"
#include "engine/stage/node.h"

/// Up and down, for ever; not all at the same time.
void letFloat(Node& island);

/// The name of the guild that lives there or holds it; the first guild's plate is a grander one.
Node* createNamePlate(const std::string& guild, bool isFirst = false);

/// A guild's seat: an island of the guilds' map, with the name and rank of who lives there. It floats.
class QZGuildIslandBtn final : public Node {
 public:
  using Touched = Callback<QZGuildInfo*>;  ///< null where nobody lives

  static QZGuildIslandBtn* create(const QZGuildIslandData* seat, QZGuildInfo* guild, Touched touched) {
    return make<QZGuildIslandBtn>(seat, guild, std::move(touched));
  }
  using Node::init;
  bool init(const QZGuildIslandData* seat, QZGuildInfo* guild, Touched touched);
  void showMark();  ///< on the one with which the player's guild is at war

 private:
  void addName(const QZGuildIslandData& seat);
  void tapped(Object*) { touched_(guild_); }

  Ref<QZGuildInfo> guild_;
  Touched touched_;
  Ref<Node> mark_;
};
