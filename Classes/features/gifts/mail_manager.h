#pragma once
#include <vector>

#include "Classes/app/requests/feature.h"
#include "Classes/items/item.h"

/// A mail with its attachments.
struct QZMailObj {
  static const Fields<QZMailObj>& fields();
  void finish(const Json::Value& json, Problems&);

  int id = 0, isUser = 0;
  std::string message;
  std::vector<Ref<QZItem>> attachments;
  bool brings = false;  ///< has attachments, even if this version doesn't know them: don't offer to delete it
};

/// The player's mails. The server keeps them, and always sends the complete list.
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
  bool known_ = false;  // whether the list was received
};

inline QZMailManager& mails() { return *QZMailManager::sharedManager(); }
