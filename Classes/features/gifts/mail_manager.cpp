#include "Classes/features/gifts/mail_manager.h"

#include "Classes/account/player.h"
#include "Classes/features/gifts/item_list.h"
#include "Classes/items/bag/take_rewards.h"
#include "Classes/lib/read_each.h"
#include "Classes/ui/boards/board.h"

namespace {

constexpr std::string_view TAG_REQUEST_MAIL_LIST = "REQUEST_MAIL_LIST", TAG_REQUEST_MAIL_DELETE = "REQUEST_MAIL_DELETE",
                           TAG_REQUEST_MAIL_RECIEVE_REWARD = "REQUEST_MAIL_RECIEVE_REWARD";
constexpr int kAttachments = 37;  // the "type" of this claim

}  // namespace

const std::vector<RequestType> QZMailManager::kRequests = {
    {QZ_ACTION_MAIL, TAG_REQUEST_MAIL_LIST, ErrorTip, &QZMailManager::listReceived},
    {131, "maildelete", TAG_REQUEST_MAIL_DELETE, ErrorTip, &QZMailManager::deleted},
    {QZ_ACTION_RECEIVE_REWARD, TAG_REQUEST_MAIL_RECIEVE_REWARD, Grants | ErrorTip,
     &QZMailManager::attachmentsReceived}};

const Fields<QZMailObj>& QZMailObj::fields() {
  static const Fields<QZMailObj> rows{{"id", &QZMailObj::id, Required}, {"is_user", &QZMailObj::isUser}};
  return rows;
}

/// The message is kept even if its attachments can't be read.
void QZMailObj::finish(const Json::Value& json, Problems&) {
  message = getStringValueFromJson(json["message"]);
  attachments = previewsOf(json["attachment"]);
  brings = json["attachment"].isArray() && !json["attachment"].empty();
}

bool QZMailManager::requestMailList() {
  // In this request the server expects the role's id as a floating-point number.
  return sendRequest(TAG_REQUEST_MAIL_LIST, {{"rid", static_cast<double>(savedGame().getCurrentNumRid())}});
}

bool QZMailManager::requestToDeleteMail(const QZMailObj& mail) {
  return sendRequest(TAG_REQUEST_MAIL_DELETE, {{"id", mail.id}, {"is_user", mail.isUser}});
}

bool QZMailManager::requestReciveMailAttachments(const QZMailObj& mail) {
  return sendRequest(TAG_REQUEST_MAIL_RECIEVE_REWARD,
                     {{"type", kAttachments}, {"id", mail.id}, {"is_user", mail.isUser}});
}

void QZMailManager::listReceived(const Json::Value& reply) {
  mails_ = readEach<QZMailObj>(reply["mails"]);
  known_ = true;
  updateMark();
}

void QZMailManager::deleted(const Json::Value&, const Json::Value& asked) { remove(asked["id"]); }

Outcome QZMailManager::attachmentsReceived(const Json::Value& reply, const Json::Value& asked) {
  const Outcome outcome = takeRewards(reply["reward"]);
  if (outcome) remove(asked["id"]);
  return outcome;
}

void QZMailManager::remove(const Json::Value& id) {
  std::erase_if(mails_, [&](const QZMailObj& mail) { return id == mail.id; });
  if (known_)
    updateMark();
  else
    requestMailList();  // the attachments were claimed before the game ended: ask which mails are left
}

/// Updates the button in towns, which is shown while there are mails.
void QZMailManager::updateMark() {
  if (player().hasAnyMail() == !mails_.empty()) return;
  player().setMailMark(!mails_.empty());
  post(QZ_EVENT_OPEN_BOARDS_CHANGED);
}
