#pragma once
#include "Classes/features/gifts/mail_manager.h"
#include "Classes/ui/lists/record_list.h"
#include "Classes/ui/windows/alert_frame_layer.h"

/// A letter with what lies in it.
class QZMailListCell : public RecordCell<QZMailObj> {
 public:
  enum Element : int { CLAIM = 1, CONFIRM = 2 };
  static float heightFor(const QZMailObj& mail);

 protected:
  void _updateInfo() override;
};

/// The player's letters. He takes what lies in them, or throws away those that only say something; after the last one
/// the board closes.
class QZMailBoardLayer final : public QZAlertFrameLayer {
 public:
  static QZMailBoardLayer* create() { return make<QZMailBoardLayer>(); }
  bool init() override;
  void onEnter() override;

 private:
  void tapped(QZMailListCell* cell, int element);
  void update();

  Ref<RecordList<QZMailListCell>> list_;
};
