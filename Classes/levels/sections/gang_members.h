#pragma once

class QZGameObj;
struct GangEnemies;

/// Creates the fighters of gangs. Modules register a function for a range of ids before `main`:
///   const GangMember enemies(300, 999, [](const GangEnemies& who) { … });
class GangMember {
 public:
  using Create = QZGameObj* (*)(const GangEnemies& who);
  GangMember(int firstId, int lastId, Create create);

  /// Returns null for an unknown id.
  static QZGameObj* create(const GangEnemies& who);
};
