#pragma once
#include "Classes/ui/windows/alert_layer.h"

class QZLevelData;

/// The window of a place on the world map: its name, what is told of it, and under that whatever one can do there. Of
/// one that is still locked it says what waits there, and what opens it. Its delegate hears the id of the level that
/// the player wants to enter.
class PlaceWindow : public QZAlertLayer {
 public:
  using QZAlertLayer::init;
  bool init(int superLevelId);

 protected:
  static constexpr Size kWindow{444, 304};

  const QZLevelData& place() const { return *place_; }
  void addIntroduction();
  void addConditions();  ///< in place of all else
  void enter(int level);

 private:
  std::string condition() const;
  void openStrategy(Object*);

  Ref<const QZLevelData> place_;
};
