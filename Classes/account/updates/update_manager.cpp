/*
 * Checks a server's list for newer versions, then downloads and installs them one after another
 * while reporting to a delegate. A scheduled check sends the request, listReceived lets choose
 * fill the queue left_, and loadNext starts on its front. For a package, loaded starts the
 * extraction, and unpacked installs the result, pops the queue and returns to loadNext. For an
 * app, the chain ends in loaded, and the file waits for installNewApp. The front of left_
 * describes the work in progress, so it must stay there until that work has ended.
 */
#include "Classes/account/updates/update_manager.h"

#include <algorithm>
#include <filesystem>

#include "Classes/lib/app_config.h"
#include "Classes/lib/game_managers.h"
#include "Classes/lib/json.h"
#include "Classes/lib/reads_well.h"
#include "Classes/lib/registry.h"
#include "Classes/lib/shell/app.h"
#include "Classes/net/addresses.h"
#include "Classes/net/common_fields.h"
#include "Classes/net/error.h"
#include "engine/core/log.h"
#include "engine/files/archive.h"
#include "engine/net/http_client.h"
#include "engine/stage/director.h"

namespace {

QZUpdateManager& updates() { return *QZUpdateManager::sharedManager(); }

const Provider<Updates> provided([]() -> Updates* { return &updates(); });
const GameManager registration({.until = GameManager::Until::end,
                                .purge = {GameManager::late, QZUpdateManager::purgeSharedManager}});
const RequestField kFields[] = {
    {"dataversion", [] { return Json::Value(updates().getDataPkgVersion().getText()); }},
    {"resourceverion", [] { return Json::Value(updates().getResourcePkgVersion().getText()); }},  // server's spelling
};

// Results of `choose` for the delegate, where 0 means that nothing was found. One value is
// reported at a time, because a new app excludes packages.
enum Found : int { packages = 1, newApp = 2, forcedApp = 4 };

/// Returns the absolute address of `url`, which may be relative to the address of `page`.
std::string resolve(const std::string& url, const std::string& page) {
  const size_t host = page.find("://");
  if (url.find("://") != url.npos || host == page.npos) return url;
  // On a page /a/list.json, "/x.zip" becomes /x.zip on the same host, and "x.zip" becomes
  // /a/x.zip. The search for the first slash starts 3 characters after `host`, to skip those of
  // "://".
  return page.substr(0, url.starts_with('/') ? page.find('/', host + 3) : page.rfind('/') + 1) + url;
}

// All downloads share this path, one at a time. An app that was already downloaded is found here
// again by its size and hash, and isn't loaded twice.
std::string loadedFile() { return InstalledPackages::getFolder() + "package"; }
std::string unpackedFolder() { return InstalledPackages::getFolder() + "unpacking"; }

int appCode(const DATA_VERSION& version) {
  const auto [major, minor, patch] = version.getNumbers();
  // Version 1.2.3 gives 10203. Minor and patch must stay below 100 to keep the order: 1.100.0
  // would give 20000, the same as 2.0.0.
  return major * 10000 + minor * 100 + patch;
}

}  // namespace

void QZUpdateManager::init() {
  // Must come first, because the two version updates read the packages that it finds.
  installed_.load();
  updateDataPkgVersionFromAssestsMgr();
  updateResourcePkgVersionFromAssetsMgr();
}

// Drops pending work together with its queue, so nothing continues for the previous delegate. A
// request that is already sent isn't cancelled here; its answer is ignored if the new delegate is
// null.
void QZUpdateManager::init(QZUpdateDelegate* delegate) {
  delegate_ = delegate;
  newApp_ = false;
  director().getScheduler()->cancel(this, &QZUpdateManager::check);
  left_.clear();
  download_ = nullptr;
  extraction_ = nullptr;
}

// --- Finding updates

void QZUpdateManager::checkUpdateWithUpdateDelay(float seconds) {
  // Repeated calls leave one pending check, with the latest delay.
  director().getScheduler()->cancel(this, &QZUpdateManager::check);
  director().getScheduler()->once(seconds, this, &QZUpdateManager::check);
}

void QZUpdateManager::check(float) {
  const std::string address = appConfig().get("updates");
  // An empty address just means that there are no updates, so it isn't logged.
  if (!address.empty() && !isSafeToLoad(address)) logError("updates: " + address + " isn't https");
  if (!isSafeToLoad(address)) return delegate_->onUpdateCheckingFinished(this, 0, nullptr);
  auto* request = make<HttpRequest>(address);
  request->onAnswer = Callback<HttpRequest*, const HttpResponse&>(this, &QZUpdateManager::listReceived);
  httpClient().send(request);
}

void QZUpdateManager::listReceived(HttpRequest* request, const HttpResponse& response) {
  if (!delegate_) return;
  const auto list = response.succeeded ? parseJson(response.body) : std::nullopt;
  int found = 0;
  if (!list || !list->isObject() || !readsWell([&] { return found = choose(*list, request->url), true; }))
    return delegate_->onUpdateCheckingFinished(this, 0,
                                               make<QZError>(QZError::ERROR_LINK, "", "检查更新失败，请检查网络连接"));
  // The delegate hears the result before the first download starts. It may call `init` from there,
  // which empties the queue, so left_ is tested afterwards.
  delegate_->onUpdateCheckingFinished(this, found, nullptr);
  if (!left_.empty()) loadNext();
}

/// Chooses what to download. A new app comes alone, because it contains the newest data and resources.
int QZUpdateManager::choose(const Json::Value& list, const std::string& address) {
  left_.clear();
  newApp_ = false;
  const auto consider = [&](const Json::Value& json, UPDATE_DEMAND kind, const DATA_VERSION& now) {
    const DATA_VERSION version(getStringValueFromJson(json["version"]).c_str());
    // Compares with the installed version and not with other entries: at 1.0.0, both 1.0.1 and
    // 1.0.2 are queued. Refused packages are left out, or a damaged one would come back at the
    // next check.
    if (version <= now || installed_.isRefused(kind, version)) return;
    left_.push_back({kind,
                     version,
                     {.url = resolve(getStringValueFromJson(json["url"]), address),
                      .size = static_cast<long>(getLongValueFromJson(json["size"], 0)),
                      .sha256 = getStringValueFromJson(json["sha256"])}});
  };
  if (const Json::Value& app = list["app"]; app.isObject()) {
    consider(app, UPDATE_APP, DATA_VERSION(std::string(getAppVersion()).c_str()));
    // The queue was emptied above, so an entry here can only be the app.
    if (!left_.empty()) return getIntValueFromJson(app["forced"], 0) ? forcedApp : newApp;
  }
  for (const Json::Value& json : list["data"]) consider(json, UPDATE_DATA, dataVersion_);
  for (const Json::Value& json : list["resource"]) consider(json, UPDATE_RESOURCE, resourceVersion_);
  // Older versions are installed first, because later ones take precedence in the search paths:
  // 1.0.3, 1.0.1 and 1.0.2 are loaded as 1.0.1, 1.0.2, 1.0.3. With equal versions, data stays
  // before resources.
  std::stable_sort(left_.begin(), left_.end(), [](auto& a, auto& b) { return a.version < b.version; });
  return left_.empty() ? 0 : packages;
}

bool QZUpdateManager::refusePackages() {
  if (!installed_.refuseAll()) return false;
  // The versions fall back to those that came with the app, so they must be read again.
  updateDataPkgVersionFromAssestsMgr();
  updateResourcePkgVersionFromAssetsMgr();
  return true;
}

// --- Downloading and installing

void QZUpdateManager::loadNext() {
  // Needs a nonempty queue. The entry stays at the front until `unpacked` pops it or the queue is
  // cleared.
  const Package& package = left_.front();
  std::error_code none;
  std::filesystem::create_directories(InstalledPackages::getFolder(), none);
  delegate_->onUpdateStart(this, package.kind, false);
  download_ = make<Download>(package.source, loadedFile());
  download_->onProgress = [this](long bytes) {
    constexpr long kKilo = 1024;  // sizes in kilobytes, so that they fit into an int
    const Package& package = left_.front();
    if (delegate_)
      delegate_->onUpdateProgress(this, package.kind, static_cast<int>(bytes / kKilo),
                                  static_cast<int>(package.source.size / kKilo), package.source.size);
  };
  download_->onEnd = {this, &QZUpdateManager::loaded};
}

void QZUpdateManager::loaded(const std::string& problem) {
  if (!problem.empty())
    return fail(problem == Download::kNoRoom ? "下载更新失败，请检查存储空间" : "下载更新失败，请检查网络连接");
  if (left_.front().kind == UPDATE_APP) {
    // The entry and the file both stay, because installNewApp needs them.
    newApp_ = true;
    return delegate_->onUpdateFinished(this, true, nullptr);
  }
  std::error_code none;
  // Leftovers of an interrupted extraction would otherwise end up in the new package.
  std::filesystem::remove_all(unpackedFolder(), none);
  constexpr uint64_t kLargest = 1 << 30;
  extraction_ = make<Extraction>(loadedFile(), unpackedFolder(), kLargest);
  extraction_->onEnd = {this, &QZUpdateManager::unpacked};
}

void QZUpdateManager::unpacked(const std::string& problem) {
  std::error_code none;
  // Deleted after success and failure alike, as the archive is of no more use and takes up space.
  // A retry downloads it again.
  std::filesystem::remove(loadedFile(), none);
  const Package& package = left_.front();
  if (!problem.empty() || !installed_.add(package.kind, package.version, unpackedFolder())) {
    std::filesystem::remove_all(unpackedFolder(), none);  // frees the disk space
    return fail("安装更新失败，请检查存储空间");
  }
  updateDataPkgVersionFromAssestsMgr();  // this package is installed, even if the next one fails
  updateResourcePkgVersionFromAssetsMgr();
  // `package` refers to this entry and must not be used from here on.
  left_.pop_front();
  if (!left_.empty()) return loadNext();
  delegate_->onUpdateFinished(this, true, nullptr);
}

void QZUpdateManager::fail(const char* text) {
  // Drops the remaining packages too. Those already installed are kept, and the next check
  // compares with their versions, so it continues where this one ended.
  left_.clear();
  delegate_->onUpdateFinished(this, false, make<QZError>(QZError::ERROR_LINK, "", text));
}

void QZUpdateManager::installNewApp() {
  // After a finished app download, its entry is still in the queue. After `init` or a failure the
  // queue is empty, and nothing happens.
  if (!left_.empty()) qzJNIInstallApk(loadedFile(), appCode(left_.front().version));
}
