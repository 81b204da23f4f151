#pragma once
#include "Classes/boards/items/item_table.h"
#include "Classes/ui/windows/alert_frame_layer.h"

/// Raises the grade of a karma piece by using up others. The piece is on the left; on the right the player selects
/// pieces to use up, and extracts them all at once.
class QZEquipExtractWindow : public QZAlertFrameLayer,
                             public QZItemTableDelegate,
                             QZItemPageDelegate,
                             QZPageViewDelegate {
 public:
  static QZEquipExtractWindow* create(QZItem* piece) {
    return makeWith<QZEquipExtractWindow>([piece](auto& window) {
      if (!window.initWithFrameSize({380, 290})) return false;
      window.setExtractEquip(piece);
      return true;
    });
  }
  bool initWithFrameSize(Size size) override;
  void setExtractEquip(QZItem* piece);

 private:
  void itemCellTouched(QZItemTable* table, QZItemPage* page, QZItemPageCell* cell, int tag) override;
  void pageCellTouched(QZItemPage*, QZItemPageCell* cell, int) override;
  void pageDidPresented(QZPageView*, int, Node*) override { update(); }
  void choosePiece();

  int offeredBy(const QZItemDataSource::Items& items) const;
  QZItemDataSource::Items getItemsOnPage() const;
  std::string whyEnough(const QZItemDataSource::Items& items) const;
  void tick(const QZItemDataSource::Items& items);
  void update();
  void setTicking(bool ticking);

  void startTicking(Object*) { setTicking(true); }
  void stopTicking(Object*) { setTicking(false); }
  void tickPage(Object*);
  void untickPage(Object*);
  void extract(Object*);
  void extracted();
  void flyToPiece(const QZItemPageCell& cell);

  Ref<QZItemPageCell> piece_;
  Ref<QZItemTable> table_;
  Ref<Label> needed_, offered_, cost_;
  Ref<QZSingleButton> start_, stop_, all_, none_;
  QZItemDataSource::Items ticked_;
  bool ticking_ = false;
};
