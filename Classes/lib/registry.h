#pragma once
#include <functional>
#include <map>
#include <utility>

// How other rooms enter what they have, so that the rooms below need not know their classes. All of this
// happens before `main`, in the files that have something to enter.

/// Makes the thing behind a tag: a scene, a board.
///   const Creator<Scene> town(QZGlobalManager::SCENE_TOWN, QZTownScene::create);
template <class Product>
class Creator {
 public:
  using Create = std::function<Product*()>;
  Creator(int tag, Create create) { all()[tag] = std::move(create); }

  static bool isKnown(int tag) { return all().count(tag) > 0; }
  /// Null when nobody can make it, or when it went wrong.
  static Product* create(int tag) {
    const auto at = all().find(tag);
    return at == all().end() ? nullptr : at->second();
  }

  /// Tests put others there for a while.
  static std::map<int, Create>& all() {
    static std::map<int, Create> creators;
    return creators;
  }
};

/// Gives the one object of its kind.
///   const Provider<Purse> provided([]() -> Purse* { return QZBagManager::sharedManager(); });
template <class T>
class Provider {
 public:
  using Give = T* (*)();
  explicit Provider(Give give) { give_ = give; }
  /// Answers who did so until now: a test puts its own there for a while.
  static Give exchange(Give give) { return std::exchange(give_, give); }
  static T* get() { return give_ ? give_() : nullptr; }
  /// For interfaces: where nobody has entered, a T whose own answers count.
  static T& getOrNobody() {
    static T nobody;
    T* one = get();
    return one ? *one : nobody;
  }

 private:
  static inline Give give_ = nullptr;
};
