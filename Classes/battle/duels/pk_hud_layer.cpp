/*
 * Lays out and refreshes what a duel shows over the map: a clock at the top centre, a bar and a
 * name for each hero, and a latency label per side. The left hero uses the role bar of the base
 * layer, while the right one has a separate bar in `rival_`. `init` makes the labels that later
 * updates write to, and `createDeputyRoleBar` has to run before the functions that update the
 * rival.
 */
#include "Classes/battle/duels/pk_hud_layer.h"

#include <algorithm>
#include <cmath>

#include "Classes/battle/hud/buff_component.h"
#include "Classes/battle/hud/role_info_bar.h"
#include "Classes/boards/meeting/seat_card.h"
#include "Classes/data/fighters/game_obj_data.h"
#include "Classes/heroes/body/role_obj.h"
#include "Classes/ui/layout/layout.h"
#include "engine/motion/actions.h"

using namespace ui;

namespace {

// Names sit 42 below the top edge and latencies another 12 lower, at -54.
constexpr float kNameSize = 9, kBelowBars = -42, kPause = 40;

Label* nameOf(const QZRoleObj& hero) {
  Label* name = text(hero.getRoleInfoDesc()->getRoleName(), {kNameSize, kWhite});
  name->setOutline({{{40, 12, 10}, 1}});
  return name;
}

/// Creates the label for a latency. Its outline makes it readable on any background.
Ref<Label> createLatency() {
  Label* latency = text("", {kNameSize});
  latency->setOutline({{kWhite, 1}});
  latency->setVisible(false);
  return latency;
}

// A negative number means that there is no measurement. The label then stays as it is, so an
// earlier value remains visible; 0 counts as known.
void showIfKnown(Label& latency, long milliseconds) {
  if (milliseconds < 0) return;
  showLatency(latency, static_cast<int>(milliseconds));
  latency.setVisible(true);
}

}  // namespace

bool QZPKHUDLayer::init(QZHUDDelegate* delegate) {
  if (!QZHUDLayer::init(delegate)) return false;
  QZSprite* plate = picture("frm_coutdown_bg.png");
  time_ = text("60", {22, {255, 244, 214}});
  hostLatency_ = createLatency(), deputyLatency_ = createLatency();
  lay(*plate, {{time_, at(kCentre)}});
  lay(*this, {{plate, at(kTop, 0, -24)},
              {hostLatency_, at(kTopLeft, 54, kBelowBars - 12).by(kLeft)},
              {deputyLatency_, at(kTopRight, -kPause - 50, kBelowBars - 12).by(kRight)}});
  return true;
}

void QZPKHUDLayer::createHostRoleBar(const QZRoleObj& hero) {
  createRoleInfoBar(hero.getData()->id, hero.getLevel());
  lay(*this, {{nameOf(hero), at(kTopLeft, 54, kBelowBars).by(kLeft)}});
}

/// Creates the bar of the right hero. Leaves room for the pause button at the edge.
void QZPKHUDLayer::createDeputyRoleBar(const QZRoleObj& hero) {
  rival_ = QZRoleInfoBar::create(hero.getData()->id, true);
  rival_->setLevel(hero.getLevel());
  lay(*this, {{rival_, at(kTopRight, -kPause, -4).by(kTopRight)},
              {nameOf(hero), at(kTopRight, -kPause - 50, kBelowBars).by(kRight)}});
}

void QZPKHUDLayer::updateRivalHp(const QZRoleObj& rival) { rival_->setHp(rival.getHP(), rival.getSumHPBase()); }
void QZPKHUDLayer::updateRivalMp(const QZRoleObj& rival) { rival_->setMp(rival.getMP(), rival.getSumMPBase()); }
// Unlike HP and MP, the energy is passed as a share of its base, not as two numbers.
void QZPKHUDLayer::updateRivalHyperEnergy(const QZRoleObj& rival) {
  rival_->setHyperEnergy(rival.getHyperEnergy() / QZRoleObj::getHyperEnergyBase(), rival.getHyperEnabled());
}

// Rounds to whole seconds, stops at 99 and pads to two digits, so that the clock keeps its width:
// 59.6 gives "60", 7.2 gives "07" and 120 gives "99".
void QZPKHUDLayer::updateFightTime(float seconds) {
  constexpr long kMax = 99;
  const std::string shown = std::to_string(std::min(std::lround(seconds), kMax));
  time_->setString(shown.size() < 2 ? "0" + shown : shown);
}

void QZPKHUDLayer::showFight() {
  QZSprite* go = picture("tip_go.png");
  go->setScale(1.5f);
  // The sign removes itself after half a second, so no member has to keep it.
  go->runAction(act::sequence({act::wait(.5f), act::removeSelf()}));
  lay(*this, {{go, at(kCentre)}});
}

void QZPKHUDLayer::updateHostLatency(long milliseconds) { showIfKnown(*hostLatency_, milliseconds); }
void QZPKHUDLayer::updateDeputyLatency(long milliseconds) { showIfKnown(*deputyLatency_, milliseconds); }
