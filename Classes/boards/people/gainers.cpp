/*
 * Lists who got a gift pack's reward and when, either in a scrolling window or in a panel at a
 * given place. Both take their rows from `listOf` and differ in width, date column and text look.
 */
#include "Classes/boards/people/gainers.h"

#include "Classes/features/people/rank_manager.h"
#include "Classes/lib/server_time.h"
#include "Classes/ui/lists/scroll_view.h"
#include "Classes/ui/menus/info_blocks.h"
#include "Classes/ui/values/grade_colors.h"
#include "Classes/ui/windows/alert_frame_layer.h"

using namespace ui;

namespace {

/// Creates lines with a player's name and a date. `date` is the distance of the dates from the left.
Node* listOf(const QZRankGiftPackObj& pack, Size least, float date, const TextLook& look, const char* behind = "") {
  constexpr float kLine = 15.5f;
  Node* list = Node::create();
  // The list grows with its rows but never gets lower than `least`. In the window, 10 players need
  // 155 and get 165, while 12 players need 186 and the view scrolls.
  list->setContentSize({least.width, std::max(least.height, kLine * static_cast<float>(pack.gainers.size()))});
  // Rows are placed by their middle, so the first one starts half a line below the top, at -7.75,
  // and the next at -23.25.
  float y = -kLine / 2;
  for (const auto& [name, time] : pack.gainers) {
    lay(*list, {{text(name, look), at(kTopLeft, 0, y).by(kLeft)},
                {text(qzGetTimeStringFormat7(time) + behind, look), at(kTopLeft, date, y).by(kLeft)}});
    y -= kLine;
  }
  return list;
}

class QZGainerListAlertLayer final : public QZAlertFrameLayer {
 public:
  using QZAlertFrameLayer::init;
  bool init(const QZRankGiftPackObj& pack) {
    constexpr Size kView{220, 165};
    if (!initWithFrameSize({260, 240})) return false;
    Label* name = text(pack.getRewardName(), {14, onPaper(colorOfReward(pack))});
    lay(getWindowNode(), {{name, at(20, 195).by(kBottomLeft)},
                          {text("获得者", {13}), rightOf(name, 5)},
                          {QZScrollView::createForReading(kView, listOf(pack, kView, 150, {13})), at(20, 20)}});
    return true;
  }
};

}  // namespace

Color colorOfReward(const QZRankGiftPackObj& pack) {
  constexpr int kPet = 7;
  // For a pet, the reward's own grade is ignored.
  return gradeColor(pack.reward->getData()->type == PET_DATA ? kPet : pack.reward->getGrade());
}

Node* createGainersWindow(const QZRankGiftPackObj& pack) { return make<QZGainerListAlertLayer>(pack); }

Node* createGainersPanel(const QZRankGiftPackObj& pack, Point place) {
  constexpr float kMargin = 18, kMin = 220, kDate = 100;
  Label* name = text(pack.getRewardName(), {12, onDark(colorOfReward(pack))});
  Label* caption = text("获得者", {12, kWhite});
  // A long reward name widens the panel beyond 220. The sum covers both margins and the gap of 5
  // before the caption.
  const float width = std::max(kMin, name->getContentSize().width + caption->getContentSize().width + 2 * kMargin + 5);
  Node* head = Node::create();
  head->setContentSize({width, 18});
  lay(*head, {{name, at(kLeft, kMargin).by(kLeft)}, {caption, rightOf(name, 5)}});
  // The least height is 0, so the panel is only as high as its rows. The dates start 100 from the
  // right edge: at width 220, the column is 102 from the list's left, and the list itself begins
  // at 18.
  Node* list = listOf(pack, {width - 2 * kMargin, 0}, width - kMargin - kDate, {12, kWhite}, "获得");
  Node* block = Node::create();
  block->setContentSize({width, list->getContentSize().height});
  lay(*block, {{list, at(kMargin, 0).by(kBottomLeft)}});
  auto* panel = make<InfoBlocks>(place);
  panel->addBlock(0, head);
  panel->addBlock(1, block, true);
  panel->renderBlocks();
  return panel;
}
