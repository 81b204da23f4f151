#pragma once
#include <string>
#include <vector>

#include "Classes/ui/lists/record_list.h"

/// A title in such a list: of a mission, say.
struct Title {
  int id;  ///< of what it stands for, by which it is found again
  std::string text;
  Ref<Node> sign = nullptr;  ///< in its corner
  bool grey = false;         ///< there is nothing to be done yet
  bool blinks = false;       ///< until he chooses it
};

class TitleCell : public RecordCell<Title> {
 public:
  static constexpr float kHeight = 40;
  static int idOf(const Title& title) { return title.id; }

 protected:
  void _updateInfo() override;
};

/// The titles at the left of a board whose page at the right shows the chosen one, a master-detail view. One is always
/// chosen, as soon as there is any; it stays so when the list changes.
///   titles_ = TitleList::create({115, 200});
///   titles_->onChoice([this](int index) { showMission(index < 0 ? nullptr : missions_[index]); });
///   titles_->show({{7, "除妖"}, {9, "采药", nullptr, true}});
class TitleList : public Node {
 public:
  static TitleList* create(Size view, std::string_view none = {}) { return make<TitleList>(view, none); }
  using Node::init;
  bool init(Size view, std::string_view none);

  /// Calls `onChoice`, too, since what the titles stand for has changed: -1 when there are none.
  void show(const std::vector<Title>& titles);
  void choose(int index);
  int getChosen() const { return list_->getChosen(); }
  void onChoice(Callback<int> chosen) { chosen_ = std::move(chosen); }
  void setEnabled(bool enabled) { list_->setEnabled(enabled); }

 private:
  Ref<RecordList<TitleCell>> list_;
  Callback<int> chosen_;
};
