#pragma once
#include "Classes/ui/lists/gallery_table.h"

/// The data that a skill's icon needs. Implemented by QZSkillObj.
class SkillFace : public Object {
 public:
  virtual int getSkillID() const = 0;
};

/// Observes which skill is in the centre. `skill` is null for the empty cells at both ends.
class QZSkillTableDelegate : public virtual Watchable {
 public:
  virtual void skillWillBeCentered(SkillFace* skill) = 0;
};

/// The icon of a skill. Hidden if there is no skill.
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

/// A row of skill icons. The one in the centre is bright.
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
