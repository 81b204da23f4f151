#include <SDL.h>

#include <algorithm>
#include <span>
#include <type_traits>

#include "engine/core/log.h"
#include "engine/platform/java_signature.h"
#include "host/android/game.h"
#include "host/android/java.h"
#include "host/android/shell.h"

namespace android {
namespace {

using Text = std::string;

/// The JNI type of a parameter or result.
template <class T>
using Handed =
    std::conditional_t<std::is_same_v<T, Text>, jstring, std::conditional_t<std::is_same_v<T, bool>, jboolean, T>>;

/// A string literal as a template parameter.
template <size_t kSize>
struct Name {
  consteval Name(const char (&letters)[kSize]) { std::copy_n(letters, kSize, text); }
  char text[kSize];
};

/// Connects a Java method with the game's native function of the same name, which runs on the game's main thread. A
/// function with a result can't wait for that thread: it runs on the caller's.
template <Name kName, class Function>
struct Native;

template <Name kName, class Result, class... Arguments>
struct Native<kName, Result(Arguments...)> {
  static Handed<Result> call(JNIEnv*, jclass, Handed<Arguments>... arguments) {
    const engine::ShellValues values{fromJava(arguments)...};
    const auto act = [values] { return engine::natives().call(kName.text, values); };
    if constexpr (std::is_void_v<Result>)
      onMainThread(act);
    else if constexpr (std::is_same_v<Result, bool>)
      return toJava(act()).z;
    else
      return static_cast<jstring>(toJava(act()).l);
  }
  operator JNINativeMethod() const {
    return {const_cast<char*>(kName.text), const_cast<char*>(engine::JavaSignature<Result(Arguments...)>::text.data()),
            reinterpret_cast<void*>(&call)};
  }
};

const JNINativeMethod kHelperNatives[] = {
    Native<"nativeSetExternalAssetPath", void(Text)>(),
    Native<"nativeSetExternalUpdatePath", void(Text)>(),
    Native<"nativeStartToCopyFile", void(Text)>(),
    Native<"nativeCopyFileSuccessful", void(Text, int, int)>(),
    Native<"nativeCopyFileFailed", void(Text, Text)>(),
    Native<"nativeCopyAssetsFinished", void(bool)>(),

    Native<"nativeOnWebViewClosed", void(Text)>(),
    Native<"nativeShowGameStringTip", void(Text)>(),
    Native<"nativePostNotification", void(Text)>(),
    Native<"nativePostNotificationWithString", void(Text, Text)>(),
    Native<"nativeTerminateApp", void()>(),
    Native<"nativeOrwenHCEnabled", bool()>(),
    Native<"nativeDesDecrypt", Text(Text)>(),

    Native<"nativeOrwenLoginFinished", void(Text, Text, Text)>(),
    Native<"nativeOrwenPlatformLeaved", void()>(),
    Native<"nativeOrwenUserAccountLogout", void()>(),
    Native<"nativeOrwenRechargeCancelled", void()>(),
    Native<"nativeOrwenRechargeSuccessful", void(Text)>(),
    Native<"nativeOrwenRechargeFailed", void(Text)>(),

    Native<"nativeTavikLoginFinished", void(Text, Text, Text)>(),
    Native<"nativeTavikPlatformLeaved", void()>(),
    Native<"nativeTavikUserAccountLogout", void()>(),
    Native<"nativeTavikRechargeCancelled", void()>(),
    Native<"nativeTavikRechargeSuccessful", void(Text)>(),
    Native<"nativeTavikRechargeFailed", void(Text)>(),

    Native<"nativeVelmarRechargeCancelled", void()>(),
    Native<"nativeVelmarRechargeSuccessful", void(Text)>(),
    Native<"nativeVelmarRechargeFailed", void(Text)>(),
};

/// Registers native functions of a Java class. The app needn't declare all of them: the others are logged.
void enter(JNIEnv* java, std::string_view owner, std::span<const JNINativeMethod> natives) {
  const jclass type = java->FindClass(std::string(owner).c_str());
  for (const JNINativeMethod& native : natives) {
    if (type && java->RegisterNatives(type, &native, 1) == JNI_OK) continue;
    java->ExceptionClear();
    engine::logInfo("the app doesn't declare " + std::string(owner) + "." + native.name);
  }
  java->DeleteLocalRef(type);
}

}  // namespace
}  // namespace android

/// Called when Java has loaded the library.
extern "C" JNIEXPORT jint JNICALL JNI_OnLoad(JavaVM* machine, void*) {
  using namespace android;
  SDL_SetMainReady();  // without this call SDL expects its own `main`, and there is no sound
  setMachine(machine);
  enter(java(), kHelper, kHelperNatives);
  enter(java(), kActivity, gameNatives());
  engine::Shell::use(new Shell);
  return JNI_VERSION_1_6;
}
