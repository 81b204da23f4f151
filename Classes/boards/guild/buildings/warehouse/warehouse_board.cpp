/*
 * Shows the materials in the guild's warehouse, where members donate them or exchange one of them
 * for a token. Rows carry just a material's ID, and cells and page look up its current state
 * through infoOf(). A tap opens the donation window or, for the exchange button, a question
 * followed by a request; both ways end with an update of the whole board. The board also tells the
 * lessons where its parts are on the screen.
 */
#include "Classes/boards/guild/buildings/building_board.h"
#include "Classes/boards/guild/buildings/offers_page.h"
#include "Classes/boards/guild/buildings/warehouse/donate_window.h"
#include "Classes/boards/items/gift_cell.h"
#include "Classes/features/guild/buildings/warehouse.h"
#include "Classes/features/guild/deals.h"
#include "Classes/features/guild/guild_manager.h"
#include "Classes/lib/item_ids.h"
#include "Classes/lib/server_time.h"
#include "Classes/paying/store_manager.h"
#include "Classes/ui/boards/board.h"
#include "Classes/ui/boards/show_over.h"
#include "Classes/ui/guide/lesson_step.h"
#include "Classes/ui/texts/count_down.h"
#include "Classes/ui/windows/answer.h"

using namespace ui;

namespace {

QZGuildWarehouse* place() { return guilds().get<QZGuildWarehouse>(); }
// Null if the guild has no warehouse or the warehouse has no info on the material.
const QZGuildWarehouseDonateInfo* infoOf(int material) { return place() ? place()->getDonateInfo(material) : nullptr; }

/// A material: its stock in the warehouse, and the time until the player can donate it again.
class MaterialCell final : public RecordCell<int> {
 public:
  static constexpr float kHeight = 75;
  // The values are also the tags of the cell's children, by which boxOf() finds the part for a
  // lesson.
  enum Element { DONATE = 1, MATERIAL = 2, EXCHANGE = 3 };

 private:
  static Label* line(const std::string& words) { return text(words, {.size = 13, .align = HorizontalAlignment::left}); }

  void _updateInfo() override {
    constexpr float kText = 58;
    removeAllChildren();
    const QZGuildWarehouseDonateInfo* info = infoOf(getData());
    // Without info the row stays empty, because its old children are already gone.
    if (!info) return;
    auto* icon = QZGiftCell::create(info->materialItem);
    icon->setGiftNum(0);
    shrinkTo(*icon, 43);
    lay(*this, {{patch("frm_board_substrate.png", {getContentSize().width, kHeight - 7}), at(0, 7).by(kBottomLeft)},
                {icon, at(27, 41).by(kCentre), MATERIAL}});
    // place() can't be null here, since info was found through it. A locked row ends with the
    // level that it needs: limit 4 at warehouse level 3 shows "仓库等级4解锁", without stock or buttons.
    if (place()->getBuildingLevel() < info->limitLevel) {
      const std::string words = "仓库等级" + std::to_string(info->limitLevel) + "解锁";
      lay(*this, {{text(words, {18, kRed}), at(kText + 70, 41)}});
      return;
    }
    lay(*this, {{line("库存：" + std::to_string(info->curInventory) + "/" + std::to_string(info->maxInventory)),
                 at(kText, 58).by(kLeft)},
                {line("每次可捐:" + info->materialItem->getName() + "*" + std::to_string(info->maxDonateAmount)),
                 at(kText, 40).by(kLeft)}});
    showButtons(*info);
  }

  void showButtons(const QZGuildWarehouseDonateInfo& info) {
    constexpr float kText = 58, kRim = -5, kLow = 22, kHigher = 25;
    const bool isForWar = info.getMaterialID() == ID_GUILD_DECLARE_MATERIAL_;
    // At the very second of nextDonatableTimeLine the wait is over, because the comparison is
    // strict.
    const bool isCoolingDown = qzGetServerNow() < info.nextDonatableTimeLine;
    auto* donate = buttonFor(DONATE, "btn_text_donate.png");
    donate->setEnabled(!isCoolingDown);
    // The war material has two buttons: its donate button moves up from 22 to 47 to make room for
    // the exchange below it.
    lay(*this, {{donate, at(kBottomRight, kRim, isForWar ? kLow + kHigher : kLow).by(kRight)}});
    if (isForWar)
      lay(*this,
          {{buttonFor(EXCHANGE, "btn_text_exchange_declare_war_item.png"), at(kBottomRight, kRim, kLow).by(kRight)}});
    if (!isCoolingDown) return;
    Label* left = line("");
    lay(*this, {{left, at(kText, kLow).by(kLeft)}});
    const auto words = [](time_t time) { return "冷却时间：" + qzGetTimeStringFormat5(time); };
    // When the time is up, _updateInfo() builds the row again. That removes this label and enables
    // the donate button.
    countDown(*left, info.nextDonatableTimeLine, words, {this, &MaterialCell::_updateInfo});
  }

  QZSingleButton* buttonFor(Element what, std::string_view title) {
    return element(
        button(what, "btn_common_green_m_2.png", title, {}, {.titleOffset = {0, 2}, .grey = true, .asWide = true}));
  }
};

class WarehousePage final : public OffersPage<MaterialCell> {
 public:
  /// Returns the part of the first material at which a lesson points. Empty if there is no material.
  Rect boxOf(MaterialCell::Element element) const {
    const auto* cell = getList().cellAt(0);
    const Node* part = cell ? cell->getChildByTag(element) : nullptr;
    // A button's visible part is its core, so the box is taken from that and not from the node
    // around it.
    if (const auto* button = dynamic_cast<const QZSingleButton*>(part)) part = button->getCore();
    // The content size doesn't include the node's own scale: 100 x 40 at a scale of 0.8 gives a
    // box of 80 x 32. Scales of parent nodes aren't counted in the size.
    return part ? Rect{part->toWorld({}), part->getContentSize() * part->getScale()} : Rect{};
  }

 private:
  int building() const override { return GUILD_WAREHOUSE; }
  std::vector<int> offers() override {
    std::vector<int> materials;
    // Without a warehouse the list is empty, and boxOf() then returns an empty box.
    if (place())
      for (const auto& info : place()->getDonateInfos()) materials.push_back(info.getMaterialID());
    return materials;
  }

  void tapped(MaterialCell* cell, int element) override {
    const int material = cell->getData();
    // The donate button and the material's picture both lead to the donation window; only the
    // exchange goes another way.
    if (element == MaterialCell::EXCHANGE) return exchange(material);
    showOver(*this, DonateWindow::create(material, {this, &WarehousePage::noticeSuperBoardToUpdateContent}));
  }

  /// Exchanges wood for a token to declare war. The server refuses if its stock isn't the amount in the request.
  void exchange(int material) {
    const int price = store().getPurchaseDirectlyPriceByType(QZStoreManager::OPEN_GUILD_WAREHOUSE);
    // The permission is checked before the price, so a member without it gets this tip even if the
    // price is missing too.
    if (!GuildDeals::hasPermissionExchangeItem(material)) return showTip("你没有权限进行该物品的兑换噢！");
    if (price == QZStoreManager::kNoPrice) return showTip("兑换信息传递失败！");
    confirm(*this, "确认将" + std::to_string(price) + "个神木兑换成1个神木令吗？", [this, material] {
      // The info is looked up again after the answer, so the request carries the stock of that
      // moment and not the one from before the question. If the info is gone by then, nothing is
      // sent.
      if (const QZGuildWarehouseDonateInfo* info = infoOf(material))
        deal(
            [material, stock = info->curInventory.raw()] { return guildDeals().requestExchangeItem(material, stock); });
    });
  }
};

class WarehouseBoard final : public BuildingBoard {
 public:
  static constexpr unsigned kDonate = 900285, kMaterial = 900286, kOpenHelp = 900287;  // steps of a lesson

  WarehouseBoard() : BuildingBoard(GUILD_WAREHOUSE) {}
  void tabClicked(unsigned index) override {
    if (index == HELP) finishLessonStep(kOpenHelp);
  }
  Rect boxOfHelp() const {
    constexpr Size kTab{52, 34};
    // The navigation gives the tab's centre. Half of the size, 26 and 17, is subtracted to get the
    // corner at which the box starts.
    return {getTabNavigation().getTabPosInWorldSpace(HELP) - Point{kTab.width / 2, kTab.height / 2}, kTab};
  }
  // page_ is set in tabs(), so the tabs must exist before this is called.
  const WarehousePage& getPage() const { return *page_; }

 private:
  // The values are positions in the list that tabs() returns. A tab added before the help text has
  // to be added here as well, or the lesson points at the wrong tab.
  enum TabIndex : unsigned { MATERIALS, HELP };
  std::vector<Tab> tabs() override {
    page_ = make<WarehousePage>();
    return {{"tab_text_warehouse", page_}, help()};
  }
  Ref<WarehousePage> page_;
};

// The cast isn't checked at run time. It holds because the steps below name BOARD_GUILD_WAREHOUSE,
// the kind under which this board is registered.
const WarehouseBoard& boardOf(Node& node) { return static_cast<const WarehouseBoard&>(node); }
// Each step computes its box when it is asked, so the box follows the list's present layout.
const LessonStep steps[] = {
    {WarehouseBoard::kDonate, BOARD_GUILD_WAREHOUSE,
     [](Node& board) { return boardOf(board).getPage().boxOf(MaterialCell::DONATE); }},
    {WarehouseBoard::kMaterial, BOARD_GUILD_WAREHOUSE,
     [](Node& board) { return boardOf(board).getPage().boxOf(MaterialCell::MATERIAL); }},
    {WarehouseBoard::kOpenHelp, BOARD_GUILD_WAREHOUSE, [](Node& board) { return boardOf(board).boxOfHelp(); }}};

const Board registration({.kind = BOARD_GUILD_WAREHOUSE, .create = [] { return make<WarehouseBoard>(); }});

}  // namespace
