#include "host/android/game.h"

#include <algorithm>
#include <atomic>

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

// None before the first screen, nor when the game has ended.
std::atomic<std::thread::id> mainThread;
engine::Application* game = nullptr;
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

/// For the first time, and again when the last one is lost or has another size. The game may write into the folder.
void createScreen(JNIEnv*, jclass, jstring folder, jint width, jint height) {
  mainThread = std::this_thread::get_id();
  static engine::GlDevice device;
  const bool isNew = !device.isAlive();  // else its pictures would be there twice
  if (isNew && engine::GlDevice::hasContext()) {
    device.contextCreated();
    engine::Device::use(&device);
  }
  if (!game) {
    director().clear();  // who has ended the last one may have said so twice
    // One that is still being turned tells first how large it is upright, and then anew.
    stage = {};
    stage.fitInto({static_cast<float>(std::max(width, height)), static_cast<float>(std::min(width, height))}, device);
    director().setFrameSize(stage.getWindow());
  }
  stage.fitInto({static_cast<float>(width), static_cast<float>(height)}, device);
  if (isNew) director().screenRestored();
  if (!game) launch(textOf(folder));
}

/// False: the game has ended, and the app may close. Its process lives on, as a rule, and another screen begins anew.
jboolean drawFrame(JNIEnv*, jclass) {
  static host::Pace pace;
  const float seconds = pace.wait();
  if (game) director().runFrame(seconds);
  if (!director().hasEnded()) return game != nullptr;
  engine::audio().stopMusic();
  engine::audio().rest();
  director().clear();
  delete std::exchange(game, nullptr);
  mainThread = std::thread::id();
  return false;
}

/// `action` as Android counts them; the place in pixels, y down.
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

// Android's first "resume" comes before there is a screen, and so does its "pause" when the player changes his mind.
void leave(JNIEnv*, jclass) {
  if (!game) return;
  director().touches().cancelAll();  // nobody sees the fingers that are lifted out there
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
  const std::thread::id main = mainThread;
  main == std::thread::id() || main == std::this_thread::get_id() ? work() : director().runOnMain(work);
}

}  // namespace android
