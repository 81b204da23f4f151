#pragma once
#include "Classes/boards/items/item_page_cell.h"
#include "Classes/ui/boards/full_board.h"
#include "Classes/ui/buttons/single_button.h"
#include "engine/text/label.h"

class Hero;
class HeroFigure;
class RoleValues;
class WornCards;

/// The board of the player's hero. It shows the hero with its attributes and gear, and lets the player change the gear.
/// While a hired hero fights, the board shows that hero, and the gear can't be changed.
class QZRoleInfoBoardLayer : public FullBoard {
 public:
  static QZRoleInfoBoardLayer* create() { return make<QZRoleInfoBoardLayer>(); }
  bool init() override;
  void onEnter() override;
  void onExit() override;

  // --- For tutorials
  QZSingleButton* getKarmaButton() const { return karma_; }
  QZSingleButton* getGearButton() const { return gear_; }
  QZSingleButton* getPourButton() const { return pour_; }
  QZSingleButton* getRelationsButton() const { return relations_; }
  QZSingleButton* getBody() const { return body_; }  ///< null if the hero has no picture
  Rect getBoxOfWorn(int type) const;                 ///< empty if the hero wears nothing of this type

 protected:
  void loadLayerResources() override;

 private:
  void composeStand();
  void setUpFigure();
  void askForPopularity();
  void update();
  void updateFashionSwitch();

  void slotTouched(QZItemPageCell* slot);
  void openGuide(Object*);
  void showHelp(Object*);
  void showSuits(Object*);
  void switchFashion(Object*);
  void turnToKarma(Object*);
  void turnToGear(Object*);
  void turnCards();
  void openPour(Object*);
  void openRelations(Object*);
  void explainKarma(Object*);

  Ref<Node> stand_;            // position of the hero's figure
  Ref<Node> ground_, circle_;  // in the colours of the karma path
  Ref<Label> name_, deadline_;
  Ref<HeroFigure> figure_;
  Ref<WornCards> cards_;
  Ref<RoleValues> values_;
  Ref<QZSingleButton> karma_, gear_, pour_, relations_, suits_, fashion_, body_;
};
