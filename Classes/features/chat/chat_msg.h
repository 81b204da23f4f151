#pragma once
#include <string>

#include "Classes/features/people/person.h"
#include "Classes/items/item.h"

/// The channel of a message, with the server's numbers.
enum CHAT_CHANNEL_TYPE : int {
  CHAT_CHANNEL_ALL,
  CHAT_CHANNEL_WORLD,
  CHAT_CHANNEL_PRIVATE,
  CHAT_CHANNEL_GUILD,
  CHAT_CHANNEL_SYSTEM,
  CHAT_CHANNEL_TOP,              ///< pinned: costs points, and stays below all others
  CHAT_CHANNEL_INTEGRATED = 100  ///< not a channel: messages of several channels together
};
const char* nameOf(CHAT_CHANNEL_TYPE channel);

/// A text or an item in the chat.
class QZChatMsg final : public Object {
 public:
  /// Returns null if it belongs to no channel.
  static QZChatMsg* create(const Json::Value& json);

  bool isMine() const;
  /// Returns whom a reply would go to: the other player of a private chat.
  Person& getPersonChatTo() const { return isMine() && receiver_ ? *receiver_ : *sender_; }

  CHAT_CHANNEL_TYPE getChannelType() const { return channel_; }
  long getMsgTime() const { return time_; }
  Person& getSender() const { return *sender_; }
  const std::string& getMessage() const { return message_; }
  QZItem* getItemShowed() const { return item_; }  ///< null if it is only a text
  /// Height of its row on the board, stored after measuring.
  QZ_PROPERTY(float, getHeightForCell, setHeightForCell);

 private:
  CHAT_CHANNEL_TYPE channel_ = CHAT_CHANNEL_WORLD;
  long time_ = 0;
  Ref<Person> sender_, receiver_;  // private messages have both
  std::string message_;
  Ref<QZItem> item_;
};
