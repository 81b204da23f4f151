/*
 * Creates a handbook entry from its own record, then takes over name, text, grade and picture from
 * the item that it refers to.
 */
#include "Classes/items/handbook/illustrated_item.h"

#include "Classes/data/data_manager.h"
#include "Classes/data/items/item_data.h"

static const ItemKind<QZItemIllustrated> registration(ITEM_ILLUSTRATED_DATA);

bool QZItemIllustrated::init(const QZObjData* data, unsigned itemId, Values values) {
  QZItem::init(data, itemId, values);
  const auto* entry = getIllustratedData();
  if (!entry) return false;
  about_ = gameData().findData<QZItemData>(static_cast<unsigned>(entry->item_id.raw()));
  // An entry whose item is missing is still valid and keeps its own looks.
  if (!about_) return true;
  setName(about_->name);
  setIntroduction(about_->introduction);
  setGrade(static_cast<int>(about_->grade));
  // Without a resource of its own, the item's id serves as one.
  setResourcesID(static_cast<int>(about_->resource_id ? about_->resource_id : about_->id.raw()));
  return true;
}

const QZItemIllustratedData* QZItemIllustrated::getIllustratedData() const {
  return dynamic_cast<const QZItemIllustratedData*>(getData());
}
