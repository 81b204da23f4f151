#pragma once

class QZGameObj;
struct GangEnemies;

/// A factory of the fighters that come with a gang. Each room enters those that it knows, by a range of their ids,
/// before `main`:
///   const GangMember enemies(300, 999, [](const GangEnemies& who) { … });
class GangMember {
 public:
  using Create = QZGameObj* (*)(const GangEnemies& who);
  GangMember(int firstId, int lastId, Create create);

  /// Null when nobody knows that id.
  static QZGameObj* create(const GangEnemies& who);
};
