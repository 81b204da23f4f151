/*
 * Shows the guilds in a scrolling list with a search bar, and lets players without a guild apply
 * to one or open the window to found their own. The page keeps no copy of the list: each request
 * goes through wait(), and after a success updateContent() reads the list from guildJoining()
 * again. Whether the player has a guild decides if the founding button and the cells' apply
 * buttons appear. The last row of the list either loads more guilds or leaves a search result.
 */
#include "Classes/boards/guild/guild_board.h"
#include "Classes/boards/guild/list/create_guild_window.h"
#include "Classes/features/guild/guild_manager.h"
#include "Classes/features/guild/joining.h"
#include "Classes/lib/texts.h"
#include "Classes/ui/boards/show_over.h"
#include "Classes/ui/layout/layout.h"
#include "Classes/ui/lists/record_list.h"
#include "Classes/ui/texts/prompt_box.h"
#include "engine/text/bitmap_label.h"

using namespace ui;

namespace {

/// A guild in the list, as other players see it.
class QZGuildListCell final : public RecordCell<Ref<QZGuildInfo>> {
 public:
  static constexpr float kHeight = 90;
  enum Element { APPLY };
  static int idOf(const Ref<QZGuildInfo>& guild) { return guild->getGID(); }

 private:
  static Label* words(std::string_view words, Color color = kLightBrown) {
    return text(words, {.size = 13, .color = color, .align = HorizontalAlignment::left});
  }

  void _updateInfo() override {
    constexpr size_t kLongestMotto = 20;
    const QZGuildInfo& guild = *getData();
    const std::string motto = qzParagraph(guild.getExternalAnnouncement(), kLongestMotto);
    // The cell is built anew on each update, so the children of the previous guild have to go
    // first.
    removeAllChildren();
    // A guild without a positive rank shows its place in the list instead. Indices start at 0, so
    // such a guild at index 4 shows 5.
    const int place = guild.getGuildRank() > 0 ? guild.getGuildRank() : getIndex() + 1;
    Node* rank = BitmapLabel::create(std::to_string(place), "fonts/font_7_red.fnt");
    Label* name = words(guild.getName(), kWhite);
    Label* declaration = words("仙盟宣言：" + (motto.empty() ? "盟主很懒，暂无宣言" : motto));
    // The text starts at x = 73, so a limit of width - 80 leaves 7 free at the right edge.
    shrinkTo(*declaration, getContentSize().width - 80);
    // The plate follows the length of the name. The name is centred on it, which leaves 20 on
    // either side.
    auto* plate = patch("lab_common_name_bg.png", {name->getContentSize().width + 40, 18});
    auto* level = picture("lab_level_bg.png");
    lay(*level, {{words(std::to_string(guild.getLevel()) + "级", kWhite), at(kCentre)}});
    lay(*plate, {{name, at(kCentre)}});
    lay(*this, {{patch("frm_board_substrate.png", {getContentSize().width, kHeight - 5}), at(0, 0).by(kBottomLeft)},
                {picture("cell_bg_ranking.png"), at(35, 42)},
                {rank, at(35, 42)},
                {level, at(73, 68).by(kLeft)},
                {plate, rightOf(level, 4)},
                {words("盟主：" + guild.getPresidentName()), at(73, 36).by(kBottomLeft)},
                {words("繁荣度：" + std::to_string(guild.getProsperity())), at(73, 20).by(kBottomLeft)},
                {words("人数：" + std::to_string(guild.getMemberAmount()) + " / " +
                       std::to_string(guild.getMemberAmountMax())),
                 at(202, 20).by(kBottomLeft)},
                {declaration, at(73, 4).by(kBottomLeft)}});
    // What follows is for players without a guild. Members see the plain record, with neither a
    // button nor a note.
    if (guilds().getGuild()) return;
    // The note takes the place of the button, at the same point. It appears once the guild's
    // record says that an application is pending.
    if (guild.getIsApplying())
      lay(*this, {{text("申请中...", {13}), at(320, 46)}});
    else
      lay(*this, {{element(button(APPLY, "btn_common_green_s.png", "btn_text_apply.png", {}, {{0, 3}})), at(320, 46)}});
  }
};

/// The list of all guilds by rank. Players without a guild can apply to one here, or found their own.
class GuildListPage final : public GuildPage {
 public:
  bool init() override {
    constexpr Size kBar{374, 30}, kBox{250, 25};
    if (!Page::init()) return false;
    name_ = PromptBox::create(
        kBox, {.hint = "", .signs = GuildJoining::kNameSigns, .frame = "chat_input_bg.png", .fontSize = 13});
    found_ = button(0, "btn_common_blue.png", "btn_text_create.png", {this, &GuildListPage::openFounding}, {{0, 4}});
    auto* bar = patch("frm_board_substrate.png", kBar);
    lay(*bar, {{name_, at(kCentre, -35, 0).by(kCentre)},
               {button(2, "btn_common_green_m_2.png", "btn_text_search.png", {this, &GuildListPage::search}, {{0, 2}}),
                at(325, 15)}});
    list_ = RecordList<QZGuildListCell>::create({380, 172}, "暂无仙盟");
    list_->onTap({this, &GuildListPage::apply});
    lay(*this, {{bar, at(kTop, 0, -14).by(kTop)}, {list_, at(18, 6)}, {found_, at(kTopRight, -14, 18)}});
    return true;
  }

  /// Lets the board pass touches to the button for founding a guild, which lies outside the page.
  void setSuperBoardFrame(QZBoardFrameLayer* board) override {
    // The board is given found_, which init() creates, so init() has to run before this.
    GuildPage::setSuperBoardFrame(board);
    board->unshieldUIComponent(found_);
  }

 private:
  /// Requests the list of guilds. Players without a guild don't need that: the reply to the board's request contains
  /// the list.
  Sent request() override { return guilds().getGuild() && guildJoining().requestGuildList(); }

  void updateContent() override {
    // Runs again after each successful request, so the button follows a change in the player's
    // membership.
    found_->setVisible(!guilds().getGuild());
    list_->show(guildJoining().getGuildList());
    // A search result can't be extended, so its last row leads back to the full list. Otherwise
    // that row asks for more guilds.
    if (guildJoining().isSearchResult())
      list_->setLastRow("清 除 列 表", {this, &GuildListPage::clearSearch});
    else
      list_->setLastRow("查 看 更 多", {this, &GuildListPage::showMore});
  }

  // Sends a request and redraws the page after a success. After an error the old list stays.
  // `toTop` is for requests that replace the list, such as a search. For showMore() and apply() it
  // stays false, so the player isn't sent back to the top.
  void wait(const std::function<Sent()>& request, bool toTop = false) {
    ask(*this, request, [this, toTop](const QZError* error) {
      if (error) return;
      updateContent();
      if (toTop) list_->showTop();
    });
  }
  void showMore() {
    wait([] { return guildJoining().requestMoreGuilds(); });
  }
  void clearSearch() {
    // Empties the box as well, so that it doesn't show a search name above the full list.
    name_->clear();
    wait([] { return guildJoining().requestGuildList(); }, true);
  }
  void search(Object*) {
    wait([this] { return guildJoining().requestGuildSearched(name_->getTyped()); }, true);
  }
  void apply(QZGuildListCell* cell, int) {
    // The id is copied into the lambda, so the request depends neither on the cell nor on its
    // record.
    wait([gid = cell->getData()->getGID()] { return guildJoining().requestToJoinGuild(gid); });
  }
  void openFounding(Object*) { showOver(*this, CreateGuildWindow::create()); }

  Ref<RecordList<QZGuildListCell>> list_;
  Ref<PromptBox> name_;
  Ref<QZSingleButton> found_;
};

// This object exists for its constructor, which ties the page to its tab. Nothing else here refers
// to it.
const Creator<GuildPage> registration(GUILD_LIST_TAB, [] { return make<GuildListPage>(); });

}  // namespace
