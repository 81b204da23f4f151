#pragma once
#include <string_view>

/// What a manager wants to be called for. Its own .cpp enters it, so nobody has to know them all:
///   const GameManager bag({.init = {GameManager::usual, [] { QZBagManager::sharedManager()->init(); }},
///                          .purge = {GameManager::usual, QZBagManager::purgeSharedManager}});
/// One that derives from Feature (feature.h) is purged anyway.
class GameManager {
 public:
  /// Only for those that must come before others, or after them.
  enum Place { early, usual, late };
  struct Step {
    int place = usual;
    void (*act)() = nullptr;
  };
  /// When it goes: with the player's role, when the game starts up anew, or at its end.
  enum class Until { newRole, startUp, end };

  struct Entry {
    Until until = Until::newRole;
    Step init;   ///< once the player's role is known
    Step purge;  ///< may come twice; must not create anything
  };
  explicit GameManager(const Entry& entry);

  static void initAll();
  static void purgeAll(Until until);  ///< and all that go sooner
};
