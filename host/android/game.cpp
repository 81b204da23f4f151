#include "host/android/game.h"

#include <algorithm>
#include <mutex>
#include <thread>

#include "engine/controls/keyboard.h"
#include "engine/draw/gl/gl_device.h"
#include "engine/draw/late_pictures.h"
#include "engine/files/files.h"
#include "engine/sound/audio.h"
#include "engine/touch/touch_dispatcher.h"
#include "host/android/java.h"
#include "host/pace.h"
#include "host/stage_area.h"

namespace android {
namespace {

using engine::director;

// `mainThread` and `game` are empty before the first screen, and after the game has ended.
std::thread::id mainThread;
engine::Application* game = nullptr;
/// Guards `mainThread`. While no game is running, it also ensures that `onMainThread` runs one function at a time.
std::recursive_mutex guard;
host::StageArea stage;

std::string textOf(jstring value) { return engine::as<std::string>(fromJava(value)); }

void launch(const std::string& folder) {
  engine::files().setWritablePath(folder + "/");
  engine::latePictures().letComeLate(true);
  engine::keyboard().onSwitch = [](bool open) {
    engine::Shell::current().call({kActivity, "showKeyboard", "(Z)V"}, {open});
  };
  engine::audio().wake();
  game = engine::Application::create().release();
  game->launched();
}

/// Called for the first screen, and again if the screen was lost or its size has changed. `folder` is where the game
/// may write.
void createScreen(JNIEnv*, jclass, jstring folder, jint width, jint height) {
  {
    std::lock_guard lock(guard);
    mainThread = std::this_thread::get_id();
  }
  static engine::GlDevice device;
  const bool isNew = !device.isAlive();  // otherwise all pictures would be uploaded again
  if (isNew && engine::GlDevice::hasContext()) {
    device.contextCreated();
    engine::Device::use(&device);
  }
  if (!game) {
    director().clear();  // clears a second `end()` left over from the last game
    // While the device rotates, it may first report its portrait size.
    stage = {};
    stage.fitInto({static_cast<float>(std::max(width, height)), static_cast<float>(std::min(width, height))}, device);
    director().setFrameSize(stage.getWindow());
  }
  stage.fitInto({static_cast<float>(width), static_cast<float>(height)}, device);
  if (isNew) director().screenRestored();
  if (!game) launch(textOf(folder));
}

/// Returns false after the game has ended: the app may close. Its process usually lives on, and then the next screen
/// starts a new game.
jboolean drawFrame(JNIEnv*, jclass) {
  static host::Pace pace;
  const float seconds = pace.wait();
  if (game) director().runFrame(seconds);
  if (!director().hasEnded()) return game != nullptr;
  engine::audio().stopMusic();
  engine::audio().rest();
  director().clear();
  delete std::exchange(game, nullptr);
  std::lock_guard lock(guard);
  mainThread = std::thread::id();
  return false;
}

/// `action` is a constant of Android's MotionEvent. The position is in pixels, y down.
void touch(JNIEnv*, jclass, jint action, jint finger, jfloat x, jfloat y) {
  enum : jint { kDown = 0, kUp = 1, kMove = 2, kCancel = 3, kNextDown = 5, kNextUp = 6 };
  const engine::Point place = stage.toStage({x, y});
  engine::TouchDispatcher& touches = director().touches();
  if (action == kDown || action == kNextDown) touches.began(finger, place);
  if (action == kMove) touches.moved(finger, place);
  if (action == kUp || action == kNextUp) touches.ended(finger, place);
  if (action == kCancel) touches.cancelAll();
}

void type(JNIEnv*, jclass, jstring words) { engine::keyboard().type(textOf(words)); }
void erase(JNIEnv*, jclass) { engine::keyboard().erase(); }
void closeKeyboard(JNIEnv*, jclass) { engine::keyboard().close(); }

// Android's first "resume" comes before there is a screen. So does a "pause" if the player leaves at once.
void leave(JNIEnv*, jclass) {
  if (!game) return;
  director().touches().cancelAll();  // the game isn't told when fingers are lifted in the background
  game->enteredBackground();
}
void comeBack(JNIEnv*, jclass) {
  if (game) game->enteredForeground();
}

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
  std::unique_lock lock(guard);
  if (mainThread == std::thread::id()) return work();
  const bool isMain = mainThread == std::this_thread::get_id();
  lock.unlock();
  isMain ? work() : director().runOnMain(work);
}

}  // namespace android
