#include "Classes/ui/marks/warn_mask_manager.h"

#include <algorithm>

#include "Classes/ui/layout/layout.h"

using namespace ui;

QZWarnMaskManager::Warn& QZWarnMaskManager::warnOf(Warns& warns, Node* button) {
  std::erase_if(warns, [](const Warn& warn) { return !warn.button; });
  const auto known = std::find_if(warns.begin(), warns.end(), [&](const Warn& warn) { return warn.button == button; });
  return known != warns.end() ? *known : warns.emplace_back(Warn{button});
}

void QZWarnMaskManager::addContainer(WARN_TYPE type, Node* button, Node* parent) {
  if (parent) {
    warnOf(warns_[type], parent);
    warnOf(warns_[type], button).parent = parent;
  } else {
    warnOf(warns_[type], button);
  }
}

void QZWarnMaskManager::showWarn(WARN_TYPE type) {
  events().observe(this, QZ_EVENT_WARN_CONTAINER_TOUCHED, &QZWarnMaskManager::touched);
  for (Warn& warn : warns_[type]) show(warn);
}

void QZWarnMaskManager::show(Warn& warn) {
  if (!warn.button || warn.point) return;
  // A menu is as large as the window, and its button lies at its corner.
  const bool menu = dynamic_cast<Menu*>(warn.button.get());
  const Size size = warn.button->getContentSize();
  QZSprite* point = picture("frm_red_point_mask.png");
  point->setScale(.4f);
  lay(*warn.button, {{point, menu ? at(17, 17) : at(.85f * size.width, .85f * size.height)}});
  warn.point = point;
}

void QZWarnMaskManager::hide(Warns& warns, Node* button) {
  const auto isOpen = [&](const Warn& warn) { return warn.parent == button && warn.point; };
  const auto at = std::find_if(warns.begin(), warns.end(), [&](const Warn& warn) { return warn.button == button; });
  if (at == warns.end() || !at->point || std::any_of(warns.begin(), warns.end(), isOpen)) return;
  at->point->removeFromParent();
  at->point = nullptr;
  if (at->parent) hide(warns, at->parent);
}

void QZWarnMaskManager::touched(Object* object) {
  auto* node = dynamic_cast<Node*>(object);
  if (!node) return;
  for (auto& [type, warns] : warns_) {
    hide(warns, node);
    hide(warns, node->getParent());  // the menu, when it is its item
  }
}

void QZWarnMaskManager::cleanContainerMap() {
  warns_.clear();
  events().forget(this);
}
