#pragma once
#include <functional>
#include <map>
#include <string>
#include <string_view>

#include "Classes/world/objects/movable_obj.h"

class QZBuffData;
class QZBuffObj;

/// The factory of buffs. A record's `buff_type` determines the class of its buffs.
class QZBuffFactory {
 public:
  using Creator = std::function<QZBuffObj*()>;

  static QZBuffFactory* sharedFactory();
  /// Registers a class before `main`. Returns false if the name is taken.
  bool registerClass(std::string_view name, Creator creator) {
    return classes_.emplace(name, std::move(creator)).second;
  }
  /// Returns null if there is no record, or no class for its `buff_type`.
  QZBuffObj* createBuff(const QZBuffData* record, Scheduler* scheduler, ActionManager* actionManager) const;
  /// Creates a buff that runs in the time of its giver. Returns null if there is no such buff.
  QZBuffObj* createBuff(unsigned buffId, const QZMovableObj& giver) const;
  /// Adds a sample that keeps the buff's picture loaded. Adds nothing if the buff doesn't exist or is invisible.
  void addSample(unsigned buffId, QZMovableObj::Samples& samples) const;
  /// Returns an empty text if there is no such type.
  static std::string_view getClassNameByBuffType(unsigned type);

 private:
  std::map<std::string, Creator, std::less<>> classes_;
};

/// Registers a class of buffs before `main`. The class's constructor gets the arguments after the name:
///   const BuffClass<Gain> str("QZBuffImproveStr", G::STR, kHero | kPet, plain);
template <class T>
struct BuffClass {
  template <class... Args>
  explicit BuffClass(std::string_view name, const Args&... args) {
    QZBuffFactory::sharedFactory()->registerClass(name, [=]() -> QZBuffObj* { return fresh<T>(args...); });
  }
};
