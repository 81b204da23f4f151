#include "Classes/battle/duels/pk_scene.h"
#include "Classes/battle/duels/report.h"
#include "Classes/data/levels/level_ids.h"
#include "Classes/features/guild/wars/guild_map.h"
#include "Classes/lib/random.h"
#include "Classes/lib/registry.h"
#include "Classes/ui/layout/ask.h"

namespace {

/// A fight that took place between two guilds, shown again: two copies, the numbers that were drawn then, and what was
/// left of whoever had fought before.
class QZGuildSnatchWarScene final : public QZPKScene {
 public:
  static QZGuildSnatchWarScene* create() {
    return make<QZGuildSnatchWarScene>(Kind{.scene = GameStates::SCENE_GUILD_SNATCH_WAR,
                                            .level = kArena,
                                            .next = []() -> const DuelSetup& { return guildMap().getRecording(); }});
  }

 private:
  /// While it lives, the fight draws them. What else goes on in the game must not take any.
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

  void updateComboCounts(QZGameObj*, int) override {}  // a combo counter is for who plays

  void ended(Duel::Result result) override {
    constexpr float kReadsIt = 2;
    const Rival& winner = result == Duel::WON ? bout_.left : bout_.right;
    ui::showTip(winner.desc->getRoleName() + "获胜！");
    goHome(*this, bout_, kReadsIt);
  }
};

const Creator<Scene> registration(GameStates::SCENE_GUILD_SNATCH_WAR, QZGuildSnatchWarScene::create);

}  // namespace
