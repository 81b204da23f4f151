#include "Classes/account/player.h"
#include "Classes/boards/missions/mission_page.h"
#include "Classes/features/missions/mission_manager.h"
#include "Classes/lib/account_interfaces.h"
#include "Classes/net/error.h"
#include "Classes/ui/boards/board.h"
#include "Classes/ui/boards/board_frame_layer.h"
#include "Classes/ui/windows/answer.h"

using namespace ui;

namespace {

/// The player's missions, except those of the guild. Each kind has a tab. The tab for stories is hidden while there are
/// none.
class QZMissionBoardLayer final : public QZBoardFrameLayer {
 public:
  static QZMissionBoardLayer* create() { return make<QZMissionBoardLayer>(); }

 private:
  void loadLayerResources() override;
  std::vector<Tab> tabs() override;
  bool requestContentUpdate_impl(bool& needWait) override;
  void updateContent_impl(const QZError* error) override;
  Size getTabContentLayerSize() override { return {417, 230}; }
  Point getTabNavigatorPos() override;
  const char* getTabNavigatorActiveBgImg() override { return "tab_active_bg_l.png"; }
  const char* getTabNavigatorInActiveBgImg() override { return "tab_inactive_bg_l.png"; }
};

const Board registration(
    {.kind = BOARD_MISSIONS, .create = QZMissionBoardLayer::create, .sign = "btn_pop_mission.png", .inFights = true});

bool hasStories() { return !missions().getMissions(MissionKind::STORY).empty(); }

}  // namespace

void QZMissionBoardLayer::loadLayerResources() {
  loadResources("interface/layers/layer_mission_board/critical_ani.plist");
}

std::vector<Tab> QZMissionBoardLayer::tabs() {
  lay(*this, {{picture("title_mission.png"), atDesign(240, 295)}});
  return {{"tab_text_story", QZMissionListLayer::create({MissionKind::STORY}), hasStories},
          {"tab_text_daily", QZMissionListLayer::create({MissionKind::DAILY})},
          {"tab_text_wanted", QZWantedMissionLayer::create()},
          {"tab_text_timelimit", QZMissionListLayer::create({MissionKind::TIME_LIMITED})}};
}

Point QZMissionBoardLayer::getTabNavigatorPos() { return atDesign(80, 255).in(*this); }

bool QZMissionBoardLayer::requestContentUpdate_impl(bool& needWait) {
  needWait = true;
  missions().checkAllMissionCondition();
  return missions().fetchMissionListsFromServer();
}

/// Uploads the progress after opening, since the day's missions have been accepted automatically. The player sees no
/// message about it. If the list can't be loaded during the lesson about it, asks whether to load it again: the lesson
/// would point at an empty page.
void QZMissionBoardLayer::updateContent_impl(const QZError* error) {
  constexpr unsigned kLesson = 900037;  // the lesson that explains the list of missions
  if (error && player().getCurrentGuideSequenceID() == kLesson)
    return confirm(*this, error->getDesc(), [this] { load(); });
  QZBoardFrameLayer::updateContent_impl(error);
  if (error || !isOpening()) return;
  if (hasStories()) setCurrentTab(0);
  savedGame().needShowSaveTip(false);
  savedGame().sendUserDataToServer({});
}
