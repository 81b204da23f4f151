/*
 * Carries a request from a row of a manager's table to the server, and the answer back to that
 * row's step. ask() builds the body, send() attaches what the answer will need, and both network
 * callbacks meet in answered(). From there a good reply goes to take() and an error to its
 * handler. A request repeated after an error comes back through an event instead and joins the
 * others at take().
 */
#include "Classes/app/feature.h"

#include <algorithm>

#include "Classes/app/account_interfaces.h"
#include "Classes/app/global_manager.h"
#include "Classes/lib/json.h"
#include "Classes/lib/reads_well.h"

Asker::Asker() { events().observe(this, QZ_EVENT_REQUEST_DATA_GOTTEN, &Asker::sentAgain); }

const Ask* Asker::find(std::string_view tag) const {
  const auto row = std::find_if(asks().begin(), asks().end(), [&](const Ask& one) { return one.tag == tag; });
  return row == asks().end() ? nullptr : &*row;
}

bool Asker::ask(std::string_view tag, Fields fields, Object* about) {
  // The tag must have a row in asks(): find() gives null for an unknown one, and nothing checks
  // that here.
  const Ask& row = *find(tag);
  SavedGame& saved = savedGame();
  Json::Value body = row.ways & UserData ? saved.getUserDataJson() : Json::Value();
  if (!(row.ways & NoRid)) body["rid"] = saved.getCurrentNumRid();
  // The fields come last, so one with the same key replaces the player's data or "rid".
  for (const auto& [key, value] : fields) body[key] = value;
  return send(tag, std::move(body), about);
}

bool Asker::send(std::string_view tag, Json::Value body, Object* about) {
  const Ask& row = *find(tag);
  auto* net = QZNetWorkManager::sharedManager();
  QZHttpRequest* request = net->newRequestObjWithActionAndJson(row.action, std::move(body), {}, tag);
  request->setErrorHandler(this);
  request->setUserData(about);
  // Noted when sending, because take() clears the flags up to this change, not up to the newest
  // one at the time of the answer.
  request->setLastChange(savedGame().getLastChange());
  request->setRound(round_);
  net->send(request, this, !(row.ways & Once));
  if (row.ways & Waits) QZGlobalManager::sharedManager()->startWaitingUntilEventCome(QZ_EVENT_GO_ON);
  return true;
}

void Asker::requestFinished(QZHttpRequest* request, const HttpResponse& response) {
  answered(QZNetWorkManager::sharedManager()->getQZResponseFormHttpResponse(request, response, true));
}
void Asker::requestFailed(QZHttpRequest* request, const HttpResponse& response) {
  answered(QZNetWorkManager::sharedManager()->getQZResponseFormHttpResponse(request, response, false));
}

void Asker::answered(QZNetWorkResponse* response) {
  // forgetAsked() has raised round_ since: an answer from round 0 is dropped in round 1, before
  // even the common analysis sees it.
  if (response->getRequest()->getRound() != round_) return;
  const Ask& row = *find(response->getTag());
  Json::Value reply;
  bool handled = false;
  const bool quiet = row.ways & Background;
  const QZError* error = QZNetWorkManager::sharedManager()->commonResponseAnalysis(response, reply, quiet, &handled);
  if (!error)
    take(row, reply, response);
  else if (handled)
    errorHandledElsewhere(error);
  else
    error->toBeHandledByHandler(this);
}

/// After an error, the player has tried once more: such a request no longer knows who sent it first.
void Asker::sentAgain(Object* payload) {
  auto* response = static_cast<QZNetWorkResponse*>(payload);
  const Ask* row = find(response->getTag());
  // The event reaches each Asker, so the tag alone isn't enough: the request must also have this
  // one as its error handler.
  if (!row || !response->getRequest() || response->getRequest()->getErrorHandler() != this) return;
  if (const auto reply = parseJson(response->getData())) take(*row, *reply, response);
}

void Asker::take(const Ask& row, const Json::Value& reply, QZNetWorkResponse* response) {
  // The step runs first. If it fails, no save flags are cleared and the reply isn't announced as
  // handled.
  if (!readsWell([&] { return row.take(this, reply, response->getExtraUserData()); })) {
    const char* text = *row.lack ? row.lack : "网络传输数据出现错误";
    auto* error = make<QZError>(QZError::ERROR_DATA, response->getTag(), text);
    error->setUserData(response->getExtraUserData());
    error->setErrorData(reply);
    return error->toBeHandledByHandler(this);
  }
  if (row.ways & Saves) {
    savedGame().handleSavedataResponse(reply);
    savedGame().clearFlagsAboutSaveData(response->getRequest()->getLastChange());
  }
  if (!(row.ways & Once)) events().post(QZ_EVENT_REQUEST_DATA_HANDLED, response);
  if (!(row.ways & (Background | OwnEnd))) events().post(QZ_EVENT_GO_ON);
}

bool Asker::prophaseHandleAllError(const QZError* error) {
  const Ask* row = find(error->getErrorTag());
  if (row && row->ways & ErrorTip) QZGlobalManager::sharedManager()->showGameTip(error->getDesc());
  // An error whose tag has no row ends the wait, too.
  if (!row || !(row->ways & (Background | OwnEnd))) events().post(QZ_EVENT_GO_ON, const_cast<QZError*>(error));
  return true;
}
