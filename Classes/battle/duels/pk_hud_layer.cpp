#include "Classes/battle/duels/pk_hud_layer.h"

#include <algorithm>
#include <cmath>

#include "Classes/battle/hud/buff_component.h"
#include "Classes/battle/hud/role_info_bar.h"
#include "Classes/data/fighters/game_obj_data.h"
#include "Classes/heroes/body/role_obj.h"
#include "Classes/ui/layout/layout.h"
#include "engine/motion/actions.h"

using namespace ui;

namespace {

constexpr float kNameSize = 9, kBelowBars = -42;

Label* nameOf(const QZRoleObj& hero) {
  Label* name = text(hero.getRoleInfoDesc()->getRoleName(), {kNameSize, kWhite});
  name->setOutline({{{40, 12, 10}, 1}});
  return name;
}

void showLatency(Label& label, long milliseconds) {
  constexpr struct {
    long below;
    Color color;
  } kLooks[] = {{100, {0, 0, 200}}, {350, {0, 100, 0}}, {700, {100, 100, 0}}, {LONG_MAX, {200, 0, 0}}};
  label.setString("延迟:" + std::to_string(milliseconds));
  label.setColor(std::ranges::find_if(kLooks, [&](const auto& look) { return milliseconds < look.below; })->color);
  label.setVisible(true);
}

}  // namespace

bool QZPKHUDLayer::init(QZHUDDelegate* delegate) {
  if (!QZHUDLayer::init(delegate)) return false;
  QZSprite* plate = picture("frm_coutdown_bg.png");
  time_ = text("60", {22, {255, 244, 214}});
  hostLatency_ = text("", {10}), deputyLatency_ = text("", {10});
  lay(*plate, {{time_, at(kCentre)}});
  lay(*this, {{plate, at(kTop, 0, -24)},
              {hostLatency_, at(kTopLeft).by(kTopLeft)},
              {deputyLatency_, at(kTopRight).by(kTopRight)}});
  for (Label* latency : {hostLatency_.get(), deputyLatency_.get()}) latency->setVisible(false);
  return true;
}

void QZPKHUDLayer::createHostRoleBar(const QZRoleObj& hero) {
  createRoleInfoBar(hero.getData()->id, hero.getLevel());
  lay(*this, {{nameOf(hero), at(kTopLeft, 54, kBelowBars).by(kLeft)}});
}

/// Between him and the edge there is the pause button.
void QZPKHUDLayer::createDeputyRoleBar(const QZRoleObj& hero) {
  constexpr float kPause = 40;
  rival_ = QZRoleInfoBar::create(hero.getData()->id, true);
  rival_->setLevel(hero.getLevel());
  lay(*this, {{rival_, at(kTopRight, -kPause, -4).by(kTopRight)},
              {nameOf(hero), at(kTopRight, -kPause - 50, kBelowBars).by(kRight)}});
}

void QZPKHUDLayer::updateRivalHp(const QZRoleObj& rival) { rival_->setHp(rival.getHP(), rival.getSumHPBase()); }
void QZPKHUDLayer::updateRivalMp(const QZRoleObj& rival) { rival_->setMp(rival.getMP(), rival.getSumMPBase()); }
void QZPKHUDLayer::updateRivalHyperEnergy(const QZRoleObj& rival) {
  rival_->setHyperEnergy(rival.getHyperEnergy() / QZRoleObj::getHyperEnergyBase(), rival.getHyperEnabled());
}

void QZPKHUDLayer::updateFightTime(float seconds) {
  constexpr long kMost = 99;
  const std::string shown = std::to_string(std::min(std::lround(seconds), kMost));
  time_->setString(shown.size() < 2 ? "0" + shown : shown);
}

void QZPKHUDLayer::showFight() {
  QZSprite* go = picture("tip_go.png");
  go->setScale(1.5f);
  go->runAction(act::sequence({act::wait(.5f), act::removeSelf()}));
  lay(*this, {{go, at(kCentre)}});
}

void QZPKHUDLayer::updateHostLatency(long milliseconds) { showLatency(*hostLatency_, milliseconds); }
void QZPKHUDLayer::updateDeputyLatency(long milliseconds) { showLatency(*deputyLatency_, milliseconds); }
