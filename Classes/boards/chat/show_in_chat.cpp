#include "Classes/boards/chat/show_in_chat.h"

#include "Classes/boards/item_window/item_entries.h"
#include "Classes/features/chat/chat_manager.h"
#include "Classes/ui/layout/ask.h"
#include "Classes/ui/windows/answer.h"

static const ItemAction show(QZItemInfoLayer::BUTTON_SHOW, [](QZItem* item) { showInChat(item); });

void showInChat(QZItem* item) {
  if (!item) return;
  const auto service = QZChatManager::serviceToShow(*item);
  const auto priceNow = [service] { return QZStoreManager::sharedManager()->getPurchaseDirectlyPriceByType(service); };
  const int price = priceNow();
  const std::string words = QZStoreManager::sharedManager()->getPriceStringOfPurchaseDirectly(service);
  const bool isPet = service == QZStoreManager::SHOW_PET_IN_CHAT;
  ui::confirm("确定花费" + words + (isPet ? "进行宠物展示？" : "来展示物品?"), [=, held = Ref<QZItem>(item)] {
    // Where it has risen meanwhile, he is asked again.
    if (priceNow() == price)
      chats().showItem(held);
    else
      showInChat(held);
  });
}
