/*
 * Writes lines to the chosen sink or to stderr, one at a time, and filters repeated messages.
 */
#include "engine/core/log.h"

#include <cstdio>
#include <mutex>
#include <set>
#include <string>

namespace engine {
namespace {

std::mutex guard;
LogSink sink = nullptr;

void write(bool error, std::string_view text) {
  // Held while the sink runs, so a sink must not log or call `setLogSink`: this mutex can't be
  // locked twice by one thread.
  std::lock_guard lock(guard);
  if (sink) return sink(error, text);
  std::fprintf(stderr, "%s%.*s\n", error ? "error: " : "", static_cast<int>(text.size()), text.data());
}

bool isNew(std::string_view text) {
  static std::mutex seenGuard;
  // Shared by `logOnce` and `logUnbuilt`: a text given to one is also silenced in the other.
  static std::set<std::string, std::less<>> seen;
  std::lock_guard lock(seenGuard);
  return seen.emplace(text).second;
}

}  // namespace

void logInfo(std::string_view text) { write(false, text); }
void logError(std::string_view text) { write(true, text); }

void logOnce(std::string_view text) {
  if (isNew(text)) logError(text);
}

void logUnbuilt(std::string_view what) {
  if (isNew(what)) logInfo("not built yet: " + std::string(what));
}

void setLogSink(LogSink next) {
  std::lock_guard lock(guard);
  sink = next;
}

}  // namespace engine
