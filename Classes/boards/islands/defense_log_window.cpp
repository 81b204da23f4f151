/*
 * Lists the attacks on the player's islands, one row each, with the island, the attacker and the
 * outcome. The rows come from the log that the manager already holds; nothing is requested here. A
 * tap that the list reports closes the window and hands the attacker's id and name to the callback
 * given to init.
 */
#include "Classes/boards/islands/defense_log_window.h"

#include "Classes/features/islands/snatch_war_manager.h"
#include "Classes/ui/lists/list_table_cell.h"
#include "Classes/ui/lists/record_list.h"

using namespace ui;

namespace {

constexpr Size kFrame{420, 260}, kList{360, 178};

struct LogCell : RecordCell<QZFairyIslandDefenseInfo> {
  static constexpr float kHeight = 36;

  // Creates the parts with empty texts, and _updateInfo fills them, so a cell can take another
  // record without being rebuilt. The revenge button has an empty callback, since the list's onTap
  // does the work.
  void build() override {
    lay(*this, {{patch("frm_board_substrate.png", {350, kHeight}), at(kLeft).by(kLeft)},
                {island_ = text("", {12}), at(kLeft, 8).by(kLeft)},
                {attacker_ = text("", {12}), at(kLeft, 112).by(kLeft)},
                {result_ = text("", {.size = 12, .align = HorizontalAlignment::left}), at(kLeft, 204).by(kLeft)},
                {revenge_ = element(button(0, "btn_common_green_s_2.png", "btn_txt_revenge.png", {})),
                 at(kLeft, 344).by(kRight)}});
    revenge_->setScale(.7f);
  }
  void _updateInfo() override {
    const QZFairyIslandDefenseInfo& attack = getData();
    // Indexes start at 0 but the rows are numbered from 1.
    island_->setString(std::to_string(getIndex() + 1) + "、" + attack.islandName);
    attacker_->setString(attack.occupantName);
    result_->setString(resultOf(attack));
    revenge_->setVisible(attack.canRevenge);
  }
  // A result of false means that the defence held. After a defeat, a known loss is named with its
  // amount, for example 20 of an item; hasLost matters only if there is no such item.
  static std::string resultOf(const QZFairyIslandDefenseInfo& attack) {
    if (!attack.result) return "防守成功！";
    const QZItem* loss = attack.lossReward;
    if (loss) return "防守失败！\n损失" + std::to_string(loss->getAmount()) + loss->getName() + "。";
    return attack.hasLost ? "防守失败！损失收益。" : "防守失败！";
  }

  Ref<Label> island_, attacker_, result_;
  Ref<QZSingleButton> revenge_;
};

}  // namespace

bool QZSnatchWarLogLayer::init(Avenge avenge) {
  if (!initWithFrameSize(kFrame)) return false;
  avenge_ = std::move(avenge);
  const float width = kFrame.width - 40;
  auto* head = patch("frm_board_substrate.png", {width, 27});
  // The captions must match the columns of LogCell. The head starts 20 from the frame's left and
  // the list 25, so the second and third captions are at 140 and 228, close to their columns at
  // 137 and 229.
  lay(*head, {{text("仙岛", {16}), at(kLeft, 27).by(kLeft)},
              {text("攻方", {16}), at(kLeft, 120).by(kLeft)},
              {text("结果", {16}), at(kLeft, 208).by(kLeft)}});
  auto* list = RecordList<LogCell>::create(kList);
  list->onTap([this](LogCell* cell, int) {
    const int attacker = cell->getData().occupantID;
    const std::string name = cell->getData().occupantName;  // a copy: closing the window may destroy the list
    closeWindow();
    avenge_(attacker, name);
  });
  list->show(snatchWars().getFairyIslandDefenseLog());
  // The list reaches from 26 to 204 and lies just inside its panel, which reaches from 24.5 to
  // 205.5.
  lay(getWindowNode(), {{picture("title_snatch_war_log.png"), at(kTop, 0, -4)},
                        {head, at(kTop, 0, -34)},
                        {patch("frm_board_substrate.png", {width, 181}), at(kBottom, 0, 115).by(kCentre)},
                        {list, at(kBottomLeft, 25, 26).by(kBottomLeft)},
                        {text("只记录最近20条信息", {12}), at(kBottom, 0, 13)}});
  return true;
}
