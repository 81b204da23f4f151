/*
 * Shows the results of recipes in a table and treats the centred cell as the selection. choose()
 * and the arrows just scroll the table; its callback for the cell about to be centred then stores
 * the recipe and informs the page. Table indices are one higher than recipe indices, because a
 * blank cell stands at either end. Position updates during a movement scale the balls and raise
 * the gliding flag, which falls when a cell comes to rest. The filter column works independently
 * and reports the index of the chosen button.
 */
#include "Classes/boards/slots/recipe_gallery.h"

#include <algorithm>
#include <cmath>

#include "Classes/ui/layout/layout.h"

using namespace ui;

namespace {

constexpr Size kCell{60, 85};
// With 3 recipes the table has 5 cells: 0 and 4 are blank, 1 to 3 hold recipes 0 to 2.
constexpr int kEnds = 2;  // empty cells, so that the first and the last recipe can be centred

struct RecipeCell : RecordCell<Ref<QZItem>> {
  void build() override {
    lay(*this, {{ball = QZItemBallCell::create(QZItemBallCell::YELLOW), at(kTop).by(kTop)}});
    ball->setButtonCallBack([this](QZItemBallCell*) {
      if (auto* list = getCellDelegate()) list->onTouchByCellElement(this, 0);
    });
  }
  void _updateInfo() override {
    // Cells are reused, so visibility is set both ways: a blank cell has null data and hides its
    // ball, and a later recipe shows it again.
    ball->setVisible(getData());
    ball->setData(getData());
  }
  void setEnabled(bool enabled) override { ball->setEnabled(enabled && getData()); }
  /// Scales the ball: 1 in the centre. Balls towards the sides are smaller and higher.
  void grow(float size) {
    ball->setScale(std::max(size, .7f));
    // Laying the ball again moves it. The offset goes from -25 at size 1 to -17.5 at .7, where -25
    // * .7 meets the fixed value, so the ball does not jump when the limit is reached.
    lay(*this, {{ball, at(kTop, 0, size < .7f ? -17.5f : -25 * size).by(kTop)}});
  }
  Ref<QZItemBallCell> ball;
};

}  // namespace

bool RecipeGallery::init(Size view) {
  constexpr float kGap = 12;
  setContentSize(view);
  table_ = QZGalleryTable::create(view);
  table_->setDataSource(this);
  table_->setGalleryTableDelegate(this);
  table_->setCellDelegate(this);
  const auto arrow = [](QZSingleButton::Handler onTap) {
    return QZSingleButton::createWithScalingSelectedEffect(0, picture("btn_arrow.png"), nullptr, std::move(onTap),
                                                           1.1f);
  };
  before_ = arrow([this](Object*) { step(-1); });
  next_ = arrow([this](Object*) { step(1); });
  next_->setScaleX(-1);
  lay(*this,
      {{table_, at(0, 0)}, {before_, at(kLeft, -kGap, 8).by(kCentre)}, {next_, at(kRight, kGap, 8).by(kCentre)}});
  return true;
}

void RecipeGallery::show(std::vector<Ref<QZItem>> outputs, int chosen) {
  outputs_ = std::move(outputs);
  // Forgets the selection before the table is reset. Otherwise, centring the same index in a new
  // list would count as no change, and the page would not hear of the new recipe.
  chosen_ = -1;
  table_->reset();
  choose(chosen);
  // choose() ignores every index of an empty list, so the page is told here that nothing is
  // selected.
  if (outputs_.empty()) choice_(-1);
}

void RecipeGallery::choose(int recipe, bool animated) {
  // Indices out of range are ignored, so the arrows do nothing at the ends: from recipe 0,
  // step(-1) asks for -1. Recipe 0 is in cell 1.
  if (0 <= recipe && recipe < static_cast<int>(outputs_.size())) table_->alignCellToCenter(recipe + 1, animated);
}
void RecipeGallery::step(int by) { choose(chosen_ + by, true); }

void RecipeGallery::setEnabled(bool enabled) {
  table_->setEnabled(enabled);
  before_->setEnabled(enabled);
  next_->setEnabled(enabled);
}

void RecipeGallery::onEnter() {
  Node::onEnter();
  if (chosen_ >= 0) choose(chosen_);  // the gallery may have left the stage while it moved
}

// --- Table

int RecipeGallery::numberOfCellsInTableView(TableView*) { return static_cast<int>(outputs_.size()) + kEnds; }
Size RecipeGallery::cellSizeForTable(TableView*) { return kCell; }
TableViewCell* RecipeGallery::tableCellAtIndex(TableView* table, int index) {
  auto* cell = table->reuse<RecipeCell>();
  if (!cell) cell = make<RecipeCell>(kCell);
  // With 3 outputs, index 3 shows outputs_[2], while 0 and 4 are blank.
  const bool isBlank = index == 0 || index > static_cast<int>(outputs_.size());
  cell->setData(isBlank ? nullptr : outputs_[static_cast<size_t>(index - 1)]);
  return cell;
}

void RecipeGallery::tableCellPosInViewUpdated(QZGalleryTable*, TableViewCell* cell, float place) {
  // `place` is .5 in the centre. At .2 the distance is .3 and the size .7; at .45 the distance is
  // .05, so the ball has size .95 and accepts taps.
  const float distance = std::abs(.5f - place);
  auto* recipe = static_cast<RecipeCell*>(cell);
  recipe->grow(1 - distance);
  recipe->setEnabled(distance < .1f);
  setGliding(true);
}

void RecipeGallery::tableCellWillBeCentered(QZGalleryTable*, TableViewCell* cell) {
  const int recipe = cell->getIndex() - 1, last = static_cast<int>(outputs_.size()) - 1;
  // Blank cells and the present selection are skipped, so choice_ hears of a recipe when the
  // selection really changes.
  if (recipe < 0 || recipe > last || recipe == chosen_) return;
  chosen_ = recipe;
  choice_(chosen_);
}

/// Scrolls back to the nearest recipe if the centred cell is one of the empty ones at the ends.
void RecipeGallery::tableCellDidBeCentered(QZGalleryTable*, TableViewCell* cell) {
  // Comes before choose(), whose animated scroll raises the flag again through the position
  // updates.
  setGliding(false);
  const int recipe = cell->getIndex() - 1, last = static_cast<int>(outputs_.size()) - 1;
  // With 3 recipes, the last blank cell gives 3 and is clamped to 2, the first gives -1 and
  // becomes 0. An empty gallery must be excluded, because std::clamp requires the lower bound not
  // to exceed the upper one.
  if (last >= 0 && (recipe < 0 || recipe > last)) choose(std::clamp(recipe, 0, last), true);
}

void RecipeGallery::setGliding(bool gliding) {
  // Position updates arrive repeatedly during one movement; comparing with the old value lets
  // through just the start and the stop.
  if (std::exchange(gliding_, gliding) != gliding) glide_(gliding);
}

void RecipeGallery::onTouchByCellElement(QZListTableCell* cell, int) { tapped_(static_cast<RecipeCell*>(cell)->ball); }

// --- Filters

bool FilterColumn::init(const std::vector<std::string_view>& filters, Callback<int> chosen) {
  constexpr Size kPanel{75, 235};
  constexpr float kStep = 26, kMargin = 2;
  onChoice_ = std::move(chosen);
  setContentSize(kPanel);
  lay(*this, {{patch("frm_board_substrate.png", kPanel), at(0, 0).by(kBottomLeft)}});
  for (int i = 0; i < static_cast<int>(filters.size()); ++i) {
    Label* name = text(filters[static_cast<size_t>(i)], {11});
    names_.emplace_back(name);
    // Buttons are laid downwards from the top edge: filter 0 at -2, filter 1 at -28, filter 2 at
    // -54.
    lay(*this, {{button(i, "btn_common_orange_m_2.png", name, [this, i](Object*) { choose(i); }),
                 at(kTop, 0, -kMargin - kStep * static_cast<float>(i)).by(kTop)}});
  }
  // Marks the first filter without calling onChoice_, so creating the column does not trigger
  // filtering.
  mark(0);
  return true;
}

void FilterColumn::choose(int filter) {
  // Marked before the callback, so that getChosen() already returns the new filter inside it.
  mark(filter);
  onChoice_(filter);
}

void FilterColumn::mark(int filter) {
  chosen_ = filter;
  for (int i = 0; i < static_cast<int>(names_.size()); ++i)
    names_[static_cast<size_t>(i)]->setColor(i == filter ? kBrown : kLightBrown);
}
