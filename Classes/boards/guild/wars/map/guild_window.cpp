/*
 * Builds the window for one guild on the map: its plate and figures, and below them the buttons
 * for what the player may do with it. showActions() turns the bits from GuildMap into buttons and
 * gives each one its action as tag; act() reads the tag back and starts the matching request.
 * After a successful application or declaration the buttons are built again, since the possible
 * actions may have changed. guild_ has to be set before the first showActions(), which reads it.
 */
#include "Classes/boards/guild/wars/map/guild_window.h"

#include "Classes/boards/guild/guild_plate.h"
#include "Classes/boards/guild/wars/lineups/deployment_window.h"
#include "Classes/boards/guild/wars/map/war_window.h"
#include "Classes/features/guild/guild_manager.h"
#include "Classes/features/guild/joining.h"
#include "Classes/features/guild/wars/guild_map.h"
#include "Classes/features/guild/wars/guild_wars.h"
#include "Classes/paying/pay.h"
#include "Classes/ui/boards/show_over.h"
#include "Classes/ui/frames/capsule_spr.h"
#include "Classes/ui/layout/ask.h"
#include "Classes/ui/windows/answer.h"

using namespace ui;

namespace {

using M = GuildMap;

// An action's value is a bit of the mask that showActions() tests, and also the tag of its button.
// The x values form two columns, 60 and 161, so two actions of one column must not be possible at
// the same time, or their buttons would cover each other.
constexpr struct {
  M::Action action;
  const char *frame, *title;
  float x;
} kActions[] = {{M::VISIT, "btn_common_green_s.png", "btn_text_gi_visit.png", 60},
                {M::ENTER, "btn_common_green_s.png", "btn_text_gi_enter.png", 60},
                {M::APPLY, "btn_common_green_s.png", "btn_text_gi_apply.png", 161},
                {M::DECLARED, "btn_common_orange_s.png", "btn_text_gi_declared_war.png", 161},
                {M::MAKE_WAR, "btn_common_green_s.png", "btn_text_gi_make_war.png", 60},
                {M::DEPLOY, "btn_common_orange_s.png", "btn_text_gi_deploy.png", 161},
                {M::DECLARE_WAR, "btn_common_orange_s.png", "btn_text_gi_declare_war.png", 161}};

Node* capsule(const char* caption, const std::string& value) {
  auto* plate = QZCapsuleSpr::createWithDefaultImage({160, 25}, text(caption, {12}), text(value, {14}));
  plate->setFirstSizeMin(Size{45, 0});
  plate->setSecondLabelAlignment(HorizontalAlignment::center);
  plate->adjustCapsuleSize();
  return plate;
}

}  // namespace

bool QZGuildIslandEntranceLayer::init(QZGuildInfo* guild) {
  if (!guild || !initWithFrameSize({225, 218})) return false;
  guild_ = guild;
  const std::string members =
      std::to_string(guild->getMemberAmount()) + "/" + std::to_string(guild->getMemberAmountMax());
  lay(getWindowNode(), {{createGuildPlate(guild->getLevel(), guild->getName()), at(kBottom, 0, 182)},
                        {capsule("盟主", guild->getPresidentName()), at(kBottom, 0, 148)},
                        {capsule("成员", members), at(kBottom, 0, 115)},
                        {capsule("繁荣度", std::to_string(guild->getProsperity())), at(kBottom, 0, 82)}});
  showActions();
  return true;
}

void QZGuildIslandEntranceLayer::showActions() {
  // Swaps the old buttons for an empty node, so that a second call doesn't add new ones on top.
  replaceChild(getWindowNode(), actions_, Node::create(), at(0, 0));
  const int possible = M::getAvailabelActionToOtherGuild(guild_);
  for (const auto& [action, frame, title, x] : kActions) {
    if (!(possible & action)) continue;
    auto* way =
        button(action, frame, title, {this, &QZGuildIslandEntranceLayer::act}, {.titleOffset = {0, 3}, .grey = true});
    // A declared war keeps its button only as a notice, since act() has no case for it.
    way->setEnabled(action != M::DECLARED);
    lay(*actions_, {{way, at(x, 43)}});
  }
}

void QZGuildIslandEntranceLayer::act(Object* sender) {
  switch (static_cast<Node*>(sender)->getTag()) {
    case M::APPLY:
      return apply();
    case M::MAKE_WAR:
      return askThen(*this, [this] { return guildWars().requestGuildMakeWar(guild_); },
                     {this, &QZGuildIslandEntranceLayer::showWar});
    case M::DEPLOY:
      return askThen(
          *this, [] { return guildWars().requestGuildDeployInfo(); },
          [this] { showOver(*this, QZGuildDeclareWarDeployLayer::create()); });
    case M::DECLARE_WAR:
      return declareWar();
    default:
      guilds().requestToEnterGuildTown(guild_->getGID());
  }
}

void QZGuildIslandEntranceLayer::showWar() {
  Node* war = QZGuildDeclareWarMakeLayer::create(guild_);
  war ? showOver(*this, war) : showTip("该仙盟信息获取失败");
}

void QZGuildIslandEntranceLayer::apply() {
  if (guild_->getIsApplying()) return showTip("申请请求正在审核中，请耐心等待");
  ask(
      *this, [this] { return guildJoining().requestToJoinGuild(guild_->getGID()); },
      [this](const QZError* error) {
        if (error) return;
        // A player who has a guild by now was taken in at once; only one still without a guild has
        // an application pending.
        guild_->setIsApplying(!guilds().getGuild());
        showActions();
      });
}

/// Declares war. This costs tokens if the player's guild ranks higher than the other one.
void QZGuildIslandEntranceLayer::declareWar() {
  const QZGuildInfo* own = guilds().getGuild();
  // A larger number is a lower rank: own rank 5 against rank 3 is free, own rank 2 against 3 costs
  // tokens. Equal ranks are free too.
  if (!own || guildMap().getGuildRankByGID(own->getGID()) >= guildMap().getGuildRankByGID(guild_->getGID()))
    return declare(false);
  if (!isForSale(QZStoreManager::DECLARE_GUILD_WAR)) return;
  const int price = store().getPurchaseDirectlyPriceByType(QZStoreManager::DECLARE_GUILD_WAR);
  confirm(*this, "仙盟排名高于目标仙盟，是否消耗" + std::to_string(price) + "个神木令进行宣战呢？",
          [this] { declare(true); });
}

void QZGuildIslandEntranceLayer::declare(bool needCost) {
  // The request holds needCost by reference, so ask() has to run it before declare() returns.
  ask(
      *this, [&] { return guildWars().requestGuildDeclareWar(guild_, needCost); },
      [this](const QZError* error) {
        if (!error) showActions();
      });
}
