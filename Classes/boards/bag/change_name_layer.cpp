/*
 * Runs two kinds of renaming through one window. init() picks the table row that belongs to the
 * card, and title, prompt and request all come from that row, so another kind of card needs only
 * another row. rename() sends the name and closes the window on success.
 */
#include "Classes/boards/bag/change_name_layer.h"

#include <algorithm>

#include "Classes/features/guild/office.h"
#include "Classes/items/bag/bag_manager.h"
#include "Classes/items/item.h"
#include "Classes/lib/item_ids.h"
#include "Classes/ui/layout/ask.h"
#include "Classes/ui/layout/layout.h"
#include "Classes/ui/texts/prompt_box.h"

using namespace ui;

struct QZChangeNameLayer::Renaming {
  int card;
  const char* title;
  Prompt prompt;
  // A plain function pointer, so the lambdas in the table can't capture anything.
  bool (*rename)(const std::string& name);
};

const QZChangeNameLayer::Renaming QZChangeNameLayer::kRenamings[] = {
    {ID_ROLE_RENAME_ITEM_, "修改角色昵称", kHeroName,
     [](const std::string& name) { return QZBagManager::sharedManager()->changeRoleName(name); }},
    {ID_GUILD_RENAME_ITEM_,
     "修改仙盟名称",
     {.hint = "请输入仙盟名称", .signs = 6, .objection = objectionToName},
     [](const std::string& name) { return guildOffice().changeGuliddName(name); }}};

bool QZChangeNameLayer::init(int card) {
  row_ = std::ranges::find(kRenamings, card, &Renaming::card);
  // For an unknown card row_ points past the table, so this test must come before row_ is read.
  if (row_ == std::end(kRenamings) || !initWithFrameSize({306, 148})) return false;
  name_ = PromptBox::create({170, 35}, row_->prompt);
  lay(getWindowNode(), {{text(row_->title, {16, kLightBrown}), at(kCentre, 0, 48)}, {name_, at(kCentre, 0, 10)}});
  lay(getWindowNode(), okCancel(*this, &QZChangeNameLayer::rename));
  return true;
}

void QZChangeNameLayer::rename(Object*) {
  const std::string name = name_->ask();
  if (name.empty()) return;
  // Checked when sending, since the bag may have changed while the window was open.
  if (!bag().containsItem(row_->card)) return showTip("改名道具不足");
  // The request refers to the local name, so it has to run before rename() returns.
  ask(
      *this, [&] { return row_->rename(name); },
      [this](const QZError* error) {
        if (error) return;  // the manager has shown the reason
        showTip("改名成功");
        closeWindow();
      });
}
