/*
 * Builds what is common to the windows where two guilds meet: a board between flags, a plate for
 * each guild, and rows of fighters at the lower corners. init creates the board first, since
 * showGuild places its plates on it. showFighters creates the row that runToMiddle later moves a
 * member in, so it has to come first for that side. Both rows are kept in sides_, and showing a
 * guild or its fighters again replaces the earlier nodes.
 */
#include "Classes/boards/guild/wars/sides/sides_window.h"

#include <algorithm>

#include "Classes/boards/guild/guild_plate.h"
#include "Classes/heroes/body/hero_figure.h"
#include "Classes/lib/account_interfaces.h"
#include "Classes/ui/frames/frm_board_bg_spr.h"
#include "Classes/ui/layout/layout.h"
#include "engine/motion/actions.h"
#include "engine/stage/director.h"

using namespace ui;

bool SidesWindow::init(std::string_view title) {
  if (!FullBoard::init()) return false;
  board_ = QZWoodFrmBoardBgSpr::create({376, 220});
  lay(*this, {{board_, at(kCentre, 0, -80).by(kBottom)},
              {picture("flag_lb.png"), at(kCentre, -186, -82).by(kBottomRight)},
              {picture("flag_rb.png"), at(kCentre, 186, -82).by(kBottomLeft)}});
  lay(*board_, {{picture(title), at(kTop, 0, -12)}});
  return true;
}

Node* SidesWindow::createGround() {
  const Size window = director().getWinSize();
  Node* ground = Node::create();
  ground->setContentSize(window);
  auto* sky = QZSprite::create("levels/level_static_bg/level_static_6_bg.png");
  const Size size = sky->getContentSize();
  // Each direction is stretched only if the picture is too small. A window 600 wide with a picture
  // 500 wide gives 1.2, while a larger picture keeps its size and sticks out evenly around the
  // centre.
  sky->setScaleX(std::max(1.f, window.width / size.width));
  sky->setScaleY(std::max(1.f, window.height / size.height));
  lay(*ground, {{sky, at(kCentre)}});
  return ground;
}

void SidesWindow::showGuild(Side side, int level, const std::string& name) {
  Node* plate = createGuildPlate(level, name);
  plate->setScale(.85f);
  // The places mirror each other on the board, which is 376 wide: 376 - 92 = 284.
  replaceChild(*board_, sides_[side].plate, plate, at(side == LEFT ? 92 : 284, 187));
}

// --- The fighters beside the board

namespace {

enum Part { HERO, NAME };
constexpr float kRim = 32, kApart = 44;  // position of the first fighter, and distance to the next

}  // namespace

// The tag is the member's rid, by which runToMiddle finds the fighter again. If no figure can be
// created, the fighter consists of the name alone.
Node* SidesWindow::createFighter(Side side, const Person& person, float above) {
  Node* fighter = Node::create();
  fighter->setTag(person.getRid());
  if (HeroFigure* hero = HeroFigure::create(person.getDesc())) {
    hero->setScaleX(side == LEFT ? -1 : 1);
    lay(*fighter, {{hero, at(0, 0), HERO}});
  }
  const bool isSelf = person.getRid() == savedGame().getCurrentNumRid();
  auto* name = text(person.getName(), {12, isSelf ? kYellow : kWhite});
  name->setOutline(TextOutline{{0, 0, 0}});
  // The first fighter stands 32 from the window's edge, so a name up to 64 wide still fits when
  // centred above it.
  shrinkTo(*name, 2 * kRim);
  lay(*fighter, {{name, at(0, 58 + above), NAME}});
  return fighter;
}

/// Shows a guild's first four fighters, the first one in front. Their names are at two heights, so that they don't
/// overlap.
void SidesWindow::showFighters(Side side, const QZGuildSnatchWarMemberInfo::List& members) {
  constexpr size_t kMax = 4;
  constexpr float kRow = 12;
  Ref<Node>& fighters = sides_[side].fighters;
  const float inwards = side == LEFT ? 1 : -1;
  replaceChild(*this, fighters, Node::create(), side == LEFT ? at(kRim, 4) : at(kBottomRight, -kRim, 4), kNoTag, 1);
  for (size_t i = 0; i < std::min(members.size(), kMax); ++i) {
    Node* fighter = createFighter(side, members[i]->getPerson(), i % 2 ? kRow : 0);
    // The third fighter on the right has i = 2, so it stands at 44 * 2 * -1 = -88 with order -2,
    // behind the two before it.
    lay(*fighters,
        {{fighter, at(kApart * static_cast<float>(i) * inwards, 0), fighter->getTag(), -static_cast<int>(i)}});
  }
}

/// Moves a member to the middle, and hides the names of the others, which it passes.
void SidesWindow::runToMiddle(Side side, const QZGuildSnatchWarMemberInfo& member) {
  constexpr float kWay = 150, kSeconds = 1.5f;
  Node& fighters = *sides_[side].fighters;
  Node* fighter = fighters.getChildByTag(member.getRid());
  // A member beyond the first four has no node yet, so one is added at the row's origin.
  if (!fighter) lay(fighters, {{fighter = createFighter(side, member.getPerson(), 0), at(0, 0)}});
  // Each fighter has a NAME child, but HERO can be missing, which is why only the figure is
  // checked for null.
  for (const auto& one : fighters.getChildren()) one->getChildByTag(NAME)->setVisible(one == fighter);
  auto* hero = static_cast<HeroFigure*>(fighter->getChildByTag(HERO));
  if (!hero) return;
  hero->run(true);
  // The target is measured from the row's origin, so on the left a member stops 32 + 150 = 182
  // from the window's edge, whichever place it started from.
  fighter->runAction(act::sequence(
      {act::moveTo(kSeconds, {side == LEFT ? kWay : -kWay, 0}), act::call([hero] { hero->run(false); })}));
}
