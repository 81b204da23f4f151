#pragma once
#include <string_view>

namespace engine {

/// One line to the log. Give the file and what is wrong with it; never a password, key or session.
void logInfo(std::string_view text);
void logError(std::string_view text);

/// Says a text at most once in this run: for art that is missing in every frame.
void logOnce(std::string_view text);
/// Says once, and not as an error, that something is asked for which nobody has built yet.
void logUnbuilt(std::string_view what);

/// Receives each line in place of the terminal; null gives the terminal back.
using LogSink = void (*)(bool error, std::string_view text);
void setLogSink(LogSink sink);

}  // namespace engine
