#pragma once
#include <functional>
#include <map>
#include <string>
#include <string_view>

#include "Classes/world/objects/movable_obj.h"

class QZBuffData;
class QZBuffObj;

/// The factory of buffs: makes the one that behaves as its record's `buff_type` says.
class QZBuffFactory {
 public:
  using Creator = std::function<QZBuffObj*()>;

  static QZBuffFactory* sharedFactory();
  /// Before `main`; the first creator under a name counts.
  bool registerClass(std::string_view name, Creator creator) {
    return classes_.emplace(name, std::move(creator)).second;
  }
  /// Null without a record, or when nobody behaves like that.
  QZBuffObj* createBuff(const QZBuffData* record, Scheduler* scheduler, ActionManager* actionManager) const;
  /// The one of that number; its time runs as his does who gives it.
  QZBuffObj* createBuff(unsigned buffId, const QZMovableObj& giver) const;
  /// One to keep its picture loaded; none for a buff that nobody has.
  void addSample(unsigned buffId, QZMovableObj::Samples& samples) const;
  /// Empty for a type that doesn't exist.
  static std::string_view getClassNameByBuffType(unsigned type);

 private:
  std::map<std::string, Creator, std::less<>> classes_;
};

/// Enters a kind of buff, before `main`. What the class's constructor takes says more about it:
///   const BuffClass<Gain> improveStr{"QZBuffImproveStr", STR, kHero | kPet};
template <class T>
struct BuffClass {
  template <class... Args>
  explicit BuffClass(std::string_view name, const Args&... args) {
    QZBuffFactory::sharedFactory()->registerClass(name, [=]() -> QZBuffObj* { return fresh<T>(args...); });
  }
};
