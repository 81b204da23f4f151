/*
 * Checks both directions between the game and the app around it: requests that go out through a
 * shell, and native calls that come back as events. Three fixtures build on each other. BridgeTest
 * sets up the folder and the environment, StandInTest adds the host's shell with outcomes that can
 * be chosen, and NotedCallsTest is itself a shell that writes down the last call. Most tests
 * trigger something and compare the event or the call with a string.
 */
#include <gtest/gtest.h>
#include <sys/stat.h>

#include <functional>

#include "Classes/app/application.h"
#include "Classes/app/global_manager.h"
#include "Classes/lib/ciphers/cipher.h"
#include "Classes/lib/shell/app.h"
#include "Classes/lib/shell/carriers.h"
#include "Classes/lib/shell/natives.h"
#include "Classes/lib/shell/platforms.h"
#include "Classes/ui/layout/layout.h"
#include "engine/files/files.h"
#include "engine/stage/director.h"
#include "engine/text/font.h"
#include "host/game.h"
#include "tests/folder.h"

namespace {

// The lists are separated by spaces, and a product's number is its place in them: 1 stands for b1,
// or for p1 together with i1. There are three Marbex products but just two items, which a test
// below relies on.
struct BridgeTest : testing::Test, Folder {
  BridgeTest() {
    files().setWritablePath(folder);
    setenv("GAME_DATA_KEY", "12345678", 1);
    setenv("GAME_BROLT_CODES", "b0 b1 b2", 1);
    setenv("GAME_MARBEX_PRODUCTS", "p0 p1 p2", 1);
    setenv("GAME_MARBEX_ITEMS", "i0 i1", 1);
    setenv("GAME_MARBEX_ORDERS", "https://orders", 1);
  }
  ~BridgeTest() override {
    QZGlobalManager::purgeSharedManager();
    director().clear();
  }

  /// Runs `act` and returns the texts that the event was posted with: "()" for none.
  std::string hearAfter(const std::function<void()>& act, const std::string& event) {
    std::string heard;
    const Ref<Object> listener = new Object;
    events().observe(listener.get(), event, [&](Object* payload) {
      const auto* text = unbox<std::string>(payload);
      const auto* file = unbox<CopiedFile>(payload);
      heard += text ? "(\"" + *text + "\")" : "()";
      if (file) heard = file->name + " " + std::to_string(file->done) + "/" + std::to_string(file->total);
    });
    act();
    director().runFrame(1.f / 30);
    return heard;
  }
};

/// The app as the host replaces it on a computer.
struct StandInTest : BridgeTest {
  host::Shell shell{folder};
};

TEST_F(StandInTest, EveryRequestOfTheGameEndsInAnEvent) {
  const auto velmar = [] { qzVelmarPlatformPayment(0, "a", "b", "c", "d"); };
  // Each row sets the outcome of a kind of request, makes the request and names an event with its
  // payload. A failed copy has two rows because it posts two events: one for the file and one for
  // the end of the copying. A number as a payment's outcome is a failure with that code.
  const struct {
    const char *what, *outcome;
    std::function<void()> ask;
    const char *event, *brings;
  } cases[] = {
      {"copy", "successful", qzJNICopyAssetsToSdCard, "QZJNI_EVENT_COPY_ASSESTS_FINISHED",
       R"(("QZJNI_COPY_ASSESTS_RESULT_OK"))"},
      {"copy", "failed", qzJNICopyAssetsToSdCard, "QZJNI_EVENT_COPY_ASSESTS_FINISHED",
       R"(("QZJNI_COPY_ASSESTS_RESULT_FAILED"))"},
      {"copy", "failed", qzJNICopyAssetsToSdCard, "QZJNI_EVENT_COPY_FILE_FAILED", R"(("images"))"},
      {"login", "successful", qzOrwenLogin, "QZ_EVENT_PLATFORM_Orwen_LOGIN_SUCCESSFUL", "()"},
      {"login", "successful", qzTavikShowLoginView, "QZ_EVENT_PLATFORM_Tavik_LOGIN_SUCCESSFUL", "()"},
      {"login", "failed", qzOrwenShowLoginView, "QZ_EVENT_PLATFORM_Orwen_LOGIN_FAILED", "()"},
      {"login", "cancelled", qzOrwenShowLoginView, "QZ_EVENT_PLATFORM_Orwen_LOGIN_VIEW_DID_CLOSE", "()"},
      {"payment", "successful", [] { qzOrwenRecharge("7", "60点券 ", 6, 1); },
       "QZ_EVENT_PLATFORM_Orwen_RECHARGE_SUCCESSUL", R"((""))"},
      {"payment", "68", [] { qzTavikFixedRecharge("7", "60点券 ", 6, 1); }, "QZ_EVENT_PLATFORM_Tavik_RECHARGE_FAILED",
       R"((""))"},
      {"payment", "cancelled", [] { qzOrwenFixedRecharge("7", "60点券 ", 6, 1); },
       "QZ_EVENT_PLATFORM_Orwen_RECHARGE_CANCELLED", "()"},
      {"payment", "successful", qzInitBroltSDK, "EVENT_Brolt_SDK_INIT_SUCCESSFUL", "()"},
      {"payment", "successful", [] { qzRechargeBrolt(2, "7"); }, "EVENT_BROLTKEST_SDK_RECHARGE_SUCCESS", "()"},
      {"payment", "failed", velmar, "QZVELMAR_EVENT_RECHARGE_FAILED", R"((""))"},
      {"payment", "cancelled", velmar, "QZVELMAR_EVENT_RECHARGE_CANCELED", "()"},
  };
  for (const auto& one : cases) {
    // An outcome that the shell doesn't know is refused, which would make the rest of the row
    // meaningless.
    ASSERT_TRUE(shell.setOutcome(one.what, one.outcome));
    EXPECT_EQ(hearAfter(one.ask, one.event), one.brings) << one.event;
  }
}

TEST_F(StandInTest, PlatformReportsTheLoggedInUser) {
  EXPECT_FALSE(qzOrwenIsLogined());
  EXPECT_EQ(qzOrwengetUid(), "");
  qzOrwenLogin();
  EXPECT_TRUE(qzOrwenIsLogined());
  EXPECT_NE(qzOrwengetUid(), "");
  // Both values exist and differ, so mixing them up would be noticed.
  EXPECT_NE(qzOrwengetAccessToken(), qzOrwengetUid());
  qzOrwenLogout();
  EXPECT_FALSE(qzOrwenIsLogined());

  shell.setOutcome("payment", "68");
  qzOrwenRecharge("7", "60点券 ", 6, 1);
  // The code stays until it is cleared, so that the game can ask for it after the event.
  EXPECT_EQ(qzOrwenGetRechargeResultCode(), 68);
  qzOrwenClearRechargeResultCode();
  EXPECT_EQ(qzOrwenGetRechargeResultCode(), 0);
}

TEST_F(StandInTest, SomeScenesUseOnlyOneFinger) {
  for (const bool enabled : {false, true}) {
    qzSetMultiTouchEnabled(enabled);
    EXPECT_EQ(qzIsMultiTouchEnabled(), enabled);
  }
}

TEST_F(BridgeTest, PlayerCanQuitOnEveryScreen) {
  unsetenv("GAME_DATA_KEY");  // the game's own tables use another key
  // Quits right after the launch, after half a second and after six, to meet the game in different
  // states.
  for (const float seconds : {0.f, .5f, 6.f}) {
    host::Game game(folder);
    game.launch(Application::create());
    EXPECT_EQ(fonts().find("Helvetica", 12), fonts().find(ui::kFont, 12)) << "phones have no other";
    while (game.getSeconds() < seconds) game.runFrame(1.f / 30);
    // A weak reference shows when the manager goes: it survives qzExitGame itself and is gone
    // after the next frame.
    const Weak<QZGlobalManager> manager = QZGlobalManager::sharedManager();
    qzExitGame();
    EXPECT_TRUE(manager) << "the app asks first";
    game.runFrame(1.f / 30);
    EXPECT_FALSE(manager);
    EXPECT_TRUE(director().hasEnded());
    qzExitApplication();  // the app calls it again while closing
  }
}

/// An app that records the last call and returns what a test sets.
struct NotedCallsTest : BridgeTest, engine::Shell {
  NotedCallsTest() { use(this); }
  ~NotedCallsTest() override { use(nullptr); }
  // Writes the method's name and signature, then each argument: texts and numbers as they are,
  // truth values as yes or no, and an empty value as "nothing". A new call replaces the text of
  // the last one.
  std::optional<ShellValue> call(const ShellMethod& method, const ShellValues& arguments) override {
    asked = std::string(method.name) + std::string(method.signature);
    for (const ShellValue& value : arguments) {
      if (auto* text = std::get_if<std::string>(&value)) asked += " " + *text;
      if (auto* number = std::get_if<int>(&value)) asked += " " + std::to_string(*number);
      if (auto* truth = std::get_if<bool>(&value)) asked += *truth ? " yes" : " no";
      if (value.index() == 0) asked += " nothing";
    }
    return answer;
  }
  std::string asked;
  // Without a value, the app has no such method. An empty ShellValue means that the method exists
  // but returns nothing.
  std::optional<ShellValue> answer;
};

TEST_F(NotedCallsTest, MethodsAreCalledWithTheirJavaSignature) {
  // Java finds a method by its name and its exact signature, so a wrong letter there would make
  // the call fail. A null text must arrive as an empty value, not as an empty text. The two web
  // views differ in their first truth value.
  const struct {
    std::function<void()> ask;
    const char* asked;
  } cases[] = {
      {[] { qzOpenWebView("http://a", nullptr); },
       "openWebView(Ljava/lang/String;Ljava/lang/String;ZZ)V http://a nothing yes yes"},
      {[] { qzOpenStrategyWebView("http://a", "tag"); },
       "openWebView(Ljava/lang/String;Ljava/lang/String;ZZ)V http://a tag no yes"},
      {[] { qzJNIInstallApk("a.apk", 3); }, "installApk(Ljava/lang/String;I)Z a.apk 3"},
      {[] { qzGetCurrentUseableRAM(); }, "getCurrentUsableRAM()F"},
      {[] { qzRechargeBrolt(1, "7"); }, "rechargeBrolt(Ljava/lang/String;Ljava/lang/String;)V b1 7"},
      {[] { qzVelmarPlatformPayment(1, "a", "b", "c", "d"); },
       "paymentVelmarPlatform(Ljava/lang/String;Ljava/lang/String;Ljava/lang/String;Ljava/lang/String;Ljava/lang/"
       "String;Ljava/lang/String;Ljava/lang/String;)V https://orders p1 i1 a b c d"},
  };
  for (const auto& one : cases) {
    one.ask();
    EXPECT_EQ(asked, one.asked);
  }
}

TEST_F(NotedCallsTest, UnknownProductsArentPaid) {
  answer = ShellValue();
  EXPECT_TRUE(qzRechargeBrolt(2, "7"));
  // Emptied after the valid purchase, so that it shows whether any of the following ones reaches
  // the app.
  asked = "";
  for (const int unknown : {-1, 3, 2147483647}) EXPECT_FALSE(qzRechargeBrolt(unknown, "7")) << unknown;
  // The number 2 has a product but no item, and both are needed.
  for (const int unknown : {-1, 2, 3}) EXPECT_FALSE(qzVelmarPlatformPayment(unknown, "", "", "", "")) << unknown;
  EXPECT_EQ(asked, "");
  // Now the app lacks the method: the purchase fails although the product is known, and the
  // missing name is logged.
  answer = std::nullopt;
  EXPECT_FALSE(qzRechargeBrolt(0, "7")) << "there is nobody to be paid";
  EXPECT_NE(said.find("Cann't find rechargeBrolt"), std::string::npos);
}

TEST_F(NotedCallsTest, EachDeviceHasItsOwnId) {
  answer = "from the app";
  EXPECT_EQ(qzFetchUUIDString(), "from the app");
  // Whether the method is missing or returns nothing, the game makes its own id of 32 characters.
  // It is kept in the writable folder: another folder gives another id, and going back gives the
  // first one again.
  for (const auto& none : {std::optional<ShellValue>(), std::optional<ShellValue>(ShellValue())}) {
    answer = none;
    files().setWritablePath(folder);
    const std::string id = qzFetchUUIDString();
    EXPECT_EQ(id.size(), 32u);
    files().setWritablePath(folder + "other/");  // as on another device
    EXPECT_NE(qzFetchUUIDString(), id);
    files().setWritablePath(folder);
    EXPECT_EQ(qzFetchUUIDString(), id) << "after a restart, too";
  }
}

TEST_F(BridgeTest, MessagesOfTheAppArePostedAsEvents) {
  // The arguments are those that Java would pass. An empty value in place of a text arrives as "",
  // and nativePostNotification takes the event's name from its first argument.
  const struct {
    const char* native;
    ShellValues arguments;
    const char *event, *brings;
  } cases[] = {
      {"nativeStartToCopyFile", {"a.png"}, "QZJNI_EVENT_START_TO_COPY_FILE", R"(("a.png"))"},
      {"nativeCopyFileSuccessful", {"a.png", 3, 9}, "QZJNI_EVENT_COPY_FILE_SUCCESSFUL", "a.png 3/9"},
      {"nativeOnWebViewClosed", {"REQUEST_OPEN_STRATEGY"}, "WEBVIEW_CLOSED", R"(("REQUEST_OPEN_STRATEGY"))"},
      {"nativeOnWebViewClosed", {ShellValue()}, "WEBVIEW_CLOSED", R"((""))"},
      {"nativePostNotification", {"EVENT"}, "EVENT", "()"},
      {"nativePostNotificationWithString", {"EVENT", "text"}, "EVENT", R"(("text"))"},
      {"nativeOrwenLoginFinished", ShellValues(3), "QZ_EVENT_PLATFORM_Orwen_LOGIN_SUCCESSFUL", "()"},
      {"nativeTavikUserAccountLogout", {}, "QZ_EVENT_PLATFORM_Tavik_USER_ACCOUNT_LOGOUT", "()"},
  };
  for (const auto& one : cases)
    EXPECT_EQ(hearAfter([&] { natives().call(one.native, one.arguments); }, one.event), one.brings) << one.native;
}

TEST_F(BridgeTest, FailedCopyReportsTheReason) {
  std::string why;
  const Ref<Object> listener = new Object;
  // The message is read while the event is being handled, so it must be stored before the event is
  // posted.
  events().observe(listener.get(), "QZJNI_EVENT_COPY_FILE_FAILED", [&](Object*) { why = qzJNIGetLastErrorMessage(); });
  natives().call("nativeCopyFileFailed", {"a.png", "No space left on device"});
  EXPECT_EQ(why, "No space left on device");
}

TEST_F(BridgeTest, AppCanReadWhatTheGameHasEncrypted) {
  const auto plain = [](const std::string& text) {
    return as<std::string>(natives().call("nativeDesDecrypt", {text}));
  };
  EXPECT_EQ(plain("FRaS30PNLKW6w56rzsj4AQ=="), R"({"code":1000})");
  // The shortened text is 15 bytes long after Base64 decoding, which isn't a multiple of the
  // cipher's 8-byte blocks. The result is empty rather than a broken text.
  EXPECT_EQ(plain("FRaS30PNLKW6w56rzsj4"), "") << "cut";
}

TEST_F(BridgeTest, AppCanSetTheFolderForUpdates) {
  // As long as the app has set nothing, the updates go below the writable folder.
  EXPECT_EQ(qzJNIGetExternalUpdatePath(), folder + "update/");
  natives().call("nativeSetExternalUpdatePath", {"/sdcard/new"});
  EXPECT_EQ(qzJNIGetExternalUpdatePath(), "/sdcard/new");
  natives().call("nativeSetExternalUpdatePath", {""});
}

TEST_F(BridgeTest, WritableFoldersExist) {
  // With an empty mask the system takes no permissions away, so the mode read below is the one
  // that the function asked for.
  const mode_t before = umask(0);
  EXPECT_TRUE(qzCreateDirectory((folder + "new").c_str()));
  EXPECT_TRUE(qzCreateDirectory((folder + "new").c_str())) << "there already";
  struct stat status {};
  EXPECT_EQ(stat((folder + "new").c_str(), &status), 0);
  EXPECT_EQ(status.st_mode & 0777, 0755u);
  // umask returns the mask it replaces, so this line restores the old one and also shows that the
  // function has left 0 in place.
  EXPECT_EQ(umask(before), 0u) << "it stays as it was";
  // Missing parent folders aren't created, and a file of the same name doesn't count as a folder.
  EXPECT_FALSE(qzCreateDirectory((folder + "none/new").c_str()));
  EXPECT_FALSE(qzCreateDirectory(write("file", "").c_str()));
}

}  // namespace
