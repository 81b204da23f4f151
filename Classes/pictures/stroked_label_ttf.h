/*
 * Adds an outline to a label and lets its children inherit its opacity, for which both create
 * functions pass through cascading.
 */
#pragma once
#include "Classes/lib/game.h"
#include "engine/text/label.h"

/// A label with an optional outline, one point wide.
class QZStrokedLabelTTF : public Label {
 public:
  static QZStrokedLabelTTF* create() { return cascading(make<QZStrokedLabelTTF>()); }
  static QZStrokedLabelTTF* create(std::string_view text, std::string_view fontName, float fontSize,
                                   Size dimensions = {}, HorizontalAlignment horizontal = HorizontalAlignment::center,
                                   VerticalAlignment vertical = VerticalAlignment::top) {
    return cascading(make<QZStrokedLabelTTF>(text, fontName, fontSize, dimensions, horizontal, vertical));
  }

  // The outline is 1 wide whatever width is given, so 3 looks the same as 1, and update has no
  // effect.
  void enableStroke(Color color, float /*width*/ = 1, bool /*update*/ = true) { setOutline(TextOutline{color, 1}); }
  void disableStroke(bool /*update*/ = true) { setOutline(std::nullopt); }

 private:
  static QZStrokedLabelTTF* cascading(QZStrokedLabelTTF* label) {
    // A null from make is passed on to the caller.
    if (label) label->setCascadeOpacityEnabled(true);
    return label;
  }
};
