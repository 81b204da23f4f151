/*
 * Runs the scene in which the fifty leading guilds live on islands in a tall sky. It is built in
 * steps, and the sky must come before the islands, which are laid on it. Each frame then moves the
 * layers of clouds along with the scrolled map. A tapped island requests its guild's details
 * before its window opens. On entering, the scene also checks whether a guild war has to be shown,
 * which other code asks for through a flag in guildWars().
 */
#include "Classes/worldmap/guilds/guild_map_scene.h"

#include "Classes/app/global_manager.h"
#include "Classes/app/sound_manager.h"
#include "Classes/boards/duels/pk_entrance_board.h"
#include "Classes/boards/guild/wars/map/guild_window.h"
#include "Classes/boards/guild/wars/map/war_news_window.h"
#include "Classes/boards/guild/wars/map/war_window.h"
#include "Classes/boards/guild/wars/sides/opponents_window.h"
#include "Classes/data/data_manager.h"
#include "Classes/features/guild/guild_manager.h"
#include "Classes/features/guild/wars/guild_map.h"
#include "Classes/features/guild/wars/guild_wars.h"
#include "Classes/heroes/body/hero_figure.h"
#include "Classes/heroes/role_info_desc.h"
#include "Classes/lib/role_ids.h"
#include "Classes/ui/boards/show_over.h"
#include "Classes/ui/layout/ask.h"
#include "Classes/ui/layout/layout.h"
#include "Classes/ui/windows/easy_info_alert_layer.h"
#include "Classes/worldmap/guilds/guild_seat.h"
#include "engine/figures/tile_map.h"
#include "engine/stage/director.h"

using namespace ui;

namespace {

const Creator<Scene> registration(GameStates::SCENE_GUILD_MAP, QZGuildMapScene::create);

/// The entrance to a declared war, shown while the player's guild is at war.
const PKEntrance war({.place = PKEntrance::DECLARED_WAR,
                      .title = "btn_text_declare_war.png",
                      .enter =
                          [](Node&) {
                            // The flag must be set before the map is entered: showWar reads it
                            // when the scene opens.
                            guildWars().setNeedToShowPKLayer(true);
                            guildMap().enterGuildMap();
                          },
                      .isShown = [] { return guilds().getGuild() && guilds().getGuild()->getWarID() != 0; },
                      .hasNews = true});

constexpr float kSkyWidth = 480, kSkyHeight = 1712;
constexpr int kSeats = 50;
// Seats have consecutive IDs, so rank 1 has 602001 and rank 50 has 602050.
constexpr unsigned kFirstSeat = 602001;
// Later names lie in front: the buttons cover the sky, and windows cover both.
enum Z { SKY, BUTTONS, WINDOWS };

constexpr std::string_view kHelp =
    "排名前50的仙盟可以互相宣战，每周一至周六12点前只能成功宣战一次。<br>"
    "向排名较低的仙盟宣战，或者强制宣战，需要消耗<style=\"color:\"230,0,0\"\">神木令</style>。<br>"
    "双方各派出5支队伍，每队9人，同一种角色最多3人。<br>"
    "获胜的仙盟得到1000繁荣度，参战成员得到300贡献，其他成员得到100贡献；落败的仙盟失去1300繁荣度。";

}  // namespace

std::vector<StepwiseScene::Step> QZGuildMapScene::loadingSteps() {
  std::vector<Step> steps{{10, {"interface/window_com"}},     {20, {"interface/components"}},
                          {30, {"interface/ui_texts"}},       {40, {"interface/role_avatar"}},
                          {60, {}, [this] { addSky(); }},     {90, {}, [this] { addIslands(); }},
                          {100, {}, [this] { addButtons(); }}};
  // Gives each role ID a step of its own instead of loading all figures in one. The closure copies
  // the ID, since it is called after the loop has moved on.
  for (auto [kind, last] = getLegalRoleIDRange(); kind <= last; ++kind)
    steps.push_back({50, {}, [this, kind = kind] { addHero(kind); }});
  return steps;
}

void QZGuildMapScene::addHero(int kind) {
  auto* looks = QZRoleInfoDesc::create();
  looks->setRoleID(kind);
  // The figure is just held in heroes_; it isn't added to the stage here.
  heroes_.emplace_back(HeroFigure::create(*looks));
}

void QZGuildMapScene::addSky() {
  const Size window = director().getWinSize();
  sky_ = Node::create();
  sky_->setContentSize({window.width, getSkyHeight()});
  for (const char* layer : {"0", "1", "2"}) {
    Node* clouds =
        TileMap::create(std::string("interface/scenes/scene_world_map_common/scene_guild_map_bg_") + layer + ".tmx");
    // A layer that can't be loaded is left out, and update moves those that remain.
    if (!clouds) continue;
    // Widens a layer to a broader window but never narrows it: a layer 480 wide is doubled in a
    // window of 960. The height stays unscaled, as update relies on it.
    clouds->setScaleX(std::max(1.f, window.width / clouds->getContentSize().width));
    sky_->addChild(clouds);
    clouds_.emplace_back(clouds);
  }
  view_ = QZScrollView::create(window, sky_);
  view_->setDirection(ScrollView::Direction::vertical);
  view_->setBounceable(false);
  // In a window 320 high the offset is 320 - 1712 = -1392, the upper end of the map.
  view_->setContentOffset({0, window.height - getSkyHeight()});  // shows the first guild
  addChild(view_, SKY);
}

float QZGuildMapScene::getSkyHeight() const { return kSkyHeight; }

// Places are given for a sky 480 wide. In a broader window they move to the middle: a width of 568
// adds 44 on the left.
void QZGuildMapScene::addIsland(Node* island, Point place) {
  const float left = (sky_->getContentSize().width - kSkyWidth) / 2;
  lay(*sky_, {{island, at(left + place.x, place.y), Node::kNoTag, 1}});
}

void QZGuildMapScene::addIslands() {
  for (int rank = kSeats; rank > 0; --rank) {  // upwards, so that no island covers the name above it
    const auto* seat = gameData().getData<QZGuildIslandData>(kFirstSeat + rank - 1);
    auto* button =
        QZGuildIslandBtn::create(seat, guildMap().getGuildIslandInfoByRank(rank), {this, &QZGuildMapScene::touched});
    if (!button) continue;
    // The button arrives with its position in the narrow sky; addIsland lays it again with the
    // margin added.
    addIsland(button, button->getPosition());
    seats_.emplace_back(button);
  }
}

void QZGuildMapScene::addButtons() {
  lay(*this,
      {{button(0, "btn_return_town.png", "", {this, &QZGuildMapScene::returnToTown}), at(30, 30), 0, BUTTONS},
       {button(1, "btn_guild_declare_war_news.png", "", {this, &QZGuildMapScene::showNews}), at(85, 30), 1, BUTTONS},
       {button(2, "btn_round_help.png", "", {this, &QZGuildMapScene::showHelp}), at(140, 30), 2, BUTTONS}});
}

void QZGuildMapScene::onEnter() {
  StepwiseScene::onEnter();
  sounds().switchBgm("MainBgm", true);
  scheduleUpdate();
  showWar();
}

/// Scrolls each layer of clouds so that it ends together with the map.
void QZGuildMapScene::update(float) {
  // Lets islands react again in the next frame; touched sets the flag to stop further answers
  // within this one.
  hasAnswered_ = false;
  const float height = director().getWinSize().height, offset = view_->getContentOffset().y;
  for (const auto& clouds : clouds_) {
    // The share of the map's scrolling that this layer makes. With a window 320 high and a layer
    // of 1016 it is 696 / 1392 = 0.5. At the offset -1392 the layer then sits at 696 within the
    // sky, so its top meets the top of the window; at offset 0 both lower ends meet.
    const float share = (clouds->getContentSize().height - height) / (getSkyHeight() - height);
    clouds->setPositionY(offset * (share - 1));
  }
}

// --- Touches

/// Shows the guild of a touched island. Islands overlap, so a tap may hit several of them: only the one in front
/// reacts.
void QZGuildMapScene::touched(QZGuildInfo* guild) {
  // Sets the flag and reads its old value in one step, so the first island to report wins, even if
  // it is one without a guild.
  if (std::exchange(hasAnswered_, true)) return;
  if (!guild) return showTip("此仙盟尚未有人入住");
  // The callback holds a counted reference, so the guild still exists when the answer arrives,
  // even if the map's data has been replaced meanwhile.
  ask(
      *this, [guild] { return guildMap().requireGuildIslandEntranceInfo(guild); },
      [this, held = Ref(guild)](const QZError* error) {
        if (error) return;
        for (const auto& home : seats_) home->showMark();  // a war may have begun since the map was opened
        showSeat(held);
      });
}

void QZGuildMapScene::showSeat(QZGuildInfo* guild) { addChild(QZGuildIslandEntranceLayer::create(guild), WINDOWS); }

/// Shows the guild war if the player returns from one of its fights, or comes to fight.
void QZGuildMapScene::showWar() {
  const bool wantsIt = guildWars().getNeedToShowPKLayer();
  // Cleared right after reading and before the branches, so one wish opens the war at most once,
  // even if a return from a fight takes precedence.
  guildWars().setNeedToShowPKLayer(false);
  // Teams left from a fight come first. Without an opposing team there was no such fight, and the
  // wish to see the war is considered next.
  if (const GuildWars::Teams left = guildWars().takeTeamsLeft(); left.other)
    return askThen(
        *this, [&] { return guildWars().requestGuildDeclareWarTeamInfo(left.other, left.team); },
        [this, left] { showOver(*this, QZGuildDeclareWarPKLayer::create(left.other, left.team)); });
  // Needs both the wish and an enemy; with one of them missing the map simply stays open.
  if (const Ref<QZGuildInfo> enemy = guildMap().getEnemy(); wantsIt && enemy)
    askThen(
        *this, [&] { return guildWars().requestGuildMakeWar(enemy); },
        [this, enemy] {
          // The layer may fail to be created, and then nothing is shown.
          if (Node* war = QZGuildDeclareWarMakeLayer::create(enemy)) showOver(*this, war);
        });
}

void QZGuildMapScene::returnToTown(Object*) {
  // The destination is stored before the change of state, so it is known when the town takes over.
  game().setAutoReachUI(GameStates::DEST_GUILD_NPC);
  game().setState(GameStates::STATE_TO_TOWN);
}

void QZGuildMapScene::showNews(Object*) { addChild(QZGuildDeclareWarNewsLayer::create(), WINDOWS); }

void QZGuildMapScene::showHelp(Object*) { showHelpPage("仙盟宣战帮助", kHelp); }

void QZGuildMapScene::showHelpPage(std::string_view title, std::string_view words) {
  auto* help = QZHelpAlertLayer::create();
  Label* heading = text(title, {20, {255, 226, 150}});
  heading->setOutline({{{90, 40, 10}, 1.5f}});
  help->setTitle(heading);
  help->setHelpContent(words);
  addChild(help, WINDOWS);
}
