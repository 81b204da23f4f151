/*
 * Builds the page for the guild's news tab: the internal announcement, a contribution element and
 * a list of news entries. The request asks the guild office for the timeline; updateContent()
 * reads the result from the guild manager and passes it to the list, which fills a cell for an
 * entry.
 */
#include "Classes/boards/guild/contribution.h"
#include "Classes/boards/guild/guild_board.h"
#include "Classes/boards/guild/office/announcement.h"
#include "Classes/features/guild/guild_manager.h"
#include "Classes/features/guild/office.h"
#include "Classes/lib/role_ids.h"
#include "Classes/lib/server_time.h"
#include "Classes/ui/layout/layout.h"
#include "Classes/ui/lists/record_list.h"

using namespace ui;

namespace {

/// An entry of the guild's news: its time, its text, and the face of the member concerned.
class QZGuildTimeLineCell final : public RecordCell<QZGuildTimeLine> {
 public:
  static constexpr float kHeight = 55;

 private:
  void _updateInfo() override {
    constexpr TextLook kWords{.size = 11, .color = kLightBrown, .align = HorizontalAlignment::left};
    const QZGuildTimeLine& news = getData();
    // An entry without a valid role ID gets the attack picture. A valid ID of 3 would give
    // "avatar_3.png".
    const std::string face =
        isRoleIDValid(news.roleId) ? "avatar_" + std::to_string(news.roleId) + ".png" : "img_attack.png";
    auto* plate = picture("item_common_bg.png");
    lay(*plate, {{picture(face), at(kCentre)}});
    removeAllChildren();
    // The substrate is 50 high in a row of 55, which leaves a gap of 5 between entries.
    lay(*this, {{patch("frm_board_substrate.png", {getContentSize().width, kHeight - 5}), at(0, 0).by(kBottomLeft)},
                {plate, at(40, 25)},
                {text("时间：" + qzGetTimeStringFormat1(news.dateLine), kWords), at(70, 34).by(kLeft)},
                {text(news.message, kWords), at(70, 16).by(kLeft)}});
  }
};

/// The page with the internal announcement and the news of the guild.
class QZGuildTimeLineLayer final : public GuildPage {
 public:
  bool init() override {
    if (!Page::init()) return false;
    list_ = RecordList<QZGuildTimeLineCell>::create({375, 132}, "暂无动态");
    announcement_ = GuildAnnouncement::create(GuildAnnouncement::INTERNAL);
    lay(*this, {{announcement_, at(kTop, 0, -42).by(kCentre)},
                {GuildContribution::create(), at(330, 150).by(kLeft)},
                {list_, at(18, 8)}});
    return true;
  }

 private:
  Sent request() override { return guildOffice().requireGuildTimeline(); }
  void updateContent() override {
    const QZGuildInfo* guild = guilds().getGuild();
    // Without a guild there are no timelines to read, so the page keeps what it has shown so far.
    if (!guild) return;
    announcement_->updateContent();
    list_->show(guild->getTimelines());
  }

  Ref<GuildAnnouncement> announcement_;
  Ref<RecordList<QZGuildTimeLineCell>> list_;
};

// This object registers the page while static objects are initialised, so no other code has to
// name the class.
const Creator<GuildPage> registration(GUILD_NEWS_TAB, [] { return make<QZGuildTimeLineLayer>(); });

}  // namespace
