#pragma once
#include <jni.h>

#include <functional>
#include <span>

namespace android {

/// Returns the functions with which the app's activity runs the game. It calls them on its renderer thread, which is
/// the game's main thread.
std::span<const JNINativeMethod> gameNatives();

/// Runs the function on the game's main thread: at once if this is that thread, or if there is none yet. Otherwise at
/// the start of the next frame.
void onMainThread(const std::function<void()>& work);

}  // namespace android
