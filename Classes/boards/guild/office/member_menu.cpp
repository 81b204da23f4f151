/*
 * Defines what the menu entries for guild members do, and opens that menu with the entries that
 * fit. The actions are registered by button type as static objects, while openMemberMenu() merely
 * chooses the types to offer. Kicking out and leaving ask for confirmation first, whereas
 * promoting and demoting send their request at once.
 */
#include "Classes/boards/guild/office/member_menu.h"

#include "Classes/boards/guild/office/person_of.h"
#include "Classes/boards/people/person_menu.h"
#include "Classes/features/guild/guild_manager.h"
#include "Classes/features/guild/office.h"
#include "Classes/ui/layout/ask.h"
#include "Classes/ui/windows/answer.h"

namespace {

using Menu = QZCommonPopMenuLayer;

/// Sends a request about a member. The page needs no callback: an event updates it.
template <bool (GuildOffice::*request)(int rid)>
void act(Node& page, Person& who) {
  ui::askThen(page, [&] { return (guildOffice().*request)(who.getRid()); }, {});
}

const PersonAction promotes(Menu::BLOCK_PROMOTE, act<&GuildOffice::promote>),
    demotes(Menu::BLOCK_DEMOTE, act<&GuildOffice::demote>);

// The request waits for the player's answer, so the lambda holds a Ref to keep the person alive
// until then. The page is held by reference and has to outlive the question.
const PersonAction kicksOut(Menu::BLOCK_KICK_OUT, [](Node& page, Person& who) {
  ui::confirm(page, "踢出后该角色今日将无法申请加入仙盟，确认踢出“" + who.getName() + "”？",
              [&page, who = Ref<Person>(&who)] { act<&GuildOffice::kickout>(page, *who); });
});

const PersonAction leaves(Menu::BLOCK_LEAVE, [](Node& page, Person&) {
  ui::confirm(page, "退出仙盟后今日将无法申请加入仙盟，确认退出？",
              [&page] { ui::askThen(page, [] { return guildOffice().quitGuild(); }, {}); });
});

}  // namespace

void openMemberMenu(Node& page, Node& tapped, const QZGuildMember& who) {
  std::vector<Menu::BLOCK_TYPE> buttons;
  const auto offer = [&](Menu::BLOCK_TYPE button, bool allowed) {
    if (allowed) buttons.push_back(button);
  };
  // Null if the player isn't in a guild. Then neither leaving nor the private chat is offered.
  const QZGuildMember* self = guilds().getSelfInGuild();
  const bool isSelf = self && self->getRid() == who.getRid();
  // These rights depend on the member as well as on the player, so `who` is passed along.
  offer(Menu::BLOCK_KICK_OUT, guilds().isAllowed(guild_rights::KICK_OUT, who));
  offer(Menu::BLOCK_DEMOTE, guilds().isAllowed(guild_rights::DEMOTE, who));
  offer(Menu::BLOCK_PROMOTE, guilds().isAllowed(guild_rights::PROMOTE, who));
  offer(Menu::BLOCK_LEAVE, isSelf);
  offer(Menu::BLOCK_PRIVATE_CHAT, self && !isSelf);
  openPersonMenu(page, tapped, *personOf(who), buttons);
}
