#pragma once
#include "Classes/boards/items/item_page_cell.h"
#include "Classes/features/people/person.h"
#include "Classes/ui/windows/alert_layer.h"

class HeroFigure;
class WornCards;

/// Another player: how strong he is, what he wears, and how he looks in it.
///   showOver(*this, QZPlayerInfoAlertLayer::create(friends().getFriends()[0]));
class QZPlayerInfoAlertLayer : public QZAlertLayer {
 public:
  /// Whoever he is: a name and a number will do, the server is asked for the rest.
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
  Ref<Node> ground_, circle_;  // in the colours of his karma
  Ref<HeroFigure> figure_;
  Ref<WornCards> cards_;
  Ref<QZSingleButton> karma_, gear_;  // what the cards turn to
};
