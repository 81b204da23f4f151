#pragma once
#include "Classes/app/global_manager.h"
#include "Classes/ui/layout/layout.h"

/// Creates the button that opens a page of the web guide. StrategyPages::getGuideUrl explains the parameters.
///   lay(*this, {{guideButton(2, pet.guide_id), atDesign(22, 298)}});
inline QZSingleButton* guideButton(int type, int id) {
  return ui::button(0, "btn_strategy.png", "", [=](Object*) { game().openStrategyWebView(type, id); });
}
