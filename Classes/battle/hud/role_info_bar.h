#pragma once
#include "Classes/lib/game.h"
#include "engine/stage/node.h"

namespace engine {
class BitmapLabel;
class ProgressBar;
}  // namespace engine
class QZFightBar;

/// A hero's face with HP and MP. The face fills with colour as the hyper gauge fills, and shines when it is full.
class QZRoleInfoBar : public Node {
 public:
  /// `mirrored`: for the right edge.
  static QZRoleInfoBar* create(unsigned roleId, bool mirrored = false) { return make<QZRoleInfoBar>(roleId, mirrored); }
  QZRoleInfoBar();
  ~QZRoleInfoBar() override;
  using Node::init;
  bool init(unsigned roleId, bool mirrored);

  void setLevel(unsigned level);
  void setHp(float now, float full);
  void setMp(float now, float full);
  void setHyperEnergy(float share, bool isHyper);

 private:
  Ref<QZFightBar> hp_, mp_;
  Ref<BitmapLabel> level_;
  Ref<ProgressBar> fury_;
  Ref<Node> shine_;
};
