#pragma once
#include "Classes/items/item.h"

class QZItemIllustratedData;

/// An entry of the handbook. It looks like the piece that it describes, and knows its origins. Players never own it.
class QZItemIllustrated final : public QZItem {
 public:
  bool init(const QZObjData* data, unsigned itemId, Values values) override;
  bool isStackable() const override { return true; }

  const QZItemIllustratedData* getIllustratedData() const;
  /// Returns the described item, or null if it doesn't exist.
  const QZItemData* getIllustratedItem() const { return about_; }

 private:
  const QZItemData* about_ = nullptr;
};
