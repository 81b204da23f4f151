#pragma once
#include <string>

#include "Classes/features/people/person.h"
#include "Classes/items/item.h"

/// Where a message goes, as the server numbers it.
enum CHAT_CHANNEL_TYPE : int {
  CHAT_CHANNEL_ALL,
  CHAT_CHANNEL_WORLD,
  CHAT_CHANNEL_PRIVATE,
  CHAT_CHANNEL_GUILD,
  CHAT_CHANNEL_SYSTEM,
  CHAT_CHANNEL_TOP,              ///< pinned: it costs something, and stays below all others
  CHAT_CHANNEL_INTEGRATED = 100  ///< no channel: what the player reads together
};
const char* nameOf(CHAT_CHANNEL_TYPE channel);

/// What somebody has written in the chat, or shown there.
class QZChatMsg final : public Object {
 public:
  /// Null when it belongs to no channel.
  static QZChatMsg* create(const Json::Value& json);

  bool isMine() const;
  /// Who hears an answer to it: the other one of the two.
  Person& getPersonChatTo() const { return isMine() && receiver_ ? *receiver_ : *sender_; }

  CHAT_CHANNEL_TYPE getChannelType() const { return channel_; }
  long getMsgTime() const { return time_; }
  Person& getSender() const { return *sender_; }
  const std::string& getMessage() const { return message_; }
  QZItem* getItemShowed() const { return item_; }  ///< null when he only says something
  /// Of its row in the board, once that has been measured.
  QZ_PROPERTY(float, getHeightForCell, setHeightForCell);

 private:
  CHAT_CHANNEL_TYPE channel_ = CHAT_CHANNEL_WORLD;
  long time_ = 0;
  Ref<Person> sender_, receiver_;  // a private message has both
  std::string message_;
  Ref<QZItem> item_;
};
