#pragma once
#include <map>
#include <stdexcept>
#include <string>

#include "Classes/lib/game.h"
#include "Classes/world/fighters/fighter_kind.h"
#include "engine/motion/action.h"
#include "engine/time/scheduler.h"

/// The registered kinds of a family of fighters, such as enemies or pets, by number. Each family derives a class that
/// finds the number for a record.
template <class Fighter>
class FighterFactory {
 public:
  /// Registers a class before `main`. Returns false if the number is taken.
  template <class T>
  bool registerClass(unsigned number, const FighterKind& kind) {
    return classes_.emplace(number, Class{[]() -> Fighter* { return fresh<T>(); }, &kind}).second;
  }
  std::vector<unsigned> getNumbers() const {  ///< numbers of all kinds
    std::vector<unsigned> numbers;
    for (const auto& [number, one] : classes_) numbers.push_back(number);
    return numbers;
  }
  const FighterKind* getKind(unsigned number) const {  ///< null if there is no such kind
    const Class* one = find(number);
    return one ? one->kind : nullptr;
  }

  // Defaults for fighters that are created without these: those of the running fight or town
  void setScheduler(Scheduler* scheduler) { scheduler_ = scheduler; }
  Scheduler* getScheduler() const { return scheduler_; }
  void setActionManager(ActionManager* manager) { actionManager_ = manager; }
  ActionManager* getActionManager() const { return actionManager_; }

 protected:
  /// Creates a fighter and calls its `init` with `source`. Returns null if there is no such kind, or if `init` returns
  /// false.
  template <class Source>
  Fighter* create(unsigned number, const Source& source, Scheduler* scheduler, ActionManager* manager) const {
    const Class* one = find(number);
    if (!one) return nullptr;
    Fighter* fighter = one->creator();
    fighter->setKind(*one->kind);
    const bool made =
        fighter->init(source, scheduler ? scheduler : scheduler_.get(), manager ? manager : actionManager_.get());
    return made ? fighter : nullptr;
  }

 private:
  struct Class {
    Fighter* (*creator)();
    const FighterKind* kind;
  };
  const Class* find(unsigned number) const {
    const auto at = classes_.find(number);
    if (at == classes_.end()) return nullptr;
    const unsigned other = at->second.kind->sameAs;
    return other ? find(other) : &at->second;
  }

  std::map<unsigned, Class> classes_;
  Ref<Scheduler> scheduler_;
  Ref<ActionManager> actionManager_;
};

/// Registers the class T for a kind of fighter. Each family has a shorter name for this template, such as EnemyClass.
template <class T, class Factory>
struct FighterClass {
  FighterClass(unsigned number, FighterKind description) : kind(std::move(description)) {
    if (!Factory::sharedFactory()->template registerClass<T>(number, kind))
      throw std::logic_error("two classes of fighters have the number " + std::to_string(number));
  }
  const FighterKind kind;
};
