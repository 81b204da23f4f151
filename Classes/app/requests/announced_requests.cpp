#include "Classes/app/global_manager.h"
#include "Classes/app/requests/error_manager.h"
#include "Classes/app/requests/network_manager.h"
#include "Classes/app/requests/requests.h"
#include "Classes/lib/account_interfaces.h"

// Public API, unused in this repository: another way of sending requests. Managers send theirs as described in
// feature.h.
//
// An announced request is saved, so that it can be sent again after an error. Its reply is posted as an event. An error
// is passed to the handlers of its tag.

using G = QZGlobalManager;

void QZNetWorkManager::sendJsonValueWithAction(const ACTION& action, Json::Value body, std::string_view url,
                                               std::string_view tag, QZErrorHandler* errorHandler) {
  QZHttpRequest* request = newRequestObjWithActionAndJson(action, std::move(body), url, tag);
  request->setErrorHandler(errorHandler);
  send(request, nullptr, true);
}

void Requests::_requestDidPosted(QZHttpRequest* request) {
  if (request->tag == TAG_REQUEST_APP_INFO_FROM_APPSTORE) return;
  QZErrorHandler* handler = request->getErrorHandler();
  registerErrorHandler(request->tag, handler ? handler : this);
  savedGame().saveToCache(request->serializedJsonValue());
  savedGame().flush();
}

void Requests::_requestDidFinished(QZNetWorkResponse* response) {
  Json::Value reply;
  bool handled = false;
  QZError* error = QZNetWorkManager::sharedManager()->commonResponseAnalysis(response, reply, false, &handled);
  if (error) {
    if (!handled) throwError(error);
    return;
  }
  forgetCache(response->getTag());  // not every manager posts REQUEST_DATA_HANDLED
  post(QZ_EVENT_REQUEST_DATA_GOTTEN, response);
}

void Requests::throwError(QZError* error) {
  auto* manager = QZErrorManager::sharedManager();
  bool heard = false;
  manager->forEachHandler(error->getErrorTag(), [&](QZErrorHandler*) { heard = true; });
  if (heard) return manager->throwError(error);
  error->toBeHandledByHandler(this);  // the sender was destroyed, but the waiting indicator must still end
}

void Requests::_requestDataDidHandled(QZNetWorkResponse* response) {
  const std::string& tag = response->getTag();
  QZErrorManager::sharedManager()->eraseHandler(tag);
  forgetCache(tag);
}

/// Deletes the saved request if it has this tag: after its reply, a purchase must not be sent again.
void Requests::forgetCache(const std::string& tag) {
  const Json::Value cache = savedGame().getCache();
  if (!cache.isObject() || cache["requesttag"] != tag) return;
  savedGame().clearCache();
  savedGame().flush();
}

QZHttpRequest* Requests::trySendCache(bool force) {
  const auto state = game().getState();
  if (!force && (state == G::STATE_START_UP || state == G::STATE_BATTLE)) return nullptr;
  auto* request = make<QZHttpRequest>();
  if (!request->deserializeFromJsonValue(savedGame().getCache())) return nullptr;
  QZErrorHandler* sender = QZErrorManager::sharedManager()->getHandlerOf(request->tag);
  request->setErrorHandler(sender ? sender : this);
  QZNetWorkManager::sharedManager()->send(request, nullptr, true);
  return request;
}

void Requests::requestFinished(QZHttpRequest* request, const HttpResponse& response) {
  if (request->tag == TAG_REQUEST_APP_INFO_FROM_APPSTORE)
    post(QZ_EVENT_REQUEST_DONE, make<QZNetWorkResponse>(true, request->tag, response.body));
  else
    QZNetWorkManager::sharedManager()->requestFinished(request, response);
}

void Requests::requestFailed(QZHttpRequest* request, const HttpResponse& response) {
  QZNetWorkManager::sharedManager()->requestFailed(request, response);
}
