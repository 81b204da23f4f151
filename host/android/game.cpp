#include "host/android/game.h"

#include <atomic>

#include "engine/controls/keyboard.h"
#include "engine/draw/gl/gl_device.h"
#include "engine/files/files.h"
#include "engine/touch/touch_dispatcher.h"
#include "host/android/java.h"
#include "host/pace.h"

namespace android {
namespace {

using engine::director;

std::atomic<std::thread::id> mainThread;  // none before the first screen
engine::Application* game = nullptr;      // lives as long as the app's process

std::string textOf(jstring value) { return engine::as<std::string>(fromJava(value)); }

void launch(const std::string& folder) {
  engine::files().setWritablePath(folder + "/");
  engine::keyboard().onSwitch = [](bool open) {
    engine::Shell::current().call({kActivity, "showKeyboard", "(Z)V"}, {open});
  };
  game = engine::Application::create().release();
  game->launched();
}

/// For the first time, or again after the last one was lost. The game may write into the folder.
void createScreen(JNIEnv*, jclass, jstring folder, jint width, jint height) {
  mainThread = std::this_thread::get_id();
  static engine::GlDevice device;
  if (engine::GlDevice::hasContext()) {
    device.contextCreated();
    device.setScreenArea(0, 0, width, height);
    engine::Device::use(&device);
  }
  director().setFrameSize({static_cast<float>(width), static_cast<float>(height)});
  game ? director().screenRestored() : launch(textOf(folder));
}

/// False: the game has ended, and the app may close.
jboolean drawFrame(JNIEnv*, jclass) {
  static host::Pace pace;
  const float seconds = pace.wait();
  if (!director().hasEnded()) director().runFrame(seconds);
  return !director().hasEnded();
}

/// `action` as Android counts them; the place in pixels, y down.
void touch(JNIEnv*, jclass, jint action, jint finger, jfloat x, jfloat y) {
  enum : jint { kDown = 0, kUp = 1, kMove = 2, kCancel = 3, kNextDown = 5, kNextUp = 6 };
  const engine::Size pixels = director().getFrameSize(), points = director().getWinSize();
  const engine::Point place{x / pixels.width * points.width, (1 - y / pixels.height) * points.height};
  engine::TouchDispatcher& touches = director().touches();
  if (action == kDown || action == kNextDown) touches.began(finger, place);
  if (action == kMove) touches.moved(finger, place);
  if (action == kUp || action == kNextUp) touches.ended(finger, place);
  if (action == kCancel) touches.cancelAll();
}

void type(JNIEnv*, jclass, jstring words) { engine::keyboard().type(textOf(words)); }
void erase(JNIEnv*, jclass) { engine::keyboard().erase(); }
void closeKeyboard(JNIEnv*, jclass) { engine::keyboard().close(); }

void leave(JNIEnv*, jclass) {
  director().touches().cancelAll();  // nobody sees the fingers that are lifted out there
  game->enteredBackground();
}
void comeBack(JNIEnv*, jclass) { game->enteredForeground(); }

JNINativeMethod row(const char* name, const char* signature, auto function) {
  return {const_cast<char*>(name), const_cast<char*>(signature), reinterpret_cast<void*>(function)};
}

}  // namespace

std::span<const JNINativeMethod> gameNatives() {
  static const JNINativeMethod all[] = {
      row("nativeCreateScreen", "(Ljava/lang/String;II)V", createScreen),
      row("nativeDrawFrame", "()Z", drawFrame),
      row("nativeTouch", "(IIFF)V", touch),
      row("nativeType", "(Ljava/lang/String;)V", type),
      row("nativeErase", "()V", erase),
      row("nativeCloseKeyboard", "()V", closeKeyboard),
      row("nativeLeave", "()V", leave),
      row("nativeComeBack", "()V", comeBack),
  };
  return all;
}

void onMainThread(const std::function<void()>& work) {
  const std::thread::id main = mainThread;
  main == std::thread::id() || main == std::this_thread::get_id() ? work() : director().runOnMain(work);
}

}  // namespace android
