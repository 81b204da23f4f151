#pragma once
#include "Classes/boards/items/item_page_cell.h"
#include "Classes/ui/boards/full_board.h"
#include "Classes/ui/buttons/single_button.h"
#include "engine/text/label.h"

class Hero;
class HeroFigure;
class RoleValues;
class WornCards;

/// The player's hero, dressed, beside what that makes of him; below him what he wears. There the player changes it, and
/// the rest follows at once. While he has hired another hero, he sees that one, and changes nothing.
class QZRoleInfoBoardLayer : public FullBoard {
 public:
  static QZRoleInfoBoardLayer* create() { return make<QZRoleInfoBoardLayer>(); }
  bool init() override;
  void onEnter() override;
  void onExit() override;

  // --- For lessons
  QZSingleButton* getKarmaButton() const { return karma_; }
  QZSingleButton* getGearButton() const { return gear_; }
  QZSingleButton* getPourButton() const { return pour_; }
  QZSingleButton* getRelationsButton() const { return relations_; }
  QZSingleButton* getBody() const { return body_; }  ///< null without a picture of him
  Rect getBoxOfWorn(int type) const;                 ///< nowhere when he wears none there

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

  Ref<Node> stand_;            // where he stands
  Ref<Node> ground_, circle_;  // in the colours of his karma
  Ref<Label> name_, deadline_;
  Ref<HeroFigure> figure_;
  Ref<WornCards> cards_;
  Ref<RoleValues> values_;
  Ref<QZSingleButton> karma_, gear_, pour_, relations_, suits_, fashion_, body_;
};
