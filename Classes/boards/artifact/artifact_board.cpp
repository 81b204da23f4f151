/*
 * Registers the artifact board and assembles it from two tab pages and a display that stays beside
 * them. The frame gets its pages from tabs(), while init adds the display to the tab content
 * afterwards. An update goes to the frame first and then to the display, which isn't one of the
 * pages and would otherwise keep old values.
 */
#include "Classes/boards/artifact/artifact_board.h"

#include "Classes/account/player.h"
#include "Classes/boards/artifact/artifact_display.h"
#include "Classes/boards/artifact/artifact_parts.h"
#include "Classes/boards/artifact/compound_page.h"
#include "Classes/boards/artifact/develop_page.h"
#include "Classes/heroes/hero.h"
#include "Classes/items/artifact/artifact_obj.h"
#include "Classes/ui/boards/board.h"
#include "Classes/ui/layout/layout.h"

using namespace ui;

static const Board registration({.kind = BOARD_ARTIFACT,
                                 .create = QZArtifactInfoBoardLayer::create,
                                 .sign = "btn_pop_artifact.png",
                                 .isOpen = [](std::string*) { return player().isArtifactOpen(); },
                                 .inFights = true,
                                 .kept = true});

void QZArtifactInfoBoardLayer::loadLayerResources() {
  loadResources("interface/layers/layer_artifact_board/layer_artifact_board.plist");
  loadResources("interface/layers/layer_alchemy_board/layer_alchemy_board.plist");  // for the balls in the gallery
}

// The second tab carries a condition and the words for when it is not met. The condition reads the
// level anew at each call, so a level gained while the board exists counts: level 1 fails, level 2
// passes.
std::vector<Tab> QZArtifactInfoBoardLayer::tabs() {
  constexpr int kMixes = 2;  // minimum level for merging fragments
  return {{"btn_text_artifact_develop.png", make<QZArtifactDevelopLayer>()},
          {"btn_text_artifact_compound.png", make<QZArtifactCompoundLayer>(),
           [] { return artifactHero().getRoleInfoDesc().getArtifact().getArtifactLevel() >= kMixes; },
           "碎片合成在灵物二式时开放"}};
}

bool QZArtifactInfoBoardLayer::init() {
  // The display is laid on the tab content, so the frame has to be set up first.
  if (!QZBoardFrameLayer::init()) return false;
  display_ = make<QZArtifactDisplayLayer>();
  lay(getTabContent(), {{display_, at(8, 8).by(kBottomLeft)}});
  return true;
}

void QZArtifactInfoBoardLayer::updateContent_impl(const QZError* error) {
  QZBoardFrameLayer::updateContent_impl(error);
  // This also gives the display its hero; its init leaves that empty.
  display_->updateInfo();
}
