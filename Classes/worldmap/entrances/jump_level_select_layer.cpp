/*
 * Lets the player pick a tower floor with a slider and shows what the jump costs. Moving the
 * slider updates the floor and price, and confirming writes both into the pending query and passes
 * it to the level manager. The query is answered once: either jump() takes it out of query_ and
 * requests entry, or the removal of the window reports that the player stays out.
 */
#include "Classes/worldmap/entrances/jump_level_select_layer.h"

#include "Classes/boards/slots/cost_line.h"
#include "Classes/levels/tower/tower_manager.h"
#include "Classes/paying/store_manager.h"
#include "Classes/ui/layout/ask.h"
#include "engine/controls/slider.h"

using namespace ui;

constexpr Size kFrame{280, 216};
constexpr int kLowest = 10;  // lower floors aren't offered

bool QZJumpLevelSelectLayer::init(EnterLevelQueryInfo* query) {
  if (!initWithFrameSize(kFrame)) return false;
  query_ = query;
  const int highest = TowerManager::getJumpableFloor();
  std::string words = "最高可以跳至" + std::to_string(highest) + "层";
  if (getIsReset()) {
    const int price = store().getPurchaseDirectlyPriceByType(QZStoreManager::JUMP_FLOORS);
    words = "重置将消耗" + std::to_string(price) + "点券\n" + words;
  }
  if (query->canGoOn) words += "\n将放弃当前的挑战记录";
  slider_ = Slider::create(picture("dbar_amount_bg.png"), picture("dbar_amount.png"), picture("dbtn_amount.png"));
  slider_->onChange({this, &QZJumpLevelSelectLayer::valueChanged});
  // On release, the slider snaps to the displayed floor. That floor rounds to itself, (21 + 5) /
  // 10 * 10 + 1 = 21, so snapping doesn't change the choice.
  slider_->onRelease([this] { slider_->setValue(static_cast<float>(getCurrentSliderValue())); });
  lay(getWindowNode(), {{patch("frm_board_substrate.png", {kFrame.width - 40, 132}), at(kCentre, 0, 12)},
                        {text("昆仑山跳层", {16}), at(kTop, 0, -22)},
                        {text(words, {13}), at(kTop, 0, -57)},
                        {patch("lab_coupon_info_bg.png", {120, 24}), at(kCentre, 24, 16)},
                        {text("价格:", {14}), at(kCentre, -56, 16)},
                        {value_ = text("", {14}), at(kCentre, 0, -10)},
                        {slider_, at(kCentre, 0, -34).by(kCentre)}});
  lay(getWindowNode(), okCancel(*this, &QZJumpLevelSelectLayer::jump));
  // The range and value are set after value_ exists, because a change runs valueChanged(), which
  // writes to that label.
  slider_->setMaximumValue(static_cast<float>(highest));
  slider_->setMinimumValue(kLowest);
  slider_->setValue(static_cast<float>(highest));
  return true;
}

int QZJumpLevelSelectLayer::getCurrentSliderValue() const {
  const int value = static_cast<int>(slider_->getValue());
  // Integer division rounds to the nearest ten before 1 is added: 14 gives 11, and 15 gives 21.
  // The lowest slider value, 10, gives 11.
  return (value + 5) / 10 * 10 + 1;
}

void QZJumpLevelSelectLayer::valueChanged(Object*) {
  const int floor = getCurrentSliderValue();
  value_->setString("跳跃层数: " + std::to_string(floor));
  const Ref<QZItem> price = TowerManager::getJumpFloorCost(floor, getIsReset());
  if (cost_) cost_->removeFromParent();
  cost_ = nullptr;
  // Without a price the cost line stays empty, and jump() refuses this floor too.
  if (!price) return;
  auto* cost = CostLine::create(price->getIdentify());
  cost->setNeeded(price->getAmount());
  cost_ = cost;
  lay(getWindowNode(), {{cost_, at(kCentre, -14, 16).by(kCentre)}});
}

/// Enters the tower on the displayed floor, for the displayed price.
void QZJumpLevelSelectLayer::jump(Object*) {
  const int floor = getCurrentSliderValue();
  // Must be read before query_ is emptied below, since getIsReset() uses the query.
  const Ref<QZItem> price = TowerManager::getJumpFloorCost(floor, getIsReset());
  if (!price) return showTip("暂时无法购买");
  // Taking the query out first keeps windowWillBeRemoved() from also reporting that the player
  // stays out.
  const Ref<EnterLevelQueryInfo> query = std::exchange(query_, nullptr);
  query->levelNum = floor;
  query->price = price;
  levels().requestToEnter(query);
  closeWindow();
}

void QZJumpLevelSelectLayer::windowWillBeRemoved() {
  if (const Ref<EnterLevelQueryInfo> query = std::exchange(query_, nullptr)) levels().stayOut(query);
}
