/*
 * Shows skills as dim icons and brightens the one in the centre. The table is its own gallery
 * delegate: its callbacks change the opacity of the cells and pass the centred skill on to the
 * skill table's delegate.
 */
#include "Classes/ui/lists/skill_table.h"

#include "Classes/ui/layout/layout.h"

using namespace ui;

bool QZSkillTableCell::init(Size size) {
  setContentSize(size);
  setOpacity(QZSkillTable::kDim);
  lay(*this, {{picture("item_skill_bg.png"), at(kCentre)}});
  return true;
}

void QZSkillTableCell::_updateInfo() {
  setVisible(getData());
  // A reused cell still has the icon of its last skill, which would stay below the new one.
  if (icon_) icon_->removeFromParent();
  if (!getData()) return;
  icon_ = QZSprite::create("interface/skills/role_" + std::to_string(getData()->getSkillID()) + ".png");
  lay(*this, {{icon_, at(kCentre)}});
}

QZSkillTable* QZSkillTable::create(TableViewDataSource* source, Size viewSize, int tag) {
  auto* table = make<QZSkillTable>(viewSize);
  table->setTag(tag);
  table->setDataSource(source);
  table->setGalleryTableDelegate(table);
  table->reset();
  return table;
}

/// Stops at the nearest skill, however fast the finger was.
void QZSkillTable::letGo() {
  setScrollDistance({});
  QZGalleryTable::letGo();
}

void QZSkillTable::tableCellWillBeUnCentered(QZGalleryTable*, TableViewCell* cell) { cell->setOpacity(kDim); }

void QZSkillTable::tableCellWillBeCentered(QZGalleryTable*, TableViewCell* cell) {
  // Opacity doubles as the record of what was reported: cells start at `kDim` and return to it
  // when they leave the centre, so repeated calls in between tell the delegate nothing.
  if (cell->getOpacity() != kDim) return;  // the cell is already bright
  cell->setOpacity(255);
  auto* delegate = getSkillTableDelegate();
  if (delegate) delegate->skillWillBeCentered(static_cast<QZSkillTableCell*>(cell)->getData());
}
