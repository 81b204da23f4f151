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

/// What the players of this server say to each other. As long as somebody looks it asks for news again and again; while
/// he is in a town also for bulletins, which scroll over the screen.
class QZChatManager final : public Feature<QZChatManager> {
 public:
  static const std::vector<RequestType> kRequests;
  bool init() override;
  using Log = std::deque<Ref<QZChatMsg>>;

  // --- Hearing. The towns' strip wants only the newest, the board all that has been said.
  enum Watch : unsigned { PREVIEW = 1, LOGS = 2 };
  void startRecieveChatlogsSchedule(Watch what);
  void stopRecieveChatlogsSchedule(Watch what);

  /// The oldest first.
  Log getSubChatLogsByType(CHAT_CHANNEL_TYPE channel);
  const Log& getChatTopArray() const { return top_; }
  QZChatMsg* getChatPreview() const { return preview_; }
  QZChatMsg* getChatTopPreview() const { return topPreview_; }
  /// The strip goes on from what he has just read.
  void addLatestMessageToPreviewArray();
  bool getHasAnyMsgUnread() const { return unread_; }
  /// Whether the last change of the logs was what he has said himself.
  bool getChangedBySendMessage() const { return changedBySending_; }

  // --- Speaking. False when nothing was sent; then he reads why.
  /// On the private channel, to the target. A pinned message costs points.
  bool sendChatMsg(CHAT_CHANNEL_TYPE channel, const std::string& text);
  /// Shows all the world a thing, or a pet, for points.
  bool showItem(QZItem* item);
  static QZStoreManager::PURCHASE_DIRECTLY_TYPE serviceToShow(const QZItem& item);
  /// When he may write again, by the server's clock.
  long getNextTurn() const { return timeOfLastMsgSent_ + kPause; }
  static constexpr long kPause = 20;
  QZ_PROPERTY(Ref<Person>, getChatTarget, setChatTarget);  ///< whom he talks to in private

  /// 1 = the server wants him to hear nothing.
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

  std::multiset<Watch> watched_;  // once for each who looks
  Log integrated_, guild_, top_;  // world, private and system messages stand together
  int gid_ = 0;                   // of whom the guild's are
  long lastTime_ = 0;             // of the newest one there
  Ref<QZChatMsg> preview_, topPreview_;
  bool unread_ = false, changedBySending_ = false;
  long timeOfLastMsgSent_ = -kPause, nextBulletin_ = 0;
};

inline QZChatManager& chats() { return *QZChatManager::sharedManager(); }
