#pragma once
#include "Classes/features/stores/welfare_manager.h"
#include "Classes/ui/pages/loop_table.h"
#include "Classes/ui/pages/page_view.h"
#include "Classes/ui/windows/alert_frame_layer.h"

class PromptBox;
class QZLoopPageView;

/// An advert. A tap on it leads where it says.
class QZWelfareAdvertiseCell : public QZLoopTableCell {
 public:
  static constexpr Size kSize{337, 171};
  static QZWelfareAdvertiseCell* create() { return make<QZWelfareAdvertiseCell>(); }
  bool init() override {
    setContentSize(kSize);
    return true;
  }

  void setAdvertiseInfo(const QZWelfareAdvertiseInfo& advert);
  void setEnabled(bool enabled) override;

 private:
  void tapped(Object*);

  Ref<QZSingleButton> picture_;
};

/// What there is for everybody. Adverts turn above; below them lies the month card, or beside an advert that speaks of
/// invitations the box for a code.
class QZWelfareBoardLayer final : public QZAlertFrameLayer,
                                  public TableViewDataSource,
                                  public QZLoopPageViewDelegate,
                                  public QZPageViewDelegate {
 public:
  static QZWelfareBoardLayer* create() { return make<QZWelfareBoardLayer>(); }
  bool init() override;
  void onEnter() override;

  void refreshWelfareBoardLayer(bool force);

  int numberOfCellsInTableView(TableView*) override;
  TableViewCell* tableCellAtIndex(TableView* table, int index) override;
  Size cellSizeForTable(TableView*) override { return QZWelfareAdvertiseCell::kSize; }
  void loopPageViewTouched(int index) override;
  void pageDidPresented(QZPageView*, int index, Node*) override;

 protected:
  void loadLayerResources() override;
  void setEnabled_impl() override;

 private:
  Node* createMonthCardPanel();
  Node* createInvitationPanel();
  void show(const QZError* error);
  void _updateMonthCardInfo();
  void _updateAdvertiseView();
  void _updateInvitationCodeInfo();

  void buyMonthCard(Object* = nullptr);
  void claim(Object*);
  void submitCode(Object*);
  void codeEdited(bool isOpen);

  Ref<Node> monthCard_, invitation_;  // one of them shows
  Ref<Label> reward_, ownCode_, prompt_;
  Ref<QZSingleButton> buy_, renew_, claim_, claimed_, submit_;
  Ref<PromptBox> code_;
  Ref<QZLoopPageView> adverts_;
};
