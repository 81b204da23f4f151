/*
 * Lists two transactions of the chat, whose results whyNot() turns into the text to return. The
 * sword is handed out first, since the message shows it.
 */
#include "Classes/features/chat/chat_manager.h"
#include "tests/transactions/transaction_case.h"

namespace {

constexpr unsigned kSword = 511201;

const Transactions transactions = {
    {"a pinned message", {}, nullptr, [](Node&) { return whyNot(chats().sendChatMsg(CHAT_CHANNEL_TOP, "高价收剑")); }},
    {"a sword shown in the chat", {{kSword, 1}}, nullptr, [](Node&) {
       return whyNot(chats().showItem(thing(kSword)));
     }}};

}  // namespace
