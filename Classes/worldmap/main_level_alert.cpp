/*
 * Shows a place's levels as rows that unfold, or the conditions for unlocking the place.
 * listLevels fills levels_ from the managers, the table reads it through the data source methods,
 * and taps come back through onTouchByCellElement to unfold or enter a level. unfolded_ is an
 * index into levels_, so it has to be found again whenever the list is rebuilt. A locked place has
 * no table, and onEnter then stops early. During a tutorial, teach runs after each of the player's
 * steps and aims the guide at the next one.
 */
#include "Classes/worldmap/main_level_alert.h"

#include <algorithm>

#include "Classes/account/player.h"
#include "Classes/data/levels/level_data.h"
#include "Classes/levels/level_manager.h"
#include "Classes/net/error.h"
#include "Classes/ui/guide/guide_layer.h"
#include "Classes/ui/guide/lesson_step.h"
#include "Classes/ui/layout/ask.h"
#include "Classes/worldmap/sub_level_list_cell.h"
#include "engine/motion/actions.h"

using namespace ui;

namespace {

constexpr Size kList{413, 195};
constexpr int kOwnTag = 5;

/// Tutorials: the player has to expand a level, counted from the first one, and enter it.
constexpr struct Lesson {
  unsigned sequence;
  int place;
  int level;
} kLessons[] = {{900000, 100001, 0}, {900016, 100002, 1}, {900025, 100002, 0}};

// Both values must match: place 100002 occurs in two lessons, which only their sequences tell
// apart.
const Lesson* lessonAt(int place) {
  for (const Lesson& lesson : kLessons)
    if (lesson.place == place && lesson.sequence == player().getCurrentGuideSequenceID()) return &lesson;
  return nullptr;
}

}  // namespace

bool QZMainLevelAlertLayer::init(int superLevelId, bool locked) {
  if (!PlaceWindow::init(superLevelId)) return false;
  setTag(kOwnTag);
  addIntroduction();
  locked ? addConditions() : addList();
  return true;
}

// --- Unlocked places

void QZMainLevelAlertLayer::addList() {
  // Comes before the table exists, so that the table finds its rows ready; listLevels skips the
  // reload while table_ is null.
  listLevels();
  table_ = QZMutableCellListTable::create(this, kList);
  table_->setCellDelegate(this);
  table_->setIgnoreCellTouchWhileScrolling(true);
  lay(*getBackground(), {{table_, at((kWindow.width - kList.width) / 2, 16)}});
}

/// Updates the list. New levels are added at the top; the expanded one stays expanded.
void QZMainLevelAlertLayer::listLevels(Object*) {
  // Remembers the level itself before the list is cleared, because its index may change. If row 0
  // is unfolded and one new level arrives above it, unfolded_ becomes 1; if the level is gone, it
  // becomes -1.
  const Ref<const QZSubLevelData> unfolded = unfolded_ >= 0 ? levels_[static_cast<size_t>(unfolded_)].level : nullptr;
  const int id = static_cast<int>(place().id);
  levels_.clear();
  if (place().is_time_limit_open)
    levels_ = timeLimits().getTimeLimitLevels(id);
  else
    for (const auto* level : levels().getOpenSubLevels(id)) levels_.insert(levels_.begin(), {level, nullptr});
  const auto at = std::find_if(levels_.begin(), levels_.end(), [&](auto& one) { return one.level == unfolded; });
  unfolded_ = at == levels_.end() ? -1 : static_cast<int>(at - levels_.begin());
  if (table_) table_->reloadData();
}

void QZMainLevelAlertLayer::onEnter() {
  PlaceWindow::onEnter();
  if (!table_) return;
  observe(this, QZ_EVENT_PASSED_SUB_LEVEL_LIST_CHANGED, &QZMainLevelAlertLayer::listLevels);
  observe(this, QZ_EVENT_TIME_LIMIT_OPEN_LEVEL_STATE_CHANGE, &QZMainLevelAlertLayer::listLevels);
  constexpr float kUntilItStands = .8f;
  if (lessonAt(static_cast<int>(place().id))) post(GUIDE_SEQUENCE_EVENT_STEP_ASIDE);
  // The delay lets the window come to rest, since teach measures a cell's position in the world.
  runAction(act::sequence({act::wait(kUntilItStands), act::call({this, &QZMainLevelAlertLayer::teach})}));
  // The levels known so far are already listed while the request runs. The answer rebuilds the
  // list in either case, and an error hides the table.
  ui::ask(
      *this, [id = static_cast<int>(place().id)] { return levels().requestLevelData(id); },
      [this](const QZError* error) {
        table_->setVisible(!showError(error));
        listLevels();
      });
}

Size QZMainLevelAlertLayer::cellSizeForTable(TableView*, int index) {
  // -1 stands for no unfolded row, so a negative index must not count as a match.
  return index >= 0 && index == unfolded_ ? QZSubLevelListCell::kUnfolded : QZSubLevelListCell::kFolded;
}

TableViewCell* QZMainLevelAlertLayer::tableCellAtIndex(TableView* table, int index) {
  auto* cell = table->reuseOrCreate<QZSubLevelListCell>();
  cell->show(levels_[static_cast<size_t>(index)], index == unfolded_);
  return cell;
}

void QZMainLevelAlertLayer::onTouchByCellElement(QZListTableCell* cell, int element) {
  const auto* row = static_cast<QZSubLevelListCell*>(cell);
  element == QZSubLevelListCell::ENTER ? enter(row->getSubLevelId()) : unfold(row->getIndex());
}

void QZMainLevelAlertLayer::unfold(int index) {
  constexpr float kSeconds = .3f;
  // A tap on the unfolded row folds it, and a tap on another one moves the unfolding there, so at
  // most one row is open.
  unfolded_ = index == unfolded_ ? -1 : index;
  table_->reloadData();
  const bool teaches = taught_ > 0;
  // In a tutorial the list jumps without scrolling, because teach measures the row right
  // afterwards.
  if (unfolded_ >= 0) table_->offsetToIndex(index, teaches ? 0 : kSeconds);
  teach();
}

void QZMainLevelAlertLayer::enter(int level) {
  if (std::string why; !timeLimits().isTimeLimitLevelFitEnterCondition(level, &why)) return ui::showTip(why);
  // Runs before the delegate hears of the level, as the delegate may close this window.
  teach();
  PlaceWindow::enter(level);
}

/// Points to the next step after the player has finished one.
void QZMainLevelAlertLayer::teach() {
  const Lesson* lesson = lessonAt(static_cast<int>(place().id));
  if (!lesson) return;
  ++taught_;
  // Lessons count from the oldest level, but rows start with the newest. With six levels, lesson
  // level 1 is row 6 - 1 - 1 = 4.
  const int row = static_cast<int>(levels_.size()) - 1 - lesson->level;
  // Without a cell for the row the guide isn't aimed, yet the step still counts as finished.
  if (auto* cell = static_cast<QZSubLevelListCell*>(table_->cellAtIndex(row)))
    aimGuide(cell->getElementBoxInWorld(unfolded_ == row ? QZSubLevelListCell::ENTER : QZSubLevelListCell::BAR));
  finishLessonStep(player().getCurrentGuideStepID());
}
