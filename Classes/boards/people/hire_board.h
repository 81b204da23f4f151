#pragma once
#include "Classes/features/people/person.h"
#include "Classes/ui/windows/alert_frame_layer.h"

class QZSingleButton;

/// Other players' heroes for hire, over the world map: on the left the one that he looks at, on the right whom he can
/// have. One fights a level in his own hero's place.
class QZHireAlertBoardLayer final : public QZAlertFrameLayer {
 public:
  static QZHireAlertBoardLayer* create() { return make<QZHireAlertBoardLayer>(); }
  bool init() override;
  void onEnter() override;

 protected:
  void loadLayerResources() override;

 private:
  Node* createFacts();
  void update();
  void look(Person* hero);
  void _refreshBtnClicked(Object*);
  void refresh();
  void _confirmHireBtnClicked(Object*);
  void _logBtnClicked(Object*);

  Ref<Node> left_, cells_;
  Ref<Node> figure_, badge_, frame_;
  Ref<Label> name_, times_, price_, power_, theirs_, refreshes_, hiring_;
  Ref<QZSingleButton> hire_;
  Ref<Person> chosen_;  // null: he looks at his own hero, or at whom he has hired
};
