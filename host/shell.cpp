/*
 * Answers the calls that the game makes into its Android app. Shell::call compares the class, name
 * and signature of a call with kRows and runs the answer of the matching row on the one App
 * object, which holds the login, the payment code, the open web page and the outcomes that a
 * script has set. Plain results are returned at once. Events go through App::tell, which queues
 * them, so the game hears of them after its own call has returned.
 */
#include "host/shell.h"

#include <cstdio>
#include <cstdlib>
#include <fstream>
#include <map>
#include <random>

#include "engine/core/log.h"
#include "engine/core/make.h"
#include "engine/net/http_client.h"
#include "engine/stage/director.h"
#include "engine/stage/scene.h"
#include "engine/touch/touch_dispatcher.h"
#include "host/web_page.h"

namespace host {

using engine::as;
using engine::director;
using Value = engine::ShellValue;
using Values = engine::ShellValues;

/// The state and the functions of the stand-in app. Each function gets the arguments of its Java signature.
struct App {
  // Set once by the constructor of Shell. login derives the user and the token from it.
  std::string deviceId;
  // The three keys are fixed, as setOutcome changes only existing ones. std::less<> lets it search
  // with a string_view without building a string.
  std::map<std::string, std::string, std::less<>> outcomes{
      {"copy", "successful"}, {"login", "successful"}, {"payment", "successful"}};
  std::optional<std::string> webPage;  // tag of the open web page
  // Null while no sheet is shown. It is separate from the tag, because hidePage removes the sheet
  // but leaves the tag to closeWebPage.
  engine::Ref<engine::Node> shownPage;
  bool ready = false;       // whether the platform's SDK is initialised
  std::string user, token;  // empty while no player is logged in
  // The number from the last payment's outcome: 7 for "7", and 0 for a word such as "failed".
  int paymentCode = 0;

  /// Calls a native function of the game at the start of the next frame. The game may register its observers only after
  /// the call that causes the event.
  Value tell(std::string native, Values arguments = {}) {
    // Copies the name and the arguments, since the caller's are gone when the function runs. The
    // empty result lets functions that are void in Java end with `return tell(...)`.
    director().runOnMain([=] { engine::natives().call(native, arguments); });
    return {};
  }
  Value post(const std::string& event) { return tell("nativePostNotification", {event}); }

  Value copyAssets(const Values&) {
    director().runOnMain([this] {                            // later, since a script may still set the outcome
      const bool copied = outcomes["copy"] == "successful";  // nothing is copied on a computer
      // An outcome other than "successful" counts as failed, numbers and "cancelled" included. The
      // game then gets two calls: first the failed file, then the end with false.
      if (!copied) engine::natives().call("nativeCopyFileFailed", {"images", "No space left on device"});
      engine::natives().call("nativeCopyAssetsFinished", {copied});
    });
    return {};
  }
  // std::remove returns 0 on success, so a file that doesn't exist gives false.
  Value deleteFile(const Values& a) { return std::remove(as<std::string>(a[0]).c_str()) == 0; }

  Value openBrowser(const Values& a) {
    engine::logInfo("browser: " + as<std::string>(a[0]));
    return {};
  }
  Value openWebPage(const Values& a) {
    engine::logInfo("web page over the game, until a touch closes it: " + as<std::string>(a[0]));
    // Removes an earlier sheet first. Once shownPage is overwritten, nothing here could take the
    // old one out of the scene.
    hidePage();
    shownPage = createWebPage(as<std::string>(a[0]));
    // Without a running scene the sheet isn't shown, but the tag is still set, so closeWebPage
    // reports the page as closed all the same.
    if (auto* scene = director().getRunningScene()) scene->addChild(shownPage);
    webPage = as<std::string>(a[1]);
    return {};
  }
  void hidePage() {
    if (shownPage) shownPage->removeFromParent();
    shownPage = nullptr;
  }
  Value quit(const Values&) { return tell("nativeTerminateApp"); }

  Value setMultiTouch(const Values& a) {
    director().touches().setMultiTouch(as<bool>(a[0]));
    return {};
  }
  Value isMultiTouch(const Values&) { return director().touches().isMultiTouch(); }

  Value start(const Values&) {
    // Set later, so that the game still sees false if it asks right after the start. Both
    // platforms share this flag.
    director().runOnMain([this] { ready = true; });
    return {};
  }
  template <const char* kPlatform>
  Value login(const Values&) {
    // The platform's name becomes part of the native function's name: Orwen gives
    // `nativeOrwenLoginFinished`. An outcome that is neither "successful" nor "cancelled", such as
    // a number, ends in the event for a failed login.
    const std::string platform = kPlatform, &outcome = outcomes["login"];
    if (outcome == "cancelled") return tell("native" + platform + "PlatformLeaved");
    if (outcome != "successful") return post("QZ_EVENT_PLATFORM_" + platform + "_LOGIN_FAILED");
    // User and token are set before the event is queued, so the game can read them when it
    // arrives. An id that starts with 0123456789 gives `player-01234567`.
    user = "player-" + deviceId.substr(0, 8);
    token = "token-" + deviceId;
    return tell("native" + platform + "LoginFinished", {user, user, token});
  }
  Value logout(const Values&) {
    user = token = "";
    return {};
  }
  Value isLoggedIn(const Values&) { return !user.empty(); }

  template <const char* kPlatform>
  Value pay(const Values&) {
    const std::string platform = kPlatform, &outcome = outcomes["payment"];
    // Stored before the result is reported, because the game may ask for the code when the event
    // arrives. "42" gives 42 and RechargeFailed; "successful" gives 0.
    paymentCode = std::atoi(outcome.c_str());
    if (outcome == "cancelled") return tell("native" + platform + "RechargeCancelled");
    return tell("native" + platform + (outcome == "successful" ? "RechargeSuccessful" : "RechargeFailed"), {""});
  }
  Value forgetPaymentCode(const Values&) { return paymentCode = 0; }

  Value startCarrier(const Values&) { return post("EVENT_Brolt_SDK_INIT_SUCCESSFUL"); }
  /// Reports the payment to the game's server first, which gives the player the points.
  Value payCarrier(const Values& a) {
    constexpr const char* kPaid = "EVENT_BROLTKEST_SDK_RECHARGE_SUCCESS";
    if (outcomes["payment"] != "successful") return post("EVENT_BROLTKEST_SDK_RECHARGE_FAILED");
    // Without this variable there is no server to tell, and the payment is reported to the game
    // directly.
    const char* server = std::getenv("GAME_SERVER");
    if (!server) return post(kPaid);
    auto* request = engine::make<engine::HttpRequest>(server + std::string("/paid"));
    request->method = engine::HttpRequest::Method::post;
    request->body = as<std::string>(a[1]);
    // The event waits for the server's answer, so that the points are booked before the game hears
    // of the payment. The App must still exist then.
    request->onAnswer = [this](engine::HttpRequest*, const engine::HttpResponse&) { post(kPaid); };
    engine::httpClient().send(request);
    return {};
  }
};

namespace {

// Named arrays, because C++ doesn't accept a string literal as a template argument.
constexpr char kOrwen[] = "Orwen", kTavik[] = "Tavik", kVelmar[] = "Velmar";  // platforms for login and payment
constexpr std::string_view kActivity = "org/quzworks/lib/QuzWorksActivity";

/// Returns a row's answer: a constant, a member of the app, or the result of one of its functions.
template <auto kWhat>
Value gives(App& app, const Values& arguments) {
  // The choice is made at compile time, as the branches for the other kinds wouldn't compile. A
  // member is read at the moment of the call, so a row with `&App::ready` follows the flag. All
  // results have the same function type and thus fit into Row.
  if constexpr (std::is_member_function_pointer_v<decltype(kWhat)>)
    return (app.*kWhat)(arguments);
  else if constexpr (std::is_member_object_pointer_v<decltype(kWhat)>)
    return app.*kWhat;
  else
    return kWhat;
}

// The f makes the value a float, as the F in the row's signature demands.
Value notKnown(App&, const Values&) { return 0.f; }

// One Java method and its answer. The owner stands last so that rows for the usual class can leave
// it out.
struct Row {
  std::string_view name, signature;
  Value (*answer)(App&, const Values&);
  std::string_view owner = "org/quzworks/lib/QuzWorksJNIHelper";
};

// Signatures are in JNI form, with the parameters in brackets before the result: `(Z)V` takes a
// boolean and returns nothing. They must match the game's call exactly. A new method needs just a
// row if a constant or a member answers it.
const Row kRows[] = {
    // The device
    {"getCorpUDID", "(Ljava/lang/String;)Ljava/lang/String;", gives<&App::deviceId>,
     "net/deviceudid/android/DeviceUDID"},
    {"isTabletDevice", "()Z", gives<false>},
    {"getCurrentUsableRAM", "()F", notKnown},
    {"isNetStatus2G", "()Z", gives<false>},
    {"isNetStatus3G", "()Z", gives<false>},
    {"isNetStatusWifi", "()Z", gives<true>},
    {"setMultiTouchEnabled", "(Z)V", gives<&App::setMultiTouch>, kActivity},
    {"isMultiTouchEnabled", "()Z", gives<&App::isMultiTouch>, kActivity},

    // Files, and the app around the game
    {"copyAssets", "()V", gives<&App::copyAssets>},
    {"deleteFile", "(Ljava/lang/String;)Z", gives<&App::deleteFile>},
    {"openUrl", "(Ljava/lang/String;)V", gives<&App::openBrowser>},
    {"openWebView", "(Ljava/lang/String;Ljava/lang/String;ZZ)V", gives<&App::openWebPage>},
    {"showAppCloseAlert", "()V", gives<&App::quit>},  // quits without a question

    // The publisher's platform, and a second one of the same kind
    {"initOrwenSDKPlatform", "()V", gives<&App::start>},
    {"isOrwenSDKInitEnd", "()Z", gives<&App::ready>},
    {"loginOrwenSDKPlatform", "()V", gives<&App::login<kOrwen>>},
    {"showOrwenSDKLoginView", "()V", gives<&App::login<kOrwen>>},
    {"logoutOrwenSDKPlatform", "()V", gives<&App::logout>},
    {"isOrwenSDKLogined", "()Z", gives<&App::isLoggedIn>},
    {"paymentOrwenSDK", "(Ljava/lang/String;Ljava/lang/String;II)V", gives<&App::pay<kOrwen>>},
    {"paymentOrwenSDKFixed", "(Ljava/lang/String;Ljava/lang/String;II)V", gives<&App::pay<kOrwen>>},
    {"initTavikSDKPlatform", "()V", gives<&App::start>},
    {"isTavikSDKInitEnd", "()Z", gives<&App::ready>},
    {"loginTavikSDKPlatform", "()V", gives<&App::login<kTavik>>},
    {"showTavikSDKLoginView", "()V", gives<&App::login<kTavik>>},
    {"logoutTavikSDKPlatform", "()V", gives<&App::logout>},
    {"isTavikSDKLogined", "()Z", gives<&App::isLoggedIn>},
    {"paymentTavikSDK", "(Ljava/lang/String;Ljava/lang/String;II)V", gives<&App::pay<kTavik>>},
    {"paymentTavikSDKFixed", "(Ljava/lang/String;Ljava/lang/String;II)V", gives<&App::pay<kTavik>>},
    {"getSDKUserID", "()Ljava/lang/String;", gives<&App::user>},
    {"getSDKUserName", "()Ljava/lang/String;", gives<&App::user>},
    {"getAccessToken", "()Ljava/lang/String;", gives<&App::token>},
    {"getSDKAccessToken", "()Ljava/lang/String;", gives<&App::token>},
    {"getRechargeResultCode", "()I", gives<&App::paymentCode>},
    {"clearRechargeResultCode", "()V", gives<&App::forgetPaymentCode>},

    // Carriers' billing
    {"initBroltSDK", "()V", gives<&App::startCarrier>},
    {"rechargeBrolt", "(Ljava/lang/String;Ljava/lang/String;)V", gives<&App::payCarrier>},
    {"paymentVelmarPlatform",
     "(Ljava/lang/String;Ljava/lang/String;Ljava/lang/String;Ljava/lang/String;Ljava/lang/String;Ljava/lang/String;"
     "Ljava/lang/String;)V",
     gives<&App::pay<kVelmar>>},
};

std::string readOrMakeId(const std::string& file) {
  std::string id;
  // Takes the first word of the file. A missing or empty file leads to a new id.
  if (std::ifstream(file) >> id) return id;
  std::random_device chance;
  for (int i = 0; i < 32; ++i) id += "0123456789abcdef"[chance() % 16];
  // If the file can't be written, the id is still returned, but the next start makes another one.
  std::ofstream(file) << id << '\n';
  return id;
}

}  // namespace

// The id is filled in before use(this), so that a call finds it ready.
Shell::Shell(const std::string& folder) : app_(new App) {
  app_->deviceId = readOrMakeId(folder + "device_id");
  use(this);
}

// Runs before app_ is destroyed. It must stand in this file, where App is complete, because
// unique_ptr needs that to delete it.
Shell::~Shell() { use(nullptr); }

std::optional<Value> Shell::call(const engine::ShellMethod& method, const Values& arguments) {
  for (const Row& row : kRows)
    if (engine::ShellMethod{row.owner, row.name, row.signature} == method) return row.answer(*app_, arguments);
  // Tells an unknown method from a known one without a result, which returns an empty value.
  return std::nullopt;
}

bool Shell::setOutcome(std::string_view what, std::string_view outcome) {
  const auto known = app_->outcomes.find(what);
  // Accepts digits only: "12" is possible, while "-3", "4a" and an empty text are not.
  const bool possible = outcome == "successful" || outcome == "failed" || outcome == "cancelled" ||
                        (!outcome.empty() && outcome.find_first_not_of("0123456789") == outcome.npos);
  if (known == app_->outcomes.end() || !possible) return false;
  known->second = outcome;
  return true;
}

bool Shell::closeWebPage() {
  // Takes the tag and clears it in one step, so a second call returns false and sends no second
  // event.
  const auto tag = std::exchange(app_->webPage, std::nullopt);
  app_->hidePage();
  if (tag) app_->tell("nativeOnWebViewClosed", {*tag});
  return tag.has_value();
}

}  // namespace host
