#pragma once
#include <functional>
#include <string>
#include <string_view>

#include "Classes/lib/game.h"
#include "engine/core/color.h"

namespace engine {
class Node;
}
class QZTipEndDelegate;
class QZTipLayer;
class QZWndLayerDelegate;

/// What the global manager lays over the running scene. The toolkit makes these things and enters itself
/// with a Provider (registry.h); until it does there are none, and nobody waits for their end.
class Overlays : public virtual Watchable {
 public:
  static constexpr const char* kTipFrame = "tip_common_bg.png";

  struct Tip {
    Ref<Object> content;  ///< a text (box), an item or a tip's configuration
    Color color;
    int type = 0;  ///< 0 goes at a touch, 1 stays
    float delay = 0, duration = 2;
    const char* frame = kTipFrame;  ///< null: only the text
    QZTipEndDelegate* delegate = nullptr;
    std::function<void(QZTipLayer*)> ended;
  };
  virtual Node* createTip(const Tip&) { return nullptr; }
  virtual void lineUp(Node* /*tip*/) {}  ///< makes room for a newer one
  virtual Node* createMissionTip(const std::string& /*text*/, Color, float /*fontSize*/) { return nullptr; }

  /// Takes all touches until the event is posted.
  virtual Node* createWaiting(std::string_view /*event*/) { return nullptr; }
  virtual Node* createCallBoard(QZWndLayerDelegate*) { return nullptr; }

  /// The bulletin hides by itself when its texts are through.
  virtual Node* createBulletin() { return nullptr; }
  virtual void showOnBulletin(Node* /*bulletin*/, const std::string& /*text*/, bool /*slideIn*/) {}

  struct Alert {
    std::string text;
    bool blue = false;                         ///< as in the login scenes
    bool cancel = false, close = false;        ///< which buttons it has beside OK
    std::function<void(int option)> answered;  ///< 1 is OK, 2 is not
  };
  virtual Node* createAlert(const Alert&) { return nullptr; }
  virtual int countMessageBoxes() const { return 0; }
};
