/*
 * Lists the ways to fight other players, one button for each registered way that is shown at
 * present. The fights add themselves to a shared map through static `PKEntrance` objects, so this
 * board needs no knowledge of them. `init` lays out the buttons, and a tap goes through `enter`,
 * which checks the hero's level before it opens the fight.
 */
#include "Classes/boards/duels/pk_entrance_board.h"

#include "Classes/account/player.h"
#include "Classes/heroes/hero.h"
#include "Classes/ui/boards/board.h"
#include "Classes/ui/layout/ask.h"
#include "Classes/ui/marks/warn_mask_manager.h"

using namespace ui;

namespace {

const Board registration({.kind = BOARD_PK, .create = QZPKEntranceBoardLayer::create, .sign = "btn_pk_lobby.png"});

constexpr Size kFrame{446, 307};

/// Creates the note below a fight that is still being tested.
Node* createTrial(const char* words) {
  Label* label = text(words, {12, kRed});
  label->setOutline(TextOutline{kWhite, 1});
  return label;
}

}  // namespace

std::map<PKEntrance::Place, PKEntrance::Row>& PKEntrance::all() {
  // Created on first use, because the static objects that fill it may be constructed before those
  // of this file. The map sorts by `Place`, and a second entry for the same place is ignored.
  static std::map<Place, Row> ways;
  return ways;
}

void QZPKEntranceBoardLayer::loadLayerResources() {
  loadResources("interface/layers/layer_pk_entrance_board/layer_pk_entrance_board.plist");
}

bool QZPKEntranceBoardLayer::init() {
  // The buttons' size, and how far all of them move up to leave room for a note.
  constexpr float kWide = 170, kHigh = 40, kBelow = 8;
  if (!initWithFrameSize(kFrame)) return false;
  Node* arena = picture("arena_bg.png");
  lay(getWindowNode(), {{arena, at(kCentre)}});
  // Pointers into the map stay valid when it grows, so the buttons can hold them.
  std::vector<const PKEntrance::Row*> ways;
  for (const auto& [place, way] : PKEntrance::all())
    if (!way.isShown || way.isShown()) ways.push_back(&way);
  const float apart = ways.size() > 4 ? 46 : 51;
  // Centres the column, then lifts it: three buttons stand at 59, 8 and -43.
  float y = apart * static_cast<float>(ways.size() - 1) / 2 + kBelow;
  for (const PKEntrance::Row* way : ways) {
    auto* button = QZSingleButton::createWithDarkenSelectedEffect(
        way->place, patch("arena_btn_bg.png", {kWide, kHigh}), picture(way->title), [this, way](Object* touched) {
          // Sent on each tap, even if `enter` then refuses.
          post(QZ_EVENT_WARN_CONTAINER_TOUCHED, static_cast<Node*>(touched));
          enter(*way);
        });
    lay(*arena, {{button, at(kCentre, 0, y)}});
    if (way->hasNews) QZWarnMaskManager::sharedManager()->addInside(BOARD_PK, button);
    // Tests the first character, so an empty note adds neither badge nor text.
    if (*way->trial)
      lay(*arena,
          {{picture("btn_corner_icon_for_test.png"), at(kCentre, -kWide / 2 - 16, y + kHigh / 2 + 4).by(kTopLeft)},
           {createTrial(way->trial), at(kCentre, 0, y - 30)}});
    y -= apart;
  }
  return true;
}

void QZPKEntranceBoardLayer::enter(const PKEntrance::Row& way) {
  if (player().getHero()->getLevel() < way.level) {
    char why[128];
    std::snprintf(why, sizeof why, way.locked, way.level);
    return showTip(why);
  }
  way.enter(*this);
}
