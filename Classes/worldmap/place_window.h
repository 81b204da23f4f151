#pragma once
#include "Classes/ui/windows/alert_layer.h"

class QZLevelData;

/// The window of a place on the world map: its name and description, and below that what subclasses add. For a locked
/// place it shows what is there and how to unlock it. The delegate gets the id of the level that the player wants to
/// enter.
class PlaceWindow : public QZAlertLayer {
 public:
  using QZAlertLayer::init;
  bool init(int superLevelId);

 protected:
  static constexpr Size kWindow{444, 304};

  const QZLevelData& place() const { return *place_; }
  void addIntroduction();
  void addConditions();  ///< for locked places, instead of other content
  void enter(int level);

 private:
  std::string condition() const;
  void openStrategy(Object*);

  Ref<const QZLevelData> place_;
};
