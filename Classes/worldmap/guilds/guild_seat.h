#pragma once
#include "Classes/data/levels/map_data.h"
#include "Classes/features/guild/guild.h"
#include "engine/core/callback.h"
#include "engine/stage/node.h"

/// Lets an island move up and down, each with its own phase.
void letFloat(Node& island);

/// Creates a sign with a guild's name. The first guild has a special one.
Node* createNamePlate(const std::string& guild, bool isFirst = false);

/// The island of a guild on the guilds' map, with its name and rank.
class QZGuildIslandBtn final : public Node {
 public:
  using Touched = Callback<QZGuildInfo*>;  ///< null if the island is empty

  static QZGuildIslandBtn* create(const QZGuildIslandData* seat, QZGuildInfo* guild, Touched touched) {
    return make<QZGuildIslandBtn>(seat, guild, std::move(touched));
  }
  using Node::init;
  bool init(const QZGuildIslandData* seat, QZGuildInfo* guild, Touched touched);
  void showMark();  ///< marks the guild that the player's guild is at war with

 private:
  void addName(const QZGuildIslandData& seat);
  void tapped(Object*) { touched_(guild_); }

  Ref<QZGuildInfo> guild_;
  Touched touched_;
  Ref<Node> mark_;
};
