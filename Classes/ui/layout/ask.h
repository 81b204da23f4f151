#pragma once
#include <functional>
#include <string>
#include <string_view>

#include "Classes/lib/game.h"
#include "engine/core/callback.h"

namespace engine {
class Node;
}
class QZError;

namespace ui {

/// The result of calling a manager. `anything`: whether a request was sent. `shown`: whether the waiting indicator is
/// shown; otherwise the player can go on. Functions can simply return a bool: `return mails().requestMailList();`.
struct Sent {
  Sent(bool anything, bool shown = true) : anything(anything), shown(shown) {}
  bool anything, shown;
};

enum class IfNothingSent { stayQuiet, callNow };

/// Calls a manager, and waits for the replies behind the waiting indicator:
///   ask(*this, [] { return mails().requestMailList(); }, [this](const QZError* error) {
///     if (!showError(error)) updateList();
///   });
/// Waits for all requests that are sent during the call, whichever managers send them, and for no others. Requests in
/// the background don't count. `answered` is called once, with the first error or null. It isn't called if the board
/// has left the stage, or if the player is being kicked out. So what must happen in any case belongs into the manager.
/// Managers may also start the waiting indicator themselves: then `ask` doesn't start another one.
void ask(Node& board, const std::function<Sent()>& request, std::function<void(const QZError*)> answered,
         IfNothingSent otherwise = IfNothingSent::stayQuiet);
/// Like `ask`, for boards that only show an error to the player:
///   askThen(*this, [] { return mails().requestMailList(); }, {this, &QZMailBoardLayer::updateList});
void askThen(Node& board, const std::function<Sent()>& request, Callback<> done,
             IfNothingSent otherwise = IfNothingSent::stayQuiet);

/// Shows a short message for a few seconds.
void showTip(std::string_view words);
/// Shows a tip that something has worked. The touch that ends the tip also reaches what lies below.
void showSuccess(std::string_view words);
/// Shows a tip that says why something can't be done. Always returns false.
bool refuse(std::string_view why);
/// Shows the error unless it is null or was shown before. Returns whether there was an error.
bool showError(const QZError* error);
/// Shows a tip with the reason of a refusal. Returns false if the text is empty: then there was none.
bool showRefusal(const std::string& refusal);

}  // namespace ui
