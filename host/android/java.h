#pragma once
#include <jni.h>

#include "engine/platform/shell.h"

namespace android {

inline constexpr std::string_view kActivity = "org/quzworks/lib/QuzWorksActivity";
inline constexpr std::string_view kHelper = "org/quzworks/lib/QuzWorksJNIHelper";

void setMachine(JavaVM* machine);
/// Returns the JNI environment of this thread, or null if the thread isn't attached to Java.
JNIEnv* java();

// Conversion of values between the game and Java. A null string becomes an empty value, and the other way round.
// References to Java objects are valid during the current native call.
engine::ShellValue fromJava(jstring text);
inline engine::ShellValue fromJava(jboolean value) { return value != JNI_FALSE; }
inline engine::ShellValue fromJava(jint value) { return static_cast<int>(value); }
inline engine::ShellValue fromJava(jfloat value) { return value; }
jvalue toJava(const engine::ShellValue& value);

}  // namespace android
