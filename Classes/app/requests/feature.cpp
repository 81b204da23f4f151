#include "Classes/app/requests/feature.h"

#include <algorithm>

#include "Classes/app/global_manager.h"
#include "Classes/app/requests/requests_in_flight.h"
#include "Classes/app/requests/transactions.h"
#include "Classes/lib/account_interfaces.h"
#include "Classes/lib/attributes.h"
#include "Classes/lib/json.h"
#include "Classes/lib/reads_well.h"
#include "Classes/lib/reply_codes.h"
#include "Classes/net/waits.h"
#include "engine/core/log.h"
#include "engine/stage/director.h"

namespace {

/// Returns whether the server's answer is final. It isn't after a lost reply or during a kick-out, nor without a code
/// or with one that only delays the request.
bool isFinal(const QZError* error) {
  constexpr int kNoCode = 0;
  constexpr int kLater[] = {kNoCode, codes::busy, codes::thrownOut, codes::maintenance, codes::playedElsewhere};
  if (!error) return true;
  return error->getErrorType() == QZError::ERROR_ACTION && !game().isGoingToBeKickedOut() &&
         std::ranges::find(kLater, error->getActionErrorCode()) == std::end(kLater);
}

/// Returns a member of the reply. Replies to purchases may have it in the nested object `part`.
const Json::Value& replyMember(const char* key, const Json::Value& reply, const char* part) {
  const Json::Value& own = reply[part];
  return own.isObject() && !reply.isMember(key) ? own[key] : reply[key];
}

/// Takes the price from the player. If the reply has its own price or the remaining points, these replace the expected
/// ones.
void pay(const RequestType& row, const Cost& expected, const Json::Value& reply) {
  const Json::Value& price = replyMember("price", reply, "item");
  const bool isNamed = row.ways & RequestSender::Spends && price.isObject();
  const auto named = [&] {  // some replies have a negative price, such as -20
    return Cost{std::abs(getLongValueFromJson(price[ITEM_AMOUNT], 0)), getIntValueFromJson(price[DATA_ID], 0)};
  };
  purse().pay(isNamed ? named() : expected);
  PlayerRecord& player = playerRecord();
  player.setPoints(getLongValueFromJson(replyMember("point", reply, "eventinfo"), player.getPoints()));
}

}  // namespace

void RequestSender::retire() {
  retired_ = true;
  director().getScheduler()->cancelAll(this);
}

const RequestType* RequestSender::find(const Which& which) const {
  const auto row = std::find_if(getRequests().begin(), getRequests().end(), [&](const RequestType& one) {
    return one.tag == which.tag && (!which.action || one.action.code == which.action->code);
  });
  return row == getRequests().end() ? nullptr : &*row;
}

const RequestType* RequestSender::findOrLog(const Which& which) const {
  const RequestType* row = find(which);
  if (!row)
    logError("no row of this manager asks " + std::string(which.tag) +
             (which.action && which.action->name ? " for " + std::string(which.action->name) : ""));
  return row;
}

void RequestSender::logDuplicateRows() const {
  for (const RequestType& row : getRequests())
    if (find({row.tag, row.action}) != &row) logError("two rows ask " + std::string(row.tag) + " for the same");
}

std::vector<RequestSender::Table>& RequestSender::tables() {
  static std::vector<Table> all;
  return all;
}

RequestSender::Found RequestSender::findRow(std::string_view tag, int action) {
  for (const auto& [rows, manager] : tables())
    for (const RequestType& row : *rows)
      if (row.tag == tag && row.action.code == action) return {&row, manager};
  return {};
}

// --- Sending requests

/// Returns null if there is no such row, or if it doesn't let the player send the request.
const RequestType* RequestSender::allowed(const Which& which) const {
  const RequestType* row = findOrLog(which);
  return row && (!row->may || row->may()) ? row : nullptr;
}

bool RequestSender::buy(const Which& which, const Cost& cost, const Body& fields, Object* about) {
  const RequestType* row = allowed(which);
  if (!row) return false;
  if (!affords(row->tag, cost, fields)) return purse().tellShortage(cost), false;
  return sendRow(*row, cost, fields.all, about, false);
}

bool RequestSender::affords(std::string_view tag, const Cost& cost, const Body& fields) {
  return pendingTransactions().has(tag, fields.all) || purse().has(cost);
}

void RequestSender::owe(const Which& which, const Body& fields) {
  const RequestType* row = findOrLog(which);
  if (row) pendingTransactions().open({std::string(row->tag), row->action.code, fields.all});
}

QZHttpRequest* RequestSender::sendAgain(const RequestType& row, const Transaction& transaction) {
  return sendRow(row, transaction.cost, transaction.body, nullptr, true);
}

QZHttpRequest* RequestSender::sendRow(const RequestType& row, const Cost& cost, const Json::Value& fields,
                                      Object* about, bool inBackground) {
  const long long number = row.isTransaction() && !retired_
                               ? pendingTransactions().open({std::string(row.tag), row.action.code, fields, cost})
                               : 0;
  SavedGame& saved = savedGame();
  if (row.ways & UserData || number) saved.keepUnsentUserData();  // saves first, because the reply may never come
  Json::Value body = row.ways & UserData ? saved.getUserDataJson() : Json::Value();
  if (!(row.ways & NoRid)) body["rid"] = saved.getCurrentNumRid();
  for (const std::string& key : fields.getMemberNames()) body[key] = fields[key];
  if (number) body["deed"] = Json::Int64(number);
  if (inBackground && row.ways & Spends)
    body["again"] = true;  // asks only for the result: the server must not sell it now
  if (row.action.name) body["action"] = row.action.name;
  addTo(body);
  QZHttpRequest* request = send(row, std::move(body), about, inBackground);
  if (request) request->setFields(fields);
  return request;
}

bool RequestSender::send(const Which& which, Json::Value body, Object* about) {
  const RequestType* row = findOrLog(which);
  return row && send(*row, std::move(body), about, false);
}

QZHttpRequest* RequestSender::send(const RequestType& row, Json::Value body, Object* about, bool inBackground) {
  if (retired_) return retire(), nullptr;  // purged during its own handler, which may have set a timer
  const long long number = row.isTransaction() ? getLongValueFromJson(body["deed"], 0) : 0;
  auto* net = QZNetWorkManager::sharedManager();
  QZHttpRequest* request = net->newRequestObjWithActionAndJson(row.action, std::move(body), {}, row.tag);
  request->setErrorHandler(this);
  request->setUserData(about);
  request->setRow(&row);
  request->setLastChange(row.ways & UserData ? confirmableChange() : savedGame().getLastChange());
  request->setRound(round_);
  request->setQuiet(inBackground || row.ways & Background);
  request->setTransaction(number);
  const bool waits = row.ways & Waits && !inBackground;
  Question* question = Question::current();
  if (!question && waits) question = make<Question>();
  if (question && !request->isQuiet() && !(row.ways & OwnEnd)) {
    request->setQuestion(question);
    question->sent();
    if (waits) question->setAwaited(true);
  }
  if (row.ways & UserData) requestSent(request);
  net->send(request, this, false);
  if (waits) game().startWaitingUntilEventCome(QZ_EVENT_GO_ON);
  return request;
}

// --- Replies

void RequestSender::answer(const Which& which, const Json::Value& reply, Object* about) {
  const RequestType* row = findOrLog(which);
  if (!row) return;
  auto* response = make<QZNetWorkResponse>(true, std::string(which.tag));
  response->setExtraUserData(about);
  take(*row, reply, response);
}

void RequestSender::requestFinished(QZHttpRequest* request, const HttpResponse& response) {
  answered(QZNetWorkManager::sharedManager()->getQZResponseFormHttpResponse(request, response, true));
}
void RequestSender::requestFailed(QZHttpRequest* request, const HttpResponse& response) {
  answered(QZNetWorkManager::sharedManager()->getQZResponseFormHttpResponse(request, response, false));
}

void RequestSender::answered(QZNetWorkResponse* response) {
  QZHttpRequest* request = response->getRequest();
  requestReturned(request);
  if (request->getRound() != round_) return request->endWait();
  const RequestType& row = *request->getRow();
  Json::Value reply;
  bool handled = false;
  QZError* error =
      QZNetWorkManager::sharedManager()->commonResponseAnalysis(response, reply, request->isQuiet(), &handled);
  // A free reward stays open if the player only lacks the points for a better one in its place.
  const bool isTooDear = error && error->getActionErrorCode() == codes::tooFewPoints && !(row.ways & Spends);
  if (error && isFinal(error) && !isTooDear && pendingTransactions().settle(request->getTransaction()))
    savedGame().keepUnsentUserData();
  if (!error) {
    take(row, reply, response);
  } else if (!handled) {
    failed(row, error, request);
  } else {
    error->markRead();
    if (Question* question = request->getQuestion()) question->failed(error);
    errorHandledElsewhere(error);
  }
  pendingTransactions().fetched(request);
}

void RequestSender::failed(const RequestType& row, QZError* error, QZHttpRequest* request) {
  error->setRow(&row);
  if (Question* question = request ? request->getQuestion() : nullptr) question->failed(error);
  const bool inBackground = request && request->isQuiet() && !(row.ways & Background);
  if (!inBackground) error->toBeHandledByHandler(this);
}

void RequestSender::take(const RequestType& row, const Json::Value& reply, QZNetWorkResponse* response) {
  const unsigned before = savedGame().getLastChange();
  QZHttpRequest* request = response->getRequest();  // null if the manager has created the reply itself
  // Closes the transaction before the step, which may save the game. If it was closed before, the reply is a repetition
  // and changes nothing.
  const long long number = request ? request->getTransaction() : 0;
  std::optional<Transaction> transaction = pendingTransactions().settle(number);
  const bool isFirstReply = transaction || !number;
  Outcome outcome = true;
  const Json::Value asked = request ? request->getFields() : Json::Value();
  const auto step = [&] { return outcome = row.take(this, reply, asked, response->getExtraUserData()); };
  if (isFirstReply && !readsWell(step)) {
    if (transaction) pendingTransactions().reopen(number, std::move(*transaction));
    const char* text = *outcome.why ? outcome.why : *row.lack ? row.lack : "网络传输数据出现错误";
    auto* error = make<QZError>(QZError::ERROR_DATA, response->getTag(), text);
    error->setUserData(response->getExtraUserData());
    error->setErrorData(reply);
    return failed(row, error, request);
  }
  if (transaction && !*outcome.why) pay(row, transaction->cost, reply);
  if (isFirstReply) taken(reply);
  // Only changes that the request contained count as saved.
  if (request && row.ways & Saves && row.ways & UserData) savedGame().clearFlagsAboutSaveData(request->getLastChange());
  const bool isUpToDate = !request || request->getLastChange() == before;  // otherwise the next reply has newer data
  if (row.ways & Saves && isUpToDate) savedGame().handleSavedataResponse(reply);
  // Saves at once, since the server won't send the reward again.
  if (savedGame().getLastChange() != before) savedGame().keepUnsentUserData();
  const bool quiet = request ? request->isQuiet() : row.ways & Background;
  if (!quiet && !(row.ways & OwnEnd)) events().post(QZ_EVENT_GO_ON);
}

bool RequestSender::prophaseHandleAllError(const QZError* error) {
  const RequestType* row = error->getRow() ? error->getRow() : find(error->getErrorTag());
  if (row && row->ways & ErrorTip) error->showOnce();
  if (!row || !(row->ways & (Background | OwnEnd))) events().post(QZ_EVENT_GO_ON, const_cast<QZError*>(error));
  return true;
}
