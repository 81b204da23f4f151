#pragma once
#include <map>

#include "Classes/lib/game.h"
#include "Classes/world/fighters/fighter_kind.h"
#include "engine/motion/action.h"
#include "engine/time/scheduler.h"

/// All kinds of a family of fighters who decide by themselves (enemies, pets), by their numbers, and what makes them. A
/// family derives its own from it, and says how a record leads to a number.
template <class Fighter>
class FighterFactory {
 public:
  /// Before `main`; the first one of a number counts.
  template <class T>
  bool registerClass(unsigned number, const FighterKind& kind) {
    return classes_.emplace(number, Class{[]() -> Fighter* { return fresh<T>(); }, &kind}).second;
  }
  std::vector<unsigned> getNumbers() const {  ///< of all kinds
    std::vector<unsigned> numbers;
    for (const auto& [number, one] : classes_) numbers.push_back(number);
    return numbers;
  }
  const FighterKind* getKind(unsigned number) const {  ///< null when there is none
    const Class* one = find(number);
    return one ? one->kind : nullptr;
  }

  // For those who are made without a clock of their own: that of the running fight or town
  void setScheduler(Scheduler* scheduler) { scheduler_ = scheduler; }
  Scheduler* getScheduler() const { return scheduler_; }
  void setActionManager(ActionManager* manager) { actionManager_ = manager; }
  ActionManager* getActionManager() const { return actionManager_; }

 protected:
  /// From whatever the family's `init` reads. Null when there is no such kind, or `init` answers false.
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

/// Enters a kind with its family's factory; T is its class. A family gives it a shorter name, as EnemyClass.
template <class T, class Factory>
struct FighterClass {
  FighterClass(unsigned number, FighterKind description) : kind(std::move(description)) {
    Factory::sharedFactory()->template registerClass<T>(number, kind);
  }
  const FighterKind kind;
};
