/*
 * Puts the rejuvenation page into a window of its own and keeps it up to date while the window is
 * open.
 */
#include "Classes/boards/pets/growth/baptize_window.h"

#include "Classes/boards/items/items_watcher.h"
#include "Classes/boards/pets/growth/baptize_page.h"
#include "Classes/lib/game_events.h"

using namespace ui;

bool QZPetBaptizeLayer::init(QZBoardFrameLayer* board) {
  if (!initWithFrameSize({235, 290})) return false;
  auto* page = make<QZPetBaptizeLayerVer2>();
  page->setSuperBoardFrame(board);
  // The watcher is a child of the page that it updates, so it doesn't outlive its target.
  page->addChild(ItemsWatcher::create({page, &PetPage::updateContent}, {QZ_EVENT_PET_LIST_CHANGED}));
  lay(getWindowNode(), {{picture("text_title_pet_refine_ver2.png"), at(kTop, 0, -20)}, {page, at(25, 22)}});
  return true;
}
