#pragma once
#include <array>

#include "Classes/world/objects/game_spr.h"
#include "engine/draw/progress_bar.h"

class QZGameObj;

/// The sprite of an enemy or pet. It has a name, and an HP bar that appears after a hit.
class QZSkilledSpr : public QZGameSpr {
 public:
  static QZSkilledSpr* create(QZGameObj* enemy) { return make<QZSkilledSpr>(enemy); }
  bool init(QZGameObj* enemy);

  void showHP(const QZGameObj& enemy);
  void setNameVisible(bool visible);
  void setAnimationOffset(Point offset) override;
  void setScaleX(float scale) override;

 private:
  std::array<Node*, 3> signs() const { return {frame_, bar_, name_}; }

  Ref<Node> frame_, name_;  // the name is created when it is shown for the first time
  Ref<ProgressBar> bar_;
};
