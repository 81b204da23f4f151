#pragma once
#include <map>
#include <string>
#include <string_view>

#include "Classes/lib/shared_manager.h"

namespace engine {
class ActionManager;
class Scheduler;
}  // namespace engine
class QZBuffData;
class QZBuffObj;

/// Makes the buff that behaves as its record's `buff_type` says.
class QZBuffFactory {
 public:
  using Creator = QZBuffObj* (*)(const QZBuffData*, Scheduler*, ActionManager*);

  static QZBuffFactory* sharedFactory();
  /// Before `main`; the first creator under a name counts.
  bool registerClass(std::string_view name, Creator creator) { return classes_.emplace(name, creator).second; }
  /// Null without a record, or when nobody behaves like that.
  QZBuffObj* createBuff(const QZBuffData* record, Scheduler* scheduler, ActionManager* actionManager) const;
  /// Empty for a type that doesn't exist.
  static std::string_view getClassNameByBuffType(unsigned type);

 private:
  std::map<std::string, Creator, std::less<>> classes_;
};

/// Enters a class:  const BuffClass<QZBuffRecoverMana> recoverMana{"QZBuffRecoverMana"};
template <class T>
struct BuffClass {
  explicit BuffClass(std::string_view name) {
    QZBuffFactory::sharedFactory()->registerClass(
        name, [](const QZBuffData* record, Scheduler* scheduler, ActionManager* actionManager) -> QZBuffObj* {
          return make<T>(record, scheduler, actionManager);
        });
  }
};
