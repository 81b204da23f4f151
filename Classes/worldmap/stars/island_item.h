#pragma once
#include "Classes/features/islands/fairy_island.h"
#include "Classes/levels/level_obj.h"

/// Creates the picture of an island with its name.
QZSprite* createFairyIsland(const QZFairyIslandInfo& island);

/// A floating island on the map of the stars, with its name.
class QZFairyIslandEntranceItem final : public QZLevelObj {
 public:
  /// Returns null if the map has no place for it.
  static QZFairyIslandEntranceItem* createWithIndexAndInfo(int index, QZFairyIslandInfo* info) {
    return make<QZFairyIslandEntranceItem>(index, info);
  }
  using QZLevelObj::init;
  bool init(int index, QZFairyIslandInfo* info);

  QZFairyIslandInfo* getInfo() const { return info_; }
  void setFloat(bool showText, bool locked) override;
  void showOccupantMark(bool isOwn);

 protected:
  LvData generateLevelData(int index) const override;
  void initLevelItem() override;

 private:
  Ref<QZFairyIslandInfo> info_;
  Ref<QZSprite> mark_;
};
