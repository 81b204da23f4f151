#include "host/shell.h"

#include <gtest/gtest.h>

#include "engine/stage/director.h"
#include "tests/folder.h"

namespace host {
namespace {

using engine::as;

constexpr std::string_view kHelper = "org/quzworks/lib/QuzWorksJNIHelper";
using Heard = std::vector<std::string>;

struct ShellTest : testing::Test {
  ShellTest() {
    for (const std::string name :
         {"nativeOrwenLoginFinished", "nativeOrwenPlatformLeaved", "nativeOrwenRechargeSuccessful",
          "nativeOrwenRechargeFailed", "nativeOrwenRechargeCancelled", "nativePostNotification", "nativeCopyFileFailed",
          "nativeCopyAssetsFinished", "nativeOnWebViewClosed"})
      engine::natives().set(name, [this, name](const engine::ShellValues& arguments) -> engine::ShellValue {
        // A notification is noted by its first argument, the event, as its function's name would
        // be the same for all of them.
        heard.push_back(name == "nativePostNotification" ? as<std::string>(arguments[0]) : name);
        return {};
      });
  }
  // The handlers point to this fixture, so reports still under way have to arrive while heard
  // exists.
  ~ShellTest() override { frames(); }

  // Passes the same four arguments to every method. The signature, not the arguments, decides
  // which method is meant.
  void call(std::string_view method, const char* signature = "()V") {
    engine::Shell::current().ask<int>({kHelper, method, signature}, {"address", "tag", 1, 2});
  }
  Heard frames() {
    // Taking the list empties it, so the next check sees only what is new.
    for (int frame = 0; frame < 3; ++frame) engine::director().runFrame(1.f / 30);
    return std::exchange(heard, {});
  }

  Folder folder;
  // Has to stay below folder, from which it is built.
  Shell shell{folder.folder};
  Heard heard;
};

TEST_F(ShellTest, EachLoginAndPaymentEndsInOneEventOfALaterFrame) {
  constexpr const char* kPay = "(Ljava/lang/String;Ljava/lang/String;II)V";
  constexpr const char* kPayCarrier = "(Ljava/lang/String;Ljava/lang/String;)V";
  // The same outcome is reported in different ways: one payment method calls a native function,
  // the other posts an event. A number as the outcome means a failure with that code, and a failed
  // copy still reports that it has finished.
  const struct {
    const char *what, *outcome, *method, *signature;
    Heard heard;
  } cases[] = {
      {"login", "successful", "loginOrwenSDKPlatform", "()V", {"nativeOrwenLoginFinished"}},
      {"login", "cancelled", "showOrwenSDKLoginView", "()V", {"nativeOrwenPlatformLeaved"}},
      {"login", "failed", "showOrwenSDKLoginView", "()V", {"QZ_EVENT_PLATFORM_Orwen_LOGIN_FAILED"}},
      {"payment", "successful", "paymentOrwenSDK", kPay, {"nativeOrwenRechargeSuccessful"}},
      {"payment", "cancelled", "paymentOrwenSDK", kPay, {"nativeOrwenRechargeCancelled"}},
      {"payment", "68", "paymentOrwenSDK", kPay, {"nativeOrwenRechargeFailed"}},
      {"payment", "successful", "rechargeBrolt", kPayCarrier, {"EVENT_BROLTKEST_SDK_RECHARGE_SUCCESS"}},
      {"payment", "cancelled", "rechargeBrolt", kPayCarrier, {"EVENT_BROLTKEST_SDK_RECHARGE_FAILED"}},
      {"copy", "successful", "copyAssets", "()V", {"nativeCopyAssetsFinished"}},
      {"copy", "failed", "copyAssets", "()V", {"nativeCopyFileFailed", "nativeCopyAssetsFinished"}},
  };
  for (const auto& one : cases) {
    SCOPED_TRACE(std::string(one.method) + " " + one.outcome);
    ASSERT_TRUE(shell.setOutcome(one.what, one.outcome));
    call(one.method, one.signature);
    EXPECT_EQ(heard, Heard()) << "some observers come only after the call";
    EXPECT_EQ(frames(), one.heard);
  }
  // An unknown outcome is refused, and so is an unknown subject.
  EXPECT_FALSE(shell.setOutcome("login", "perhaps"));
  EXPECT_FALSE(shell.setOutcome("lottery", "successful"));
}

TEST_F(ShellTest, AFailedPaymentHasACodeUntilItIsCleared) {
  const auto code = [&] { return shell.ask<int>({kHelper, "getRechargeResultCode", "()I"}); };
  // The outcome's text becomes the code, which can be read right after the call, before any frame
  // has run.
  shell.setOutcome("payment", "68");
  call("paymentOrwenSDK", "(Ljava/lang/String;Ljava/lang/String;II)V");
  EXPECT_EQ(code(), 68);
  call("clearRechargeResultCode");
  EXPECT_EQ(code(), 0);
}

TEST_F(ShellTest, MissingMethodsAnswerFalseZeroOrNoText) {
  EXPECT_FALSE(shell.ask<bool>({kHelper, "installApk", "(Ljava/lang/String;I)Z"}, {"a", 1}));
  EXPECT_EQ(shell.ask<std::string>({kHelper, "getIMEI", "()Ljava/lang/String;"}), "");
  // copyAssets exists with the signature ()V, so asking for it with ()Z finds no method and gives
  // no value at all.
  EXPECT_EQ(shell.call({kHelper, "copyAssets", "()Z"}, {}), std::nullopt) << "the signature counts";
}

TEST_F(ShellTest, TheDeviceKeepsItsId) {
  const engine::ShellMethod method{"net/deviceudid/android/DeviceUDID", "getCorpUDID",
                                   "(Ljava/lang/String;)Ljava/lang/String;"};
  const auto id = shell.ask<std::string>(method, {"Orwen"});
  EXPECT_EQ(id.size(), 32u);
  // A second shell on the same folder gives the same ID, so it is kept there and not in the
  // object. A new folder gives another.
  EXPECT_EQ(Shell(folder.folder).ask<std::string>(method, {"Orwen"}), id);
  EXPECT_NE(Shell(Folder().folder).ask<std::string>(method, {"Orwen"}), id);
}

TEST_F(ShellTest, GameIsToldWhenTheWebPageCloses) {
  // No page is open yet, so there is nothing to close and nothing to report.
  EXPECT_FALSE(shell.closeWebPage());
  call("openWebView", "(Ljava/lang/String;Ljava/lang/String;ZZ)V");
  EXPECT_EQ(frames(), Heard());
  EXPECT_TRUE(shell.closeWebPage());
  EXPECT_EQ(frames(), Heard{"nativeOnWebViewClosed"});
}

}  // namespace
}  // namespace host
