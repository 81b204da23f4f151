/*
 * Shows a team fight on a player's device and ties it to the server. Incoming frames are queued in
 * `fight_`, and updates apply them until `over_` is set, letting the fight go on or rest. Buttons
 * don't move the hero; they are sent as wishes, and the hero acts when frames say so. `init` must
 * find the own seat before `makeFighters` creates the fight, and `onEnter` then connects the
 * frames and reports to the server. `over_` is set once, by the result or by giving up.
 */
#include "Classes/app/global_manager.h"
#include "Classes/app/sound_manager.h"
#include "Classes/battle/controls/joystick_layer.h"
#include "Classes/battle/fight_scene.h"
#include "Classes/battle/teams/team_fight.h"
#include "Classes/features/teams/world_boss_war_manager.h"
#include "Classes/heroes/body/role_spr.h"
#include "Classes/heroes/skills/skill_manager.h"
#include "Classes/lib/registry.h"
#include "Classes/ui/windows/answer.h"

namespace {

/// The fight's HUD without the menu.
class TeamHUD final : public QZHUDLayer {
  void addMenu() override {}
};

/// The scene of a team fight, which the server runs. The lobby's room starts it, and the players return there
/// afterwards.
class QZWorldBossWarScene final : public Followed<FightScene> {
 public:
  // Virtual calls no longer reach this class when the base destructor runs, so the fight is
  // released here.
  ~QZWorldBossWarScene() override { QZWorldBossWarScene::leaveFight(); }
  bool init() override {
    const TeamRoom* room = teams().getCurrentRoom();
    own_ = room ? room->getSeatOf(QZWorldBossWarManager::getOwnRid()) : -1;
    // A seat of 0 or more also proves that `room` isn't null, so the next line may use it.
    if (own_ < 0) return false;
    who_ = room->getHeroes();
    return FightScene::init();
  }

  // --- Start
  /// Returns whether the fight is running already: a late player joins it. Otherwise the players wait for each other.
  bool loadingFinished() override {
    teams().requestNoticeGameLoadingFinished();
    return teams().getCurrentRoom() && teams().getCurrentRoom()->status == team::Room::FIGHTS;
  }
  void onEnter() override {
    FightScene::onEnter();
    // Uses `fight_` without a check, so `leaveFight` removes this callback before it destroys the
    // fight.
    teams().onFrame = [this](const team::Frame& frame) { fight_->heard(frame); };
    constexpr float kLastBlow = 1;  // the last state was received, but isn't visible yet
    observe(this, QZ_EVENT_TEAM_BATTLE_ENDED,
            [this](Object*) { scheduleOnce(&QZWorldBossWarScene::showGameResult, kLastBlow); });
    // With fewer than two players left in the room, the fight ends here without a word from the
    // server.
    observe(this, QZ_EVENT_TEAM_ROOM_UPDATED, [this](Object*) {
      if (teams().getCurrentRoom()->countPlayers() < 2) showGameResult();
    });
    // Rests until `takeFrames` first returns true; `updateGameSchedule` then lifts it.
    setResting(PauseReason::COUNT_IN, true);
    fight_->setOwnWeapon(weapon_);
    fight_->enter();
  }

  // --- Input
  void raiseJoyStickEvent(int, int event) override {
    const auto* skill = shownSkills().getInitiativeSkillObjByIndex(event - JOYSTICK_SKILL);
    const bool isSkill = isSkillButton(event);
    // An empty skill slot sends nothing. For other buttons `skill` isn't looked at, as their index
    // means nothing.
    if (!isSkill || skill) fight_->wants(event, isSkill ? static_cast<unsigned>(skill->getSkillID()) : 0);
  }
  // Only the attack and jump buttons report their release: the same event is sent again, with
  // `step` 1 instead of 0.
  void joyStickButtonReleased(int unit) override {
    if (unit == UNIT_ATTACK) fight_->wants(JOYSTICK_ATTACK, 0, true);
    if (unit == UNIT_JUMP) fight_->wants(JOYSTICK_JUMP, 0, true);
  }
  /// Handles the pause button: asks whether the player wants to leave. The other players continue to fight.
  void hudBoardWanted(int) override {
    if (!over_) ui::confirm(*this, "确定要离开吗？", [this] { giveUp(GameStates::STATE_TEAM_LOBBY); });
  }
  bool switchToBoard(BOARD_ENUM, const Callback<Node*>&) override { return false; }
  bool isPetAllowed() const override { return false; }

 private:
  // --- Loading
  std::vector<Step> loadingSteps() override {
    constexpr float kAfterFighters = 35;
    auto steps = FightScene::loadingSteps();
    // Fails if the own hero couldn't be created, because `makeHUD` and `fightGoesOn` use
    // `getCurRole()` without a check.
    steps.push_back({kAfterFighters, {}, [this] {
                       if (!getCurRole()) teams().exitTeamDungeonLobby();
                       return getCurRole() != nullptr;
                     }});
    return steps;
  }
  QZGameLayer* makeMap() override {
    sounds().switchBgm("LevelBgm7", true);
    return createTeamMap();
  }
  // Needs the map from `makeMap` as the current layer, since `Team` reads its region.
  void makeFighters() override {
    fight_ = std::make_unique<TeamFight>(*this, who_, own_,
                                         [](const team::Frame& frame) { teams().sendClientBattleFrame(frame); });
    getCurGameLayer()->setCameraPosition({getCurGameLayer()->getLevelTotalRegion().size.width / 2, 0}, 0);
    for (int seat = 0; seat < team::kSeats; ++seat)
      if (QZRoleObj* hero = fight_->getTeam().getHero(seat)) showName(*hero);
  }
  /// Shows the name of a hero. The player's own name is yellow, as in towns.
  void showName(QZRoleObj& hero) {
    auto* looks = static_cast<QZRoleSpr*>(hero.getSprite(true));
    looks->setRoleNameVisible(true);
    if (&hero != getCurRole()) looks->setRoleNameColor(kWhite);
  }
  QZHUDLayer* makeHUD() override {
    auto* hud = make<TeamHUD>(this);
    hud->createRoleInfoBar(getCurRole()->getData()->id, getCurRole()->getLevel());
    return hud;
  }

  // --- The fight
  bool isTelling() const override { return fight_ && fight_->isTelling(); }
  void updateGameSchedule(float seconds) override {
    if (!over_) {
      // Decided anew at each update, so the fight pauses when it gets too far ahead of the server
      // and resumes by itself. To catch up, `takeFrames` may advance the field by several steps
      // within this one call.
      setResting(PauseReason::COUNT_IN, !fight_->takeFrames());
      if (fight_->isOver()) return showGameResult();
    }
    FightScene::updateGameSchedule(seconds);
  }
  void fightGoesOn(float) override {
    // Counts this step, which keeps the index comparable with those in the server's frames.
    fight_->wentOn();
    // Rounded up, so 0.2 seconds still show as 1, and 0 appears only when the time is up.
    hud_->showTimeLeft(static_cast<unsigned>(std::ceil(fight_->getSecondsLeft())));
    if (getCurRole()->isDead()) watchTheOthers();
  }
  /// Disables the controls. The team may still win, so the player can only leave.
  void heroFell() override { setEnable(!isPaused()); }
  void setEnable(bool enabled) override {
    FightScene::setEnable(enabled);
    // Comes after the base class, which may just have enabled the controls. `heroFell` relies on
    // this line, and a fallen hero's controls also stay off when a pause ends.
    if (controls_ && !QZGameObj::isFightable(getCurRole())) controls_->setEnabled(false);
  }
  // Moves the camera to the first hero, by seat, who can still fight. It is called at each step
  // after the own hero's death, so it follows that hero and changes to the next when he falls. If
  // nobody is left, the camera stays.
  void watchTheOthers() {
    for (int seat = 0; seat < team::kSeats; ++seat)
      if (const QZRoleObj* hero = fight_->getTeam().getHero(seat); QZGameObj::isFightable(hero))
        return getCurGameLayer()->pushCameraByPosition(hero->getPosition(), 0, false);
  }

  // --- After the fight
  void showGameResult(float = 0) {
    constexpr int kStays = 1;
    constexpr float kReadsIt = 2;
    // The server's event, a room that empties and the fight's own end can all lead here; only the
    // first shows the result.
    if (over_) return;
    setResting(PauseReason::COUNT_IN, true);
    // Also keeps `updateGameSchedule` from lifting the rest again.
    over_ = true;
    game().showGameTipWithEndCallback(
        "游戏结束", kStays, kWhite, [](QZTipLayer*) { teams().returnToTeamDungeonRoomFromGame(); }, kReadsIt);
  }
  void giveUp(GameStates::GLOBAL_STATE) override {
    // Does nothing if the result is already showing, since its callback takes the player back to
    // the room.
    if (!std::exchange(over_, true)) teams().returnToTeamDungeonLobbyFromRoom();
  }
  void leaveFight() override {
    // The destructor calls this too, so it must work when `fight_` is already null.
    if (fight_) teams().onFrame = {};
    fight_ = nullptr;
    FightScene::leaveFight();
  }

  int own_ = -1;
  // Kept from `init`, so the line-up stays the same if the room changes during loading.
  // `TeamFight::begin` removes those who didn't come.
  Team::Heroes who_;
  std::unique_ptr<TeamFight> fight_;
};

const Creator<Scene> registration(GameStates::SCENE_WORLD_BOSS_WAR, [] { return make<QZWorldBossWarScene>(); });

}  // namespace
