/*
 * Ties sprite sheets to the life of a layer and blocks its content with a modal cover while it
 * rests. Each sheet is listed once per layer, so one load is matched by one release in the
 * destructor.
 */
#include "Classes/ui/windows/self_control_resources_layer.h"

#include <algorithm>

#include "Classes/lib/sheets.h"
#include "engine/stage/director.h"
#include "engine/touch/touch_dispatcher.h"

QZSelfControlResourcesLayer::~QZSelfControlResourcesLayer() {
  // The children go first, since they may still show pictures from these sheets.
  removeAllChildren();
  for (const auto& plist : loadedResources_) {
    qz_remove_plist_img_res(plist);
    // Another user may still hold the sheet, so the texture goes only at a count of 0.
    if (qz_get_plist_img_res_retain_cnt(plist) == 0) qz_remove_plist_img_texture(plist);
  }
}

bool QZSelfControlResourcesLayer::init() {
  setCascadeColorEnabled(true);
  setCascadeOpacityEnabled(true);
  loadLayerResources();
  return true;
}

void QZSelfControlResourcesLayer::rest(bool resting) {
  // Without a cover there is nothing to lift, so none is created.
  if (!cover_ && !resting) return;
  if (!cover_) {
    cover_ = Node::create();
    director().touches().setModal(cover_, true);
  }
  cover_->setVisible(resting);
  if (!cover_->getParent()) addChild(cover_, kOverContent);
}

void QZSelfControlResourcesLayer::loadResources(std::string_view plist) {
  if (std::count(loadedResources_.begin(), loadedResources_.end(), plist)) return;
  qz_preload_plist_img_res(plist, true);
  loadedResources_.emplace_back(plist);
}
