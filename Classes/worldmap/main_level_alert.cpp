#include "Classes/worldmap/main_level_alert.h"

#include <algorithm>

#include "Classes/account/player.h"
#include "Classes/app/global_manager.h"
#include "Classes/data/data_manager.h"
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

constexpr Size kWindow{444, 304}, kList{413, 195};
constexpr int kStrategyTag = 12, kOwnTag = 5;

/// What lessons want of the player here, one after the other: to unfold a level, counted from the first, and to enter
/// it.
constexpr struct Lesson {
  unsigned sequence;
  int place;
  int level;
} kLessons[] = {{900000, 100001, 0}, {900016, 100002, 1}, {900025, 100002, 0}};

const Lesson* lessonAt(int place) {
  for (const Lesson& lesson : kLessons)
    if (lesson.place == place && lesson.sequence == player().getCurrentGuideSequenceID()) return &lesson;
  return nullptr;
}

}  // namespace

bool QZMainLevelAlertLayer::init(int superLevelId, bool locked) {
  record_ = QZDataManager::sharedManager()->getData<QZLevelData>(superLevelId);
  if (!record_ || !QZAlertLayer::init(kWindow, {})) return false;
  setTag(kOwnTag);
  addHead();
  locked ? addDescription() : addList();
  return true;
}

void QZMainLevelAlertLayer::addHead() {
  auto* strategy = QZSingleButton::createWithDarkenSelectedEffect(kStrategyTag, picture("btn_strategy.png"), nullptr,
                                                                  {this, &QZMainLevelAlertLayer::openStrategy});
  const TextLook look{.size = 13, .width = 380};
  lay(*getBackground(), {{patch("frm_lv_intro.png", {412, 44}), at(kTop, 0, -56)},
                         {text(record_->introduction, look), at(kTop, 0, -56)},
                         {picture("title_lv_" + std::to_string(record_->id) + ".png"), at(kTop, 0, -20)},
                         {strategy, at(kTopLeft, 28, -24)}});
}

void QZMainLevelAlertLayer::openStrategy(Object*) {
  QZGlobalManager::sharedManager()->openStrategyWebView(3, record_->guide_id);
}

// --- Of a locked place

std::string QZMainLevelAlertLayer::condition() const {
  const auto* required = record_->required_level_id
                             ? QZDataManager::sharedManager()->getData<QZLevelData>(record_->required_level_id)
                             : nullptr;
  std::string words;
  if (record_->required_role_level) words = "等级达到" + std::to_string(record_->required_role_level) + "级";
  if (required) words += (words.empty() ? "通关" : "并通关") + required->name;
  return words.empty() ? "默认开启" : words;
}

void QZMainLevelAlertLayer::addDescription() {
  const std::pair<std::string, std::string> lines[] = {
      {"有概率获得:", record_->items_info},
      {"建议等级:", std::to_string(record_->suggest_role_level) + "级以上"},
      {"开启条件:", condition()}};
  Node* view = picture("item_lv_" + std::to_string(record_->id) + ".png");
  view->setScale(1.4f);
  lay(*getBackground(),
      {{patch("frm_board_substrate.png", {390, 170}), at(kBottom, 0, 118)}, {view, at(kBottomRight, -86, 118)}});
  float y = 166;
  for (const auto& [title, words] : lines) {
    const TextLook look{.size = 13, .width = 200, .align = HorizontalAlignment::left};
    lay(*getBackground(), {{text(title, {14}), at(110, y).by(kRight)}, {text(words, look), at(122, y).by(kLeft)}});
    y -= 48;
  }
}

// --- Of an open one

void QZMainLevelAlertLayer::addList() {
  listLevels();
  table_ = QZMutableCellListTable::create(this, kList);
  table_->setCellDelegate(this);
  table_->setIgnoreCellTouchWhileScrolling(true);
  lay(*getBackground(), {{table_, at((kWindow.width - kList.width) / 2, 16)}});
}

/// A new level comes on top of the others.
void QZMainLevelAlertLayer::listLevels(Object*) {
  const auto before = static_cast<int>(levels_.size());
  levels_ = levels().getOpenSubLevels(static_cast<int>(record_->id));
  std::reverse(levels_.begin(), levels_.end());
  if (unfolded_ >= 0) unfolded_ += static_cast<int>(levels_.size()) - before;
  if (table_) table_->reloadData();
}

void QZMainLevelAlertLayer::onEnter() {
  QZAlertLayer::onEnter();
  if (!table_) return;
  events().observe(this, QZ_EVENT_PASSED_SUB_LEVEL_LIST_CHANGED, &QZMainLevelAlertLayer::listLevels);
  constexpr float kUntilItStands = .8f;
  if (lessonAt(static_cast<int>(record_->id))) events().post(GUIDE_SEQUENCE_EVENT_STEP_ASIDE);
  runAction(act::sequence({act::wait(kUntilItStands), act::call({this, &QZMainLevelAlertLayer::teach})}));
  const int place = static_cast<int>(record_->id);
  ui::ask(
      *this, [place] { return levels().requestLevelData(place); },
      [this](const QZError* error) {
        table_->setVisible(!readOut(error));
        listLevels();
      });
}

Size QZMainLevelAlertLayer::cellSizeForTable(TableView*, int index) {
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
  unfolded_ = index == unfolded_ ? -1 : index;
  table_->reloadData();
  const bool teaches = taught_ > 0;
  if (unfolded_ >= 0) table_->offsetToIndex(index, teaches ? 0 : kSeconds);
  teach();
}

void QZMainLevelAlertLayer::enter(int level) {
  teach();
  if (QZWndLayerDelegate* map = getDelegate()) map->onComponentTouchedByTag(this, level);
}

/// He has done what the lesson wanted; now it points to the next thing.
void QZMainLevelAlertLayer::teach() {
  const Lesson* lesson = lessonAt(static_cast<int>(record_->id));
  if (!lesson) return;
  ++taught_;
  const int row = static_cast<int>(levels_.size()) - 1 - lesson->level;
  if (auto* cell = static_cast<QZSubLevelListCell*>(table_->cellAtIndex(row)))
    aimGuide(cell->getElementBoxInWorld(unfolded_ == row ? QZSubLevelListCell::ENTER : QZSubLevelListCell::BAR));
  finishLessonStep(player().getCurrentGuideStepID());
}
