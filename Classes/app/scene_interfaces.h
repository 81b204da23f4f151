#pragma once
#include <string>

#include "Classes/lib/game.h"
#include "engine/core/callback.h"
#include "engine/core/color.h"

namespace engine {
class Node;
}
enum BOARD_ENUM : int;

// What scenes can be to the app core: a scene derives from the roles that it plays.

/// Hears how far something has come: 0 to 100, or steps done of a total.
class QZProgressDelegate : public virtual Watchable {
 public:
  virtual void updateProgressValue(float) {}
  virtual void updateProgressValue(float /*done*/, float /*total*/) {}
};

/// Takes long to build. It loads step by step behind a loading screen, which starts it, and tells its
/// delegate how far it is; at 100 it is shown.
class QZLoadingTarget : public virtual Watchable {
 public:
  virtual void startLoading() {}
  QZProgressDelegate* getProgressDelegate() const { return progress_; }
  void setProgressDelegate(QZProgressDelegate* delegate) { progress_ = delegate; }

  /// It will arrive in a slide: what it animates by itself must wait for that.
  virtual void showMapTransistionOnEnter() {}
  /// It has reached 100. False: it waits for other players, and somebody shows it later.
  virtual bool loadingFinished() { return true; }

 private:
  Weak<QZProgressDelegate> progress_;
};

/// What the player looks at while another scene loads. Once it is on stage it starts that one.
class LoadingScreen : public QZProgressDelegate {
 public:
  virtual void setLoadingTarget(QZLoadingTarget* target) = 0;
  /// What to show meanwhile: 0 at the start, 100001 for towns and maps, else the level's id.
  virtual void getPresentation(int) {}
  virtual void tintFromTo(Color, Color) {}
  virtual void setBackgroundColor(Color) {}
};

/// Opens the game's boards: the town, the guild town, a battle.
class BoardHost : public virtual Watchable {
 public:
  /// `opened` gets the board before it shows. False when there is no such board here.
  virtual bool switchToBoard(BOARD_ENUM board, const Callback<Node*>& opened) = 0;
};

/// A fight that waits while the player is elsewhere.
class PausableFight : public virtual Watchable {
 public:
  virtual void pauseFight() = 0;
  virtual void resumeFight() = 0;
  virtual bool isPausedByPlayer() const = 0;  ///< then only he goes on
  virtual void showFullBagTip() {}
};
