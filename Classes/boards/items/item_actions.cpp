#include "Classes/boards/items/item_actions.h"

#include "Classes/account/bearer.h"
#include "Classes/account/player.h"
#include "Classes/app/global_manager.h"
#include "Classes/boards/bag/change_name_layer.h"
#include "Classes/boards/items/item_table_data_source.h"
#include "Classes/data/items/equip_data.h"
#include "Classes/items/bag/bag_events.h"
#include "Classes/items/bag/bag_manager.h"
#include "Classes/ui/boards/board_kinds.h"
#include "Classes/ui/guide/guide_layer.h"
#include "Classes/ui/windows/answer.h"

namespace {

using W = QZItemInfoLayer;

QZGlobalManager& game() { return *QZGlobalManager::sharedManager(); }
QZBagManager& bag() { return *QZBagManager::sharedManager(); }
int dataId(const QZItem* item) { return static_cast<int>(item->getData()->id); }

/// Null when it isn't something that this hero can wear.
QZEquipItem* wearable(QZItem* item) {
  auto* equip = dynamic_cast<QZEquipItem*>(item);
  const int hero = equip ? static_cast<int>(equip->getEquipData()->role_id_restricted) : 0;
  return !hero || hero == session().getCurrentRoleDataID() ? equip : nullptr;
}

// --- What the buttons do

enum class After { closes, stays };  // the window

After wear(QZItem* item) {
  if (wearable(item)) bag().equipItem(item, true);
  return After::closes;
}

After takeOff(QZItem* item) {
  bag().unloadEquipedItem(item);
  return After::closes;
}

void sellNow(QZItem* item) {
  const std::string sold = "卖出" + std::to_string(item->getAmount()) + "个" + item->getName() + "获得" +
                           std::to_string(item->getTotalSpiritSellingPrice()) + "灵魂";
  if (bag().sellItemFromBag(item)) game().showGameTip(sold);
}

After sell(QZItem* item) {
  constexpr int kPrecious = 4;
  const auto* equip = dynamic_cast<QZEquipItem*>(item);
  const int type = equip ? equip->getEquipType() : -1;
  if (item->getGrade() < kPrecious && !isGiftPackItem(dataId(item)) && type != QZEquipItem::MAGIC_WEAPON &&
      type != QZEquipItem::FASHION)
    sellNow(item);
  else
    ui::confirm("您确定要出售" + item->getName() + "吗?", [held = Ref<QZItem>(item)] { sellNow(held); });
  return After::closes;
}

After useSome(QZItem* item, int amount) {
  std::string message;
  const bool used = bag().useItemInBag(item, &message, amount);
  if (!message.empty()) game().showGameTip(message);
  const bool leadsOn = used && (isGiftPackItem(dataId(item)) || dataId(item) == ID_ROLE_RENAME_ITEM_);
  return leadsOn || !bag().anyItemByDataID(static_cast<unsigned>(item->getIdentify())) ? After::closes : After::stays;
}

After openArtifacts() {
  constexpr int kOpenFrom = 40;
  if (bearer().getLevel() < kOpenFrom)
    game().showGameTip("灵物功能将在40级后开启");
  else if (game().getState() == GameStates::STATE_BATTLE)
    game().showGameTip("关卡中不能使用");
  else
    game().switchToBoard(BOARD_ARTIFACT);
  return After::closes;
}

After use(QZItem* item) {
  const int id = dataId(item);
  if (isArtifactSplit(id)) return openArtifacts();
  if (isPetPillItem(id) || isPetPassiveSkillBook(id))
    return game().switchToBoard(BOARD_PETS) ? After::closes : After::stays;
  return useSome(item, 1);
}

After openAll(QZItem* item) { return useSome(item, static_cast<int>(item->getAmount())); }

enum Tag : int { WEAR = 7, TAKE_OFF = 8, SELL = 10, SELL_ELSEWHERE = 13, USE = 14, OPEN_ALL = 21 };
constexpr struct {
  int button;
  After (*act)(QZItem* item);
} kActions[] = {{WEAR, wear},           {TAKE_OFF, takeOff}, {SELL, sell},
                {SELL_ELSEWHERE, sell}, {USE, use},          {OPEN_ALL, openAll}};

// --- Lessons that lead to a button

constexpr struct {
  unsigned lesson;
  int button;
} kLessons[] = {{900020, WEAR}, {900022, USE}};

bool teaches(int button) {
  const unsigned lesson = QZPlayer::player()->getCurrentGuideSequenceID();
  return std::any_of(std::begin(kLessons), std::end(kLessons),
                     [&](const auto& row) { return row.lesson == lesson && row.button == button; });
}

void stepDone() { events().post(QZGuideSequence::getGuideStepCompleteEventNameByID(0)); }

// --- The window

constexpr int kAboveAll = 0x7ffffffe;

/// Lies in the window and hears its buttons.
struct Actor : Node, QZWndLayerDelegate {
  bool init() override {
    for (const auto change : kItemsChanged)
      events().observe(this, change, [this](Object*) { scheduleOnce(&Actor::lookAgain, 0); });  // many at once
    events().observe(this, QZ_EVENT_CHANGENAME_CALLBACK,
                     [this](Object*) { getParent()->getParent()->addChild(QZChangeNameLayer::create(), kAboveAll); });
    return true;
  }
  /// The item may go, or run out, while the player is reading.
  void lookAgain(float) {
    const Ref<QZItemInfoLayer> window(static_cast<QZItemInfoLayer*>(getParent()));
    const QZItem* worn = window->getCompareItem();
    const bool isTrue = bag().containsItem(window->getItem()) && (!worn || worn->getState() == QZItem::IsWorn);
    isTrue ? window->renderBlocks() : window->close();
  }

  using QZWndLayerDelegate::onComponentTouchedByTag;
  void onComponentTouchedByTag(Layer* layer, int tag) override {
    const Ref<QZItemInfoLayer> window(static_cast<QZItemInfoLayer*>(layer));
    const Ref<QZItem> item = window->getItem();
    const auto action =
        std::find_if(std::begin(kActions), std::end(kActions), [tag](const auto& row) { return row.button == tag; });
    if (action == std::end(kActions)) return;
    const bool stays = bag().containsItem(item) && action->act(item) == After::stays;
    if (teaches(tag)) stepDone();
    if (!stays) window->close();
  }
};

}  // namespace

QZItemInfoLayer* openItemWindow(Node& board, const QZItemPageCell& cell, int modes) {
  constexpr int kPrice = 10;
  QZItem* item = cell.getData();
  const QZEquipItem* equip = wearable(item);
  const auto [width, height] = cell.getContentSize();
  QZItemInfoLayer* window = CreateItemInfoLayer(cell.toWorld({width / 2, height / 2}), item,
                                                equip ? bag().equipedItem(equip->getEquipType()) : nullptr);
  if (!window) return nullptr;
  window->setShowMode(modes);
  window->addButton(W::BUTTON_ORIGIN);
  window->addBlock(kPrice, W::BLOCK_PRICE);
  Actor* actor = make<Actor>();
  window->addChild(actor);
  window->setWndDelegate(actor);
  window->renderBlocks();
  board.addChild(window, kAboveAll);

  for (const auto& [lesson, button] : kLessons)
    if (teaches(button) && window->getButtonSize(button) != Size()) {  // another item wouldn't do
      events().post(GUIDE_SEQUENCE_EVENT_NEXT_TARGET_POS, box(window->getButtonPosInWorldSpace(button)));
      stepDone();
    }
  return window;
}
