#pragma once
#include <functional>
#include <string_view>

#include "Classes/lib/game.h"
#include "engine/core/callback.h"

namespace engine {
class Node;
}
class QZAlertLayer;
class QZBlueWndLayer;

namespace ui {

/// For windows that ask one question: the first button that the player taps is the answer, by its tag, and closes the
/// window. Closed otherwise, it answers with its close button's.
void onAnswer(QZAlertLayer& window, std::function<void(int tag)> answered);
void onAnswer(QZBlueWndLayer& window, std::function<void(int tag)> answered);

/// Asks over everything else, with OK and Cancel. The question may outlive its board: a lambda that uses the board then
/// uses something dead, `{this, &X::f}` does nothing.
///   confirm("是否花费50点券重置？", {this, &QZSkillBoard::reset});
void confirm(std::string_view question, Callback<> ok, float fontSize = 15, Callback<> otherwise = {});
/// For a lambda that uses its board: once that has gone, OK does nothing.
///   confirm(*this, "确定要离开吗？", [this] { leave(way); });
void confirm(Node& board, std::string_view question, std::function<void()> ok, float fontSize = 15,
             std::function<void()> otherwise = {});

}  // namespace ui
