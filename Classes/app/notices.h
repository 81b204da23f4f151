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

/// Short messages over whatever scene is running.
class Notices : public virtual Watchable {
 public:
  enum GAME_TIP : int { GAME_TIP_FULL_BAG = 0 };

  /// One line that floats for `duration` seconds. Type 0 goes at a touch, 1 stays.
  QZTipLayer* showGameTip(const std::string& text, int type = 0, Color color = kWhite,
                          QZTipEndDelegate* delegate = nullptr, float duration = 2);
  QZTipLayer* showGameTipWithEndCallback(const std::string& text, int type, Color color,
                                         std::function<void(QZTipLayer*)> callback, float duration);
  void showGameTip(GAME_TIP tip);
  /// Texts (boxes), items and tip configurations, one after another.
  void showGameTip(const std::vector<Ref<Object>>& items, float duration);
  void dropTips();  ///< those that are still to come
  void showMissionCompleteTip(const std::string& text, Color color, float fontSize);
  void showScrollingBulletin(const std::string& text);

  /// Blocks all touches until the event is posted; then its stopped event follows.
  void startWaitingUntilEventCome(std::string_view event, Scene* scene = nullptr, bool hidden = false);

  /// The announcement board's room enters it here.
  static inline Node* (*createCallBoard)(QZWndLayerDelegate*) = nullptr;
  bool showCallBoard(QZWndLayerDelegate* delegate, Scene* scene = nullptr);
  /// The town and the world map open the call board on entry as long as this is set.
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

/// The game's.
Notices& notices();
