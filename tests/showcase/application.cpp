/*
 * Runs the engine with two scenes of its own in place of the game. The engine gets this class
 * through Application::create() at the end; launched() then sets the search paths and the design
 * size before it makes the first scene, which needs both.
 */
#include "engine/files/files.h"
#include "engine/platform/shell.h"
#include "engine/stage/director.h"
#include "engine/stage/transition.h"
#include "tests/showcase/camp.h"
#include "tests/showcase/meadow.h"

namespace showcase {

using namespace engine;

/// An application that shows the features of the engine, without the game.
class Showcase : public Application {
 public:
  Showcase() {
    natives().set("nativeSetExternalAssetPath",
                  [](const ShellValues&) { return ShellValue(); });  // the showcase has its own pictures
  }
  bool launched() override {
    files().setSearchPaths({"tests/showcase/art", "tests/data/figures"});
    director().setDesignSize({480, 320}, Director::Keep::height);
    director().replaceScene(make<Meadow>());
    return true;
  }
  void enteredBackground() override {
    director().pause();
    director().stopLoop();
  }
  void enteredForeground() override {
    director().startLoop();
    director().resume();
  }
  /// Returns 1 by day, 2 by night.
  int getGlobalState() const override {
    Scene* scene = director().getRunningScene();
    // During a fade the running scene is the transition, so the scene it leads to counts: 2 as
    // soon as the fade to the camp starts. Any other scene, or none, gives 0.
    if (auto* transition = dynamic_cast<Transition*>(scene)) scene = transition->getIncoming();
    return dynamic_cast<Meadow*>(scene) ? 1 : dynamic_cast<Camp*>(scene) ? 2 : 0;
  }
};

}  // namespace showcase

std::unique_ptr<engine::Application> engine::Application::create() { return std::make_unique<showcase::Showcase>(); }
