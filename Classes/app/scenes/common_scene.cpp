/*
 * Keeps the list of sprite sheets a scene needs. Sheets are added by name, loaded at once or when
 * the scene enters, and released in the destructor; the `loaded` flag pairs each preload with one
 * release.
 */
#include "Classes/app/scenes/common_scene.h"

#include <algorithm>

#include "Classes/lib/sheets.h"

QZCommonScene::~QZCommonScene() {
  removeAllChildren();
  for (const Sheet& sheet : sheets_) {
    if (!sheet.loaded) continue;
    qz_remove_plist_img_res(sheet.plist);
    // Another scene may still hold the sheet, so its texture goes only when the count is zero.
    if (qz_get_plist_img_res_retain_cnt(sheet.plist) == 0) qz_remove_plist_img_texture(sheet.plist);
  }
}

bool QZCommonScene::init() {
  prepareResFiles();
  return true;
}

void QZCommonScene::onEnter() {
  for (Sheet& sheet : sheets_) load(sheet);
  Scene::onEnter();
}

void QZCommonScene::addResFile(std::string_view plist) {
  const bool known =
      std::any_of(sheets_.begin(), sheets_.end(), [&](const Sheet& sheet) { return sheet.plist == plist; });
  if (!known) sheets_.push_back({std::string(plist)});
}

void QZCommonScene::preloadAndAddResFile(std::string_view plist) {
  addResFile(plist);
  for (Sheet& sheet : sheets_)
    if (sheet.plist == plist) load(sheet);
}

void QZCommonScene::preloadWindowFiles() {
  for (const std::string_view sheet : kCommonSheets) preloadAndAddResFile(sheet);
}

void QZCommonScene::load(Sheet& sheet) {
  // `exchange` returns the old flag, so `onEnter` skips sheets that were already preloaded.
  if (!std::exchange(sheet.loaded, true)) qz_preload_plist_img_res(sheet.plist, true);
}
