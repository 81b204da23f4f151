/*
 * Receives the calls that the Android app makes into the game. A table links each native name to a
 * function, and a static initializer registers the whole table. Most functions turn their
 * arguments into an event, some store a text that the getters at the end return, and a few answer
 * the app directly.
 */
#include "Classes/lib/shell/natives.h"

#include "Classes/lib/app_config.h"
#include "Classes/lib/ciphers/cipher.h"
#include "Classes/lib/shell/app.h"
#include "engine/core/log.h"
#include "engine/files/files.h"

namespace {

using Arguments = ShellValues;

// Empty until the app sets them. They are defined above `registration`, so they are constructed
// before the functions that use them are registered.
std::string externalAssetPath, externalUpdatePath, lastErrorMessage;

std::string text(const ShellValue& value) { return as<std::string>(value); }

/// Returns a function that posts the event, and logs `said` unless it is empty.
Natives::Function posts(std::string event, std::string said = "") {
  // Copies both texts, because the parameters are gone by the time the app calls the function.
  return [=](const Arguments&) {
    events().post(event);
    if (!said.empty()) logInfo(said);
    return ShellValue();
  };
}
// Like `posts`, but hands the first argument to the observers as a boxed string, so the app must
// pass one.
Natives::Function postsText(std::string event) {
  return [=](const Arguments& a) {
    events().post(event, box(text(a[0])));
    return ShellValue();
  };
}

/// Returns a function that calls `act`.
Natives::Function does(void (*act)(const Arguments&)) {
  // Lets a function without a result fit into the table by returning an empty value. `act` is a
  // plain function pointer, so only lambdas without captures can be passed.
  return [=](const Arguments& a) {
    act(a);
    return ShellValue();
  };
}

void fileCopied(const Arguments& a) {
  events().post("QZJNI_EVENT_COPY_FILE_SUCCESSFUL", box(CopiedFile{text(a[0]), as<int>(a[1]), as<int>(a[2])}));
}
void copyFailed(const Arguments& a) {
  lastErrorMessage = text(a[1]);  // set first, since observers ask for it
  events().post("QZJNI_EVENT_COPY_FILE_FAILED", box(text(a[0])));
}
// Observers get the result as one of two texts, not as a bool.
void copyFinished(const Arguments& a) {
  events().post("QZJNI_EVENT_COPY_ASSESTS_FINISHED",
                box(as<bool>(a[0]) ? "QZJNI_COPY_ASSESTS_RESULT_OK" : "QZJNI_COPY_ASSESTS_RESULT_FAILED"));
}
// The app chooses the event's name, so it can post events that have no entry in the table.
void postAny(const Arguments& a) {
  logInfo("the app posts " + text(a[0]));
  events().post(text(a[0]));
}
void postAnyText(const Arguments& a) { events().post(text(a[0]), box(text(a[1]))); }

// A failed decryption returns an empty text, since the app has no other way here to learn of it.
ShellValue decipher(const Arguments& a) { return qzDesDecrypt(qzGetSK(), text(a[0]), DES_TEXT).value_or(""); }

/// The functions that the Android app calls. Most of them post an event. app/application.cpp has the others.
const struct {
  const char* name;
  Natives::Function act;
} kNatives[] = {
    {"nativeSetExternalAssetPath", does([](const Arguments& a) { externalAssetPath = text(a[0]); })},
    {"nativeSetExternalUpdatePath", does([](const Arguments& a) { externalUpdatePath = text(a[0]); })},
    {"nativeStartToCopyFile", postsText("QZJNI_EVENT_START_TO_COPY_FILE")},
    {"nativeCopyFileSuccessful", does(fileCopied)},
    {"nativeCopyFileFailed", does(copyFailed)},
    {"nativeCopyAssetsFinished", does(copyFinished)},

    {"nativeOnWebViewClosed", postsText(std::string(QZ_EVENT_WEBVIEW_CLOSED))},
    {"nativePostNotification", does(postAny)},
    {"nativePostNotificationWithString", does(postAnyText)},
    {"nativeOrwenHCEnabled", [](const Arguments&) { return true; }},
    {"nativeDesDecrypt", decipher},

    {"nativeOrwenLoginFinished", posts("QZ_EVENT_PLATFORM_Orwen_LOGIN_SUCCESSFUL", "LOGIN FINISH POST END")},
    {"nativeOrwenPlatformLeaved", posts("QZ_EVENT_PLATFORM_Orwen_LOGIN_VIEW_DID_CLOSE")},
    {"nativeOrwenUserAccountLogout", posts("QZ_EVENT_PLATFORM_Orwen_USER_ACCOUNT_LOGOUT")},
    {"nativeOrwenRechargeCancelled", posts("QZ_EVENT_PLATFORM_Orwen_RECHARGE_CANCELLED")},
    {"nativeOrwenRechargeSuccessful", postsText("QZ_EVENT_PLATFORM_Orwen_RECHARGE_SUCCESSUL")},
    {"nativeOrwenRechargeFailed", postsText("QZ_EVENT_PLATFORM_Orwen_RECHARGE_FAILED")},

    {"nativeTavikLoginFinished", posts("QZ_EVENT_PLATFORM_Tavik_LOGIN_SUCCESSFUL", "LOGIN FINISH POST END")},
    {"nativeTavikPlatformLeaved", posts("QZ_EVENT_PLATFORM_Tavik_LOGIN_VIEW_DID_CLOSE")},
    {"nativeTavikUserAccountLogout", posts("QZ_EVENT_PLATFORM_Tavik_USER_ACCOUNT_LOGOUT")},
    {"nativeTavikRechargeCancelled", posts("QZ_EVENT_PLATFORM_Tavik_RECHARGE_CANCELLED")},
    {"nativeTavikRechargeSuccessful", postsText("QZ_EVENT_PLATFORM_Tavik_RECHARGE_SUCCESSUL")},
    {"nativeTavikRechargeFailed", postsText("QZ_EVENT_PLATFORM_Tavik_RECHARGE_FAILED")},

    {"nativeVelmarRechargeCancelled", posts("QZVELMAR_EVENT_RECHARGE_CANCELED")},
    {"nativeVelmarRechargeSuccessful", postsText("QZVELMAR_EVENT_RECHARGE_SUCCESSFUL")},
    {"nativeVelmarRechargeFailed", postsText("QZVELMAR_EVENT_RECHARGE_FAILED")},
};

// The variable exists only so that its initializer runs the loop. It must stay below `kNatives`,
// because objects in one file are initialized in the order of their definitions.
const bool registration = [] {
  for (const auto& native : kNatives) natives().set(native.name, native.act);
  return true;
}();

}  // namespace

std::string qzJNIGetExternalAssetPath() { return externalAssetPath; }
// Until the app has set a folder, this is "update/" in the writable folder. No slash is added
// between the two, so the writable path must end with one: "/data/" gives "/data/update/".
std::string qzJNIGetExternalUpdatePath() {
  return externalUpdatePath.empty() ? files().getWritablePath() + "update/" : externalUpdatePath;
}
// Keeps the message of the latest failure, even if files were copied successfully after it.
std::string qzJNIGetLastErrorMessage() { return lastErrorMessage; }
