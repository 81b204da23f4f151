#pragma once
#include <string>

#include "Classes/app/scene_interfaces.h"

class QZError;
class QZUpdateManager;
enum UPDATE_DEMAND : int;

/// Receives the results and the progress of an update.
class QZUpdateDelegate : public virtual Watchable {
 public:
  virtual void onUpdateCheckingFinished(QZUpdateManager*, int /*flags*/, const QZError*) {}
  virtual void onUpdateStart(QZUpdateManager*, UPDATE_DEMAND, bool) {}
  virtual void onUpdateProgress(QZUpdateManager*, UPDATE_DEMAND, int /*done*/, int /*total*/, long /*packageSize*/) {}
  virtual void onUpdateFinished(QZUpdateManager*, bool /*ok*/, const QZError*) {}
};

/// Interface of QZUpdateManager, which registers it with a Provider. This default version never finds an update.
class Updates : public virtual Watchable {
 public:
  virtual void init(QZUpdateDelegate* delegate) { delegate_ = delegate; }
  virtual void checkUpdateWithUpdateDelay(float /*seconds*/) {
    delegate_->onUpdateCheckingFinished(nullptr, 0, nullptr);
  }
  virtual int getLeftDownloderCount() const { return 0; }
  virtual bool needsNewApp() const { return false; }
  virtual void installNewApp() {}
  virtual void updateDataPkgVersionFromAssestsMgr() {}
  virtual void updateResourcePkgVersionFromAssetsMgr() {}
  /// Removes all downloaded packages, and never installs them again. Returns false if there are none.
  virtual bool refusePackages() { return false; }

 protected:
  Weak<QZUpdateDelegate> delegate_;
};

/// Interface of QZUpdateScene, which shows the progress of an update.
class UpdateScreen : public QZProgressDelegate {
 public:
  virtual void reset() = 0;
  virtual void resetDefaultTip() = 0;
  virtual void setTip(const std::string& text) = 0;
  virtual void setTotalProgressSteps(unsigned count) = 0;
  virtual void setCurrentPackageSize(long bytes) = 0;
  virtual void abandonRes() = 0;
  /// Adds a button, or replaces the one with the same text.
  virtual void showExtraFuctionButton(const std::string& text, const Callback<>& tapped) = 0;
};

/// The start-up, from the first frame to the login scene. Each frame runs one step of the table in start_up.cpp.
class StartUp : public QZUpdateDelegate {
 public:
  void init();  ///< begins the start-up
  /// Returns the progress of the start-up, from 0 to 100.
  float getInitProgress() const { return initProgress_; }
  /// Values that the progress reaches after the named event, or after its timeout.
  static constexpr float kFilesCopied = 1.5f, kPlatformReady = 1.8f, kUpToDate = 3, kTablesLoaded = 12,
                         kPaymentReady = 22;

  // Implementation of the states START_UP and UPDATE.
  void startUp();
  void showUpdateScene();

  void onUpdateCheckingFinished(QZUpdateManager*, int flags, const QZError* error) override;
  void onUpdateStart(QZUpdateManager*, UPDATE_DEMAND, bool) override;
  void onUpdateProgress(QZUpdateManager*, UPDATE_DEMAND, int done, int total, long packageSize) override;
  void onUpdateFinished(QZUpdateManager*, bool ok, const QZError* error) override;

 protected:
  void _init_impl(float seconds);

 private:
  struct Step;
  static const Step kSteps[];

  void advance(float from, float to);
  void firstStep();
  void copyAssets();
  void _assetsCopyFinished(Object* result);
  void copyAgain(Object*);
  void startPlatform();
  void checkPlatform();
  void checkForUpdates();
  void loadTables();
  void startPayment();
  void _paymentReady(Object*);
  void startSound();
  void lastStep();

  UpdateScreen* enterUpdate();
  void retryUpdate(const QZError& error);
  void offerNewApp();
  void offerToSkipUpdate(UpdateScreen& screen);
  void endUpdate();
  void skipUpdate();

  float initProgress_ = 0;
  float waited_ = 0;  // seconds of waiting for an external event at this progress
  bool copying_ = false;
  float retryDelay_ = 0;
  int failedUpdates_ = 0;
  bool mustUpdate_ = false;
};
