#include "Classes/boards/people/face.h"

<<<<<<< HEAD
#include "Classes/features/people/person.h"
#include "Classes/ui/layout/layout.h"

QZSingleButton* createFace(const Person& who, int tag, QZSingleButton::Handler onTap) {
  return ui::button(tag, "item_common_bg.png", "avatar_" + std::to_string(who.getDesc().getRoleID()) + ".png",
                    std::move(onTap));
=======
#include "Classes/ui/layout/layout.h"
#include "Classes/ui/marks/taoism_badge.h"

using namespace ui;

QZSingleButton* createFace(int roleId, int taoism, QZSingleButton::Handler tapped) {
  QZSingleButton* face =
      button(0, "item_common_bg.png", picture("avatar_" + std::to_string(roleId) + ".png"), std::move(tapped));
  TaoismBadge* badge = TaoismBadge::create(taoism);
  badge->setScale(.56f);
  lay(*face, {{badge, at(kTopRight, -4, -5)}});
  return face;
>>>>>>> duel
}
