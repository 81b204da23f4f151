/*
 * Builds encrypted POST requests, sends them, and turns the replies back into JSON or an error.
 * `send` attaches a callback that leads to `finish`, which updates the count of open requests and
 * calls the delegate. Without a delegate, the manager takes that role and posts the result as an
 * event. `commonResponseAnalysis` then works on the response object: it separates failed
 * connections, unreadable replies and refusals. It shares `failuresInRow_` with `linkError`, so a
 * readable reply ends a series of failures.
 */
#include "Classes/app/requests/network_manager.h"

#include <algorithm>

#include "Classes/app/debug/debug_manager.h"
#include "Classes/app/global_manager.h"
#include "Classes/app/requests/feature.h"
#include "Classes/lib/app_config.h"
#include "Classes/lib/ciphers/cipher.h"
#include "Classes/lib/game_managers.h"
#include "Classes/lib/json.h"
#include "Classes/lib/reply_codes.h"
#include "Classes/lib/shell/app.h"
#include "Classes/lib/texts.h"
#include "Classes/net/addresses.h"
#include "Classes/net/common_fields.h"
#include "Classes/net/waits.h"
#include "engine/files/disk.h"
#include "engine/files/gzip.h"
#include "engine/net/http_client.h"

namespace {

const GameManager purged({.until = GameManager::Until::startUp,
                          .purge = {GameManager::late, QZNetWorkManager::purgeSharedManager}});

constexpr int kChannel = 102;
const RequestField kFields[] = {{"uuid", [] { return Json::Value(qzFetchUUIDString()); }},
                                {"channel", [] { return Json::Value(kChannel); }},
                                {"version", [] { return Json::Value(std::string(getAppVersion())); }}};

constexpr size_t kLongestError = 200;  // characters

// Actions for another server than the chat server go to the game server.
std::string addressOf(const ACTION& action) {
  return action.server == ACTION::chatServer ? getReleaseChatServUrl() : getReleaseGameServUrl();
}

std::string encipher(const Json::Value& body) {
  return qzDesEncrypt(qzGetSK(), jsonText(body), DES_TEXT).value_or(std::string());
}

/// Returns the decrypted body of a reply, or an empty string if that fails.
std::string decipher(const HttpResponse& response, const std::string& tag) {
  // The server's text is compressed after its encryption, so it has to be unpacked before it can
  // be decrypted. If either step fails, the empty result contains no JSON object and later becomes
  // an `ERROR_TRANSPONSE`.
  const bool packed = response.header("Content-Encoding") == "gzip";
  const auto text = packed ? gunzip(response.body, "reply to " + tag) : response.body;
  return text ? qzDesDecrypt(qzGetSK(), *text, DES_TEXT).value_or(std::string()) : std::string();
}

// Called with +1 by `send` and -1 by `finish`. A request must not change between quiet and not
// quiet while it is open, or the count would stay wrong.
void countOpen(const QZHttpRequest* request, int change) {
  if (request->isQuiet()) return;
  game().setRequestWaitingResponeCnt(game().getRequestWaitingResponeCnt() + change);
}

void deliver(QZHttpRequest* request, QZHttpRequestDelegate* delegate, const HttpResponse& response) {
  if (!delegate) return request->endWait();       // the delegate was destroyed
  const Ref<Object> alive = keepAlive(delegate);  // keeps the delegate alive during the call
  if (response.succeeded) return delegate->requestFinished(request, response);
  // Set before the call, so that the delegate can already read the status from the request.
  request->setErrorCode(static_cast<int>(response.status));
  delegate->requestFailed(request, response);
}

// The count goes down first: with one open request, the delegate already sees 0. The question is
// told of the return before the delivery, and that it is handled afterwards.
void finish(QZHttpRequest* request, QZHttpRequestDelegate* delegate, const HttpResponse& response) {
  countOpen(request, -1);
  if (Question* question = request->getQuestion()) question->back();
  deliver(request, delegate, response);
  // Read again, because the delegate's code has run since the first read. The reference keeps the
  // question alive during `handled`.
  if (const Ref<Question> question = request->getQuestion()) question->handled();
}

}  // namespace

// `body` is a copy, so the caller's JSON stays as it was. It is encrypted here, so fields must be
// added before that step; later changes to the JSON don't reach the request.
QZHttpRequest* QZNetWorkManager::newRequestObjWithActionAndJson(const ACTION& action, Json::Value body,
                                                                std::string_view url, std::string_view tag) const {
  RequestField::addAllTo(body);
  if (action.name) body["action"] = action.name;
  auto* request = make<QZHttpRequest>(url.empty() ? addressOf(action) : std::string(url));
  request->method = HttpRequest::Method::post;
  request->headers = {"Content-Type:application/json"};
  request->body = encipher(body);
  request->tag = tag;
  return request;
}

void QZNetWorkManager::send(QZHttpRequest* request, QZHttpRequestDelegate* delegate, bool announce) {
  // A weak reference, so that an open request doesn't keep its delegate alive. If the delegate is
  // gone when the reply comes, `finish` gets null.
  const Weak<QZHttpRequestDelegate> receiver = delegate ? delegate : this;
  request->onAnswer = [receiver](HttpRequest* asked, const HttpResponse& response) {
    finish(static_cast<QZHttpRequest*>(asked), receiver, response);
  };
  // A request with progress or a transaction waits until the disk has saved the game.
  const RequestType* row = request->getRow();
  // A request without a row waits for the disk only if it has a transaction number.
  const bool tellsProgress = request->getTransaction() || (row && row->ways & RequestSender::UserData);
  httpClient().send(request, tellsProgress ? disk().getNewest() : 0);
  // The reply comes in a later frame, so the -1 in `finish` can't precede this.
  countOpen(request, +1);
  if (announce) post(QZ_EVENT_REQUEST_POSTED, request);
}

// Serves requests that were sent without a delegate, because `send` puts the manager in its place.
void QZNetWorkManager::requestFinished(QZHttpRequest* request, const HttpResponse& response) {
  post(QZ_EVENT_REQUEST_DONE, getQZResponseFormHttpResponse(request, response, true));
}

void QZNetWorkManager::requestFailed(QZHttpRequest* request, const HttpResponse& response) {
  post(QZ_EVENT_REQUEST_DONE, getQZResponseFormHttpResponse(request, response, false));
}

QZNetWorkResponse* QZNetWorkManager::getQZResponseFormHttpResponse(QZHttpRequest* request, const HttpResponse& response,
                                                                   bool success, bool enciphered) const {
  auto* plain = make<QZNetWorkResponse>(success, request->tag);
  plain->setResponseCode(response.status);
  plain->setExtraUserData(request->getUserData());
  plain->setRequest(request);
  // A failed response gets no data, only its status, tag, user data and request.
  if (success) plain->setData(enciphered ? decipher(response, request->tag) : response.body);
  return plain;
}

QZError* QZNetWorkManager::commonResponseAnalysis(QZNetWorkResponse* response, Json::Value& out, bool quiet,
                                                  bool* handled) {
  *handled = false;
  QZError* error = nullptr;
  if (!response->getResult()) {
    error = linkError(*response, quiet);
  } else if (auto reply = parseJson(response->getData()); !reply || !reply->isObject()) {
    error = make<QZError>(QZError::ERROR_TRANSPONSE, response->getTag(), "网络传输数据出现错误");
  } else {
    // `out` is filled for refusals, too, not just for success.
    out = std::move(*reply);
    // A refusal also ends the series, since it proves that the connection works. An unreadable
    // reply neither ends nor extends it.
    failuresInRow_ = 0;
    // Runs before the code is checked, so common fields such as the server's time are taken from
    // refusals as well.
    ReplyField::readAllOf(out);
    QZDebugManager::sharedManager()->logNetworkJson(response->getTag(), out);
    const int code = getIntValueFromJson(out["code"], 0);
    if (code == codes::agreed) return nullptr;
    const std::string unsaid = "服务器拒绝了请求(" + std::to_string(code) + ")";
    error = make<QZError>(QZError::ERROR_ACTION, response->getTag(),
                          qzShortenText(getStringValueFromJson(out["errorMsg"], unsaid), kLongestError));
    error->setActionErrorCode(code);
    // With code 7 and no message, the text ends in "(7)". A result code would make
    // `showErrorAlert` append "(7)" once more.
    if (out["errorMsg"].isString()) error->setResultCode(code);  // otherwise the text already contains the code
    error->setErrorData(out);
  }
  // Must precede `ReplyCode::handle`, which may need the user data.
  error->setUserData(response->getExtraUserData());
  *handled = ReplyCode::handle(error);
  return error;
}

/// Returns the error of a failed connection. The second one in a row warns the player. The third kicks the player out,
/// because progress might get lost.
QZError* QZNetWorkManager::linkError(const QZNetWorkResponse& response, bool quiet) {
  // Stays at 3, so further failures give the same result as the third until a readable reply
  // resets the count.
  if (!quiet) failuresInRow_ = std::min(failuresInRow_ + 1, 3);
  std::string text = "网络连接出错(" + std::to_string(response.getResponseCode()) + "),请检查网络链接是否正常 ";
  if (!quiet && failuresInRow_ == 2) text = "保持网络连接畅通，防止出现存档丢失！！";
  if (quiet || failuresInRow_ < 3) return make<QZError>(QZError::ERROR_LINK, response.getTag(), text);
  auto* last = make<QZError>(QZError::ERROR_ACTION, response.getTag(), "请恢复网络连接，并重新进入游戏。 ");
  // Has the form of a refusal by the server, so that `ReplyCode::handle` treats it by its action
  // code.
  last->setActionErrorCode(codes::thrownOut);
  return last;
}
