/*
 * Arranges the two squads that fight for islands, and decides to which island each goes. Saving
 * sends squads and islands together: normally the selected squad is sent to this window's island,
 * but while members are being removed, the saved islands stay. That mode is held in removing_; it
 * gives taps on waiting members another meaning and locks the teams and the confirm button until
 * it is finished or cancelled.
 */
#include "Classes/boards/guild/wars/lineups/squads_window.h"

#include <algorithm>

#include "Classes/features/guild/wars/guild_map.h"

using namespace ui;

bool QZGuildFairyIslandLineupLayer::init(QZGuildFairyIslandInfo* island) {
  static const Kind kind{.waiting = "text_applied_member.png",
                         .teams = {"tab_text_tiangang_*.png", "tab_text_disha_*.png"},
                         .tabStep = 58,
                         .table = {232, 180},
                         .columns = 4,
                         .places = 16,
                         .maxOfOneHero = 5,
                         .right = guild_rights::CHANGE_LINEUP,
                         .unchangedTip = "阵容信息没有改变噢"};
  if (!island || !LineupWindow::init(kind)) return false;
  island_ = island;
  const auto orange = [&](const char* title, QZSingleButton::Handler act) {
    return button(0, "btn_common_orange_s_3.png", title, std::move(act), {.titleOffset = {0, 2}, .asWide = true});
  };
  begin_ = orange("btn_text_delete_member.png", {this, &QZGuildFairyIslandLineupLayer::beginRemoving});
  finish_ = orange("btn_text_finish_delete_member.png", {this, &QZGuildFairyIslandLineupLayer::finishRemoving});
  cancel_ = orange("btn_text_cancle_delete_member.png", {this, &QZGuildFairyIslandLineupLayer::cancelRemoving});
  auto* plate = patch("frm_board_substrate.png", {165, 20}, {10, 10});
  lay(*plate, {{target_ = text("", {12}), at(kCentre)}});
  lay(getWindowNode(), {{begin_, at(108, 33)},
                        {finish_, at(115, 33)},
                        {cancel_, at(52, 33)},
                        {plate, at(252, 33)},
                        {count_ = text("", {12}), at(120, 247)}});
  return true;
}

Sent QZGuildFairyIslandLineupLayer::request() { return guildMap().requestGuildSnatchLineupInfo(); }

LineupWindow::Draft QZGuildFairyIslandLineupLayer::getSaved() const {
  const Lineup* lineup = GuildMap::getLineup();
  // Without a line-up, the draft still gets its empty lists, so that the indices of the base class
  // stay valid.
  return lineup ? Draft(lineup->squads.begin(), lineup->squads.end()) : Draft(Lineup::kSquads);
}

void QZGuildFairyIslandLineupLayer::update() {
  constexpr size_t kMax = 50;
  LineupWindow::update();
  count_->setString(std::to_string(getWaiting().size()) + "/" + std::to_string(kMax));
  const std::string squad = getSquad() == Lineup::TIANGANG ? "天罡" : "地煞";
  target_->setString(getTarget() ? squad + "阵容已出阵" + guildMap().getGuildFairyIslandName(getTarget())
                                 : squad + "阵容还未出战任何仙岛");
  shrinkTo(*target_, 155);
  begin_->setVisible(mayChange() && !removing_);
  for (Node* button : {finish_.get(), cancel_.get()}) button->setVisible(mayChange() && removing_);
}

// --- The squads' islands

int QZGuildFairyIslandLineupLayer::getTarget() const {
  const Lineup* lineup = GuildMap::getLineup();
  return lineup ? lineup->targets[static_cast<size_t>(getSquad())] : 0;
}

/// Returns the islands of both squads after the selected one is sent to this window's island. If the other squad was to
/// fight there, both swap. Islands for which the guild has applied replace the saved ones.
QZGuildSnatchWarLineupInfo::Targets QZGuildFairyIslandLineupLayer::targetsWithThisIsland() const {
  // Needs a line-up, which save() has checked. Index 0 belongs to the waiting members and stays 0.
  // If the guild has applied for islands 3 and 5, the targets start as 0, 3, 5; sending the squad
  // at index 1 to island 5 then gives 0, 5, 3.
  Lineup::Targets targets = GuildMap::getLineup()->targets;
  std::vector<int> applied;
  for (const auto& island : guildMap().getIslands())
    if (island->getIsGuildApplied()) applied.push_back(island->getIslandNumber());
  if (!applied.empty()) targets = {0, applied[0], applied.size() > 1 ? applied[1] : 0};
  // The sum of both squads minus the selected one is the other one.
  const auto squad = static_cast<size_t>(getSquad()), other = Lineup::TIANGANG + Lineup::DISHA - squad;
  if (targets[other] == island_->getIslandNumber()) targets[other] = targets[squad];
  targets[squad] = island_->getIslandNumber();
  return targets;
}

bool QZGuildFairyIslandLineupLayer::isWorthSaving() const {
  // Even with unchanged teams there is something to save if the selected squad isn't bound for
  // this island yet.
  return isChanged() || getTarget() != island_->getIslandNumber();
}

Sent QZGuildFairyIslandLineupLayer::save(const Draft& draft) {
  const Lineup* lineup = GuildMap::getLineup();
  // The islands are part of what is saved, so without a line-up nothing is sent.
  if (!lineup) return false;
  Lineup::Squads squads;
  std::ranges::copy(draft, squads.begin());
  return guildMap().saveGuildSnatchLineupInfo(squads, removing_ ? lineup->targets : targetsWithThisIsland());
}

std::string QZGuildFairyIslandLineupLayer::question(Step step, const Members&) const {
  if (step == CONFIRM) return "";
  // This question doesn't mention the island, because save() keeps the islands in this mode.
  if (removing_) return "是否保存更改的阵容信息?";
  return std::string("是否保存阵容信息并让'") + (getSquad() == Lineup::TIANGANG ? "天罡" : "地煞") + "'出战该仙岛？";
}

// --- Removing volunteers

void QZGuildFairyIslandLineupLayer::setRemoving(bool removing) {
  // The table applies its flag with the next show(), so update() has to come last.
  removing_ = removing;
  getWaitingTable().setRemoving(removing);
  getConfirmButton().setEnabled(!removing);
  setTeamsEnabled(!removing);
  update();
}

void QZGuildFairyIslandLineupLayer::beginRemoving(Object*) {
  // The mode starts from a saved draft, since cancelling drops every difference and finishing
  // saves every one.
  if (isChanged()) return showTip("请先保存阵容信息！");
  if (!getWaiting().empty()) setRemoving(true);
}

void QZGuildFairyIslandLineupLayer::tappedWaiting(QZGuildSnatchWarMemberInfo* member) {
  if (!removing_) return LineupWindow::tappedWaiting(member);
  // A second tap on a fading member erases nothing and so starts no second fade. The table's own
  // copy still has the member, and update() removes it there after the fade.
  if (std::erase(getWaiting(), member))
    getWaitingTable().fadeOut(member, {this, &QZGuildFairyIslandLineupLayer::update});
}

void QZGuildFairyIslandLineupLayer::finishRemoving(Object*) {
  // The mode ends only after a successful save, as save() needs removing_ to be still set to keep
  // the islands.
  isChanged() ? saveThen([this] { setRemoving(false); }) : setRemoving(false);
}

void QZGuildFairyIslandLineupLayer::cancelRemoving(Object*) {
  // Brings back the members who were erased from the draft but not yet removed on the server.
  renew();
  setRemoving(false);
}
