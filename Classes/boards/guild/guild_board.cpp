/*
 * Assembles the guild board from pages that are registered by tab, and follows the player's
 * membership while it is open. The board asks for the guild's data, and `updateContent_impl` then
 * remembers in `wasMember_` whether the player has a guild. Later changes come as an event to
 * `guildChanged`, which compares the new state with the remembered one to notice that the player
 * has joined.
 */
#include "Classes/boards/guild/guild_board.h"

#include "Classes/account/player.h"
#include "Classes/boards/chat/chat_board.h"
#include "Classes/boards/chat/tiny_chat_board.h"
#include "Classes/boards/help/guide_button.h"
#include "Classes/boards/people/face.h"
#include "Classes/features/guild/guild_manager.h"
#include "Classes/ui/boards/board.h"
#include "Classes/ui/boards/show_over.h"
#include "Classes/ui/layout/layout.h"
#include "Classes/ui/marks/warn_mask_manager.h"

using namespace ui;

namespace {

const Board registration({.kind = BOARD_GUILD,
                          .create = QZGuildBoardLayer::create,
                          .sign = "btn_pop_guild.png",
                          .isOpen = [](std::string* why) { return player().isGuildModuleOpened(why); }});

bool isMember() { return guilds().getGuild(); }
bool isAlways() { return true; }
// Membership comes first, so the right is looked up only for players who have a guild.
bool seesApplicants() { return isMember() && guilds().isAllowed(guild_rights::SEE_APPLICANTS); }

// The rows must keep the order of `GuildTab`. `tabs` adds them one by one, and the other methods
// use the enum's values as positions: GUILD_LETTERS_TAB is 4 and must be the fifth row.
constexpr struct {
  GuildTab tab;
  const char* title;
  bool (*isOpen)();
} kTabs[] = {{GUILD_MEMBERS_TAB, "tab_text_member", isMember},
             {GUILD_NEWS_TAB, "tab_text_trends", isMember},
             {GUILD_LIST_TAB, "tab_text_guild", isAlways},
             {GUILD_APPLICANTS_TAB, "tab_text_message", seesApplicants},
             {GUILD_LETTERS_TAB, "tab_text_letter", isMember}};

}  // namespace

bool QZGuildBoardLayer::init() {
  constexpr int kGuildGuide = 5, kOfAll = 1;
  if (!QZBoardFrameLayer::init()) return false;
  auto* guide = guideButton(kGuildGuide, kOfAll);
  auto* chat = QZTinyChatBoardLayer::create([this] { showOver(*this, QZChatBoardLayer::create()); });
  lay(*this, {{guide, atDesign(22, 298)}, {chat, atDesign(0, 0)}});
  unshieldUIComponent(guide);
  return true;
}

void QZGuildBoardLayer::loadLayerResources() { loadResources(kFaces); }

std::vector<Tab> QZGuildBoardLayer::tabs() {
  std::vector<Tab> tabs;
  for (const auto& row : kTabs) {
    GuildPage* page = Creator<GuildPage>::create(row.tab);
    // A missing page is replaced by an empty node, so that the tabs after it keep their positions.
    // The condition is a function and not a stored result, since membership can change while the
    // board is open.
    tabs.push_back({row.title, page ? static_cast<Node*>(page) : Node::create(),
                    [exists = page != nullptr, isOpen = row.isOpen] { return exists && isOpen(); }});
  }
  return tabs;
}

/// Removes the red point from the tab of the letters when the player opens it.
void QZGuildBoardLayer::tabClicked(unsigned index) {
  if (index == GUILD_LETTERS_TAB) post(QZ_EVENT_WARN_CONTAINER_TOUCHED, getTabNavigation().getTabItem(index));
}

void QZGuildBoardLayer::onEnter() {
  QZBoardFrameLayer::onEnter();
  QZWarnMaskManager::sharedManager()->addInside(BOARD_GUILD, getTabNavigation().getTabItem(GUILD_LETTERS_TAB));
  // Joining, leaving or changing the guild leads to `guildChanged` while the board is there.
  observe(this, QZ_EVENT_OWN_GUILD_CHANGED, [this](Object*) { guildChanged(); });
}

/// Updates the board. After joining a guild, players see its members first.
void QZGuildBoardLayer::guildChanged() {
  // During the opening, `updateContent_impl` sets `wasMember_` and chooses the tab, so an event
  // must not come before it.
  if (isOpening()) return;
  updateContent();
  // Only the step from false to true changes the tab. A player who leaves is just remembered as no
  // member, so that joining again is noticed.
  const bool was = std::exchange(wasMember_, isMember());
  if (wasMember_ && !was) setCurrentTab(GUILD_MEMBERS_TAB);
}

bool QZGuildBoardLayer::requestContentUpdate_impl(bool& needWait) {
  needWait = true;
  return guilds().requestGuildInfo();
}

/// Closes the board after an error, since it would be empty.
void QZGuildBoardLayer::updateContent_impl(const QZError* error) {
  if (error) return closeDirectly();
  QZBoardFrameLayer::updateContent_impl(error);
  // Later updates end here and leave the player on the current tab. Only the opening leads members
  // to their first tab.
  if (!isOpening()) return;
  wasMember_ = isMember();
  if (wasMember_) setCurrentTab(GUILD_MEMBERS_TAB);
}
