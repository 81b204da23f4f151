#pragma once
#include "Classes/items/item.h"

class QZItemIllustratedData;

/// An entry of the handbook: it looks like the piece that it is about, and tells where that comes from. Nobody owns or
/// wears one.
class QZItemIllustrated final : public QZItem {
 public:
  bool init(const QZObjData* data, unsigned itemId, Values values) override;
  bool isStackable() const override { return true; }

  const QZItemIllustratedData* getIllustratedData() const;
  /// What it is about; null when there is no such thing.
  const QZItemData* getIllustratedItem() const { return about_; }

 private:
  const QZItemData* about_ = nullptr;
};
