/*
 * Shows missions as a list of titles next to the chosen one's details, and carries out the actions
 * of its buttons. Choosing a title passes its mission to show. A tap in the details goes to act,
 * which sends a request at once or asks for confirmation first. These requests go through send,
 * which shows an error, updates the page and, on success, runs a follow-up that fetches the
 * missions again or plays the new stars.
 */
#include "Classes/boards/missions/mission_page.h"

#include "Classes/features/guild/guild_manager.h"
#include "Classes/features/missions/mission_manager.h"
#include "Classes/paying/pay.h"
#include "Classes/ui/layout/ask.h"
#include "Classes/ui/windows/answer.h"

using namespace ui;

bool MissionPage::init() {
  constexpr Size kPlate{270, 210};
  content_ = RecordList<QZMissionContentLayer>::create(QZMissionContentLayer::kView);
  content_->onTap([this](QZMissionContentLayer*, int action) { act(action); });
  lay(*this, {{patch("frm_board_substrate.png", kPlate), at(138, 10).by(kBottomLeft)}, {content_, at(144, 15)}});
  return true;
}

void MissionPage::show(QZMissionItem* mission) {
  // An update of the same mission keeps the scroll position; another mission starts at the top.
  const bool isAnother = mission_ != mission;
  mission_ = mission;
  // Kept when the page becomes empty, so that fetch still knows which missions to request.
  if (mission) isGuilds_ = mission->getKind().isGuilds();
  content_->show(mission ? std::vector<Ref<QZMissionItem>>{mission} : std::vector<Ref<QZMissionItem>>());
  if (isAnother) content_->showTop();
}

// --- Actions of the player

void MissionPage::act(int action) {
  using C = QZMissionContentLayer;
  switch (action) {
    case C::ACCEPT:
      return send(&QZMissionManager::requestToAcceptMission);
    case C::CLAIM:
      return send(&QZMissionManager::acquireMissionReward, {this, &MissionPage::fetch});
    case C::UPGRADE:
      return askToUpgrade();
    case C::AT_ONCE:
      return askToFinish();
    case C::PASS:
      return send(&QZMissionManager::passWantedMission);
  }
}

void MissionPage::send(bool (QZMissionManager::*request)(QZMissionItem* mission), const Callback<>& done) {
  // Without a mission nothing is sent. The first lambda holds `request` by reference, so ask must
  // run it before send returns; `done` is copied, as the answer can come later.
  ask(
      *this, [&] { return Sent(mission_ && (missions().*request)(mission_)); },
      [this, done](const QZError* error) {
        showError(error);
        updateContent();  // updates the page even after an error, since the reward may have been claimed before
        if (!error) done();
      });
}

/// Requests the missions again, since a completed one may unlock others.
void MissionPage::fetch() {
  const auto request = [this] {
    return Sent(isGuilds_ ? guilds().requestGuildBuildingInfo(GUILD_MISSIONS)
                          : missions().fetchMissionListsFromServer());
  };
  askThen(*this, request, {this, &MissionPage::updateContent});
}

void MissionPage::askToUpgrade() {
  if (!missions().canUpgrade(mission_)) return;
  const std::string price = std::to_string(mission_->getUpgradePrice()),
                    star = std::to_string(mission_->getLevel() + 1);
  confirm(
      *this, "确定用" + price + "点券将任务升到" + star + "星吗?",
      [this] {
        send(&QZMissionManager::upgradeMissionLevel, {this, &MissionPage::showStars});
      },
      16);
}

void MissionPage::showStars() {
  const int more = missions().getCriticalAniCnt();
  // Level 5 with 2 extra stars means 5 - 2 - 1 = 2 stars before, so stars 3 to 5 flash. send
  // updates the page before this runs, as redrawing the cell afterwards would remove the flashes.
  if (QZMissionContentLayer* content = content_->cellAt(0); content && more > 0)
    content->playCriticalAni(mission_->getLevel() - more - 1, more);
}

void MissionPage::askToFinish() {
  const auto service = mission_->getKind().service;
  if (!isForSale(service)) return;
  confirm(*this, "确定花费" + store().getPriceStringOfPurchaseDirectly(service) + "立即完成该任务吗?", [this] {
    send(&QZMissionManager::acquireMissionRewardImmediately, {this, &MissionPage::fetch});
  });
}

// --- The list of missions

bool QZMissionListLayer::init(Types types) {
  if (!MissionPage::init()) return false;
  types_ = std::move(types);
  titles_ = TitleList::create({115, 200});
  // The index refers to missions_, so updateContent must keep it in the same order as the titles.
  // A negative index means no choice and empties the page.
  titles_->onChoice([this](int index) { show(index < 0 ? nullptr : missions_[static_cast<size_t>(index)].get()); });
  lay(*this, {{titles_, at(8, 10)}});
  return true;
}

/// Returns the sign on a title: the state of the mission, and whether it has a time limit.
static Node* signOf(QZMissionItem& mission) {
  Node* state = QZMissionStateSpr::create(&mission);
  if (!mission.getKind().isTimeLimited()) return state;
  Node* both = Node::create();
  lay(*both, {{picture("token_time_limit.png"), at(84, 12)}});
  // Without a state picture, the sign is just the token of the time limit.
  if (state) lay(*both, {{state, at(0, 0)}});
  return both;
}

void QZMissionListLayer::updateContent() {
  // Filled again before the titles are shown, because a choice of title looks up its mission here.
  missions_.clear();
  for (const auto type : types_)
    for (const auto& mission : missions().getMissions(type)) missions_.push_back(mission);
  std::vector<Title> titles;
  for (const auto& mission : missions_)
    titles.push_back({.id = mission->getMissionID(),
                      .text = mission->getMissionTitle(),
                      .sign = signOf(*mission),
                      .grey = mission->getState() == MissionState::LOCKED});
  titles_->show(titles);
  if (titles.empty()) showTip("敬请期待");
}
