/*
 * Keeps weak references to handlers under each tag and calls them in order of registration.
 * Registering also removes dead entries and skips duplicates.
 */
#include "Classes/net/error_manager.h"

#include <algorithm>

void QZErrorManager::registerErrorHandler(std::string_view tag, QZErrorHandler* handler) {
  auto& all = handlers_[std::string(tag)];
  std::erase(all, nullptr);
  if (std::find(all.begin(), all.end(), handler) == all.end()) all.emplace_back(handler);
  last_ = handler;
}

void QZErrorManager::eraseHandler(std::string_view tag) {
  if (const auto at = handlers_.find(tag); at != handlers_.end()) handlers_.erase(at);
}

void QZErrorManager::eraseHandler(const QZErrorHandler* handler) {
  for (auto& [tag, all] : handlers_) std::erase(all, handler);
  if (last_ == handler) last_ = nullptr;
}

void QZErrorManager::throwError(QZError* error) {
  // Keeps the error alive until the last handler has returned.
  const Ref<QZError> held = error;
  forEachHandler(error->getErrorTag(), [&](QZErrorHandler* handler) { error->toBeHandledByHandler(handler); });
}

void QZErrorManager::forEachHandler(const std::string& tag, const std::function<void(QZErrorHandler*)>& call) {
  // A handler that dies during the loop turns null in the copy and is skipped.
  const auto all = handlers_[tag];  // a handler may come or go meanwhile
  for (const auto& handler : all)
    if (handler) call(handler);
}
