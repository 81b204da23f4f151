#pragma once
#include <string_view>
#include <vector>

#include "Classes/ui/boards/page.h"

class Pet;

/// A board that is about one pet at a time.
class PetBoard : public virtual Watchable {
 public:
  virtual Pet* getSelectedPet() const = 0;  ///< null when he has none
};

/// A page about the pet of its board.
class PetPage : public Page {
 public:
  /// Called when the page comes in, when another pet is chosen, and after any change to his pets or his things.
  virtual void show(Pet* pet) = 0;  ///< null when he has none
  void updateContent() override;
};

/// What stands beside the pets behind a tab of their board: a page, or several with small tabs of their own.
class PetPages : public Page, public QZTabNavigationDelegate {
 public:
  struct Row {
    std::string_view title;  ///< of its small tab; a single page has none
    Ref<PetPage> page;
    /// What a tap on the tab tells as long as that pet can't use the page, "" when it can; none = each can.
    std::string_view (*whyClosed)(const Pet* pet) = nullptr;
  };
  /// What a page has for itself, from its lower left corner; a single one also has the room of the tabs.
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
