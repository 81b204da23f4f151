/*
 * Shows officers who has applied to the guild, with buttons to let each applicant in or to reject
 * them. Above the list are the external announcement and the current conditions for applying,
 * which can be changed in a separate window. The page requests the applicants, and updateContent()
 * then fills all parts from the guild record of the guild manager. The player's rights decide
 * which buttons exist, in the cells as well as in the bar.
 */
#include "Classes/boards/guild/contribution.h"
#include "Classes/boards/guild/guild_board.h"
#include "Classes/boards/guild/office/announcement.h"
#include "Classes/boards/guild/office/apply_setting_window.h"
#include "Classes/boards/guild/office/person_of.h"
#include "Classes/boards/people/face.h"
#include "Classes/features/guild/guild_manager.h"
#include "Classes/features/guild/office.h"
#include "Classes/ui/boards/show_over.h"
#include "Classes/ui/layout/layout.h"
#include "Classes/ui/lists/record_list.h"

using namespace ui;

namespace {

class QZGuildApplyingListCell final : public RecordCell<Ref<QZGuildMember>> {
 public:
  static constexpr float kHeight = 55;
  // These numbers tag the cell's buttons and come back as the `element` of
  // QZGuildMessageLayer::tapped().
  enum Element { ALLOW = 4, REJECT };
  static int idOf(const Ref<QZGuildMember>& applicant) { return applicant->getRid(); }

 private:
  void _updateInfo() override {
    constexpr TextLook kWords{.size = 11, .color = kLightBrown, .align = HorizontalAlignment::left};
    const QZGuildMember& applicant = *getData();
    // A cell can be filled more than once, and the rights may differ by then, so it starts from
    // nothing.
    removeAllChildren();
    lay(*this, {{patch("frm_board_substrate.png", {getContentSize().width, kHeight - 3}), at(0, 0).by(kBottomLeft)},
                {createFace(*personOf(applicant)), at(40, 26)},
                {text("昵称：" + applicant.getUserName(), kWords), at(74, 41).by(kLeft)},
                {text("等级：" + std::to_string(applicant.getRoleLevel()), kWords), at(74, 26).by(kLeft)},
                {text("战斗力：" + std::to_string(applicant.getPower()), kWords), at(74, 11).by(kLeft)}});
    // The two rights are checked separately, so a member may see one button, both or neither. Each
    // button has a fixed place and doesn't move when the other is absent.
    if (guilds().isAllowed(guild_rights::REFUSE))
      lay(*this, {{element(button(REJECT, "btn_common_orange_m_2.png", "btn_text_reject.png", {}, {{0, 2}})),
                   at(kRight, -110)}});
    if (guilds().isAllowed(guild_rights::LET_IN))
      lay(*this,
          {{element(button(ALLOW, "btn_common_green_m_2.png", "btn_text_allow.png", {}, {{0, 2}})), at(kRight, -42)}});
  }
};

/// The page of the applicants. Above them are the guild's external announcement, and its conditions for new members.
class QZGuildMessageLayer final : public GuildPage {
 public:
  bool init() override {
    constexpr Size kBar{363, 34};
    if (!Page::init()) return false;
    announcement_ = GuildAnnouncement::create(GuildAnnouncement::EXTERNAL);
    setting_ = button(1, "btn_common_green_m_2.png", "btn_text_setting.png", {this, &QZGuildMessageLayer::openSetting},
                      {{0, 2}});
    auto* bar = patch("frm_board_substrate.png", kBar);
    // The labels start empty. updateContent() writes the conditions into them once the guild is
    // known.
    lay(*bar, {{power_ = text("", {12}), at(kLeft, 10, 8).by(kLeft)},
               {examined_ = text("", {12}), at(kLeft, 10, -8).by(kLeft)},
               {GuildContribution::create(), at(kRight, -80).by(kRight)},
               {setting_, at(kRight, -38)}});
    list_ = RecordList<QZGuildApplyingListCell>::create({375, 110}, "暂无申请");
    list_->onTap({this, &QZGuildMessageLayer::tapped});
    lay(*this, {{announcement_, at(kTop, 0, -39).by(kCentre)}, {bar, at(kCentre, 0, 24)}, {list_, at(18, 8)}});
    return true;
  }

 private:
  Sent request() override { return guildOffice().requestApplyList(); }
  void updateContent() override {
    const QZGuildInfo* guild = guilds().getGuild();
    // The player may have no guild at this moment. The page then keeps its earlier content.
    if (!guild) return;
    const QZGuildApplySetting& setting = guild->getApplySetting();
    // The announcement is a node of its own and doesn't follow the guild's data by itself, so the
    // page passes the update on.
    announcement_->updateContent();
    power_->setString("只接受战斗力" + std::to_string(setting.minFightPower) + "以上的申请");
    examined_->setString(setting.needAdminVerify ? "需要官员审核" : "无需官员审核");
    // The button is created for everybody and merely hidden, so a change of rights takes effect at
    // the next update.
    setting_->setVisible(guilds().isAllowed(guild_rights::APPLY_SETTING));
    list_->show(guild->getApplyingList());
  }

  void openSetting(Object*) {
    // The guild is looked up again at the tap, because it may have gone since the last update. The
    // window starts from the conditions that hold now.
    if (const QZGuildInfo* guild = guilds().getGuild())
      showOver(*this, QZGuildApplySettingAlertLayer::create(guild->getApplySetting()));
  }
  void tapped(QZGuildApplyingListCell* cell, int element) {
    const int rid = cell->getData()->getRid();
    // Whatever isn't ALLOW counts as a rejection, so a further element in the cell would need a
    // case of its own here.
    const bool isAllowed = element == QZGuildApplyingListCell::ALLOW;
    // The lambda copies the id and the decision, so it needs neither the cell nor the applicant's
    // record.
    askThen(*this, [=] { return isAllowed ? guildOffice().allowApply(rid) : guildOffice().rejectApply(rid); }, {});
  }

  Ref<GuildAnnouncement> announcement_;
  Ref<QZSingleButton> setting_;
  Ref<Label> power_, examined_;
  Ref<RecordList<QZGuildApplyingListCell>> list_;
};

const Creator<GuildPage> registration(GUILD_APPLICANTS_TAB, [] { return make<QZGuildMessageLayer>(); });

}  // namespace
