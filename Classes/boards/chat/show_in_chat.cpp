/*
 * Asks the player to accept the price of showing an item, then passes the item to the chat
 * manager. The action for the item window and outside callers share one function.
 */
#include "Classes/boards/chat/show_in_chat.h"

#include "Classes/boards/item_window/item_entries.h"
#include "Classes/features/chat/chat_manager.h"
#include "Classes/ui/windows/answer.h"

static const ItemAction show(QZItemInfoLayer::BUTTON_SHOW, [](QZItem* item) { showInChat(item); });

void showInChat(QZItem* item) {
  if (!item) return;
  const auto service = QZChatManager::serviceToShow(*item);
  const auto priceNow = [service] { return store().getPurchaseDirectlyPriceByType(service); };
  const int price = priceNow();
  const std::string words = store().getPriceStringOfPurchaseDirectly(service);
  const auto type = item->getData()->type;
  const char* question = type == PET_DATA ? "进行宠物展示？" : type == ARTIFACT_DATA ? "进行灵物展示？" : "来展示物品?";
  // `held` keeps the item alive while the question is open, even if it leaves the bag.
  ui::confirm("确定花费" + words + question, [=, held = Ref<QZItem>(item)] {
    // If the price has changed meanwhile, the player must confirm the new one.
    if (priceNow() == price)
      chats().showItem(held);
    else
      showInChat(held);
  });
}
