#pragma once
#include <array>

#include "Classes/world/objects/game_spr.h"
#include "engine/draw/progress_bar.h"

class QZGameObj;

/// The picture of whoever casts by himself, with his name, and the bar that shows after a hit how much he has left.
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

  Ref<Node> frame_, name_;  // the name is written when somebody wants to see it
  Ref<ProgressBar> bar_;
};
