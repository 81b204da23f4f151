#pragma once
#include <string>
#include <vector>

#include "Classes/lib/game.h"
#include "engine/controls/control.h"

std::string getBuffIconName(unsigned iconId);
std::string getExpMultipleIconName(int times);

/// The signs of what works on the hero, in a line. Who touches them wants to know more.
class QZBuffComponent : public Control {
 public:
  /// `touched` hears where on the stage.
  static QZBuffComponent* create(Callback<Point> touched) { return make<QZBuffComponent>(std::move(touched)); }
  bool init(Callback<Point> touched);
  /// `expTimes`: how much his experience counts; more than once has a sign, too.
  void show(const std::vector<unsigned>& iconIds, int expTimes = 1);

 protected:
  void tapped(Node& part) override;

 private:
  Callback<Point> touched_;
  std::vector<unsigned> shown_;
  int expTimes_ = 1;
};
