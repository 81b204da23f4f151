/*
 * Turns the many calls that a window makes to its delegate into a single answer. onAnswer gives
 * the window an Asker, which passes on the first tag and closes the window, and both forms of
 * confirm build on it. The window owns its Asker as a user object, since an alert holds its
 * delegate only weakly.
 */
#include "Classes/ui/windows/answer.h"

#include "Classes/lib/app_core.h"
#include "Classes/ui/windows/blue_wnd_layer.h"
#include "Classes/ui/windows/msg_box.h"
#include "engine/stage/scene.h"

namespace ui {
namespace {

/// The delegate of a window with one question. The window owns it.
struct Asker : Object, QZWndLayerDelegate {
  Asker(std::function<void(int)> answered, std::function<void()> close) : answered(answered), close(close) {}
  using QZWndLayerDelegate::onComponentTouchedByTag;
  void onComponentTouchedByTag(Layer*, int tag) override {
    // Emptied before the window closes, since an alert reports TAG_CLOSE at its end and that must
    // not count as a second answer. The local copy also survives if the Asker goes with its
    // window.
    const auto answer = std::exchange(answered, nullptr);
    if (!answer) return;
    close();
    answer(tag);
  }
  std::function<void(int)> answered;
  std::function<void()> close;
};

}  // namespace

void onAnswer(QZAlertLayer& window, std::function<void(int)> answered) {
  auto* asker = fresh<Asker>(std::move(answered), [&window] { window.close(true); });
  window.setUserObject(asker);
  window.setDelegate(asker);
}

void onAnswer(QZBlueWndLayer& window, std::function<void(int)> answered) {
  auto* asker = fresh<Asker>(std::move(answered), [&window] { window.close(); });
  window.setUserObject(asker);
  window.setWndDeleage(asker);
}

void confirm(std::string_view question, Callback<> ok, float fontSize, Callback<> otherwise) {
  constexpr int kZ = 9934;
  QZMsgBox* box = QZMsgBox::createWithTextAndOKCancelBtn(question, nullptr, true);
  box->setTextFontSize(fontSize);
  // Every tag but TAG_OK counts as a refusal.
  onAnswer(*box, [ok, otherwise](int tag) { tag == QZAlertLayer::TAG_OK ? ok() : otherwise(); });
  // Without a running scene the question is not shown, and neither function is called.
  if (Scene* scene = appCore().getRunningScene()) scene->addChild(box, kZ);
}

void confirm(Node& board, std::string_view question, std::function<void()> ok, float fontSize,
             std::function<void()> otherwise) {
  const auto unlessGone = [&board](std::function<void()> answer) {
    // The board is checked when the answer comes, not now. An empty function, such as the default
    // `otherwise`, is skipped, as calling it would throw.
    return [held = Weak<Node>(&board), answer = std::move(answer)] {
      if (held && answer) answer();
    };
  };
  confirm(question, unlessGone(std::move(ok)), fontSize, unlessGone(std::move(otherwise)));
}

}  // namespace ui
