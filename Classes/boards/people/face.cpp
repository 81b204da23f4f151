#include "Classes/boards/people/face.h"

#include "Classes/features/people/person.h"
#include "Classes/ui/layout/layout.h"

QZSingleButton* createFace(const Person& who, int tag, QZSingleButton::Handler onTap) {
  return ui::button(tag, "item_common_bg.png", "avatar_" + std::to_string(who.getDesc().getRoleID()) + ".png",
                    std::move(onTap));
}
