#pragma once
#include <functional>
#include <string_view>

/// The scene in which the game continues after an error message was closed.
enum class AfterFailure { sameScene, mainScene, worldMap, homeTown, gameEnded };

/// Reports damaged or missing data that the game needs: shows the text to the player, then continues as `next` says.
/// Log the file and the reason before this call.
void reportFailure(AfterFailure next, std::string_view text);

/// Sets the function that shows these messages. Without one, they are only logged.
void setFailureHandler(std::function<void(AfterFailure next, std::string_view text)> handler);
