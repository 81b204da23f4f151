#pragma once
#include "Classes/features/guild/guild_manager.h"
#include "tests/account/role_at_play.h"

/// A player who has founded a guild, and has 500 points. `guild` changes the guild, as in scripts
/// (server/actions/guild/guilds.h):
///   GuildAtPlay(R"({"levels": {"601004": 2}, "contribution": 300})")
struct GuildAtPlay : RoleAtPlay {
  explicit GuildAtPlay(const char* guild = "{}") { found(guild); }

  void found(const char* guild) {
    Json::Value gift;
    gift["guild"] = json(guild);
    gift["guild"]["gname"] = "青云盟";
    gift["point"] = 500;
    server.give(gift);
    guilds().requestGuildInfo();
    runFrames(3);
  }
  static int contribution() { return guilds().getSelfInGuild() ? guilds().getSelfInGuild()->getContribution() : -1; }
};
