/*
 * Shows the chat window with its tabs, message list and writing bar. The current tab decides which
 * log update() reads, and tabClicked() also passes its channel to the bar. Between onEnter() and
 * windowHasBeenRemoved() the window observes changes of the logs and keeps their reception
 * running; both must be ended together. A tap on a name, guild or item goes from the label through
 * reports() and the list to touched(), which opens the fitting menu or item window.
 */
#include "Classes/boards/chat/chat_board.h"

#include <algorithm>

#include "Classes/boards/chat/chat_pieces.h"
#include "Classes/boards/items/open_item_window.h"
#include "Classes/boards/people/person_menu.h"
#include "Classes/boards/pets/pet_item_info_layer.h"
#include "Classes/features/chat/chat_manager.h"
#include "Classes/ui/boards/board.h"
#include "Classes/ui/boards/show_over.h"

using namespace ui;

namespace {

const Board registration({.kind = BOARD_CHAT, .create = QZChatBoardLayer::create});

// If the menu was opened in the chat, that window turns to the person. From another board, a new
// chat window opens over it.
const PersonAction privately(QZCommonPopMenuLayer::BLOCK_PRIVATE_CHAT, [](Node& board, Person& person) {
  if (auto* chat = dynamic_cast<QZChatBoardLayer*>(&board))
    chat->chatTo(person);
  else
    chatTo(board, person);
});

constexpr struct {
  CHAT_CHANNEL_TYPE channel;
  std::string_view active, inactive;
} kTabs[] = {{CHAT_CHANNEL_INTEGRATED, "chat_all_tab_text_active.png", "chat_all_tab_text_inactive.png"},
             {CHAT_CHANNEL_PRIVATE, "chat_personal_tab_text_active.png", "chat_personal_tab_text_inactive.png"},
             {CHAT_CHANNEL_GUILD, "chat_guild_tab_text_active.png", "chat_guild_tab_text_inactive.png"}};
// Index of the private row in kTabs; it has to follow if the rows are moved.
constexpr int kPrivateTab = 1;

constexpr Size kFrame{420, 296}, kPlate{400, 190}, kList{378, 180};

constexpr ChatLook kLook{
    .channels = {{0, 0, 0}, {255, 255, 255}, {255, 135, 222}, {61, 255, 117}, {179, 20, 0}, {255, 255, 0}},
    .me = {255, 63, 46},
    .others = {8, 249, 249},
    .hasTrumpet = true};

// Used both for measuring and for drawing a row, so that width, line limit and height agree.
TextPieces* rowOf(const QZChatMsg& message, const ChatTaps& taps) {
  constexpr size_t kMaxLines = 5;
  return TextPieces::create(piecesOf(message, kLook, taps), kList.width, kMaxLines);
}

}  // namespace

void chatTo(Node& board, Person& person) {
  auto* chat = QZChatBoardLayer::create();
  showOver(board, chat);
  chat->chatTo(person);
}

// --- The row of a message

float QZChatContentCell::heightFor(const Ref<QZChatMsg>& message) {
  constexpr float kGap = 3.5f;
  // The height is kept in the message, and 0 means not measured yet. The gap makes every stored
  // height positive, so a row is built for measuring only once. Taps play no part in the size and
  // are left out.
  if (!message->getHeightForCell()) message->setHeightForCell(rowOf(*message, {})->getContentSize().height + kGap);
  return message->getHeightForCell();
}

void QZChatContentCell::_updateInfo() {
  // A cell can be given another message, so the old row has to go first.
  removeAllChildren();
  lay(*this, {{rowOf(*getData(), {reports(NAME), reports(GUILD), reports(ITEM)}), at(kTopLeft).by(kTopLeft)}});
}

MenuItem::Handler QZChatContentCell::reports(Element element) {
  return [this, element](Object* label) {
    // Stored before the list is told, because touched() reads the label from the cell.
    touched_ = static_cast<Node*>(label);
    if (QZListTableCellDelegate* list = getCellDelegate()) list->onTouchByCellElement(this, element);
  };
}

// --- The chat window

bool QZChatBoardLayer::init() {
  if (!initWithFrameSize(kFrame)) return false;
  Node* plate = patch("chat_scale_bg_2.png", kPlate);
  list_ = RecordList<QZChatContentCell>::create(kList);
  list_->onTap({this, &QZChatBoardLayer::touched});
  lay(*plate, {{list_, at(6, 4)}});
  tabs_ = QZTabNavigationLayer::create(0, "tab_chat_bg_active.png", "tab_chat_bg_inactive.png", plate, {46, 262},
                                       QZTabNavigationLayer::TAB_ABOVE);
  for (unsigned i = 0; i < std::size(kTabs); ++i)
    tabs_->setTabContent(i, picture(kTabs[i].active), picture(kTabs[i].inactive));
  tabs_->setNavigationDelegate(this);
  bar_ = QZChatBar::create();
  lay(getWindowNode(), {{tabs_, at(0, 0)}, {bar_, at(0, 32)}});
  lay(*tabs_, {{plate, at(10, 61).by(kBottomLeft)}});
  // Comes after tabs, list and bar exist, as it uses all three. It also gives the bar its first
  // layout.
  tabClicked(0);
  setTouchEnabled(true);
  return true;
}

void QZChatBoardLayer::doLayout() {
  layFrame();
  // Placed after the frame's own layout, so that this position of the close button is the one that
  // counts.
  lay(getWindowNode(), {{&getCloseButton(), at(kTopRight, -27, -18)}});
}

void QZChatBoardLayer::onEnter() {
  QZAlertFrameLayer::onEnter();
  observe(this, QZ_EVENT_CHAT_LOGS_CHANGED, [this](Object*) { update(); });
  chats().startRecieveChatlogsSchedule(QZChatManager::LOGS);
  // Opens at the newest messages.
  list_->getTable()->setCurrentOffsetByPercent(1);
}

void QZChatBoardLayer::windowHasBeenRemoved() {
  events().forget(this);
  chats().stopRecieveChatlogsSchedule(QZChatManager::LOGS);
  chats().addLatestMessageToPreviewArray();
}

/// Closes the chat after a tap outside the window.
bool QZChatBoardLayer::touchBegan(Touch* touch) {
  if (!touch->isOn(getWindowNode())) closeWindow();
  return true;
}

void QZChatBoardLayer::chatTo(Person& person) {
  // The recipient must be set before the tab is, because the bar reads it while it is laid out.
  chats().setChatTarget(&person);
  tabs_->setCurrentTab(kPrivateTab);
  // Called directly, so that the bar shows the new recipient even if the private tab was already
  // open.
  tabClicked(kPrivateTab);
}

void QZChatBoardLayer::tabClicked(unsigned index) {
  bar_->turnToChannelByType(kTabs[index].channel);
  update();
  // A change of tab goes to the end, wherever update() has left the list.
  list_->getTable()->setCurrentOffsetByPercent(1);
}

/// Updates the list, pinned messages last. While the player reads older messages, these stay in view, even when the
/// oldest ones are removed.
void QZChatBoardLayer::update() {
  constexpr float kNearly = 5;
  QZListTable& table = *list_->getTable();
  // Asked before the list changes, since new rows move the end. Offsets grow towards the end, and
  // within 5 of it counts as being there.
  const bool isAtEnd = table.getContentOffset().y > table.getMaxOffset().y - kNearly;
  // A local log, so the pinned messages are appended just for display.
  QZChatManager::Log log = chats().getSubChatLogsByType(kTabs[tabs_->getCurrentTab()].channel);
  const auto& pinned = chats().getChatTopArray();
  log.insert(log.end(), pinned.begin(), pinned.end());
  float gone = 0;
  // Adds up the rows at the top that the new log no longer has, and stops at the first one that
  // remains. If A (20 high) and B (30) are dropped before C, gone is 50.
  for (const auto& message : list_->getRecords()) {
    if (std::ranges::find(log, message) != log.end()) break;
    gone += QZChatContentCell::heightFor(message);
  }
  list_->show(log);
  // After sending, players see their own message even if they had scrolled up.
  if (isAtEnd || chats().getChangedBySendMessage()) return table.setCurrentOffsetByPercent(1);
  // Moves the view up by the height that vanished above it: offset 200 with 50 gone becomes 150,
  // and C stays where it was. The lower limit applies when the rows being read were themselves
  // removed.
  table.setContentOffset({0, std::max(table.getContentOffset().y - gone, table.getMinOffset().y)});
}

void QZChatBoardLayer::touched(QZChatContentCell* cell, int element) {
  using Menu = QZCommonPopMenuLayer;
  const QZChatMsg& message = *cell->getData();
  Node* label = cell->getTouchedLabel();
  // The menus and windows are placed at the label, so without one there is nothing to open.
  if (!label) return;
  // The name menu belongs to getPersonChatTo(), but the remaining case, a tap on the guild, deals
  // with the sender. It needs a gid other than 0 and a registered action for joining.
  if (element == QZChatContentCell::ITEM)
    describe(message, *label);
  else if (element == QZChatContentCell::NAME)
    openPersonMenu(*this, *label, message.getPersonChatTo(), {Menu::BLOCK_PRIVATE_CHAT, Menu::BLOCK_FRIEND});
  else if (message.getSender().getGid() && PersonAction::find(Menu::BLOCK_JOIN))
    openPersonMenu(*this, *label, message.getSender(), {Menu::BLOCK_JOIN});
}

/// Opens the window of the item that a message shows. If the player wears such a piece, the window compares both.
void QZChatBoardLayer::describe(const QZChatMsg& message, const Node& label) {
  constexpr int kTitles = 1;
  // Pets have a window of their own, and true means that it has taken over.
  if (describePet(*this, message.getItemShowed())) return;
  const Size size = label.getContentSize();
  QZItemInfoLayer* window =
      describeItem(*this, {message.getItemShowed(), label.toWorld({size.width / 2, size.height / 2})});
  // Without a second piece to compare, the window keeps its usual titles.
  if (!window || !window->getCompareItem()) return;
  window->setBlockCreatorParamByKey(kTitles, {.titles = {"所晒装备 ", "我的装备"}});
  // The blocks have to be rendered again for the new titles to appear.
  window->renderBlocks();
}
