/*
 * Draws a place in a team, with or without a member, and plays the animations for removing one.
 * The table sets the removing flag before the data, as the drawing depends on it.
 */
#include "Classes/boards/guild/wars/lineups/member_cell.h"

#include "Classes/boards/people/face.h"
#include "Classes/ui/layout/layout.h"
#include "engine/motion/actions.h"

using namespace ui;

void QZGuildSnatchMemberCell::_updateInfo() {
  constexpr Point kFace{21.5f, kHeight - 21.5f};
  removeAllChildren();
  // Cells are reused, and a faded one would stay invisible, so actions and opacity are reset
  // before drawing.
  stopAllActions();
  setOpacity(255);
  const QZGuildSnatchWarMemberInfo* member = getData();
  if (!member) {
    lay(*this, {{element(button(FACE, "item_common_bg.png", "", {})), at(kFace.x, kFace.y)}});
    return;
  }
  const Person& person = member->getPerson();
  face_ = element(createFace(person.getDesc().getRoleID(), member->getTaoismType(), {}));
  lay(*this, {{face_, at(kFace.x, kFace.y)},
              {text(person.getName(), {10}), at(0, 10).by(kBottomLeft)},
              {text(std::to_string(member->getPower()), {10}), at(0, 0).by(kBottomLeft)}});
  if (!getIsRemoving()) return;
  lay(*this, {{picture("frm_remove_mask.png"), at(kFace.x + 15, kFace.y - 15)}});
  face_->getCore()->runAction(act::forever(act::sequence({act::rotateTo(.1f, 10), act::rotateTo(.2f, -10)})));
}

void QZGuildSnatchMemberCell::pretendRemoveCell() {
  constexpr float kGoes = .2f;
  setEnabled(false);
  // Needs a cell that has shown a member, as an empty place doesn't set face_.
  face_->getCore()->runAction(act::scaleTo(kGoes, .2f));
  // The delegate hears of it only after the fade, so it may then rebuild the table.
  runAction(act::sequence({act::fadeOut(kGoes), act::call([this] {
                             if (auto* delegate = getCellDelegate()) delegate->onCellRemovedFinished(this, FACE);
                           })}));
}
