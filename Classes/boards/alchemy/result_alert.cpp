/*
 * Lists a newly made item's name, type and grade in a popup, with its notable attributes if it is
 * equipment. rowsFor turns the item into caption and value rows, and init derives the window's
 * height from their number and puts rows that don't fit into a scroll view. The confirm button
 * leads to buttonClicked, which reports success, closes the window and finishes the lesson steps.
 * made_ holds the item from init on, because its name is needed again at that point.
 */
#include "Classes/boards/alchemy/result_alert.h"

#include <algorithm>
#include <cmath>

#include "Classes/boards/alchemy/alchemy_lessons.h"
#include "Classes/boards/items/value_rows.h"
#include "Classes/data/items/equip_data.h"
#include "Classes/items/craft/karma_manager.h"
#include "Classes/items/gear/equip_item.h"
#include "Classes/ui/guide/lesson_step.h"
#include "Classes/ui/layout/ask.h"
#include "Classes/ui/lists/scroll_view.h"
#include "Classes/ui/values/grade_colors.h"

using namespace ui;

namespace {

constexpr float kWidth = 305, kMaxHeight = 280, kAroundList = 100, kLine = 20;

const ValueRow kValues[] = {{HP, "HP:"},           {MP, "MP:"},         {STR, "攻击:"},     {DEF, "防御:"},
                            {MAG_DEF, "魔抗:"},    {CRITICAL, "暴击:"}, {DODGE, "闪避:"},   {HP_RECOVER, "回血:"},
                            {MP_RECOVER, "回蓝:"}, {GODPOWER, "神力:"}, {IMMUNITY, "豁免:"}};

// Rows appear in a fixed order: name, type, grade, then attributes in the order of kValues.
std::vector<ValueRow> rowsFor(const QZItem& item) {
  std::vector<ValueRow> rows{{.caption = "名称:", .words = item.getName()},
                             {.caption = "类型:", .words = item.getItemData()->type_info}};
  // Grade 0 gets no row.
  if (const int grade = item.getGrade())
    rows.push_back({.caption = "品质:",
                    .words = std::string(QZKarmaManager::getGradeName(grade)),
                    .color = onPaper(gradeColor(grade))});
  // Other items stop here, so materials, for example, show no attributes.
  if (!dynamic_cast<const QZEquipItem*>(&item)) return rows;
  std::copy_if(std::begin(kValues), std::end(kValues), std::back_inserter(rows), [&](const ValueRow& row) {
    // Hides values too small to matter. Rates are stored as fractions, so .01 means 1%: a rate of
    // .005 is dropped and .05 stays, while a plain value of .9 is dropped. The absolute value lets
    // negative attributes through too.
    const float least = isAttributeInPercentage(row.key) ? .01f : 1;
    return std::abs(valueOr(item.getAttribute(row.key))) >= least;
  });
  return rows;
}

}  // namespace

bool QZResultAlertLayer::init(std::string_view title, QZItem* made) {
  made_ = made;
  const auto rows = rowsFor(*made);
  // One spare row is added as padding. 3 rows ask for 20 * 4 + 100 = 180; 8 rows reach the limit
  // of 280 exactly, and from 9 rows on the height is cut.
  const float list = kLine * static_cast<float>(rows.size() + 1);
  if (!QZAlertLayer::init({kWidth, std::min(list + kAroundList, kMaxHeight)}, {})) return false;
  setCloseButtonVisible(false);
  // Taken from the finished background, so it follows the limit above; the base init has to run
  // first.
  const Size view{250, getBackground()->getContentSize().height - kAroundList};
  Node* values = ValueRows::create(made, rows, {.row = {160, kLine}, .size = 15});
  if (values->getContentSize().height > view.height) values = QZScrollView::createForReading(view, values);
  confirm_ =
      button(TAG_OK, "btn_common_green_s.png", "btn_text_confirm.png", {this, &QZResultAlertLayer::buttonClicked});
  lay(*getBackground(), {{text(title, {24}), at(kTop, 0, -29)},
                         {patch("frm_board_substrate.png", view), at(kCentre, 0, 3)},
                         {values, at(kCentre, 0, 3).by(kCentre)},
                         {confirm_, at(kBottom, 0, 30)}});
  return true;
}

void QZResultAlertLayer::buttonClicked(Object*) {
  showSuccess(made_->getName() + "已放入背包 ");
  close(true);
  // The window isn't told whether the item was forged or composed, so it finishes the step of both
  // lessons.
  for (const unsigned taken : {AlchemyLessons::kTakeForged, AlchemyLessons::kTakeComposed}) finishLessonStep(taken);
}
