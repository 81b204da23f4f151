/*
 * Adapts the guild map scene to the islands that guilds apply for, by overriding its hooks for
 * loading, sky height, islands and buttons. The scene is registered for its game state, and an
 * entrance in the duels' board leads to it. addIslands pairs each placed island with its mark, and
 * showMarks goes through these pairs again whenever an island's window reports back. On entry the
 * scene can also reopen the recordings of a battle.
 */
#include <algorithm>

#include "Classes/app/global_manager.h"
#include "Classes/boards/duels/pk_entrance_board.h"
#include "Classes/boards/guild/wars/islands/fairy_island_window.h"
#include "Classes/boards/guild/wars/sides/recordings_window.h"
#include "Classes/data/data_manager.h"
#include "Classes/features/guild/guild_manager.h"
#include "Classes/features/guild/wars/fairy_island.h"
#include "Classes/features/guild/wars/guild_map.h"
#include "Classes/ui/boards/show_over.h"
#include "Classes/ui/layout/layout.h"
#include "Classes/ui/windows/wnd_layer_delegate.h"
#include "Classes/worldmap/guilds/guild_map_scene.h"
#include "Classes/worldmap/guilds/guild_seat.h"
#include "Classes/worldmap/stars/island_item.h"

using namespace ui;

namespace {

/// The map of the islands that guilds fight for each week.
class QZGuildSnatchMapScene final : public QZGuildMapScene, private QZWndLayerDelegate {
 public:
  static QZGuildSnatchMapScene* create() { return make<QZGuildSnatchMapScene>(); }
  void onEnter() override;

 private:
  std::vector<Step> loadingSteps() override;
  float getSkyHeight() const override;
  void addIslands() override;
  void addButtons() override;
  void showMarks();
  void onComponentTouchedByTag(Layer*, int) override { showMarks(); }
  void volunteer(Object*);
  void returnToGuild(Object*);
  void showHelp(Object*);

  // Keeps the data beside its mark, so that showMarks can refresh the map without rebuilding any
  // island.
  struct Island {
    Ref<QZGuildFairyIslandInfo> info;
    Ref<Node> mark;  ///< shown if the player's guild has applied for it
  };
  // Holds only the islands that were given a place, so an index here can differ from the one in
  // guildMap().getIslands().
  std::vector<Island> islands_;
};

const Creator<Scene> registration(GameStates::SCENE_GUILD_SNATCH_MAP, QZGuildSnatchMapScene::create);

const PKEntrance islands({.place = PKEntrance::GUILD_WAR,
                          .title = "btn_text_guild_snatch_war.png",
                          .enter = [](Node&) { guildMap().enterGuildSnatchWarMap(); },
                          .trial = "仙盟争夺战处于测试阶段"});

constexpr size_t kMax = 26;
// The places are records with consecutive ids: with kMax islands they run from 602026 to 602051.
constexpr unsigned kFirstPlace = 602026;

constexpr std::string_view kHelp =
    "每个仙盟每周最多可以报名争夺<style=\"color:\"230,0,0\"\">2座</style>仙岛。<br>"
    "最多50名成员可以报名参战，盟主和副盟主从中排出天罡、地煞两个阵容，每个阵容16人，同一种角色最多5人。<br>"
    "战斗在每周日中午12点进行，参战成员取胜2场后离场。";

}  // namespace

std::vector<StepwiseScene::Step> QZGuildSnatchMapScene::loadingSteps() {
  auto steps = QZGuildMapScene::loadingSteps();
  // Goes in front of the inherited steps, which keep their own order.
  steps.insert(steps.begin(), {5, {"interface/scenes/scene_snatch_world_map"}});
  return steps;
}

float QZGuildSnatchMapScene::getSkyHeight() const { return 825; }

void QZGuildSnatchMapScene::addIslands() {
  const auto& all = guildMap().getIslands();
  // Islands beyond the first 26 are left out, as no ids are reserved for them here.
  for (size_t i = 0; i < std::min(all.size(), kMax); ++i) {
    // A strong reference, because the button's callback copies it and needs the data for as long
    // as the button exists, even if the manager replaces its list.
    const Ref<QZGuildFairyIslandInfo> info = all[i];
    const auto* place = gameData().getData<QZGuildIslandData>(kFirstPlace + static_cast<unsigned>(i));
    // A missing record skips this island but doesn't shift the others: the island with index 3
    // uses 602029 whether or not 602028 exists.
    if (!place) continue;
    auto *island = createFairyIsland(*info), *mark = picture("swm_mark_applied_island.png");
    mark->setScale(.8f);
    lay(*island, {{mark, at(kRight, 12, 0)}});
    if (const std::string host = info->getHostGName(); !host.empty()) lay(*island, {{createNamePlate(host), at(kTop)}});
    auto* button = QZSingleButton::createWithDarkenSelectedEffect(0, island, nullptr, [this, info](Object*) {
      auto* window = QZGuildFairyIslandInfoLayer::create(info);
      // Makes the window report to this scene, where onComponentTouchedByTag refreshes the marks.
      window->setWndDelegate(this);
      showOver(*this, window);
    });
    // Lets a drag that starts on an island still reach the view that scrolls the map.
    button->swallowTouches(false);
    letFloat(*button);
    addIsland(button, {place->pos_x, place->pos_y});
    islands_.push_back({info, mark});
  }
  // Needed once here too, since the marks haven't been matched to the applications yet.
  showMarks();
}

/// Updates the marks, since the guild may have applied for an island meanwhile.
void QZGuildSnatchMapScene::showMarks() {
  for (const auto& [info, mark] : islands_) mark->setVisible(info->getIsGuildApplied());
}

void QZGuildSnatchMapScene::addButtons() {
  // Members get the button to the guild's town at x = 85, so their help button moves on to 140.
  // Others see help at 85 and neither of the two buttons below.
  const bool isMember = guilds().getGuild();
  enum { BUTTONS = 1 };
  lay(*this,
      {{button(1, "btn_return_town.png", "", {this, &QZGuildSnatchMapScene::returnToTown}), at(30, 30), 1, BUTTONS},
       {button(4, "btn_round_help.png", "", {this, &QZGuildSnatchMapScene::showHelp}), at(isMember ? 140 : 85, 30), 4,
        BUTTONS}});
  if (!isMember) return;
  const ButtonLook below{.titleOffset = {0, -15}};
  lay(*this, {{button(2, "btn_member_apply.png", "btn_text_member_apply.png", {this, &QZGuildSnatchMapScene::volunteer},
                      below),
               at(kBottomRight, -30, 30), 2, BUTTONS},
              {button(3, "btn_return_guild_town.png", "btn_text_return_guild_town.png",
                      {this, &QZGuildSnatchMapScene::returnToGuild}, below),
               at(85, 30), 3, BUTTONS}});
}

/// Shows the list of recordings again after a replay.
void QZGuildSnatchMapScene::onEnter() {
  QZGuildMapScene::onEnter();
  // Any other destination is left unmarked, for the code that handles it.
  if (game().getUIAutoDestination() != GameStates::DEST_SNATCH_REPLAYS) return;
  // The reference is taken before the destination is marked as reached, so the record stays alive
  // even if that call lets go of it. User data of another type gives null.
  const Ref battle(dynamic_cast<QZGuildSnatchRecordInfo*>(game().getUIAutoDestUserData()));
  game().markUIDestinationReached();
  showRecordings(*this, battle);
}

void QZGuildSnatchMapScene::volunteer(Object*) { guildMap().requestToJoinSubstitute(); }
void QZGuildSnatchMapScene::returnToGuild(Object*) { guilds().requestToEnterMyGuildTown(); }
void QZGuildSnatchMapScene::showHelp(Object*) { showHelpPage("仙盟争夺战帮助", kHelp); }
