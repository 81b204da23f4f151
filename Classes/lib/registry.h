#pragma once
#include <functional>
#include <map>
#include <utility>

// Lets modules register classes, so that lower modules can use them without including them. This happens before `main`,
// in the files that define the classes.

/// Creates the object for a tag, such as a scene or a board.
///   const Creator<Scene> town(QZGlobalManager::SCENE_TOWN, QZTownScene::create);
template <class Product>
class Creator {
 public:
  using Create = std::function<Product*()>;
  Creator(int tag, Create create) { all()[tag] = std::move(create); }

  static bool isKnown(int tag) { return all().count(tag) > 0; }
  /// Returns null if nothing is registered for the tag, or if the object couldn't be created.
  static Product* create(int tag) {
    const auto at = all().find(tag);
    return at == all().end() ? nullptr : at->second();
  }

  /// Tests replace entries for a while.
  static std::map<int, Create>& all() {
    static std::map<int, Create> creators;
    return creators;
  }
};

/// Provides the only object of a type.
///   const Provider<Purse> provided([]() -> Purse* { return &bag(); });
template <class T>
class Provider {
 public:
  using Give = T* (*)();
  explicit Provider(Give give) { give_ = give; }
  /// Returns the previous function, so that tests can replace it for a while.
  static Give exchange(Give give) { return std::exchange(give_, give); }
  static T* get() { return give_ ? give_() : nullptr; }
  /// For interfaces: returns a default T if none is registered.
  static T& getOrNobody() {
    static T nobody;
    T* one = get();
    return one ? *one : nobody;
  }

 private:
  static inline Give give_ = nullptr;
};
