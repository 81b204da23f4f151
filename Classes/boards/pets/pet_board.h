#pragma once
#include "Classes/boards/pets/pet_page.h"

class QZPetBasicAttributeLayer;
class QZPetEquipLayerVer2;
class QZPetFeedLayer;
class QZPetListAndDisplayLayer;
class QZPetSuperEvolutionLayerVer2;

/// The board of the player's pets: a list to select one of them, and tabs with pages about it. It can also be opened in
/// a fight.
/// The button 全部 opens an older version of these boards: the folder all/, and in growth/ develop_board.h,
/// baptize_window.h and suit_window.h.
class QZPetInfoBoardLayerVer2 : public QZBoardFrameLayer, public PetBoard {
 public:
  static QZPetInfoBoardLayerVer2* create() { return make<QZPetInfoBoardLayerVer2>(); }
  bool init() override;

  Pet* getSelectedPet() const override { return selected_; }
  void select(Pet* pet);
  /// Opens the page on which an item is used. `item` is its id.
  void setVisibleContent(int item);

  // --- Targets of the lessons
  Rect getFightButtonBox() const;
  Rect showTabToDevelop();  ///< returns the box of the closed tab, which the player shall open
  QZPetSuperEvolutionLayerVer2& showEvolution();
  QZPetEquipLayerVer2& showGear();

 protected:
  void loadLayerResources() override;
  std::vector<Tab> tabs() override;
  void updateContent_impl(const QZError* error) override;
  void tabClicked(unsigned index) override;

  Size getTabContentLayerSize() override { return {417, 283}; }
  Point getTabNavigatorPos() override;
  const char* getTabNavigatorActiveBgImg() override { return "tab_inactive_right_bg.png"; }
  const char* getTabNavigatorInActiveBgImg() override { return "tab_active_right_bg.png"; }
  int getTabNavigatorType() override { return QZTabNavigationLayer::TAB_RIGHT; }

 private:
  void showDevelopPage(int index);

  Weak<Pet> selected_;
  Ref<QZPetListAndDisplayLayer> pets_;
  Ref<QZPetBasicAttributeLayer> attributes_;
  Ref<QZPetSuperEvolutionLayerVer2> evolution_;
  Ref<QZPetEquipLayerVer2> gear_;
  Ref<QZPetFeedLayer> feed_;
};
