#pragma once
#include <string_view>

/// Registers the functions of a manager that are called when a role starts and ends. The manager's own .cpp does this,
/// so there is no central list:
///   const GameManager registration({.init = {GameManager::early, create},
///                                   .purge = {GameManager::usual, QZSkillManager::purgeSharedManager}});
/// A manager that derives from Feature (feature.h) is purged automatically.
class GameManager {
 public:
  /// The order of the calls. `early` and `late` are for managers that depend on others.
  enum Place { early, usual, late };
  struct Step {
    int place = usual;
    void (*act)() = nullptr;
  };
  /// When a manager is purged: with the player's role, at a new start-up, or at the end of the game.
  enum class Until { newRole, startUp, end };

  struct Entry {
    Until until = Until::newRole;
    Step init;   ///< called when the role is known
    Step purge;  ///< may be called twice; must not create anything
  };
  explicit GameManager(const Entry& entry);

  static void initAll();
  static void purgeAll(Until until);  ///< purges also the managers of earlier stages
};
