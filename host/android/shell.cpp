#include "host/android/shell.h"

#include "engine/core/log.h"
#include "host/android/java.h"

namespace android {
namespace {

using engine::ShellMethod;
using engine::ShellValue;

/// Lets go of all that Java has lent us meanwhile.
class Loans {
 public:
  explicit Loans(JNIEnv* java) : java_(java) { java_->PushLocalFrame(16); }
  ~Loans() { java_->PopLocalFrame(nullptr); }

 private:
  JNIEnv* java_;
};

/// By what the signature ends in.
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

/// What has been thrown, which is none any more. Only its class: the words may quote what is secret.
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
  const Loans loans(java);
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
