/*
 * Shows what an upgrade takes and lets the player choose between starting it and completing it at
 * once. The list on the right sets the stock of each material against the need, and the building
 * with its present level stands on the left. The buttons below carry the answer in their tag,
 * which `choose` hands to the callback from `init`. The window sends no request itself.
 */
#include "Classes/boards/guild/buildings/works/upgrade_window.h"

#include "Classes/boards/items/gift_cell.h"
#include "Classes/boards/slots/cost_line.h"
#include "Classes/ui/lists/record_list.h"

using namespace ui;

namespace {

// Three rows of 46 take 138, and the list gets 146 - 7 = 139. A change of the row height or of
// this plate must keep that in step.
constexpr Size kWindow{350, 222}, kPlate{134, 146};  // the materials' plate has room for three rows
constexpr float kRight = 22, kFoot = 52;             // distances of that plate from the right and the lower edge
// 350 - 134 - 22 = 194. The building's middle follows from it: (194 - 10) / 2 + 24 = 116.
constexpr float kPlateX = kWindow.width - kPlate.width - kRight;
constexpr float kBuildingX = (kPlateX - 10) / 2 + 24;

// Filled and unpacked by position, so the order of the fields matters to `showMaterials` and to
// the cell.
struct MaterialNeeded {
  int id = 0, stock = 0, used = 0;
};

class QZGuildMaterialInfoSprite final : public RecordCell<MaterialNeeded> {
 public:
  static constexpr float kHeight = 46;

 private:
  void _updateInfo() override {
    constexpr float kCell = 43, kWords = kCell + 5;
    // The method can run again for other data. Without this, the new picture and numbers would lie
    // over the old ones.
    removeAllChildren();
    const auto [id, stock, used] = getData();
    // If there is no cell for the id, only the picture is missing; the numbers still appear.
    if (QZGiftCell* cell = QZGiftCell::createByID(id)) {
      shrinkTo(*cell, kCell, kCell);
      lay(*this, {{cell, at(kLeft).by(kLeft)}});
    }
    Label *has = text("库存:", {13}), *takes = text("消耗:", {13});
    // The stock turns red only when it is too small: 5 of 6 is red, 6 of 6 stays brown.
    lay(*this, {{has, at(kLeft, kWords, 8).by(kLeft)},
                {text(std::to_string(stock), {13, stock < used ? kRed : kBrown}), rightOf(has, 4)},
                {takes, at(kLeft, kWords, -8).by(kLeft)},
                {text(std::to_string(used), {13}), rightOf(takes, 4)}});
  }
};

}  // namespace

bool QZGuildBuildingUpgradeAlertLayer::init(QZGuildBuildingUpgradeInfo* info, Chosen chosen) {
  if (!info || !initWithFrameSize(kWindow)) return false;
  // Record and callback are stored first, since the methods below build everything from `info_`.
  info_ = info;
  chosen_ = std::move(chosen);
  showMaterials();
  showWays();
  showBuilding();
  return true;
}

void QZGuildBuildingUpgradeAlertLayer::showBuilding() {
  constexpr float kFootOfHouse = 76;
  constexpr Size kRoom{130, 130};
  // The building with the id 3 needs the picture "buildings/buildings_3.png".
  auto* house = QZSprite::create("buildings/buildings_" + std::to_string(info_->buildingID) + ".png");
  auto* sign = QZSprite::create("buildings/img_billboard.png");
  shrinkTo(*house, kRoom.width, kRoom.height);
  lay(*sign, {{text("Lv " + std::to_string(info_->buildingLevel), {14, kYellow}), at(kTop, 0, -20)}});
  lay(getWindowNode(), {{house, at(kBuildingX - 14, kFootOfHouse).by(kBottom)},
                        {sign, at(kBuildingX + 40, kFootOfHouse - 12).by(kBottom)}});
}

void QZGuildBuildingUpgradeAlertLayer::showMaterials() {
  std::vector<MaterialNeeded> needed;
  // `num` is the stock and `requirenum` is what the upgrade uses up.
  for (const auto& [id, material] : info_->materials) needed.push_back({id, material.num, material.requirenum});
  auto* list = RecordList<QZGuildMaterialInfoSprite>::create({kPlate.width - 8, kPlate.height - 7});
  list->show(needed);
  auto* plate = patch("frm_board_substrate.png", kPlate);
  lay(*plate, {{list, at(5, 3).by(kBottomLeft)}});
  lay(getWindowNode(), {{plate, at(kPlateX, kFoot).by(kBottomLeft)}});
}

void QZGuildBuildingUpgradeAlertLayer::showWays() {
  constexpr float kRow = 28;
  const QZSingleButton::Handler choose{this, &QZGuildBuildingUpgradeAlertLayer::choose};
  // The reason takes the place of both buttons, so `chosen_` is not called for such a building.
  if (!info_->upgradeable) {
    const TextLook look{.size = 14, .color = kRed, .width = kWindow.width - 40};
    return lay(getWindowNode(), {{text(info_->limitDescription, look), at(kBottom, 0, kRow)}});
  }
  // The tags false and true become 0 and 1. The first button stands under the middle of the
  // materials, at 194 + 67 = 261, the second under the building at 116.
  lay(getWindowNode(), {{button(false, "btn_common_green_s.png", "btn_text_upgrade_s.png", choose, {{0, 2}}),
                         at(kPlateX + kPlate.width / 2, kRow)},
                        {button(true, "btn_common_light_orange_m.png", "btn_text_upgrade_done.png", choose, {{0, 2}}),
                         at(kBuildingX, kRow)}});
  if (!info_->doneNowPrice) return;
  CostLine* price = CostLine::create(info_->doneNowPrice->getIdentify());
  price->setNeeded(info_->doneNowPrice->getAmount());
  lay(getWindowNode(), {{price, at(kBuildingX - 14, kRow + 32).by(kCentre)}});
}

void QZGuildBuildingUpgradeAlertLayer::choose(Object* button) {
  // Turns the tag back into the choice: 0 starts the upgrade, 1 completes it at once.
  const bool atOnce = static_cast<Node*>(button)->getTag();
  closeWindow();
  chosen_(atOnce);
}
