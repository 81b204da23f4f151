#pragma once
#include "Classes/boards/pets/pet_page.h"

class QZPetBasicAttributeLayer;
class QZPetEquipLayerVer2;
class QZPetFeedLayer;
class QZPetListAndDisplayLayer;
class QZPetSuperEvolutionLayerVer2;

/// Where the player looks after his pets: he chooses one of them, and each tab has something else to tell of it or to
/// do for it. It opens in a fight, too.
/// The button 全部 opens the first form of these boards: all/, and in growth/ develop_board.h, baptize_window.h and
/// suit_window.h.
class QZPetInfoBoardLayerVer2 : public QZBoardFrameLayer, public PetBoard {
 public:
  static QZPetInfoBoardLayerVer2* create() { return make<QZPetInfoBoardLayerVer2>(); }
  bool init() override;

  Pet* getSelectedPet() const override { return selected_; }
  void select(Pet* pet);
  /// Opens the page on which such a thing is used.
  void setVisibleContent(int item);

  // --- For lessons
  Rect getFightButtonBox() const;
  Rect showTabToDevelop();  ///< it isn't open yet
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
