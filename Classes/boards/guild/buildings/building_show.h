#pragma once
#include "Classes/lib/game.h"
#include "engine/stage/node.h"

namespace engine {
class Label;
}
class QZGuildBuildingInfo;

/// A building's picture and level, and how often the whole guild can still use it today.
class QZGuildBuildingShow final : public Node {
 public:
  enum Flag : int { WITHOUT_PICTURE = 1, COMPACT = 2 };
  static constexpr Size kUsual{146, 242};

  static QZGuildBuildingShow* create(int building, int flags = 0, Size size = kUsual) {
    return make<QZGuildBuildingShow>(building, flags, size);
  }
  using Node::init;
  bool init(int building, int flags, Size size);
  void onEnter() override;

 private:
  void updateContent();
  void askForMoreTimes(Object*);
  bool canBuyMoreTimes() const;

  int building_ = 0;
  Ref<Label> name_, first_, second_;
  Ref<Node> more_;
};
