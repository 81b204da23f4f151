#pragma once
#include "Classes/lib/registry.h"
#include "Classes/ui/boards/page.h"

/// The tabs of the guild board, from the left.
enum GuildTab : int { GUILD_MEMBERS_TAB, GUILD_NEWS_TAB, GUILD_LIST_TAB, GUILD_APPLICANTS_TAB, GUILD_LETTERS_TAB };

/// A page of the guild board. Its file registers it. A tab without a registered page stays hidden:
///   const Creator<GuildPage> registration(GUILD_LIST_TAB, [] { return make<GuildListPage>(); });
class GuildPage : public Page {
 public:
  static constexpr Size kSize{417, 230};  ///< leaves room for the chat strip below
  GuildPage() { setContentSize(kSize); }
};

/// The guild board. Members see each other, news, applicants and declarations of war. Other players find a guild here.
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
