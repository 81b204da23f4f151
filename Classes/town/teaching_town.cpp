/*
 * Looks for a tutorial every half second once the town has been entered, and starts one when none
 * is running and the scene is idle. Steps then aim the guide at a menu button or at a board's
 * target, and opening the right board completes a menu step.
 */
#include "Classes/town/teaching_town.h"

#include "Classes/heroes/body/role_obj.h"
#include "Classes/ui/guide/lesson_step.h"

/// Steps of tutorials that need a button in the menu.
static constexpr struct {
  unsigned step;
  BOARD_ENUM board;
} kMenu[] = {{900193, BOARD_PETS}, {900265, BOARD_PETS}, {900321, BOARD_ARTIFACT}};

void TeachingTown::onEnterTransitionFinished() {
  constexpr float kOften = .5f;
  WalkableScene::onEnterTransitionFinished();
  schedule(&TeachingTown::lookForLesson, kOften);
}

bool TeachingTown::beginLesson() {
  // The order matters: `prepareLesson` is reached only when nothing is being taught and the scene
  // is idle.
  if (isTeaching() || !isIdle() || !prepareLesson(*this, lessons())) return false;
  startLesson();
  return true;
}

void TeachingTown::lessonStepBegins(unsigned step) {
  for (const auto& button : kMenu)
    if (button.step == step) aimGuide(showInMenu(button.board));
  aimLesson(step, boards_, *this);
}

void TeachingTown::goBeside(float x, QZTownLayer& ground) {
  QZMovableObj& hero = *getRoleInTown();
  hero.setPosition({x, hero.getPosition().y});
  ground.setCameraPosition({x, ground.getCameraPosition().y}, 0);
}

/// Closes the board, which saves the player's changes.
void TeachingTown::lessonEnded() {
  if (auto* board = dynamic_cast<QZBoardProtocol*>(boards_.getBoard())) board->close();
  closeMenu();
}

void TeachingTown::functionButtonTouched(QZPopMenuLayer* menu, int board) {
  WalkableScene::functionButtonTouched(menu, board);
  // Checked after the base class has handled the touch, so a step is finished only if a board is
  // really open. Both steps for `BOARD_PETS` are reported.
  for (const auto& button : kMenu)
    if (button.board == board && boards_.getBoard()) finishLessonStep(button.step);
}
