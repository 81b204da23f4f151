#include "Classes/battle/duels/pk_scene.h"
#include "Classes/battle/duels/report.h"
#include "Classes/data/levels/level_ids.h"
#include "Classes/features/guild/wars/guild_map.h"
#include "Classes/lib/random.h"
#include "Classes/lib/registry.h"
#include "Classes/ui/layout/ask.h"

namespace {

/// Replays a fight between two guilds: two copies, the random numbers of the original fight, and the HP that each hero
/// had left from earlier fights.
class QZGuildSnatchWarScene final : public QZPKScene {
 public:
  static QZGuildSnatchWarScene* create() {
    return make<QZGuildSnatchWarScene>(Kind{.scene = GameStates::SCENE_GUILD_SNATCH_WAR, .level = kArena, .next = [] {
                                              return guildMap().getRecording();
                                            }});
  }

 private:
  /// A guard object: while it exists, random numbers come from the recording. Only the fight may use any then.
  struct Replaying {
    Replaying() { qzSetExternalRandListEnabled(true); }
    ~Replaying() { qzSetExternalRandListEnabled(false); }
  };

  void makeFighters() override {
    const auto& [drawn, lowest, highest] = bout_.chance;
    qzSetExternalRandList(drawn, lowest, highest);
    const Replaying replaying;
    QZPKScene::makeFighters();
    for (QZRoleObj* hero : {left_.get(), right_.get()}) {
      const float left = hero ? hero->getRoleInfoDesc()->getRoleLeftHpFromServer() : 0;
      if (0 < left && left < hero->getHP()) hero->setHP(left);
    }
  }

  void updateGameSchedule(float seconds) override {
    const Replaying replaying;
    QZPKScene::updateGameSchedule(seconds);
  }

  void updateComboCounts(QZGameObj*, int) override {}  // the combo counter is only for the player's own fights

  void ended(Duel::Result result) override {
    constexpr float kReadsIt = 2;
    const Rival& winner = result == Duel::WON ? bout_.left : bout_.right;
    ui::showTip(winner.desc->getRoleName() + "获胜！");
    goHome(*this, bout_, kReadsIt);
  }
};

const Creator<Scene> registration(GameStates::SCENE_GUILD_SNATCH_WAR, QZGuildSnatchWarScene::create);

}  // namespace
