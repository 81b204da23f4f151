#pragma once
#include <deque>
#include <functional>
#include <string>
#include <string_view>
#include <vector>

#include "Classes/lib/game.h"
#include "engine/core/color.h"

namespace engine {
class Node;
class Scene;
}  // namespace engine
class QZScrollBulletinWrapper;
class QZTipEndDelegate;
class QZTipLayer;
class QZWndLayerDelegate;

/// Short messages over the running scene.
class Notices : public virtual Watchable {
 public:
  enum GAME_TIP : int { GAME_TIP_FULL_BAG = 0 };

  /// Shows a line of text for `duration` seconds. Type 0: a touch closes it earlier. Type 1: touches don't.
  QZTipLayer* showGameTip(const std::string& text, int type = 0, Color color = kWhite,
                          QZTipEndDelegate* delegate = nullptr, float duration = 2);
  QZTipLayer* showGameTipWithEndCallback(const std::string& text, int type, Color color,
                                         std::function<void(QZTipLayer*)> callback, float duration);
  void showGameTip(GAME_TIP tip);
  /// Shows several tips one after another: boxed strings, items (`TipSubject`) or `QZTipConfig` objects.
  void showGameTip(const std::vector<Ref<Object>>& items, float duration);
  void dropTips();  ///< removes tips that haven't been shown yet
  void showMissionCompleteTip(const std::string& text, Color color, float fontSize);
  void showScrollingBulletin(const std::string& text);

  /// Shows the waiting indicator, which blocks all touches until `event` is posted. Then QZWaitingLayer posts its own
  /// event.
  void startWaitingUntilEventCome(std::string_view event, Scene* scene = nullptr, bool hidden = false);

  /// Creates the announcement board. `account/call_board.cpp` sets this function.
  static inline Node* (*createCallBoard)(QZWndLayerDelegate*) = nullptr;
  bool showCallBoard(QZWndLayerDelegate* delegate, Scene* scene = nullptr);
  /// Whether the town and the world map open the announcement board when the player enters.
  bool getToShowCallBoardWhenEnterWorldMapOrTown() const { return toShowCallBoard_; }
  void setToShowCallBoardWhenEnterWorldMapOrTown(bool show) { toShowCallBoard_ = show; }

 private:
  void _showGameTip(float);
  QZTipLayer* createQueuedTip(Object* content) const;

  std::deque<Ref<Object>> pendingTips_;
  std::vector<Weak<QZTipLayer>> shownTips_;
  float tipDuration_ = 1.5f;
  Ref<QZScrollBulletinWrapper> bulletin_;
  bool toShowCallBoard_ = true;
};

Notices& notices();
