/*
 * Builds the face button from a role's ID, either for a person or for a bare role with a badge on
 * top.
 */
#include "Classes/boards/people/face.h"

#include "Classes/features/people/person.h"
#include "Classes/ui/layout/layout.h"
#include "Classes/ui/marks/taoism_badge.h"

using namespace ui;

static QZSingleButton* faceOf(int roleId, int tag, QZSingleButton::Handler onTap) {
  return button(tag, "item_common_bg.png", "avatar_" + std::to_string(roleId) + ".png", std::move(onTap));
}

QZSingleButton* createFace(const Person& who, int tag, QZSingleButton::Handler onTap) {
  return faceOf(who.getDesc().getRoleID(), tag, std::move(onTap));
}

QZSingleButton* createFace(int roleId, int taoism, QZSingleButton::Handler onTap) {
  QZSingleButton* face = faceOf(roleId, 0, std::move(onTap));
  TaoismBadge* badge = TaoismBadge::create(taoism);
  badge->setScale(.56f);
  // The badge lies on the button's core, at z-order 1, to stay above the face. It sits slightly
  // inside the top right corner.
  lay(*face->getCore(), {{badge, at(kTopRight, -4, -10), Node::kNoTag, 1}});
  return face;
}
