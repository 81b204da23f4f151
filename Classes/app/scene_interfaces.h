#pragma once
#include <string>

#include "Classes/lib/game.h"
#include "engine/core/callback.h"
#include "engine/core/color.h"

namespace engine {
class Node;
}
enum BOARD_ENUM : int;

// Interfaces through which the app core calls scenes. A scene implements those that apply.

/// Receives the progress of a task: 0 to 100, or the steps done and their total.
class QZProgressDelegate : public virtual Watchable {
 public:
  virtual void updateProgressValue(float) {}
  virtual void updateProgressValue(float /*done*/, float /*total*/) {}
};

/// A scene that loads in steps behind a loading screen, which calls `startLoading`. The scene reports its progress to
/// its delegate, and is shown at 100.
class QZLoadingTarget : public virtual Watchable {
 public:
  virtual void startLoading() {}
  QZProgressDelegate* getProgressDelegate() const { return progress_; }
  void setProgressDelegate(QZProgressDelegate* delegate) { progress_ = delegate; }

  /// Called if the scene will slide in: its own animations must wait until the slide has ended.
  virtual void showMapTransistionOnEnter() {}
  /// Called at 100. Returns false if the scene waits for other players, and is shown later.
  virtual bool loadingFinished() { return true; }

 private:
  Weak<QZProgressDelegate> progress_;
};

/// A scene that is shown while another one loads. After its own transition, it starts that loading.
class LoadingScreen : public QZProgressDelegate {
 public:
  virtual void setLoadingTarget(QZLoadingTarget* target) = 0;
  /// Chooses picture and text: 0 for the start, 100001 for towns, maps and guild wars, otherwise the level's id.
  virtual void getPresentation(int) {}
  virtual void tintFromTo(Color, Color) {}
  virtual void setBackgroundColor(Color) {}
};

/// A scene in which boards can be opened: the town, a guild's town, a battle.
class BoardHost : public virtual Watchable {
 public:
  /// `opened` gets the board before it is shown. Returns false if this scene has no such board.
  virtual bool switchToBoard(BOARD_ENUM board, const Callback<Node*>& opened) = 0;
};

/// A scene with a fight that can be paused.
class PausableFight : public virtual Watchable {
 public:
  virtual void pauseFight() = 0;
  virtual void resumeFight() = 0;
  virtual bool isPausedByPlayer() const = 0;  ///< if true, only the player resumes the fight
  virtual void showFullBagTip() {}
};
