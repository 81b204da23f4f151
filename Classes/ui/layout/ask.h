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

/// The outcome of a request: `return mails().requestMailList();` says enough. Not `shown`, the player goes on
/// meanwhile.
struct Sent {
  Sent(bool anything, bool shown = true) : anything(anything), shown(shown) {}
  bool anything, shown;
};

enum class IfNothingSent { stayQuiet, callNow };

/// Asks a manager, and waits for its answer behind the waiting indicator:
///   ask(*this, [] { return mails().requestMailList(); }, [this](const QZError* error) {
///     if (!showError(error)) updateList();
///   });
/// It waits for all requests that go out in the call, however many managers send them, and for no others. `answered` is
/// called once, with the first thing that went wrong or null. Not at all when the board has left the stage by then, or
/// when the player is being thrown out: what must happen then, too, is the manager's business, a board only shows it.
/// A manager may start the indicator itself: there is only one.
void ask(Node& board, const std::function<Sent()>& request, std::function<void(const QZError*)> answered,
         IfNothingSent otherwise = IfNothingSent::stayQuiet);
/// The same where he only reads what went wrong:
///   askThen(*this, [] { return mails().requestMailList(); }, {this, &QZMailBoardLayer::updateList});
void askThen(Node& board, const std::function<Sent()>& request, Callback<> done,
             IfNothingSent otherwise = IfNothingSent::stayQuiet);

/// A line that the player reads while he goes on.
void showTip(std::string_view words);
/// Shows a tip that something has worked. The touch that ends the tip also reaches what lies below.
void showSuccess(std::string_view words);
/// The same about something that he can't do: always false, as that hasn't happened.
bool refuse(std::string_view why);
/// Tells him what went wrong, if anything did and he hasn't read of it yet.
bool showError(const QZError* error);
/// Tells him why something hasn't happened; with an empty text it has.
bool showRefusal(const std::string& refusal);

}  // namespace ui
