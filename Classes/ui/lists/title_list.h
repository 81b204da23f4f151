#pragma once
#include <string>
#include <vector>

#include "Classes/ui/lists/record_list.h"

/// An entry of a TitleList, such as a mission.
struct Title {
  int id;  ///< the id of the entry's object, by which the selection survives a change
  std::string text;
  Ref<Node> sign = nullptr;  ///< a small picture in the corner
  bool grey = false;         ///< for entries that are still locked
  bool blinks = false;       ///< while it isn't selected
};

class TitleCell : public RecordCell<Title> {
 public:
  static constexpr float kHeight = 40;
  static int idOf(const Title& title) { return title.id; }

 protected:
  void _updateInfo() override;
};

/// A master-detail view: the titles at the left of a board, whose page at the right shows the selected entry. One entry
/// is always selected, if there are any.
///   titles_ = TitleList::create({115, 200});
///   titles_->onChoice([this](int index) { showMission(index < 0 ? nullptr : missions_[index]); });
///   titles_->show({{7, "除妖"}, {9, "采药", nullptr, true}});
class TitleList : public Node {
 public:
  static TitleList* create(Size view, std::string_view none = {}) { return make<TitleList>(view, none); }
  using Node::init;
  bool init(Size view, std::string_view none);

  /// Shows the entries, and calls `onChoice` with the selected one, because its data may have changed; with -1 if the
  /// list is empty.
  void show(const std::vector<Title>& titles);
  void choose(int index);
  int getChosen() const { return list_->getChosen(); }
  void onChoice(Callback<int> chosen) { chosen_ = std::move(chosen); }
  void setEnabled(bool enabled) { list_->setEnabled(enabled); }

 private:
  Ref<RecordList<TitleCell>> list_;
  Callback<int> chosen_;
};
