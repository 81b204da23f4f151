/*
 * Writes the guild's name, colour and title over the player's hero, once at the start and again at
 * each QZ_EVENT_OWN_GUILD_CHANGED. All values are read from guilds() each time, and without a
 * guild the name is empty.
 */
#include "Classes/features/guild/guild_sign.h"

#include "Classes/features/guild/guild_manager.h"
#include "Classes/heroes/body/role_spr.h"

namespace {

int titleOf(const QZGuildMember* member) {
  // Adding 0 turns the wrapped number into a plain int.
  switch (member ? member->getPosition() + 0 : 0) {
    case QZGuildMember::PRESIDENT:
      return 1;
    case QZGuildMember::VICE_PRESIDENT:
      return 2;
    case QZGuildMember::ELDER:
      return 3;
    case QZGuildMember::MEMBER:
      return 4;
    default:  // no title: builders, and players without a guild
      return 0;
  }
}

void refresh(QZRoleSpr& hero) {
  const QZGuildInfo* guild = guilds().getGuild();
  hero.setGuildName(guild ? guild->getName() : "");
  hero.setGuildNameColor(QZGuildManager::getGuildNameColorByRank(guild ? guild->getGuildRank() + 0 : 0));
  hero.setGuildTitle(titleOf(guilds().getSelfInGuild()));
}

}  // namespace

void showGuildOver(QZRoleSpr& hero) {
  refresh(hero);
  hero.setGuildNameVisible(true);
  // The callback refers to the hero, so it must not run after the hero is gone.
  observe(&hero, QZ_EVENT_OWN_GUILD_CHANGED, [&hero](Object*) { refresh(hero); });
}
