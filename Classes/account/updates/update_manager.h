#pragma once
#include <json/value.h>

#include <deque>

#include "Classes/account/updates/download.h"
#include "Classes/account/updates/packages.h"
#include "Classes/app/start_up.h"
#include "Classes/lib/shared_manager.h"

namespace engine {
class Extraction;
class HttpRequest;
struct HttpResponse;
}  // namespace engine

/// Downloads newer data and resources, or a newer app, before the game begins. The setting "updates" has the address of
/// this list:
///   {"data": [PACKAGE], "resource": [PACKAGE], "app": PACKAGE}
///   PACKAGE: {"version": "1.0.1", "url": "…", "size": 1234, "sha256": "…"}; the app's may have "forced": true
/// Addresses in the list can be relative to its own address. Without the setting, there are no updates.
class QZUpdateManager final : public Object, public SharedManager<QZUpdateManager>, public Updates {
 public:
  void init();
  void init(QZUpdateDelegate* delegate) override;
  /// Checks for updates after a delay, reports them to the delegate, and downloads them. After a failure, call it
  /// again.
  void checkUpdateWithUpdateDelay(float seconds) override;
  int getLeftDownloderCount() const override { return static_cast<int>(left_.size()); }

  const DATA_VERSION& getDataPkgVersion() const { return dataVersion_; }
  const DATA_VERSION& getResourcePkgVersion() const { return resourceVersion_; }
  void updateDataPkgVersionFromAssestsMgr() override { dataVersion_ = installed_.getVersion(UPDATE_DATA); }
  void updateResourcePkgVersionFromAssetsMgr() override { resourceVersion_ = installed_.getVersion(UPDATE_RESOURCE); }

  bool refusePackages() override;

  /// Returns whether a newer app has been downloaded and can be installed.
  bool needsNewApp() const override { return newApp_; }
  void installNewApp() override;

 private:
  struct Package {
    UPDATE_DEMAND kind;
    DATA_VERSION version;
    RemoteFile source;
  };
  void check(float);
  void listReceived(HttpRequest* request, const HttpResponse& response);
  int choose(const Json::Value& list, const std::string& address);
  void loadNext();
  void loaded(const std::string& problem);
  void unpacked(const std::string& problem);
  void fail(const char* text);

  InstalledPackages installed_;
  DATA_VERSION dataVersion_, resourceVersion_;
  std::deque<Package> left_;
  Ref<Download> download_;
  Ref<Extraction> extraction_;
  bool newApp_ = false;
};
