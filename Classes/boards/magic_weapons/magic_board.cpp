/*
 * Shows one magic weapon and opens the windows to upgrade, reset or explain it. init() lays out
 * what stays the same, such as name and skill, while update() fills in icon, level and attributes.
 * The ItemsWatcher calls update() again after item changes, so upgrade() and reset() don't refresh
 * the board themselves.
 */
#include "Classes/boards/magic_weapons/magic_board.h"

#include "Classes/account/hiring.h"
#include "Classes/app/notices.h"
#include "Classes/boards/items/items_watcher.h"
#include "Classes/boards/items/open_item_window.h"
#include "Classes/boards/magic_weapons/magic_upgrade_window.h"
#include "Classes/boards/magic_weapons/magic_values.h"
#include "Classes/data/items/equip_data.h"
#include "Classes/items/craft/magic_upgrade.h"
#include "Classes/items/gear/enhancing.h"
#include "Classes/items/gear/equip_item.h"
#include "Classes/items/gear/equip_wrapper.h"
#include "Classes/lib/account_interfaces.h"
#include "Classes/paying/pay.h"
#include "Classes/ui/boards/show_over.h"
#include "Classes/ui/windows/easy_info_alert_layer.h"

using namespace ui;

namespace {

constexpr std::string_view kElements =
    "火属性：影响法宝增加的生命值。 <br>水属性：影响法宝增加的魔法值。 <br>金属性：影响法宝增加的攻击力。 <br>"
    "土属性：影响法宝增加的防御力。 <br>木属性：影响法宝技能的效果。 <br>成长率：越高法宝升级后属性增加越多。 ";

}  // namespace

bool QZMagicBoardLayer::init(QZEquipItem* weapon) {
  if (!initWithFrameSize({390, 250})) return false;
  weapon_ = weapon;
  // Both nodes must exist before lay() places them and update() writes to them.
  values_ = MagicValues::create({105, 20});
  level_ = text("", {14});
  addChild(ItemsWatcher::create({this, &QZMagicBoardLayer::update}));
  // The cast is unchecked, so `weapon` must be a magic weapon and not null.
  const auto& record = static_cast<const QZMagicWeaponData&>(*weapon->getEquipData());
  auto* skill = QZSprite::create("interface/magic_weapons/magic_" + std::to_string(weapon->getItemImgID()) + "_sk.png");
  lay(getWindowNode(),
      {{patch("frm_board_substrate.png", {350, 90}), at(kTop, 0, -78)},
       {level_, at(65, 138)},
       {button(4, "btn_magnifier.png", "", {this, &QZMagicBoardLayer::describe}), at(95, 196)},
       {text(weapon->getName(), {16}), at(kTop, 0, -21)},
       {skill, at(140, 172)},
       {text(record.skill_name, {15}), at(172, 198).by(kLeft)},
       {text(record.skill_introduction, {.size = 12, .width = 185, .align = HorizontalAlignment::left}),
        at(172, 186).by(kTopLeft)},
       {QZSingleButton::createWithDarkenSelectedEffect(3, values_, nullptr, {this, &QZMagicBoardLayer::explain}),
        at(kCentre, 0, -32).by(kCentre)}});
  // Decided once, when the window is created: with a hired role, a notice takes the place of both
  // buttons.
  if (hiring().getIsUsingHireRole())
    lay(getWindowNode(), {{text("雇佣角色无法重置和升级法宝 ", {14}), at(kBottom, 0, 38)}});
  else
    lay(getWindowNode(),
        {{button(2, "btn_common_orange_m.png", "btn_text_prop_reset.png", {this, &QZMagicBoardLayer::reset}),
          at(kBottom, -70, 38)},
         {button(1, "btn_common_green_m.png", "btn_text_upgrade_l.png", {this, &QZMagicBoardLayer::upgrade}),
          at(kBottom, 70, 38)}});
  // Creates the first icon and fills the level, which is still empty. Without this call the window
  // would show neither until an item changes.
  update();
  return true;
}

void QZMagicBoardLayer::update() {
  // The icon is built anew each time, since its look may depend on the weapon's current state.
  // describe() needs icon_ to be the one on display.
  replaceChild(getWindowNode(), icon_, createMagicIcon(*weapon_), at(65, 175));
  level_->setString("Lv" + std::to_string(getItemEnhanceLevel(weapon_)));
  values_->show(*weapon_);
}

void QZMagicBoardLayer::upgrade(Object*) { showOver(*this, QZMagicUpgradeWindow::create(weapon_)); }

void QZMagicBoardLayer::reset(Object*) {
  // Only the hint depends on this: it names the highest growth rate that the weapon can reach, 4.0
  // or 2.5.
  const bool better = QZEquipWrapper(weapon_).isDegreeRaisable();
  const std::string hint = better ? "(提示：魂器法宝成长率最多可达到4.0哦)" : "(提示：法宝成长率最多可达到2.5哦)";
  // The question keeps its %s, as the price isn't known here. The function at the end captures a
  // Ref of its own, so the weapon outlives this board if the window closes before the function
  // runs.
  pay(*this,
      {.question = "要消耗%s重置法宝属性吗?\n" + hint,
       .service = QZStoreManager::RESET_MAGIC,
       .saves = SavedGame::SAVE_BAG,
       .fontSize = 14},
      [weapon = weapon_] {
        _RESET_MAGIC_ITEM(weapon);
        notices().showGameTip("重置法宝属性成功。 ");
      });
}

void QZMagicBoardLayer::explain(Object*) { showOver(*this, QZEasyInfoAlertLayer::explain(kElements, {350, 175})); }

void QZMagicBoardLayer::describe(Object*) {
  // Takes the centre of the icon in its own coordinates and converts it to the stage, where
  // ShownItem expects its position.
  describeItem(*this, {weapon_, icon_->toWorld(Rect({}, icon_->getContentSize()).center())});
}
