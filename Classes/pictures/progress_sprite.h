#pragma once
#include "Classes/lib/game.h"
#include "engine/draw/sprite.h"

class QZMaskSprite;

/// Public API, unused in this repository. The game uses QZPercentBar.
/// A picture that fills from below: 0 to 100 percent.
class QZProgressSprite : public Sprite {
 public:
  /// `head` is a picture on the surface of the fill, or null.
  static QZProgressSprite* create(QZMaskSprite* mask, Sprite* fill, Sprite* head) {
    return make<QZProgressSprite>(mask, fill, head);
  }
  QZProgressSprite();
  ~QZProgressSprite() override;
  virtual bool init(QZMaskSprite* mask, Sprite* fill, Sprite* head);

  virtual float getProgress() const { return progress_; }
  virtual void setProgress(float percent);
  /// Speed in percent per second; 0 = 25.
  void updateProgressTo(float percent, float speed);

 private:
  Point placeAt(float percent) const;

  Ref<QZMaskSprite> mask_;
  Ref<Node> container_;
  float progress_ = -1;
};
