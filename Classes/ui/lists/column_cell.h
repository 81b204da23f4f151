#pragma once
#include <functional>
#include <string>
#include <string_view>
#include <vector>

#include "Classes/ui/layout/layout.h"
#include "Classes/ui/lists/list_table_cell.h"

/// A column of a list: its title, its position, and its text for a record.
///   {"战斗力", 155, [](const QZHireLogInfo& log) { return std::to_string(log.power); }}
template <class Record>
struct Column {
  std::string_view caption;
  float x;  ///< the column's centre, measured from the list's left edge
  /// null: the cell class adds something else there
  std::function<std::string(typename Shown<Record>::type)> text = nullptr;
};

/// A row of texts on a plate. Derived cells can add buttons and pictures:
///   struct RankCell : ColumnCell<Ref<Person>> {
///     void build() override {
///       ColumnCell::build();
///       lay(*this, {{element(button(PRAISE, "btn_praise_rank_normal.png", {}, {})), at(kRight, -30)}});
///     }
///   };
template <class Data>
class ColumnCell : public RecordCell<Data> {
 public:
  static constexpr float kHeight = 36;

  /// Stores a pointer: the columns must live as long as the cell.
  void setColumns(const std::vector<Column<Data>>& columns) {
    columns_ = &columns;
    for (const auto& column : columns) {
      texts_.push_back(ui::text("", {12}));
      ui::lay(*this, {{texts_.back(), ui::at(ui::kLeft, column.x)}});
    }
  }

 protected:
  virtual Color color() const { return ui::kBrown; }
  virtual std::string plate() const { return "frm_board_substrate.png"; }

  void build() override {
    plate_ = Node::create();
    ui::lay(*this, {{plate_, ui::at(ui::kCentre)}});
  }

  void _updateInfo() override {
    if (std::string frame = plate(); frame != plateFrame_) {
      const auto [width, height] = this->getContentSize();
      plate_->removeAllChildren();
      ui::lay(*plate_, {{ui::patch(frame, {width, height - 4}), ui::at(0, 0)}});
      plateFrame_ = std::move(frame);
    }
    for (size_t i = 0; i < texts_.size(); ++i) {
      const auto& say = (*columns_)[i].text;
      if (say) texts_[i]->setString(say(this->getData()));
      texts_[i]->setColor(color());
    }
  }

 private:
  const std::vector<Column<Data>>* columns_ = nullptr;
  std::vector<Ref<Label>> texts_;
  Ref<Node> plate_;
  std::string plateFrame_;
};
