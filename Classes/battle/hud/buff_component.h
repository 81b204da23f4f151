#pragma once
#include <string>
#include <vector>

#include "Classes/lib/game.h"
#include "engine/controls/control.h"

std::string getBuffIconName(unsigned iconId);

/// The signs of what works on the hero, in a line. Who touches them wants to know more.
class QZBuffComponent : public Control {
 public:
  /// `touched` hears where on the stage.
  static QZBuffComponent* create(Callback<Point> touched) { return make<QZBuffComponent>(std::move(touched)); }
  bool init(Callback<Point> touched);
  void show(const std::vector<unsigned>& iconIds);

 protected:
  void tapped(Node& part) override;

 private:
  Callback<Point> touched_;
  std::vector<unsigned> shown_;
};
