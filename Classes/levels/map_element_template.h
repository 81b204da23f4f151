#pragma once
#include <vector>

#include "Classes/data/levels/map_data.h"
#include "Classes/world/objects/collision.h"

class QZGameLayer;
class QZMapElement;

/// A piece of landscape at a position in a level. Its objects only exist while the camera is near.
class QZMapElementTemplate : public Object {
 public:
  /// Returns null if there is no record.
  static QZMapElementTemplate* create(const QZObjData* data, Point place) {
    return make<QZMapElementTemplate>(data, place);
  }
  QZMapElementTemplate();
  ~QZMapElementTemplate() override;
  bool init(const QZObjData* data, Point place);

  const QZMapElementConfData& getData() const { return *data_; }
  float getTemplateWidth() const { return data_->width; }
  bool getIsTemplateVisible() const { return visible_; }
  const std::vector<Ref<QZMapElement>>& getElements() const { return elements_; }

  /// Call this whenever the camera moves. Returns true if the piece has appeared or disappeared.
  bool updateTemplate(QZGameLayer* layer, QZCollision::CollisionDelegate* delegate);
  void clearElements();

 private:
  Ref<const QZMapElementConfData> data_;
  Point place_;
  bool visible_ = false;
  std::vector<Ref<QZMapElement>> elements_;
};
