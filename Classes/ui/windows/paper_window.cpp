/*
 * Draws a stretchable paper frame, then adds the corner ornaments and places the close button at
 * the top right.
 */
#include "Classes/ui/windows/paper_window.h"

using namespace ui;

Node* PaperWindow::createFrameNodeWithFrameSize(Size size) { return patch("frm_board_bg_sec.png", size, {16, 16}); }

void PaperWindow::doLayout() {
  lay(layFrame(), corners("frm_corner_common.png", 25, 25));
  lay(getWindowNode(), {{&getCloseButton(), at(kTopRight, -12, -20)}});
}
