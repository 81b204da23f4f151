#pragma once
#include "Classes/lib/game.h"

class QZError;
class QZUpdateManager;
enum UPDATE_DEMAND : int;

/// Hears how the search for newer data and resources goes.
class QZUpdateDelegate : public virtual Watchable {
 public:
  virtual void onUpdateCheckingFinished(QZUpdateManager*, int /*flags*/, const QZError*) {}
  virtual void onUpdateStart(QZUpdateManager*, UPDATE_DEMAND, bool) {}
  virtual void onUpdateProgress(QZUpdateManager*, UPDATE_DEMAND, int /*done*/, int /*total*/, long /*packageSize*/) {}
  virtual void onUpdateFinished(QZUpdateManager*, bool /*ok*/, const QZError*) {}
};

/// The way from the first frame to the login scene, a step a frame. The steps are a table in
/// start_up.cpp.
class StartUp : public QZUpdateDelegate {
 public:
  void init();  ///< begins it; again after a kick-out
  void startUp();
  void showUpdateScene();
  float getInitProgress() const { return initProgress_; }

 protected:
  void _init_impl();

 private:
  float initProgress_ = 0;
};
