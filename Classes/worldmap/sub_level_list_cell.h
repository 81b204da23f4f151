#pragma once
#include "Classes/data/levels/level_data.h"
#include "Classes/ui/lists/list_table_cell.h"

/// A level in the list of its place: its name and how well the player has done there. Unfolded, it also shows what he
/// may find, and the way in.
class QZSubLevelListCell : public QZListTableCell {
 public:
  enum ELEMENT : int { BAR, ENTER };
  static constexpr Size kFolded{413, 45}, kUnfolded{413, 195};

  static QZSubLevelListCell* create() { return make<QZSubLevelListCell>(); }
  void show(const QZSubLevelData* level, bool unfolded);
  int getSubLevelId() const { return static_cast<int>(level_->id); }
  /// A part of it on the screen.
  Rect getElementBoxInWorld(int element) const;

 private:
  void addBar();
  void addStars(Node& bar);
  void addRewards();
  std::string price() const;

  Ref<const QZSubLevelData> level_;
  std::map<int, Ref<QZSingleButton>> elements_;
};
