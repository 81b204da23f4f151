#include "Classes/boards/guild/buildings/building_board.h"
#include "Classes/boards/guild/buildings/offers_page.h"
#include "Classes/features/guild/buildings/bless.h"
#include "Classes/features/guild/deals.h"
#include "Classes/features/guild/guild_manager.h"
#include "Classes/ui/boards/board.h"
#include "Classes/ui/windows/answer.h"

using namespace ui;

namespace {

QZGuildBlessBuilding* place() { return guilds().get(&QZGuildInfo::getGuildBlessBuilding); }

/// The last one first.
std::string rewardsOf(const QZGuildBlessTypeInfo& blessing) {
  std::string words;
  for (size_t left = blessing.rewardList.size(); left > 0; --left) {
    const QZItem& reward = *blessing.rewardList[left - 1];
    words += std::to_string(reward.getAmount()) + reward.getName() + (left == 1 ? "" : left == 2 ? "和" : "、");
  }
  return words;
}

/// A blessing: what it does, and how often he may still have it today.
class BlessCell final : public RecordCell<int> {
 public:
  static constexpr float kHeight = 73;

 private:
  void _updateInfo() override {
    const std::string type = std::to_string(getData());
    const QZGuildBlessTypeInfo* blessing = place() ? place()->getGuildBlessInfoByType(getData()) : nullptr;
    removeAllChildren();
    lay(*this, {{patch("frm_board_substrate.png", {230, 66}), at(kTopLeft).by(kTopLeft)},
                {patch("item_common_bg.png"), at(8, 65).by(kTopLeft)},
                {picture("icon_bless_type_" + type + ".png"), at(29, 44)}});
    if (!blessing) return;
    const bool isOpen = place()->getBuildingLevel() >= blessing->requiredGuildLevel;
    Label* left = isOpen ? text("剩余次数：" + std::to_string(blessing->remainTimes), {11})
                         : text("解锁等级：" + std::to_string(blessing->requiredGuildLevel) + "级", {11, {230, 0, 0}});
    auto* bless = button(0, "btn_common_green_s_2.png", "btn_text_bless_type_" + type + ".png", {},
                         {.titleOffset = {0, 2}, .grey = true, .asWide = true});
    bless->setEnabled(isOpen && blessing->remainTimes > 0);
    Label* words = text(blessing->blessDescription, {.size = 11, .width = 165, .align = HorizontalAlignment::left});
    lay(*this, {{words, at(56, 65).by(kTopLeft)}, {left, at(56, 14).by(kBottomLeft)}, {element(bless), at(184, 22)}});
  }
};

class BlessPage final : public OffersPage<BlessCell> {
  int building() const override { return GUILD_BLESS; }
  std::vector<int> offers() override {
    std::vector<int> types;
    if (place())
      for (const auto& blessing : place()->getBlessTypes()) types.push_back(blessing.blessType);
    return types;
  }

  void tapped(BlessCell* cell, int) override {
    const int type = cell->getData();
    const QZGuildBlessTypeInfo* blessing = place() ? place()->getGuildBlessInfoByType(type) : nullptr;
    if (!blessing) return tell("获取祈福信息失败");
    if (!blessing->blessPrice) return tell("获取祈福价格失败");
    if (blessing->rewardList.empty()) return tell("获取祈福奖励信息失败");
    confirm("您确定要花费" + std::to_string(blessing->blessPrice->getAmount()) + blessing->blessPrice->getName() +
                "获得" + rewardsOf(*blessing) + "吗？",
            [page = Weak(this), type] {
              if (page) page->deal([type] { return guildDeals().bless(type); });
            });
  }
};

class BlessBoard final : public BuildingBoard {
 public:
  BlessBoard() : BuildingBoard(GUILD_BLESS) {}

 private:
  std::vector<Tab> tabs() override { return {{"tab_text_bless", make<BlessPage>()}, help()}; }
};

const Board entered({.kind = BOARD_GUILD_BLESS, .create = [] { return make<BlessBoard>(); }});

}  // namespace
