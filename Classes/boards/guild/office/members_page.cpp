/*
 * Lists the members of the guild with their position, power and contributions, below a plate with
 * the guild's name and level. The data comes from the guild manager, and updateContent() redraws
 * everything from it. A tap on a face opens the player's details, and the gear opens the menu of
 * actions for that member. The helpers above the cell turn raw positions and dates into the words
 * it shows.
 */
#include "Classes/boards/guild/contribution.h"
#include "Classes/boards/guild/guild_board.h"
#include "Classes/boards/guild/guild_plate.h"
#include "Classes/boards/guild/office/member_menu.h"
#include "Classes/boards/guild/office/person_of.h"
#include "Classes/boards/people/face.h"
#include "Classes/boards/people/player_info_window.h"
#include "Classes/features/guild/guild_manager.h"
#include "Classes/lib/server_time.h"
#include "Classes/ui/boards/show_over.h"
#include "Classes/ui/layout/layout.h"
#include "Classes/ui/lists/record_list.h"

using namespace ui;

namespace {

constexpr Color kPink{230, 100, 220};

struct Position {
  int position;
  const char* name;
  Color color;
};
// The last row is the fallback for unknown positions, so new rows have to go before it.
constexpr Position kPositions[] = {{QZGuildMember::PRESIDENT, "盟主", kRed},
                                   {QZGuildMember::VICE_PRESIDENT, "副盟主", kRed},
                                   {QZGuildMember::ELDER, "长老", kPink},
                                   {QZGuildMember::BUILDER, "建设官", kPink},
                                   {QZGuildMember::MEMBER, "普通成员", kLightBrown},
                                   {0, "", kLightBrown}};

const Position& positionOf(const QZGuildMember& member) {
  const auto* row = std::ranges::find(kPositions, member.getPosition() + 0, &Position::position);
  // If no row matches, `row` is the end of the table and must not be read. The blank row just
  // before the end is used instead, so the cell shows no position.
  return row == std::end(kPositions) ? *std::prev(std::end(kPositions)) : *row;
}

/// Returns a text: whether a member has contributed to the hall today, or the number of days without a contribution.
/// If there never was one, the days count from joining.
std::string buildStateOf(const QZGuildMember& member) {
  // A build date of 0 means that the member has never contributed.
  const long built = member.getLastBuildDate(), since = built ? built : member.getJoinDate() + 0;
  const long over = qzGetTodayStartTime(true) - since;
  // A negative difference means that the date lies after the start of today: the member has
  // contributed today, or joined today without contributing yet.
  if (over < 0) return built ? "今日已建设" : "今日未建设";
  // Counts full days before the start of today. A contribution 30 hours before it gives 1, and one
  // 5 hours before it gives 0, which reads as not yet built today. Without any contribution the
  // day of joining counts too, so joining 5 hours before the start of today gives 1.
  const long days = over / kSecondsPerDay + (built ? 0 : 1);
  return days ? std::to_string(days) + "日没建设" : "今日未建设";
}

class QZGuildMemberCell final : public RecordCell<Ref<QZGuildMember>> {
 public:
  static constexpr float kHeight = 55;
  enum Element { FACE = 3, GEAR };
  static int idOf(const Ref<QZGuildMember>& member) { return member->getRid(); }
  // gear_ is set by _updateInfo(), so this may be called only after the cell has been filled.
  Node& getGear() const { return *gear_->getCore(); }

 private:
  static Label* words(const std::string& words, float size, Color color = kLightBrown) {
    return text(words, {.size = size, .color = color, .align = HorizontalAlignment::left});
  }

  void _updateInfo() override {
    const QZGuildMember& member = *getData();
    const Position& position = positionOf(member);
    // This also removes the previous gear button, which is why gear_ is assigned anew below.
    removeAllChildren();
    auto* face = element(createFace(*personOf(member), FACE));
    gear_ = element(button(GEAR, "btn_bg_gear.png", "", {}));
    // The menu behind the gear is for players who are in the guild themselves.
    gear_->setVisible(guilds().getSelfInGuild());
    lay(*this, {{patch("frm_board_substrate.png", {getContentSize().width, kHeight - 5}), at(0, 0).by(kBottomLeft)},
                {face, at(40, 25)},
                {words("昵称：" + member.getUserName(), 13), at(74, 39).by(kLeft)},
                {words("职位：", 13), at(205, 39).by(kLeft)},
                {words(position.name, 13, position.color), at(244, 39).by(kLeft)},
                {words("活跃等级：" + std::to_string(member.getActivenessLevel()) + "级", 10), at(74, 22).by(kLeft)},
                {words("总贡献度：" + std::to_string(member.getTotalContribution()), 10), at(205, 22).by(kLeft)},
                {words("战斗力：" + std::to_string(member.getPower()), 10), at(74, 8).by(kLeft)},
                {words(buildStateOf(member), 10), at(205, 8).by(kLeft)},
                {gear_, at(kRight, -25)}});
  }

  Ref<QZSingleButton> gear_;
};

/// The page with the members of the guild.
class QZGuildMemberLayer final : public GuildPage {
 public:
  bool init() override {
    if (!Page::init()) return false;
    list_ = RecordList<QZGuildMemberCell>::create({375, 186});
    list_->onTap({this, &QZGuildMemberLayer::tapped});
    lay(*this, {{count_ = text("", {12, kLightBrown}), at(230, 210).by(kLeft)},
                {GuildContribution::create(), at(330, 210).by(kLeft)},
                {list_, at(18, 8)}});
    return true;
  }

 private:
  /// Sends no request: the board has requested the guild's data.
  void updateContent() override {
    const QZGuildInfo* guild = guilds().getGuild();
    // Without a guild there is nothing to show, and what was drawn before stays.
    if (!guild) return;
    // The plate is built from the level and the name, so a change in either needs a new one.
    // plate_ tells which child it replaces.
    replaceChild(*this, plate_, createGuildPlate(guild->getLevel(), guild->getName()), at(18, 210).by(kLeft));
    count_->setString("人数：" + std::to_string(guild->getMemberAmount()) + "/" +
                      std::to_string(guild->getMemberAmountMax()));
    list_->show(guild->getMembers());
  }

  void tapped(QZGuildMemberCell* cell, int element) {
    // The Ref keeps the member alive while the window or the menu opens, even if the list gives
    // the cell another record meanwhile.
    const Ref<QZGuildMember> who = cell->getData();
    // Any element other than the face opens the menu, which is placed beside the gear.
    if (element == QZGuildMemberCell::FACE)
      showOver(*this, QZPlayerInfoAlertLayer::create(personOf(*who)));
    else
      openMemberMenu(*this, cell->getGear(), *who);
  }

  Ref<Node> plate_;
  Ref<Label> count_;
  Ref<RecordList<QZGuildMemberCell>> list_;
};

const Creator<GuildPage> registration(GUILD_MEMBERS_TAB, [] { return make<QZGuildMemberLayer>(); });

}  // namespace
