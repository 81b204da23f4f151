#pragma once
#include <string_view>
#include <vector>

#include "Classes/boards/slots/item_ball_cell.h"
#include "Classes/ui/lists/gallery_table.h"
#include "engine/text/label.h"

class QZSingleButton;

/// A row of balls with the results of recipes. The centred one is selected, and larger than the others.
///   gallery_ = RecipeGallery::create({180, 92});
///   gallery_->onChoice([this](int recipe) { … });  // -1: there is none
///   gallery_->show(outputs);
class RecipeGallery : public Node, TableViewDataSource, QZGalleryTableDelegate, QZListTableCellDelegate {
 public:
  static RecipeGallery* create(Size view) { return make<RecipeGallery>(view); }
  using Node::init;
  bool init(Size view);

  /// Sets the result of each recipe, and the selected one.
  void show(std::vector<Ref<QZItem>> outputs, int chosen = 0);
  int getChosen() const { return chosen_; }
  void choose(int recipe, bool animated = false);

  void onChoice(Callback<int> chosen) { choice_ = std::move(chosen); }
  /// Gets true when the gallery starts to move, and false when it has stopped. The page should disable its buttons
  /// meanwhile.
  void onGlide(Callback<bool> glides) { glide_ = std::move(glides); }
  /// Called for a tap on the selected recipe, to describe it.
  void onTap(Callback<QZItemBallCell*> tapped) { tapped_ = std::move(tapped); }

  void setEnabled(bool enabled);
  void onEnter() override;

 private:
  int numberOfCellsInTableView(TableView*) override;
  Size cellSizeForTable(TableView*) override;
  TableViewCell* tableCellAtIndex(TableView* table, int index) override;
  void tableCellPosInViewUpdated(QZGalleryTable*, TableViewCell* cell, float place) override;
  void tableCellWillBeCentered(QZGalleryTable*, TableViewCell* cell) override;
  void tableCellDidBeCentered(QZGalleryTable*, TableViewCell* cell) override;
  void onTouchByCellElement(QZListTableCell* cell, int element) override;
  void setGliding(bool gliding);
  void step(int by);

  std::vector<Ref<QZItem>> outputs_;
  int chosen_ = -1;
  bool gliding_ = false;
  Ref<QZGalleryTable> table_;
  Ref<QZSingleButton> before_, next_;
  Callback<int> choice_;
  Callback<bool> glide_;
  Callback<QZItemBallCell*> tapped_;
};

/// A column of buttons that filter the gallery. The first one is selected at first; the selected one is darker.
class FilterColumn : public Node {
 public:
  static FilterColumn* create(const std::vector<std::string_view>& filters, Callback<int> chosen) {
    return make<FilterColumn>(filters, std::move(chosen));
  }
  using Node::init;
  bool init(const std::vector<std::string_view>& filters, Callback<int> chosen);
  int getChosen() const { return chosen_; }
  void choose(int filter);  ///< as if it had been tapped

 private:
  void mark(int filter);

  std::vector<Ref<Label>> names_;
  Callback<int> onChoice_;
  int chosen_ = 0;
};
