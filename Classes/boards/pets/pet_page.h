#pragma once
#include <string_view>
#include <vector>

#include "Classes/ui/boards/page.h"

class Pet;

/// A board that is about one pet at a time.
class PetBoard : public virtual Watchable {
 public:
  virtual Pet* getSelectedPet() const = 0;  ///< null if the player has no pet
};

/// A page about the selected pet of its board.
class PetPage : public Page {
 public:
  /// Shows a pet. Called when the page appears, when another pet is selected, and after changes to the pets or the bag.
  virtual void show(Pet* pet) = 0;  ///< null if the player has no pet
  void updateContent() override;
};

/// The content of a tab of the pet board: one page, or several with small tabs of their own.
class PetPages : public Page, public QZTabNavigationDelegate {
 public:
  struct Row {
    std::string_view title;  ///< picture on the small tab, empty for a single page
    Ref<PetPage> page;
    /// Returns why a pet can't use the page: a tap on the tab shows it as a tip. Empty = it can. Without this function,
    /// every pet can.
    std::string_view (*whyClosed)(const Pet* pet) = nullptr;
  };
  /// The space for a page, measured from its lower left corner. A single page also has the space of the small tabs.
  static constexpr Size kPage{185, 228}, kSinglePage{185, 250};

  static PetPages* create(std::string_view title, const std::vector<Row>& pages) {
    return make<PetPages>(title, pages);
  }
  using Page::init;
  bool init(std::string_view title, const std::vector<Row>& pages);

  void showTabLayer(int index);
  void setSuperBoardFrame(QZBoardFrameLayer* board) override;
  void updateContent() override;
  void tabClicked(unsigned) override {}
  bool tabWillBeClicked(unsigned index) override;

 private:
  std::string_view whyClosed(int index);

  std::vector<Row> pages_;
  Ref<QZTabContentLayer> content_;
  Ref<QZTabNavigationLayer> tabs_;
};
