#pragma once
#include <vector>

#include "Classes/app/requests/feature.h"
#include "Classes/items/item.h"

/// A letter, and what lies in it.
struct QZMailObj {
  static const Fields<QZMailObj>& fields();
  void finish(const Json::Value& json, Problems&);

  int id = 0, isUser = 0;
  std::string message;
  std::vector<Ref<QZItem>> attachments;
  bool brings = false;  ///< anything, be it for a later version of the game: then it must not be thrown away
};

/// The player's letters. The server keeps them, and gives each time all that there are.
class QZMailManager final : public Feature<QZMailManager> {
 public:
  static const std::vector<RequestType> kRequests;

  bool requestMailList();
  bool requestToDeleteMail(const QZMailObj& mail);
  bool requestReciveMailAttachments(const QZMailObj& mail);
  const std::vector<QZMailObj>& getMails() const { return mails_; }

 private:
  void listReceived(const Json::Value& reply);
  void deleted(const Json::Value& reply, const Json::Value& asked);
  Outcome attachmentsReceived(const Json::Value& reply, const Json::Value& asked);
  void remove(const Json::Value& id);
  void updateMark();

  std::vector<QZMailObj> mails_;
  bool known_ = false;  // whether these are all
};

inline QZMailManager& mails() { return *QZMailManager::sharedManager(); }
