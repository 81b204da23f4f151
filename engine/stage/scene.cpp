/*
 * Makes a new scene as large as the window, anchored at its centre.
 */
#include "engine/stage/scene.h"

#include "engine/stage/director.h"

namespace engine {

Scene::Scene() {
  setAnchorPoint({.5f, .5f});
  setAnchorIgnoredForPosition(true);
  setContentSize(director().getWinSize());
}

}  // namespace engine
