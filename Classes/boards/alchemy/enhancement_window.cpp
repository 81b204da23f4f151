/*
 * Shows what one level of enhancing changes in a piece, either as a preview or after the fact.
 * init works out the missing neighbour of the given piece, one level up or down, and passes the
 * pair to show. That method builds the rows of values, fits the frame to their height and replaces
 * what the window showed before.
 */
#include "Classes/boards/alchemy/enhancement_window.h"

#include <algorithm>

#include "Classes/boards/alchemy/alchemy_lessons.h"
#include "Classes/boards/items/value_rows.h"
#include "Classes/items/gear/enhancing.h"
#include "Classes/items/gear/equip_wrapper.h"
#include "Classes/ui/guide/lesson_step.h"
#include "Classes/ui/lists/scroll_view.h"

using namespace ui;

namespace {

constexpr float kWidth = 305, kHead = 62, kMaxValues = 165;

/// Returns the attributes that enhancing can raise. Those that don't rise any further in this piece are marked as the
/// maximum.
std::vector<ValueRow> rowsFor(Gear* before, Gear* after) {
  const QZEquipWrapper piece(after);
  std::vector<ValueRow> rows;
  for (const std::string_view key : getReadableAttributes()) {
    // Attributes that enhancing doesn't touch on this piece get no row.
    if (after->getEnhancePlus()->getAttribute(key) == ATTRIBUTE_NOT_SET) continue;
    const bool stays =
        changeOf(key, valueOr(before->getAttribute(key)), valueOr(after->getAttribute(key))) == Change::none;
    // An unchanged value alone doesn't prove the maximum: it counts only if the piece has no
    // improvement for that attribute either. Reaching the cap is enough by itself.
    const bool highest =
        isEnhanceValueCapTheThreshold(after, key) || (stays && !piece.getEnhanceImproveByAttributeName(key));
    rows.push_back({.key = key, .note = highest ? " ( 最大 )" : ""});
  }
  return rows;
}

Node* levelPlate(const Gear* piece) {
  Node* plate = picture("lab_level_bg.png");
  lay(*plate, {{text("Lv " + std::to_string(getItemEnhanceLevel(piece)), {16, kWhite}), at(kCentre)}});
  return plate;
}

}  // namespace

// The piece is the lower one in a preview and the higher one in a result. At level 3, a preview
// shows 3 and 4; for a result the piece must already be at 4, and level 3 is derived from it.
bool QZEnhancementWindow::init(Gear* piece, Moment moment) {
  if (!initWithFrameSize({kWidth, kHead})) return false;
  if (moment == preview) {
    show("升级后 ", piece, enhanceToNew(piece, 1), 20);
  } else {
    // The larger room, 60 instead of 20, leaves space for the button below the values.
    show("升级至 ", enhanceToNew(piece, -1), piece, 60);
    confirm_ = button(0, "btn_common_green_m.png", "btn_text_confirm.png", {this, &QZEnhancementWindow::closeClicked});
    lay(getWindowNode(), {{confirm_, at(kBottom, 0, 35)}});
  }
  return true;
}

// Runs for both moments, so closing a preview reports this step as well.
void QZEnhancementWindow::windowWillBeRemoved() { finishLessonStep(AlchemyLessons::kSeeEnhanced); }

void QZEnhancementWindow::show(std::string_view words, Gear* before, Gear* after, float room) {
  ValueRows* values = ValueRows::compare(before, after, rowsFor(before, after));
  // Values 100 high in a preview give a frame of 62 + 100 + 20 = 182. Values 200 high are cut to
  // 165 and scroll, so a result is at most 62 + 165 + 60 = 287 high.
  const Size all = values->getContentSize(), view{all.width, std::min(all.height, kMaxValues)};
  Node* shown = all.height > view.height ? QZScrollView::createForReading(view, values) : static_cast<Node*>(values);
  // Has to precede the content, which takes its size from the frame.
  setFrameSize({kWidth, kHead + view.height + room});

  auto* content = Node::create();
  content->setContentSize(getFrameSize());
  Node *from = levelPlate(before), *arrow = picture("tip_green_arrow.png"), *to = levelPlate(after);
  Label* caption = text(words, {13});
  lay(*content, {{arrow, at(kTop, 20, -32)},
                 {from, {kLeft, {-10, 0}, arrow, kRight}},
                 {to, rightOf(arrow, 10)},
                 {caption, {kLeft, {-8, 0}, from, kRight}},
                 {shown, at(kBottom, -view.width / 2, room).by(kBottomLeft)}});
  // Replaces the former content, so show can be called again for another pair.
  replaceChild(getWindowNode(), content_, content, at(0, 0));
}
