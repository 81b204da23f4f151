#pragma once
#include "Classes/data/levels/level_data.h"
#include "Classes/levels/time_limits.h"
#include "Classes/ui/lists/list_table_cell.h"

/// A level in the list of its place: its name and stars, or for levels with time limits the times and remaining
/// entries. When expanded, it also shows possible rewards and the button to enter.
class QZSubLevelListCell : public QZListTableCell {
 public:
  enum ELEMENT : int { BAR, ENTER };
  static constexpr Size kFolded{413, 45}, kUnfolded{413, 195};

  static QZSubLevelListCell* create() { return make<QZSubLevelListCell>(); }
  void show(const ListedLevel& listed, bool unfolded);
  int getSubLevelId() const { return static_cast<int>(level_->id); }
  /// Returns the rectangle of one of its parts on the screen.
  Rect getElementBoxInWorld(int element) const;

 private:
  void addBar();
  void addStars(Node& bar);
  void addTimes(Node& bar);
  bool isLocked() const;
  void addRewards();
  std::string price() const;

  Ref<const QZSubLevelData> level_;
  Ref<const QZTimeLimitLevelInfo> time_;
  std::map<int, Ref<QZSingleButton>> elements_;
};
