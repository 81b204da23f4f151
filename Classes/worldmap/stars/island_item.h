#pragma once
#include "Classes/features/islands/fairy_island.h"
#include "Classes/levels/level_obj.h"

/// An island as maps show it, with its name.
QZSprite* createFairyIsland(const QZFairyIslandInfo& island);

/// An island on the map of the stars: it floats, under its name.
class QZFairyIslandEntranceItem final : public QZLevelObj {
 public:
  /// Null where the map has no place for it.
  static QZFairyIslandEntranceItem* createWithIndexAndInfo(int index, QZFairyIslandInfo* info) {
    return make<QZFairyIslandEntranceItem>(index, info);
  }
  using QZLevelObj::init;
  bool init(int index, QZFairyIslandInfo* info);

  QZFairyIslandInfo* getInfo() const { return info_; }
  void setFloat(bool showText, bool locked) override;
  void showOccupantMark(bool isHis);

 protected:
  LvData generateLevelData(int index) const override;
  void initLevelItem() override;

 private:
  Ref<QZFairyIslandInfo> info_;
  Ref<QZSprite> mark_;
};
