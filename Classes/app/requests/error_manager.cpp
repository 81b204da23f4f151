#include "Classes/app/requests/error_manager.h"

#include <algorithm>

#include "Classes/app/application.h"
#include "Classes/app/global_manager.h"
#include "Classes/lib/find.h"
#include "engine/stage/node.h"

namespace {

using G = QZGlobalManager;

// Lower modules report damaged files to this handler, because they can't depend on this class.
const bool registration = [] {
  setFailureHandler(
      [](AfterFailure next, std::string_view text) { QZErrorManager::sharedManager()->show(text, next); });
  return true;
}();

}  // namespace

void QZErrorManager::registerErrorHandler(std::string_view tag, QZErrorHandler* handler) {
  auto& all = handlers_[std::string(tag)];
  std::erase(all, nullptr);
  if (std::find(all.begin(), all.end(), handler) == all.end()) all.emplace_back(handler);
  last_ = handler;
}

QZErrorHandler* QZErrorManager::getHandlerOf(std::string_view tag) const {
  const auto at = handlers_.find(tag);
  if (at == handlers_.end()) return nullptr;
  return findIf(at->second, [](const auto& one) { return one != nullptr; });
}

void QZErrorManager::eraseHandler(std::string_view tag) {
  if (const auto at = handlers_.find(tag); at != handlers_.end()) handlers_.erase(at);
}

void QZErrorManager::eraseHandler(const QZErrorHandler* handler) {
  for (auto& [tag, all] : handlers_) std::erase(all, handler);
  if (last_ == handler) last_ = nullptr;
}

void QZErrorManager::throwError(QZError* error) {
  const Ref<QZError> held = error;
  forEachHandler(error->getErrorTag(), [&](QZErrorHandler* handler) { error->toBeHandledByHandler(handler); });
}

void QZErrorManager::forEachHandler(const std::string& tag, const std::function<void(QZErrorHandler*)>& call) {
  const auto all = handlers_[tag];  // a copy, because a call may add or remove handlers
  for (const auto& handler : all)
    if (handler) call(handler);
}

void QZErrorManager::show(std::string_view text, AfterFailure next) {
  if (tip_ && tip_->getParent()) return;
  if (next == AfterFailure::sameScene) {
    game().showGameTip(std::string(text));
    return;
  }
  if (game().isInLoadingScene()) game().pauseCurSceneSchedule();
  next_ = next;
  const bool last = next == AfterFailure::gameEnded;  // leaves time to read what to do
  tip_ = game().showGameTip(std::string(text), last ? QZTipLayer::TIP_TYPE_UNTOUCHABLE : QZTipLayer::TIP_TYPE_NORMAL,
                            kWhite, this, last ? 6.f : 2.f);
  if (!tip_) tipEnded(nullptr);  // without a scene, there is no tip to wait for
}

void QZErrorManager::tipEnded(QZTipLayer*) {
  // During a kick-out, the scene must stay: its alert gives the reason and leads to the title.
  if (next_ != AfterFailure::gameEnded && game().isGoingToBeKickedOut()) return;
  switch (next_) {
    case AfterFailure::sameScene:
      return;
    case AfterFailure::mainScene:
      return game().setState(G::STATE_LOGIN);
    case AfterFailure::worldMap:  // forced: the game may already be in that state
      return game().setStateForcely(G::STATE_TO_WORLD_MAP);
    case AfterFailure::homeTown:
      return game().setStateForcely(G::STATE_TO_TOWN);
    case AfterFailure::gameEnded:
      return qzExitApplication();
  }
}

void QZError::anaphaseHandle(QZAnaphaseHandleOption option, QZErrorHandler* handler) const {
  if (handler) return anaphaseHandledByHandler(option, handler);
  QZErrorManager::sharedManager()->forEachHandler(getErrorTag(),
                                                  [&](QZErrorHandler* one) { anaphaseHandledByHandler(option, one); });
}
