/*
 * Frames the rankings with ribbons, a guide button and tabs, and leaves the rows to the pages made
 * by createRankPage() and createGiftPackPage(). The board and its pages meet in ranks():
 * requestContentUpdate_impl() has it refresh the lists, and the pages read them from there in
 * updateContent().
 */
#include "Classes/account/player.h"
#include "Classes/boards/help/guide_button.h"
#include "Classes/boards/people/rank_pages.h"
#include "Classes/features/people/rank_manager.h"
#include "Classes/ui/boards/board.h"
#include "Classes/ui/boards/board_frame_layer.h"
#include "Classes/ui/frames/backgrounds.h"
#include "Classes/ui/layout/layout.h"

using namespace ui;

namespace {

/// The rankings of this server: by level, power, duels and pets. Another tab lists who has won the best items of gift
/// packs.
class QZRankBoardLayer final : public QZBoardFrameLayer {
 public:
  static QZRankBoardLayer* create() { return make<QZRankBoardLayer>(); }
  bool init() override;

 protected:
  void loadLayerResources() override;
  std::vector<Tab> tabs() override;
  bool requestContentUpdate_impl(bool& needWait) override;
  Size getTabContentLayerSize() override { return {433, 213}; }
  Point getTabNavigatorPos() override;
};

// Constructing this constant at program start is what announces the board under BOARD_RANKS.
const Board registration({.kind = BOARD_RANKS, .create = QZRankBoardLayer::create, .sign = "btn_rank.png"});

}  // namespace

void QZRankBoardLayer::loadLayerResources() {
  loadResources("interface/layers/layer_rank_board/layer_rank_board.plist");
}

bool QZRankBoardLayer::init() {
  if (!QZBoardFrameLayer::init()) return false;
  QZSingleButton* guide = guideButton(1, session().getCurrentRoleDataID());
  lay(*this, {{picture("corner_decorate_belt_0.png"), atDesign(5, 81).by(kBottomLeft)},
              {picture("corner_decorate_belt_1.png"), atDesign(18, 23).by(kBottomLeft)},
              {picture("corner_decorate_belt_2.png"), atDesign(94, 15).by(kBottomLeft)},
              {betweenRibbons("rank_title_text.png"), atDesign(240, 294)},
              {text("注：每小时更新一次。 ", {12, kLightBrown}), atDesign(303, 12).by(kBottomLeft)},
              {guide, atDesign(22, 298)}});
  unshieldUIComponent(guide);
  return true;
}

Point QZRankBoardLayer::getTabNavigatorPos() { return atDesign(59, 256).in(*this); }

// Creates a new page for each tab. The arena tab alone carries a condition, which holds once its
// ranking has entries; the others have none, so they do not depend on what has been loaded.
std::vector<Tab> QZRankBoardLayer::tabs() {
  return {{"tab_text_level", createRankPage(RANKING_LEVEL)},
          {"tab_text_fight_power", createRankPage(RANKING_POWER)},
          {"tab_text_duel", createRankPage(RANKING_DUEL)},
          {"tab_text_pet", createRankPage(RANKING_PET)},
          {"tab_text_giftpack", createGiftPackPage()},
          {"tab_text_arena", createRankPage(RANKING_ARENA), [] { return !ranks().getRanking(RANKING_ARENA).empty(); }}};
}

// The single = is meant as an assignment: the result of the refresh goes to the caller twice,
// through needWait and as the return value.
bool QZRankBoardLayer::requestContentUpdate_impl(bool& needWait) { return needWait = ranks().refreshRankList(); }
