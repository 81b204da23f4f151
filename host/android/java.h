#pragma once
#include <jni.h>

#include "engine/platform/shell.h"

namespace android {

inline constexpr std::string_view kActivity = "org/quzworks/lib/QuzWorksActivity";
inline constexpr std::string_view kHelper = "org/quzworks/lib/QuzWorksJNIHelper";

void setMachine(JavaVM* machine);
/// For this thread; null when Java doesn't know it.
JNIEnv* java();

// What the game and Java hand each other. A missing text is nothing on either side. What Java lends lives as
// long as the call that it came in.
engine::ShellValue fromJava(jstring text);
inline engine::ShellValue fromJava(jboolean value) { return value != JNI_FALSE; }
inline engine::ShellValue fromJava(jint value) { return static_cast<int>(value); }
inline engine::ShellValue fromJava(jfloat value) { return value; }
jvalue toJava(const engine::ShellValue& value);

}  // namespace android
