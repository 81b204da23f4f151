#pragma once
#include "Classes/boards/items/item_page_cell.h"
#include "Classes/features/people/person.h"
#include "Classes/ui/windows/alert_layer.h"

class HeroFigure;
class WornCards;

/// A window about another player: their power and ranks, their gear, and their hero.
///   showOver(*this, QZPlayerInfoAlertLayer::create(friends().getFriends()[0]));
class QZPlayerInfoAlertLayer : public QZAlertLayer {
 public:
  /// Creates the window. `who` needs only a name and an id: the rest is requested from the server.
  static QZPlayerInfoAlertLayer* create(Person* who) { return make<QZPlayerInfoAlertLayer>(who); }
  using QZAlertLayer::init;
  bool init(Person* who);
  void onEnter() override;

 protected:
  void loadLayerResources() override;

 private:
  Label* addCapsule(const char* caption, float x, float y);
  void update();
  void showFigure(const QZRoleInfoDesc& hero);
  void turnCards(Object*);
  void slotTouched(QZItemPageCell* slot);

  Ref<Person> who_;
  Ref<Label> name_, level_, rank_, power_, duelPoints_, popularity_;
  Ref<Node> ground_, circle_;  // in the colours of the player's taoism
  Ref<HeroFigure> figure_;
  Ref<WornCards> cards_;
  Ref<QZSingleButton> karma_, gear_;  // turn the cards to karma, and back to the other gear
};
