/*
 * Fills the tab of the letters, which has two forms. Until a war is set, it lists the letters,
 * each with buttons or a state; afterwards a panel with the time and a list of the teams take
 * their place. The cells only draw their record and name their buttons by `Element`. A tap goes
 * through the list to `tapped`, which sends the answer and, if that succeeds, shows the new state
 * from `GuildWars`.
 */
#include "Classes/boards/guild/guild_board.h"
#include "Classes/boards/guild/wars/lineups/member_cell.h"
#include "Classes/boards/people/face.h"
#include "Classes/features/guild/wars/guild_wars.h"
#include "Classes/lib/server_time.h"
#include "Classes/paying/pay.h"
#include "Classes/ui/layout/layout.h"
#include "Classes/ui/lists/record_list.h"
#include "Classes/ui/marks/warn_mask_manager.h"
#include "Classes/ui/windows/answer.h"

using namespace ui;

namespace {

using Letter = QZGuildLetterInfo;

/// A letter about a declaration of war. It has buttons to answer it, or shows its state.
class QZGuildLetterCell final : public RecordCell<Letter> {
 public:
  static constexpr float kHeight = 40;
  // These values are the tags of the buttons and reach `tapped` as its `element`.
  enum Element { AGREE, REJECT, FORCE };

 private:
  static QZSingleButton* plate(Element tag, const char* frame, const char* title) {
    // The handler stays empty, because the page hears of taps through `onTap` of the list.
    return button(tag, frame, title, {}, {{0, 2}});
  }

  void _updateInfo() override {
    // A letter can change from buttons to a state, so the cell is built anew each time.
    removeAllChildren();
    lay(*this, {{patch("frm_board_substrate.png", {getContentSize().width, 35}), at(kCentre)},
                {text(getData().message, {13}), at(kLeft, 10).by(kLeft)}});
    // Only letters that still need something from the player get buttons. There is no default, so
    // another state would show the message alone.
    switch (getData().letterState) {
      case Letter::TO_ANSWER:
        return lay(
            *this,
            {{element(plate(AGREE, "btn_common_green_s_3.png", "btn_text_agree.png")), at(kCentre, 95, 0)},
             {element(plate(REJECT, "btn_common_orange_s_3.png", "btn_text_reject_loose.png")), at(kCentre, 155, 0)}});
      case Letter::REFUSED:
      case Letter::WAITING:
        return lay(*this, {{text(getData().letterState == Letter::REFUSED ? "已拒绝.." : "等待中..", {13}),
                            at(kCentre, 130, 0).by(kLeft)}});
      case Letter::CAN_BE_FORCED:
        return lay(*this, {{element(button(FORCE, "btn_common_orange_s_3.png", "btn_text_force_declare.png", {},
                                           {.titleOffset = {0, 2}, .asWide = true})),
                            at(kCentre, 145, 0)}});
    }
  }
};

/// A team for a guild war. Its cell has five places above and four below.
struct WarTeam {
  // Counts from 1, as it is shown to the player.
  int number;
  QZGuildSnatchWarMemberInfo::List members;
};
class QZGuildLetterTeamCell final : public RecordCell<WarTeam> {
 public:
  static constexpr float kHeight = 145;

 private:
  void _updateInfo() override {
    constexpr size_t kPlaces = 9, kAbove = 5;
    constexpr float kApart = 68;
    removeAllChildren();
    lay(*this, {{patch("frm_board_substrate.png", {getContentSize().width, 140}), at(0, 0).by(kBottomLeft)},
                {text(std::to_string(getData().number) + "队", {15, {50, 7, 0}}), at(10, 112).by(kBottomLeft)}});
    for (size_t place = 0; place < kPlaces; ++place) {
      auto* cell = make<QZGuildSnatchMemberCell>(QZGuildSnatchMemberCell::kSize);
      const bool isThere = place < getData().members.size();
      // A place without a member gets null and is still drawn, so a team of six shows three such
      // places. Members after the ninth would not appear.
      cell->setData(isThere ? getData().members[place] : nullptr);
      // The cells only show the team here; they are not meant to be tapped.
      cell->setEnabled(false);
      // The first five places are at the height 70, the other four at 4. Place 6 is the second one
      // below: 6 % 5 = 1, so x is 44 + 68 = 112.
      lay(*this, {{cell, at(44 + kApart * static_cast<float>(place % kAbove), place < kAbove ? 70 : 4)}});
    }
  }
};

/// The page of the letters that declare war. Once a war is set, it shows the time of the war and the guild's teams.
class QZGuildLetterLayer final : public GuildPage {
 public:
  bool init() override {
    constexpr Size kList{380, 212}, kTeams{380, 148}, kPanel{400, 60};
    if (!Page::init()) return false;
    letters_ = RecordList<QZGuildLetterCell>::create(kList, "暂时还没有战书信息哦！");
    letters_->onTap({this, &QZGuildLetterLayer::tapped});
    teams_ = RecordList<QZGuildLetterTeamCell>::create(kTeams);
    words_ = text("", {.size = 14, .width = 380, .align = HorizontalAlignment::left});
    panel_ = patch("frm_board_substrate.png", kPanel);
    lay(*panel_, {{words_, at(kLeft, 8).by(kLeft)}});
    // Both lists share one corner, as only one of them is visible at a time. The teams end at 8 +
    // 148 = 156, and the panel reaches from 222 down to 162, so they do not touch.
    lay(*this, {{letters_, at(15, 8)}, {teams_, at(15, 8)}, {panel_, at(kTop, 0, -8).by(kTop)}});
    return true;
  }

 private:
  Sent request() override { return guildWars().requestGuildLetterList(); }

  void updateContent() override {
    const QZGuildLetter* letter = GuildWars::getLetter();
    // Without a letter there is no war, and the list of letters is shown empty with its notice.
    const bool isWar = letter && letter->isWarSet();
    letters_->setVisible(!isWar);
    teams_->setVisible(isWar);
    panel_->setVisible(isWar);
    if (!isWar) return letters_->show(letter ? letter->letters : std::vector<Letter>());
    words_->setString(letter->message + "\n请所有参战成员于 " + qzGetTimeStringFormat6(letter->startTime) + " 到 " +
                      qzGetTimeStringFormat6(letter->endTime) + " 前往战斗");
    std::vector<WarTeam> teams;
    // The deployment is read only in the case of a war, after the return above. The number comes
    // from the size before the team is added, so the first team gets 0 + 1 = 1.
    for (const auto& members : GuildWars::getDeployment()->teams)
      teams.push_back({static_cast<int>(teams.size()) + 1, members});
    teams_->show(teams);
  }

  // Sends a request and shows the page anew when it has succeeded. After an error the content
  // stays as it was.
  void wait(const std::function<Sent()>& request) {
    ask(*this, request, [this](const QZError* error) {
      if (!error) updateContent();
    });
  }

  void tapped(QZGuildLetterCell* cell, int element) {
    // Copied at once, because the cell may show another letter by the time the player has
    // confirmed.
    const int gid = cell->getData().GID;
    // Only AGREE and REJECT come this way, so the comparison with AGREE gives the whole answer.
    if (element != QZGuildLetterCell::FORCE)
      return wait([=] { return guildWars().requestGuildDecideLetter(gid, element == QZGuildLetterCell::AGREE); });
    // The two checks come before the request: the offer must be for sale, and the player must
    // accept the price.
    if (!isForSale(QZStoreManager::FORCE_GUILD_WAR)) return;
    confirm(*this, "是否消耗" + std::to_string(GuildWars::priceOfForce()) + "个神木令进行强制宣战?",
            [this, gid] { wait([gid] { return guildWars().requestGuildForceDeclareWar(gid); }); });
  }

  Ref<RecordList<QZGuildLetterCell>> letters_;
  Ref<RecordList<QZGuildLetterTeamCell>> teams_;
  Ref<Node> panel_;
  Ref<Label> words_;
};

// `QZGuildBoardLayer::tabs` creates the page through this entry.
const Creator<GuildPage> registration(GUILD_LETTERS_TAB, [] { return make<QZGuildLetterLayer>(); });

}  // namespace
