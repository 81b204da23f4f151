#pragma once
#include "Classes/boards/stores/goods_row.h"
#include "Classes/boards/stores/store_lesson.h"
#include "Classes/ui/boards/page.h"
#include "Classes/ui/buttons/check_box_list.h"
#include "Classes/ui/values/currency_row.h"

/// A row with four goods of the store, each on a card with its price.
struct QZTownStoreListCell : GoodsRow<4> {
  static constexpr float kHeight = 115;

 protected:
  void build() override;
  Node* show(const QZStoreItem& goods, int place) override;
};

/// A page of the store. Radio buttons above the goods select the kind that is shown.
class StorePage final : public Page, private QZCheckBoxListDelegate {
 public:
  static StorePage* create(std::string_view shelf) { return make<StorePage>(shelf); }
  using Page::init;
  bool init(std::string_view shelf);
  void onEnter() override;
  void updateContent() override;

 private:
  ui::Sent request() override;
  void selectBoxTouched(Object* box) override;
  void buy(QZTownStoreListCell* row, int place);

  std::string shelf_;
  int kind_ = 0;                        // selected kind, 0 = all
  std::map<int, std::string> choices_;  // names of the kinds
  Ref<QZCheckBoxList> kinds_;
  Ref<RecordList<QZTownStoreListCell>> list_;
};

/// The store in which players pay with points.
class QZStoreBoardLayer final : public QZBoardFrameLayer {
 public:
  static QZStoreBoardLayer* create() { return make<QZStoreBoardLayer>(); }
  bool init() override;
  void onEnter() override;
  void onExit() override;

  /// Shows only the lesson's page, until the store closes. Displays `morePoints` in addition to the player's points,
  /// and returns the node that displays them.
  Node& showLesson(int morePoints);
  StoreLessonPage& getLessonPage() const { return *lesson_; }

 protected:
  std::vector<Tab> tabs() override;

 private:
  Ref<CurrencyRow> points_;
  Ref<StoreLessonPage> lesson_;
  bool isLesson_ = false;
};
