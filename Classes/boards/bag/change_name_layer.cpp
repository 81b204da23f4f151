#include "Classes/boards/bag/change_name_layer.h"

#include "Classes/items/bag/bag_manager.h"
#include "Classes/items/item.h"
#include "Classes/items/item_ids.h"
#include "Classes/ui/layout/ask.h"
#include "Classes/ui/layout/layout.h"
#include "Classes/ui/texts/prompt_box.h"

using namespace ui;

bool QZChangeNameLayer::initWithFrameSize(Size size) {
  if (!QZAlertFrameLayer::initWithFrameSize(size)) return false;
  name_ = PromptBox::create({170, 35}, kHeroName);
  lay(getWindowNode(), {{text("修改角色昵称", {16, kLightBrown}), at(kCentre, 0, 48)}, {name_, at(kCentre, 0, 10)}});
  lay(getWindowNode(), okCancel(*this, &QZChangeNameLayer::rename));
  return true;
}

void QZChangeNameLayer::rename(Object*) {
  const std::string name = name_->ask();
  if (name.empty()) return;
  if (!bag().containsItem(ID_ROLE_RENAME_ITEM_)) return tell("改名道具不足");
  ask(
      *this, [name] { return QZBagManager::sharedManager()->changeRoleName(name), true; },
      [this](const QZError* error) {
        if (error) return;  // the bag has told the player
        tell("改名成功");
        closeWindow();
      });
}
