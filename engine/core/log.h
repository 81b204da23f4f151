#pragma once
#include <string_view>

namespace engine {

/// Writes one line to the log. Name the file and what is wrong with it. Never log a password, key or session.
void logInfo(std::string_view text);
void logError(std::string_view text);

/// Writes the text at most once per run, for example for art that is missing in every frame.
void logOnce(std::string_view text);
/// Logs once, as information, that something isn't implemented.
void logUnbuilt(std::string_view what);

/// Sends each line to this function instead of the terminal; null restores the terminal.
using LogSink = void (*)(bool error, std::string_view text);
void setLogSink(LogSink sink);

}  // namespace engine
