#pragma once
#include <deque>
#include <set>
#include <vector>

#include "Classes/app/requests/feature.h"
#include "Classes/features/chat/chat_msg.h"
#include "Classes/lib/event.h"
#include "Classes/paying/store_manager.h"

inline constexpr Event<> QZ_EVENT_CHAT_LOGS_CHANGED{"CHAT_LOGS_CHANGED"};
inline constexpr Event<> QZ_EVENT_CHAT_PREVIEW_CHANGED{"CHAT_PREVIEW_CHANGED"};
inline constexpr Event<> QZ_EVENT_CHAT_ITEM_SHOW_DONE{"CHAT_ITEM_SHOW_DONE"};

/// The chat of this server. While something shows it, new messages are requested regularly; in towns also
/// announcements, which scroll across the screen.
class QZChatManager final : public Feature<QZChatManager> {
 public:
  static const std::vector<RequestType> kRequests;
  bool init() override;
  using Log = std::deque<Ref<QZChatMsg>>;

  // --- Receiving: the strip in towns needs only the newest messages, the board needs all
  enum Watch : unsigned { PREVIEW = 1, LOGS = 2 };
  void startRecieveChatlogsSchedule(Watch what);
  void stopRecieveChatlogsSchedule(Watch what);

  /// Returns the messages with the oldest first.
  Log getSubChatLogsByType(CHAT_CHANNEL_TYPE channel);
  const Log& getChatTopArray() const { return top_; }
  QZChatMsg* getChatPreview() const { return preview_; }
  QZChatMsg* getChatTopPreview() const { return topPreview_; }
  /// Shows the newest message in the strip in towns, after the player has read the board.
  void addLatestMessageToPreviewArray();
  bool getHasAnyMsgUnread() const { return unread_; }
  /// Returns whether the last change was a message of the player.
  bool getChangedBySendMessage() const { return changedBySending_; }

  // --- Sending. These return false if nothing was sent; the player is told why.
  /// Private messages go to the chat target. A pinned message costs points.
  bool sendChatMsg(CHAT_CHANNEL_TYPE channel, const std::string& text);
  /// Shows an item or a pet to all players, for points.
  bool showItem(QZItem* item);
  static QZStoreManager::PURCHASE_DIRECTLY_TYPE serviceToShow(const QZItem& item);
  /// Returns when the player may write again, by the server's clock.
  long getNextTurn() const { return timeOfLastMsgSent_ + kPause; }
  static constexpr long kPause = 20;
  QZ_PROPERTY(Ref<Person>, getChatTarget, setChatTarget);  ///< receiver of private messages

  /// 1: the server wants this client to request no chat messages.
  QZ_PROPERTY(int, getChatRequestControlLevel, setChatRequestControlLevel);

  bool prophaseHandleAllError(const QZError* error) override;
  void errorHandledElsewhere(const QZError* error) override;

 private:
  void addTo(Json::Value& body) override;
  bool sendPaid(QZStoreManager::PURCHASE_DIRECTLY_TYPE service, const Body& message);
  bool isSilent() const;
  void requestChatlogsFromServer(float = 0);
  void pollLater();
  void askForBulletin();

  void logsReceived(const Json::Value& reply);
  void previewReceived(const Json::Value& reply);
  void messageSent(const Json::Value& reply, const Json::Value& asked);
  void bulletinReceived(const Json::Value& reply);
  bool addLogs(const Json::Value& reply);
  Log& logOf(CHAT_CHANNEL_TYPE channel);
  bool isKnown(const QZChatMsg& message);
  void addChatLog(QZChatMsg* message);
  void guildChanged();

  std::multiset<Watch> watched_;  // one entry for each user of the chat
  Log integrated_, guild_, top_;  // `integrated_`: world, private and system messages together
  int gid_ = 0;                   // id of the guild that `guild_` belongs to
  long lastTime_ = 0;             // time of the newest message
  Ref<QZChatMsg> preview_, topPreview_;
  bool unread_ = false, changedBySending_ = false;
  long timeOfLastMsgSent_ = -kPause, nextBulletin_ = 0;
};

inline QZChatManager& chats() { return *QZChatManager::sharedManager(); }
