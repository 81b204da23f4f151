// Leads from the handbook to the town's stores.
#include "Classes/app/game_states.h"
#include "Classes/items/handbook/illustrated_manager.h"
#include "Classes/town/town_scene.h"

namespace {

// Registers two item origins whose handler notes the wanted store and page, then goes there within
// the present town or switches to the town first.
template <GameStates::UI_AUTO_DEST store>
bool go(int page) {
  auto& states = gameStates();
  // Noted first, since neither branch below passes the store on.
  states.setAutoReachUI(store, box(page));
  if (QZTownScene* town = QZTownScene::sharedTownScene)
    town->goToWantedPlace();
  else
    states.setState(GameStates::STATE_TO_TOWN);
  return true;
}

const ItemOrigin stores({ItemOrigin::STORE, nullptr, go<GameStates::DEST_STORE>});
const ItemOrigin secretStores({ItemOrigin::SECRET_STORE, nullptr, go<GameStates::DEST_MYSTERIOUS_STORE>});

}  // namespace
