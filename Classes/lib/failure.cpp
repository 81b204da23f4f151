/*
 * Logs each failure before passing it to a single replaceable handler, which lives in a local
 * static and so exists from its first use.
 */
#include "Classes/lib/failure.h"

#include "engine/core/log.h"

namespace {

std::function<void(AfterFailure, std::string_view)>& shownBy() {
  static std::function<void(AfterFailure, std::string_view)> handler;
  return handler;
}

}  // namespace

void reportFailure(AfterFailure next, std::string_view text) {
  engine::logError(text);
  if (shownBy()) shownBy()(next, text);
}

void setFailureHandler(std::function<void(AfterFailure, std::string_view)> handler) { shownBy() = std::move(handler); }
