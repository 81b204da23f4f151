#include "Classes/app/requests/feature.h"

#include <algorithm>

#include "Classes/app/data_on_its_way.h"
#include "Classes/app/global_manager.h"
#include "Classes/app/requests/owed.h"
#include "Classes/lib/account_interfaces.h"
#include "Classes/lib/attributes.h"
#include "Classes/lib/json.h"
#include "Classes/lib/reads_well.h"
#include "Classes/lib/reply_codes.h"
#include "Classes/net/waits.h"
#include "engine/core/log.h"
#include "engine/stage/director.h"

namespace {

/// Not when its answer got lost, nor with these codes. He who is thrown out comes back.
bool hasDecided(const QZError* error) {
  constexpr codes::Code kLater[] = {codes::busy, codes::thrownOut, codes::maintenance, codes::playedElsewhere};
  if (!error) return true;
  return error->getErrorType() == QZError::ERROR_ACTION && !game().isGoingToBeKickedOut() &&
         std::ranges::find(kLater, error->getActionErrorCode()) == std::end(kLater);
}

/// A sale says it in a part of its own.
const Json::Value& wordOn(const char* key, const Json::Value& reply, const char* part) {
  const Json::Value& own = reply[part];
  return own.isObject() && !reply.isMember(key) ? own[key] : reply[key];
}

/// The server's word counts, where it says something of the price or of what is left.
void pay(const Ask& row, const Cost& told, const Json::Value& reply) {
  const Json::Value& price = wordOn("price", reply, "item");
  const bool isNamed = row.ways & Asker::Pays && price.isObject();
  const auto named = [&] {  // some say what his purse loses: -20
    return Cost{std::abs(getLongValueFromJson(price[ITEM_AMOUNT], 0)), getIntValueFromJson(price[DATA_ID], 0)};
  };
  purse().pay(isNamed ? named() : told);
  PlayerRecord& player = playerRecord();
  player.setPoints(getLongValueFromJson(wordOn("point", reply, "eventinfo"), player.getPoints()));
}

}  // namespace

void Asker::retire() {
  retired_ = true;
  director().getScheduler()->cancelAll(this);
}

const Ask* Asker::find(const Which& which) const {
  const auto row = std::find_if(asks().begin(), asks().end(), [&](const Ask& one) {
    return one.tag == which.tag && (!which.action || one.action.code == which.action->code);
  });
  return row == asks().end() ? nullptr : &*row;
}

const Ask* Asker::wanted(const Which& which) const {
  const Ask* row = find(which);
  if (!row)
    logError("no row of this manager asks " + std::string(which.tag) +
             (which.action && which.action->name ? " for " + std::string(which.action->name) : ""));
  return row;
}

void Asker::tellDoubledAsks() const {
  for (const Ask& row : asks())
    if (find({row.tag, row.action}) != &row) logError("two rows ask " + std::string(row.tag) + " for the same");
}

std::vector<Asker::Table>& Asker::tables() {
  static std::vector<Table> all;
  return all;
}

Asker::Found Asker::findRow(std::string_view tag, int action) {
  for (const auto& [rows, asker] : tables())
    for (const Ask& row : *rows)
      if (row.tag == tag && row.action.code == action) return {&row, asker};
  return {};
}

// --- Asking

/// Returns null if there is no such row, or if it doesn't let the player send the request.
const Ask* Asker::allowed(const Which& which) const {
  const Ask* row = wanted(which);
  return row && (!row->may || row->may()) ? row : nullptr;
}

bool Asker::buy(const Which& which, const Cost& cost, const Body& fields, Object* about) {
  const Ask* row = allowed(which);
  if (!row) return false;
  if (!affords(row->tag, cost, fields)) return purse().tellShortage(cost), false;
  return askFor(*row, cost, fields.all, about, false);
}

bool Asker::affords(std::string_view tag, const Cost& cost, const Body& fields) {
  return openDeeds().has(tag, fields.all) || purse().has(cost);
}

void Asker::owe(const Which& which, const Body& fields) {
  const Ask* row = wanted(which);
  if (row) openDeeds().open({std::string(row->tag), row->action.code, fields.all});
}

QZHttpRequest* Asker::askAgain(const Ask& row, const Deed& deed) {
  return askFor(row, deed.cost, deed.body, nullptr, true);
}

QZHttpRequest* Asker::askFor(const Ask& row, const Cost& cost, const Json::Value& fields, Object* about, bool unseen) {
  const long long deed =
      row.isDeed() && !retired_ ? openDeeds().open({std::string(row.tag), row.action.code, fields, cost}) : 0;
  SavedGame& saved = savedGame();
  if (row.ways & UserData || deed) saved.keepUnsentUserData();  // the answer may never come
  Json::Value body = row.ways & UserData ? saved.getUserDataJson() : Json::Value();
  if (!(row.ways & NoRid)) body["rid"] = saved.getCurrentNumRid();
  for (const std::string& key : fields.getMemberNames()) body[key] = fields[key];
  if (deed) body["deed"] = Json::Int64(deed);
  if (unseen && row.ways & Pays) body["again"] = true;  // he only wants to know what has become of it
  if (row.action.name) body["action"] = row.action.name;
  addTo(body);
  QZHttpRequest* request = send(row, std::move(body), about, unseen);
  if (request) request->setFields(fields);
  return request;
}

bool Asker::send(const Which& which, Json::Value body, Object* about) {
  const Ask* row = wanted(which);
  return row && send(*row, std::move(body), about, false);
}

QZHttpRequest* Asker::send(const Ask& row, Json::Value body, Object* about, bool unseen) {
  if (retired_) return retire(), nullptr;  // purged in one of its own steps, which has then set a timer
  const long long deed = row.isDeed() ? getLongValueFromJson(body["deed"], 0) : 0;
  auto* net = QZNetWorkManager::sharedManager();
  QZHttpRequest* request = net->newRequestObjWithActionAndJson(row.action, std::move(body), {}, row.tag);
  request->setErrorHandler(this);
  request->setUserData(about);
  request->setRow(&row);
  request->setLastChange(row.ways & UserData ? lastingChange() : savedGame().getLastChange());
  request->setRound(round_);
  request->setQuiet(unseen || row.ways & Background);
  request->setDeed(deed);
  const bool waits = row.ways & Waits && !unseen;
  Question* question = Question::current();
  if (!question && waits) question = make<Question>();
  if (question && !request->isQuiet() && !(row.ways & OwnEnd)) {
    request->setQuestion(question);
    question->sent();
    if (waits) question->setAwaited(true);
  }
  if (row.ways & UserData) dataSent(request);
  net->send(request, this, false);
  if (waits) game().startWaitingUntilEventCome(QZ_EVENT_GO_ON);
  return request;
}

// --- Answers

void Asker::answer(const Which& which, const Json::Value& reply, Object* about) {
  const Ask* row = wanted(which);
  if (!row) return;
  auto* response = make<QZNetWorkResponse>(true, std::string(which.tag));
  response->setExtraUserData(about);
  take(*row, reply, response);
}

void Asker::requestFinished(QZHttpRequest* request, const HttpResponse& response) {
  answered(QZNetWorkManager::sharedManager()->getQZResponseFormHttpResponse(request, response, true));
}
void Asker::requestFailed(QZHttpRequest* request, const HttpResponse& response) {
  answered(QZNetWorkManager::sharedManager()->getQZResponseFormHttpResponse(request, response, false));
}

void Asker::answered(QZNetWorkResponse* response) {
  QZHttpRequest* request = response->getRequest();
  dataArrived(request);
  if (request->getRound() != round_) return request->letGo();
  const Ask& row = *request->getRow();
  Json::Value reply;
  bool handled = false;
  QZError* error =
      QZNetWorkManager::sharedManager()->commonResponseAnalysis(response, reply, request->isQuiet(), &handled);
  // What is his for nothing waits for him, though he can't pay for something better in its place.
  const bool isTooDear = error && error->getActionErrorCode() == codes::tooFewPoints && !(row.ways & Pays);
  const bool decided = hasDecided(error);
  if (error && decided && !isTooDear && openDeeds().settle(request->getDeed())) savedGame().keepUnsentUserData();
  if (!error) {
    take(row, reply, response);
  } else if (!handled) {
    failed(row, error, request);
  } else {
    error->markRead();
    if (Question* question = request->getQuestion()) question->failed(error);
    errorHandledElsewhere(error);
  }
  openDeeds().fetched(request, decided);
}

void Asker::failed(const Ask& row, QZError* error, QZHttpRequest* request) {
  error->setRow(&row);
  if (Question* question = request ? request->getQuestion() : nullptr) question->failed(error);
  const bool unseen = request && request->isQuiet() && !(row.ways & Background);
  if (!unseen) error->toBeHandledByHandler(this);
}

void Asker::take(const Ask& row, const Json::Value& reply, QZNetWorkResponse* response) {
  const unsigned before = savedGame().getLastChange();
  QZHttpRequest* request = response->getRequest();  // null when the manager has answered itself
  // Settled first: the step may save what it has changed. Settled before, it has nothing more to change.
  const long long number = request ? request->getDeed() : 0;
  std::optional<Deed> deed = openDeeds().settle(number);
  const bool isNews = deed || !number;
  Outcome outcome = true;
  const Json::Value asked = request ? request->getFields() : Json::Value();
  const auto step = [&] { return outcome = row.take(this, reply, asked, response->getExtraUserData()); };
  if (isNews && !readsWell(step)) {
    if (deed) openDeeds().reopen(number, std::move(*deed));
    const char* text = *outcome.why ? outcome.why : *row.lack ? row.lack : "网络传输数据出现错误";
    auto* error = make<QZError>(QZError::ERROR_DATA, response->getTag(), text);
    error->setUserData(response->getExtraUserData());
    error->setErrorData(reply);
    return failed(row, error, request);
  }
  if (deed && !*outcome.why) pay(row, deed->cost, reply);
  if (isNews) taken(reply);
  // Only what went along can have arrived.
  if (request && row.ways & Saves && row.ways & UserData) savedGame().clearFlagsAboutSaveData(request->getLastChange());
  const bool knewAll = !request || request->getLastChange() == before;  // else the next answer will tell
  if (row.ways & Saves && knewAll) savedGame().handleSavedataResponse(reply);
  // The server has given it, and gives nothing twice.
  if (savedGame().getLastChange() != before) savedGame().keepUnsentUserData();
  const bool quiet = request ? request->isQuiet() : row.ways & Background;
  if (!quiet && !(row.ways & OwnEnd)) events().post(QZ_EVENT_GO_ON);
}

bool Asker::prophaseHandleAllError(const QZError* error) {
  const Ask* row = error->getRow() ? error->getRow() : find(error->getErrorTag());
  if (row && row->ways & ErrorTip) error->readOut();
  if (!row || !(row->ways & (Background | OwnEnd))) events().post(QZ_EVENT_GO_ON, const_cast<QZError*>(error));
  return true;
}
