/*
 * Runs the whole update, from the list of packages to the installed files, against a fake server
 * and a temporary folder. Each test publishes a list and perhaps a fault, then calls `update`,
 * which starts with a new manager and plays frames until the delegate hears of the end. The text
 * collected by the delegate tells how far it got, and `news` shows whether the package's content
 * can be read by the game.
 */
#include <thread>

#include "Classes/account/updates/update_manager.h"
#include "Classes/lib/ciphers/cipher.h"
#include "Classes/lib/ciphers/sha256.h"
#include "Classes/net/addresses.h"
#include "Classes/net/error.h"
#include "engine/files/files.h"
#include "engine/files/settings.h"
#include "tests/folder.h"
#include "tests/net/play.h"

namespace {

std::string sha256(std::string_view bytes) {
  Sha256 digest;
  digest.update(bytes);
  return digest.finish();
}

/// A zip with one file, "news.txt", that says "新的一天".
const std::string kNews = *base64_decode(
    "UEsDBBQAAAAAAAAAwUZnY8WQDQAAAA0AAAAIAAAAbmV3cy50eHTmlrDnmoTkuIDlpKkKUEsBAhQDFAAAAAAAAADBRmdjxZANAAAADQAAAAgAAAAA"
    "AAAAAAAAAKQBAAAAAG5ld3MudHh0UEsFBgAAAAABAAEANgAAADMAAAAAAA==");

struct UpdateTest : ServerTest, QZUpdateDelegate {
  UpdateTest() {
    files().setWritablePath(folder.folder);
    files().forgetFoundPaths();
    settings().open(folder.folder + "settings.json");
    setenv("GAME_UPDATES", (server.getUrl() + "/manifest").c_str(), 1);
    server.publish("/news.zip", kNews);
  }
  // The environment belongs to the whole process, so the address must not stay for later tests.
  ~UpdateTest() override {
    QZUpdateManager::purgeSharedManager();
    unsetenv("GAME_UPDATES");
  }

  void onUpdateCheckingFinished(QZUpdateManager*, int flags, const QZError* error) override {
    said += error ? "can't check" : "found " + std::to_string(flags);
    // Without flags there is nothing to install and no second call will come. With flags the end
    // is reported by `onUpdateFinished`.
    finished = error || !flags;
  }
  void onUpdateFinished(QZUpdateManager*, bool ok, const QZError* error) override {
    said += ok ? ", done" : ", failed";
    if (error) why = error->getDesc();
    finished = true;
  }

  /// Checks for updates and installs them, as at the start of the game. Returns what the delegate has heard.
  std::string update() {
    QZUpdateManager::purgeSharedManager();
    // Drops the folders of installed packages from the search. A package's files are found
    // afterwards only if the new manager adds them again.
    files().setSearchPaths({"build"});
    said.clear(), finished = false;
    auto* updates = QZUpdateManager::sharedManager();
    updates->init(this);
    updates->checkUpdateWithUpdateDelay(0);
    // Sleeping gives work outside the frames time to go on. The limit keeps a lost callback from
    // blocking the test forever; the returned text then lacks its ending.
    for (int frame = 0; frame < 2000 && !finished; ++frame) {
      runFrames(1);
      std::this_thread::sleep_for(std::chrono::milliseconds(1));
    }
    return said;
  }
  std::string news() { return files().read("news.txt").value_or("none"); }
  // The size and hash describe `bytes`, but the address is the same for every package. Other bytes
  // than those published make a package whose download can't match its description.
  static Json::Value package(const char* version, const std::string& bytes = kNews) {
    Json::Value json;
    json["version"] = version;
    json["url"] = "news.zip";
    json["size"] = Json::Int64(bytes.size());
    json["sha256"] = sha256(bytes);
    return json;
  }
  // Replaces the whole list, so an earlier offer of another kind is gone.
  void offer(const char* kind, const Json::Value& package) {
    Json::Value list;
    list[kind] = package;
    server.publish("/manifest", jsonText(list));
  }

  Folder folder;
  std::string said, why;
  bool finished = false;
};

TEST_F(UpdateTest, PackageIsInstalledOnce) {
  EXPECT_EQ(update(), "found 0");
  Json::Value both;
  // The newer version is listed first, but must still be the one that counts after both are
  // installed.
  both.append(package("1.0.2"));
  both.append(package("1.0.1"));
  offer("resource", both);
  EXPECT_EQ(update(), "found 1, done");
  EXPECT_EQ(news(), "新的一天\n");
  EXPECT_EQ(QZUpdateManager::sharedManager()->getResourcePkgVersion(), DATA_VERSION("1.0.2"));
  // The list is unchanged, so the new manager has to know from the disk what is installed. The
  // news must remain readable without another download.
  EXPECT_EQ(update(), "found 0");
  EXPECT_EQ(news(), "新的一天\n");
}

TEST_F(UpdateTest, InvalidPackagesAreRejected) {
  using server::Fault;
  using server::Reply;
  const struct {
    const char *what, *path;
    Fault fault;
    const char* said;
  } cases[] = {
      {"no list", "/manifest", {.status = 500}, "can't check"},
      {"a list of nonsense", "/manifest", {.body = "?"}, "can't check"},
      {"a list of another shape", "/manifest", {.body = R"({"data": [], "resource": ["1.0.1"]})"}, "can't check"},
      {"no package", "/news.zip", {.status = 404}, "found 1, failed"},
      {"a shorter one", "/news.zip", {.body = kNews.substr(1)}, "found 1, failed"},
      {"a longer one", "/news.zip", {.body = kNews + "!"}, "found 1, failed"},
      {"another one", "/news.zip", {.body = std::string(kNews.size(), '?')}, "found 1, failed"},
      {"half of it", "/news.zip", {.connectionFault = Reply::ConnectionFault::cut}, "found 1, failed"}};
  Json::Value one;
  one.append(package("1.0.1"));
  offer("resource", one);
  // The same package is offered throughout and only the fault differs. The one made of question
  // marks has the right length, so only its hash gives it away.
  for (const auto& [what, path, fault, expected] : cases) {
    SCOPED_TRACE(what);
    server.injectFault(path, fault);
    EXPECT_EQ(update(), expected);
    EXPECT_EQ(news(), "none");
    server.clearFaults();
  }
  const std::string noZip = "this is no zip";
  server.publish("/news.zip", noZip);
  // Size and hash are right this time, so the download is accepted and only the unpacking can
  // fail.
  one[0] = package("1.0.1", noZip);
  offer("resource", one);
  EXPECT_EQ(update(), "found 1, failed");
  EXPECT_EQ(QZUpdateManager::sharedManager()->getResourcePkgVersion(), DATA_VERSION("1.0.0"));
  EXPECT_TRUE(std::filesystem::is_empty(InstalledPackages::getFolder())) << "nothing is left on the disk";
}

TEST_F(UpdateTest, RefusedPackagesAreNeverInstalledAgain) {
  Json::Value one;
  one.append(package("1.0.1"));
  offer("resource", one);
  EXPECT_EQ(update(), "found 1, done");
  EXPECT_TRUE(QZUpdateManager::sharedManager()->refusePackages());
  // The second call finds no packages left to refuse. The news has to vanish at once, without a
  // restart.
  EXPECT_FALSE(QZUpdateManager::sharedManager()->refusePackages());
  EXPECT_EQ(news(), "none");
  // Version 1.0.1 is still on the list, so the refusal must have been remembered.
  EXPECT_EQ(update(), "found 0");
  one[0] = package("1.0.2");
  offer("resource", one);
  EXPECT_EQ(update(), "found 1, done") << "a newer version is installed";
}

TEST_F(UpdateTest, FinishedDownloadsAreKept) {
  Json::Value both;
  both.append(package("1.0.1"));
  // Described by the 7 bytes of "another", while the server sends the zip. This download fails,
  // but 1.0.1, which came before it, must stay installed.
  both.append(package("1.0.2", "another"));
  offer("resource", both);
  EXPECT_EQ(update(), "found 1, failed");
  EXPECT_EQ(why, "下载更新失败，请检查网络连接");
  EXPECT_EQ(QZUpdateManager::sharedManager()->getResourcePkgVersion(), DATA_VERSION("1.0.1"));

  offer("app", package("4.9.0"));
  EXPECT_EQ(update(), "found 2, done");
  // Another download would fail now, so success means that the file from the previous run is used.
  server.injectFault("/news.zip", {.status = 404});
  EXPECT_EQ(update(), "found 2, done") << "already downloaded, but not installed yet";
  const std::string file = InstalledPackages::getFolder() + "package";
  std::filesystem::remove(file);
  // On Linux every write to /dev/full fails as if the disk were full. The fault is cleared below
  // so that the download gets as far as writing, and the message blames the storage instead of the
  // network.
  std::filesystem::create_symlink("/dev/full", file);
  server.clearFaults();
  EXPECT_EQ(update(), "found 2, failed");
  EXPECT_EQ(why, "下载更新失败，请检查存储空间");
}

TEST_F(UpdateTest, OnlyThisMachineMayUseHttp) {
  const std::pair<const char*, bool> cases[] = {{"https://example.org/a", true},
                                                {"http://example.org/a", false},
                                                {"http://127.0.0.1:80/a", true},
                                                {"http://localhost/a", true},
                                                {"http://localhost.example.org", false},
                                                {"http://127.0.0.1.example.org", false},
                                                {"http://127.0.0.1@example.org", false},
                                                {"http://127.0.0.1:80@example.org/a", false},
                                                {"http://localhost:/", true},
                                                {"", false}};
  for (const auto& [url, safe] : cases) EXPECT_EQ(isSafeToLoad(url), safe) << url;
}

TEST_F(UpdateTest, NewAppIsDownloadedWithoutPackages) {
  Json::Value list;
  list["app"] = package("4.9.0");
  list["resource"].append(package("1.0.1"));
  server.publish("/manifest", jsonText(list));
  // Both kinds are offered, yet only flag 2 for the app is reported, not 3, and the package isn't
  // installed.
  EXPECT_EQ(update(), "found 2, done");
  EXPECT_TRUE(QZUpdateManager::sharedManager()->needsNewApp());
  EXPECT_EQ(news(), "none");
  // An app of version 4.8.0 is no update, unlike 4.9.0, and this list has no packages any more.
  offer("app", package("4.8.0"));
  EXPECT_EQ(update(), "found 0");
}

TEST_F(UpdateTest, NoUpdatesWithoutAnAddress) {
  // The constructor has set the address. Without it the check must still end, with nothing found
  // and no error.
  unsetenv("GAME_UPDATES");
  EXPECT_EQ(update(), "found 0");
}

}  // namespace
