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

/// For windows with one question: the first button that the player taps is the answer, and closes the window.
/// `answered` gets its tag, or that of the close button if an alert was closed in another way.
void onAnswer(QZAlertLayer& window, std::function<void(int tag)> answered);
void onAnswer(QZBlueWndLayer& window, std::function<void(int tag)> answered);

/// Shows a question with OK and Cancel over everything else. The question may outlive its board: use `{this, &X::f}`,
/// which then does nothing. A lambda would use a deleted board.
///   confirm("是否花费50点券重置？", {this, &QZSkillBoard::reset});
void confirm(std::string_view question, Callback<> ok, float fontSize = 15, Callback<> otherwise = {});
/// For lambdas that use their board: after the board has gone, OK does nothing.
///   confirm(*this, "确定要离开吗？", [this] { leave(way); });
void confirm(Node& board, std::string_view question, std::function<void()> ok, float fontSize = 15,
             std::function<void()> otherwise = {});

}  // namespace ui
