#pragma once

class QZGameObj;

/// A factory of the fighters that come with a gang. Each room enters those that it knows, by a range of their ids,
/// before `main`:
///   const GangMember enemies(300, 999, [](int id, int level, bool isMain) { … });
class GangMember {
 public:
  using Create = QZGameObj* (*)(int id, int level, bool isMain);
  GangMember(int firstId, int lastId, Create create);

  /// Null when nobody knows that id.
  static QZGameObj* create(int id, int level, bool isMain);
};
