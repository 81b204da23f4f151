#pragma once
#include "Classes/ui/lists/gallery_table.h"

/// A skill as its icon knows it. QZSkillObj is one.
class SkillFace : public Object {
 public:
  virtual int getSkillID() const = 0;
};

/// A listener: it hears which skill is in the middle; null for the blank cells at the ends.
class QZSkillTableDelegate : public virtual Watchable {
 public:
  virtual void skillWillBeCentered(SkillFace* skill) = 0;
};

/// A skill's icon; without a skill it is hidden.
class QZSkillTableCell : public RecordCell<Ref<SkillFace>> {
 public:
  static QZSkillTableCell* create(Size size) { return make<QZSkillTableCell>(size); }
  using RecordCell::init;
  bool init(Size size);

 protected:
  void _updateInfo() override;

 private:
  Ref<Node> icon_;
};

/// The strip of skill icons: the one in the middle is bright.
class QZSkillTable : public QZGalleryTable, private QZGalleryTableDelegate {
 public:
  static constexpr uint8_t kDim = 128;

  static QZSkillTable* create(TableViewDataSource* source, Size viewSize, int tag);

  QZ_PROPERTY(Weak<QZSkillTableDelegate>, getSkillTableDelegate, setSkillTableDelegate);

 protected:
  void letGo() override;

 private:
  void tableCellWillBeUnCentered(QZGalleryTable* table, TableViewCell* cell) override;
  void tableCellWillBeCentered(QZGalleryTable* table, TableViewCell* cell) override;
};
