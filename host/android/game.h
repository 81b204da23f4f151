#pragma once
#include <jni.h>

#include <functional>
#include <span>

namespace android {

/// What the app's activity calls to run the game, all on its renderer's thread: that is the game's main one.
std::span<const JNINativeMethod> gameNatives();

/// At once on that thread, and as long as there is none; else at its next frame.
void onMainThread(const std::function<void()>& work);

}  // namespace android
