#pragma once
#include <string>
#include <vector>

#include "Classes/lib/game.h"
#include "engine/controls/control.h"

std::string getBuffIconName(unsigned iconId);
std::string getExpMultipleIconName(int times);

/// The icons of the hero's buffs. A touch shows more information.
class QZBuffComponent : public Control {
 public:
  /// `touched` gets the position of the icons on the stage.
  static QZBuffComponent* create(Callback<Point> touched) { return make<QZBuffComponent>(std::move(touched)); }
  bool init(Callback<Point> touched);
  /// `expTimes`: the hero's experience factor; it has an icon if it is larger than 1.
  void show(const std::vector<unsigned>& iconIds, int expTimes = 1);

 protected:
  void tapped(Node& part) override;

 private:
  Callback<Point> touched_;
  std::vector<unsigned> shown_;
  int expTimes_ = 1;
};
