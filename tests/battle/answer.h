#pragma once
#include "Classes/ui/windows/alert_layer.h"
#include "tests/app/stage.h"
#include "tests/battle/level_run.h"

/// Taps a button of the window that is open over the fight. Returns false if there is none.
inline bool answer(LevelRun& run, int button) {
  constexpr float kOpens = 1;
  run.wait(kOpens);
  const QZSingleButton* found = nullptr;
  for (const auto& child : run.getFight().getChildren())
    if (dynamic_cast<QZAlertLayer*>(child.get())) found = FakeStage::findButton(*child, button);
  if (!found) return false;
  const Size size = found->getCore()->getContentSize();
  const Point middle = found->getCore()->toWorld({size.width / 2, size.height / 2});
  const bool taken = director().touches().began(1, middle);
  director().touches().ended(1, middle);
  run.wait(kOpens);
  return taken;
}
