/*
 * Offers a window, opened by a button in the window of an item, where a piece of gear and a
 * material are staked on a legend. Both slots report changes to update, which recalculates the
 * result, the probability and the price from the slots and the manager. cross sends the request,
 * and crossed receives the legend, or null after a failure. The result cell has two roles: it
 * shows a masked preview while a piece is being considered, and the real legend after success,
 * kept in legend_ until a piece is in the slot again.
 */
#include <algorithm>
#include <cstdio>

#include "Classes/boards/item_window/block_lines.h"
#include "Classes/boards/item_window/item_entries.h"
#include "Classes/boards/items/open_item_window.h"
#include "Classes/boards/slots/cost_line.h"
#include "Classes/boards/slots/item_slots.h"
#include "Classes/data/items/equip_data.h"
#include "Classes/items/craft/cross_disaster_manager.h"
#include "Classes/items/gear/equip_wrapper.h"
#include "Classes/items/lists/bag_lists.h"
#include "Classes/lib/item_ids.h"
#include "Classes/ui/boards/show_over.h"
#include "Classes/ui/layout/ask.h"
#include "Classes/ui/windows/alert_frame_layer.h"

using namespace ui;

namespace {

/// Turns a piece of gear into a legend: on the left the piece and the material, on the right the possible result.
class QZEquipCrossDisasterWindow : public QZAlertFrameLayer, QZItemPageDelegate {
 public:
  static QZEquipCrossDisasterWindow* create(QZItem* piece) { return make<QZEquipCrossDisasterWindow>(piece); }
  using QZAlertFrameLayer::init;
  bool init(QZItem* piece);
  void onEnter() override;

 private:
  void update();
  void pageCellTouched(QZItemPage*, QZItemPageCell* result, int) override;
  void cross(Object*);
  void crossed(QZEquipItem* legend);

  Ref<ItemSlots> slots_;
  Ref<QZEquipItem> legend_;  // the result of the last piece, until another piece is chosen
  Ref<QZItemPageCell> result_;
  Ref<Label> probability_, level_;
  Ref<CostLine> cost_;
};

enum Slot : int { PIECE, MATERIAL };
const ItemSlot kPiece{.tag = PIECE,
                      .place = {60, 205},
                      .hint = "添加装备",
                      .list = getEquipsForCrossDisaster,
                      .title = "装备",
                      .verb = "选择",
                      .none = "没有装备",
                      .whenFull = ItemSlot::offersOthers};
const ItemSlot kMaterial{.tag = MATERIAL,
                         .place = {115, 205},
                         .hint = "添加材料",
                         .list = getMaterialsForCrossDisaster,
                         .title = "材料",
                         .verb = "选择",
                         .none = "没有材料",
                         .whenFull = ItemSlot::offersOthers};

QZCrossDisasterManager& disasters() { return *QZCrossDisasterManager::sharedManager(); }

const ItemAction registration{QZItemInfoLayer::BUTTON_CROSS_DISASTER, [](QZItem* piece, Node& board) {
                                const int needed = QZEquipWrapper(piece).getCrossDisasterDegree();
                                // A piece below the needed degree gets a tip instead of the
                                // window, and the item window stays open: if 7 is needed, a piece
                                // of degree 6 is turned away with "7阶可渡劫".
                                if (valueOr(piece->getAttribute(DEGREE)) < static_cast<float>(needed))
                                  return showTip(std::to_string(needed) + "阶可渡劫"), ItemAction::stays;
                                showOver(board, QZEquipCrossDisasterWindow::create(piece));
                                return ItemAction::closes;
                              }};

/// Creates the block with the gain per level: a legend starts with lower values, but gains more.
Node* gainBlock(const QZBlockParam& param) {
  constexpr std::pair<const char*, const char*> kValues[] = {{STR, "攻击"}, {HP, "生命"}, {MP, "魔法"}};
  BlockLines lines(param);
  lines.add("每次强化", [&](QZItem& item) -> Node* {
    // Shows one attribute at most: the first with a gain, in the order of kValues. The gain is cut
    // to a whole number before the test, so 12.7 is shown as +12, while 0.8 counts as none.
    for (const auto& [key, name] : kValues)
      if (const int gain = static_cast<int>(QZEquipWrapper(&item).getEnhanceImproveByAttributeName(key)); gain > 0)
        return infoText(name + ("+" + std::to_string(gain)), {0, 255, 0});
    // An item without a gain in these attributes gets no node for the line.
    return nullptr;
  });
  return lines.block();
}

}  // namespace

bool QZEquipCrossDisasterWindow::init(QZItem* piece) {
  if (!initWithFrameSize({360, 280})) return false;
  slots_ = ItemSlots::create({kPiece, kMaterial});
  slots_->onChange({this, &QZEquipCrossDisasterWindow::update});
  result_ = QZItemPageCell::create();
  result_->setTouchEnabled(true);
  result_->setDelegate(this);
  cost_ = CostLine::create(ID_REWARD_AURA_);
  lay(getWindowNode(),
      {{slots_, at(0, 0)},
       {picture("frm_green_arrow.png"), at(205, 205)},
       {probability_ = text("", {11}), at(200, 205)},
       {text("消耗仙气：", {12}), at(186, 172).by(kRight)},
       {cost_, at(188, 172).by(kLeft)},
       {result_, at(300, 205).by(kCentre)},
       {level_ = text("", {11}), at(300, 172)},
       {patch("frm_board_substrate.png", {270, 74}), at(180, 116)},
       {text("每次渡劫失败都会提高成功率", {13}), at(180, 137)},
       {text("魂器阶数越高，属性衰减越少", {13}), at(180, 116)},
       {text("每日5时已获得的成功率均会衰减30%", {13}), at(180, 95)},
       {button(10, "btn_common_green_m.png", "btn_text_cross_disaster.png", {this, &QZEquipCrossDisasterWindow::cross}),
        at(kBottom, 0, 45)}});
  // The piece goes in after the labels and cells exist, since update writes to them.
  slots_->put(PIECE, piece);
  update();
  return true;
}

void QZEquipCrossDisasterWindow::onEnter() {
  // The window can already be seen with what the manager knows so far. The answer to the request
  // then refreshes it, and update runs after an error too.
  QZAlertFrameLayer::onEnter();
  ask(
      *this, [] { return disasters().requestCrossDisasterInfo(); },
      [this](const QZError* error) {
        showError(error);
        update();
      });
}

void QZEquipCrossDisasterWindow::update() {
  const QZItem *piece = slots_->itemAt(PIECE), *material = slots_->itemAt(MATERIAL);
  // A piece in the slot ends the display of the last legend. While the slot is empty, the legend
  // stays.
  if (piece) legend_ = nullptr;
  // Without a legend, a preview is made from the piece. It may be null, so the level below is read
  // with a check.
  QZEquipItem* shown = legend_ ? legend_.get() : QZCrossDisasterManager::generatePreviewLegendEquip(piece);
  result_->setData(shown);
  // The mask tells a preview from a legend that the player really has.
  result_->setState(legend_ ? QZItemPageCell::NORMAL : QZItemPageCell::MASKED);
  const int level = shown ? shown->getEquipData()->equip_require_level.raw() : 0;
  // A level of 0 stands for no item or no requirement, and leaves the label empty.
  level_->setString(level ? "穿戴等级：" + std::to_string(level) : "");

  char percent[32];
  // The chances can add up to more than 100, so the text is capped: a sum of 130 is shown as
  // 100.00.
  std::snprintf(percent, sizeof percent, "%.2f",
                std::min(disasters().getSumOfCrossDisasterProbability(material), 100.f));
  probability_->setString("成功率：" + std::string(percent) + "%");
  cost_->setNeeded(disasters().getAuraCost(piece, material));
}

void QZEquipCrossDisasterWindow::pageCellTouched(QZItemPage*, QZItemPageCell* result, int) {
  constexpr int kBelowDegree = 7;
  // An empty result cell opens nothing, and describeItem may also return null.
  QZItemInfoLayer* window = result->getData() ? describeItem(*this, *result, slots_->itemAt(PIECE)) : nullptr;
  if (!window) return;
  // The block with the gain per level is added to the finished item window, which is then rendered
  // again to include it.
  window->addBlock(kBelowDegree, {{}, gainBlock});
  window->renderBlocks();
}

// --- Creating the legend

void QZEquipCrossDisasterWindow::cross(Object*) {
  QZItem *piece = slots_->itemAt(PIECE), *material = slots_->itemAt(MATERIAL);
  // If both slots are empty, the player is asked for the material first.
  if (!material) return showTip("请先选择材料！");
  if (!piece) return showTip("请先选择装备！");
  showRefusal(disasters().requestCrossDisaster(*this, piece, material, {this, &QZEquipCrossDisasterWindow::crossed}));
}

// A null legend means failure. It also clears legend_, so the cell goes back to the preview.
void QZEquipCrossDisasterWindow::crossed(QZEquipItem* legend) {
  showTip(legend ? "渡劫成功！" : "渡劫失败，成功率增加！");
  legend_ = legend;
  // legend_ is set before the slot is cleared, so that an update caused by this change already
  // shows the new result. The piece slot isn't touched here.
  slots_->clear(MATERIAL);
}
