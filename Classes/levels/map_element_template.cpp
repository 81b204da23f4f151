/*
 * Creates the map elements of a landscape piece when it comes into the camera's horizontal range,
 * and destroys them when it leaves. Between these two changes an update costs no more than a
 * comparison.
 */
#include "Classes/levels/map_element_template.h"

#include "Classes/data/data_manager.h"
#include "Classes/world/elements/map_element.h"
#include "Classes/world/field/game_scene_protocol.h"
#include "Classes/world/map/game_layer.h"

QZMapElementTemplate::QZMapElementTemplate() = default;
QZMapElementTemplate::~QZMapElementTemplate() { clearElements(); }

bool QZMapElementTemplate::init(const QZObjData* data, Point place) {
  data_ = dynamic_cast<const QZMapElementConfData*>(data);
  place_ = place;
  return data_;
}

bool QZMapElementTemplate::updateTemplate(QZGameLayer* layer, QZCollision::CollisionDelegate* delegate) {
  const Rect near = layer->getTMXLayerTotalRect();
  // Touching edges count as visible: a piece at x 1000 with width 500 is visible in a view from
  // 1500 to 2300.
  const bool visible = place_.x <= near.maxX() && place_.x + getTemplateWidth() >= near.minX();
  // Stores the new state and compares the old one, so the elements are built once per appearance.
  if (std::exchange(visible_, visible) == visible) return false;
  clearElements();
  const auto* fight = QZGameSceneProtocol::running();
  if (!visible || !fight) return true;
  for (const QZMapElementInfo& info : data_->elements) {
    const auto* record = gameData().getData<QZMapElementData>(static_cast<unsigned>(info.element_id));
    QZMapElement* element =
        QZMapElement::createMapElement(record, fight->getFightScheduler(), fight->getFightActionManager());
    if (!element) continue;
    element->setCollisionDelegate(delegate);
    element->addSpriteToMap(layer, place_ + info.pos);
    element->awake();
    element->doTraversedMovement(info.offset, static_cast<float>(info.velocity));
    elements_.emplace_back(element);
  }
  return true;
}

void QZMapElementTemplate::clearElements() {
  // The member is emptied before the first element is destroyed, while the temporary list keeps
  // the references until the loop ends.
  for (const auto& element : std::exchange(elements_, {})) element->destroy();
}
