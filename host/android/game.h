#pragma once
#include <jni.h>

#include <functional>
#include <span>

namespace android {

/// Returns the functions with which the app's activity runs the game. It calls them on its renderer thread, which is
/// the game's main thread.
std::span<const JNINativeMethod> gameNatives();

/// Runs the function on the game's main thread, at the start of the next frame. Runs it at once if this is the main
/// thread, or if no game is running.
void onMainThread(const std::function<void()>& work);

}  // namespace android
