#pragma once
#include "Classes/lib/registry.h"
#include "Classes/ui/boards/page.h"

/// The tabs of the guild's own board, from the left.
enum GuildTab : int { GUILD_MEMBERS_TAB, GUILD_NEWS_TAB, GUILD_LIST_TAB, GUILD_APPLICANTS_TAB, GUILD_LETTERS_TAB };

/// A page of it. It enters itself, in its own file; the tab is hidden until somebody does.
///   const Creator<GuildPage> registration(GUILD_LIST_TAB, [] { return make<GuildListPage>(); });
class GuildPage : public Page {
 public:
  static constexpr Size kSize{417, 230};  ///< below it one reads the chat
  GuildPage() { setContentSize(kSize); }
};

/// Where a player finds a guild, and where its members meet: who belongs to it, what has happened, who wants to join.
class QZGuildBoardLayer final : public QZBoardFrameLayer {
 public:
  static QZGuildBoardLayer* create() { return make<QZGuildBoardLayer>(); }
  bool init() override;
  void onEnter() override;
  void tabClicked(unsigned index) override;

 private:
  void loadLayerResources() override;
  Size getTabContentLayerSize() override { return GuildPage::kSize; }
  std::vector<Tab> tabs() override;
  void guildChanged();
  bool requestContentUpdate_impl(bool& needWait) override;
  void updateContent_impl(const QZError* error) override;

  bool wasMember_ = false;
};
