#pragma once
#include <functional>
#include <string>
#include <string_view>
#include <vector>

#include "Classes/ui/layout/layout.h"
#include "Classes/ui/lists/list_table_cell.h"

/// A column of a list: what stands over it, where, and what it says of a record.
///   {"战斗力", 155, [](const HireLog& log) { return std::to_string(log.power); }}
template <class Record>
struct Column {
  std::string_view caption;
  float x;                                                                  ///< of its middle, from the list's left end
  std::function<std::string(typename Shown<Record>::type)> text = nullptr;  ///< none: the cell shows something there
};

/// A row of texts on a plate. Kinds lay buttons and pictures beside them:
///   struct RankCell : ColumnCell<Ref<QZRankObj>> {
///     void build() override {
///       ColumnCell::build();
///       lay(*this, {{element(button(PRAISE, "btn_praise_rank_normal.png", {}, {})), at(kRight, -30)}});
///     }
///   };
template <class Data>
class ColumnCell : public RecordCell<Data> {
 public:
  static constexpr float kHeight = 36;

  /// They are only looked at.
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
