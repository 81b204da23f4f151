/*
 * Reaches the JNI environment of the current thread and converts values between the game and Java.
 * The other functions here depend on `setMachine` having been called, which `JNI_OnLoad` does
 * first.
 */
#include "host/android/java.h"

#include "engine/text/utf8.h"

namespace android {
namespace {

JavaVM* machine = nullptr;

}  // namespace

void setMachine(JavaVM* loader) { machine = loader; }

JNIEnv* java() {
  void* found = nullptr;
  // `GetEnv` doesn't attach a thread, it only reports one that isn't attached.
  return machine->GetEnv(&found, JNI_VERSION_1_6) == JNI_OK ? static_cast<JNIEnv*>(found) : nullptr;
}

// Texts are converted from UTF-16. JNI's functions for UTF-8 encode characters above U+FFFF in their own way.

engine::ShellValue fromJava(jstring text) {
  if (!text) return {};
  // The length counts UTF-16 units, so a character above U+FFFF takes two.
  std::u16string units(static_cast<size_t>(java()->GetStringLength(text)), u'\0');
  java()->GetStringRegion(text, 0, static_cast<jsize>(units.size()), reinterpret_cast<jchar*>(units.data()));
  return engine::fromUtf16(units);
}

jvalue toJava(const engine::ShellValue& value) {
  jvalue result{};
  // The value holds one type at a time, so at most one of these branches fills the union.
  if (const auto* truth = std::get_if<bool>(&value)) result.z = *truth;
  if (const auto* number = std::get_if<int>(&value)) result.i = *number;
  if (const auto* real = std::get_if<float>(&value)) result.f = *real;
  if (const auto* text = std::get_if<std::string>(&value)) {
    const std::u16string units = engine::toUtf16(*text);
    result.l = java()->NewString(reinterpret_cast<const jchar*>(units.data()), static_cast<jsize>(units.size()));
  }
  return result;
}

}  // namespace android
