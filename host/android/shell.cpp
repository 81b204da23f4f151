#include "host/android/shell.h"

#include "engine/core/log.h"
#include "host/android/java.h"

namespace android {
namespace {

using engine::ShellMethod;
using engine::ShellValue;

/// Frees the Java references that were created in its scope.
class LocalFrame {
 public:
  explicit LocalFrame(JNIEnv* java) : java_(java) { java_->PushLocalFrame(16); }
  ~LocalFrame() { java_->PopLocalFrame(nullptr); }

 private:
  JNIEnv* java_;
};

/// Calls a static method whose result has this type, the last letter of its signature.
ShellValue answer(JNIEnv* java, jclass owner, jmethodID id, char type, const jvalue* arguments) {
  switch (type) {
    case 'Z':
      return fromJava(java->CallStaticBooleanMethodA(owner, id, arguments));
    case 'I':
      return fromJava(java->CallStaticIntMethodA(owner, id, arguments));
    case 'F':
      return fromJava(java->CallStaticFloatMethodA(owner, id, arguments));
    case 'V':
      java->CallStaticVoidMethodA(owner, id, arguments);
      return {};
  }
  const jobject text = java->CallStaticObjectMethodA(owner, id, arguments);
  return java->ExceptionCheck() ? ShellValue() : fromJava(static_cast<jstring>(text));
}

/// Clears the pending exception and returns its class name. The message is left out, since it may contain secrets.
std::string takeException(JNIEnv* java) {
  const jobject thrown = java->ExceptionOccurred();
  java->ExceptionClear();
  const jclass type = java->GetObjectClass(thrown);
  const jmethodID getName = java->GetMethodID(java->GetObjectClass(type), "getName", "()Ljava/lang/String;");
  const jobject name = java->CallObjectMethod(type, getName);
  java->ExceptionClear();
  return engine::as<std::string>(fromJava(static_cast<jstring>(name)));
}

}  // namespace

std::optional<ShellValue> Shell::call(const ShellMethod& method, const engine::ShellValues& arguments) {
  JNIEnv* java = android::java();
  if (!java) return std::nullopt;
  const LocalFrame frame(java);
  const std::string name(method.name);
  const jclass owner = java->FindClass(std::string(method.owner).c_str());
  const jmethodID id =
      owner ? java->GetStaticMethodID(owner, name.c_str(), std::string(method.signature).c_str()) : nullptr;
  if (!id) {
    java->ExceptionClear();
    return std::nullopt;
  }
  std::vector<jvalue> values;
  for (const ShellValue& argument : arguments) values.push_back(toJava(argument));
  ShellValue result = answer(java, owner, id, method.signature.back(), values.data());
  if (!java->ExceptionCheck()) return result;
  engine::logError("the app's " + name + " has thrown a " + takeException(java));
  return ShellValue();
}

}  // namespace android
