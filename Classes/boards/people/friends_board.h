#pragma once
#include "Classes/features/people/person.h"
#include "Classes/ui/lists/record_list.h"
#include "Classes/ui/windows/alert_frame_layer.h"

/// A friend: his picture, which shows all of him, and what can be done with him.
class QZFriendListCell : public RecordCell<Ref<Person>> {
 public:
  enum Element : int { MENU = 1, PICTURE = 2 };
  static constexpr float kHeight = 80;
  Node& getMenuButton() const { return *menu_->getCore(); }

 protected:
  void build() override;
  void _updateInfo() override;

 private:
  Ref<Label> lines_;
  Ref<QZSingleButton> picture_, menu_;
};

/// The player's friends. From here he finds others by name, and sees who is the most popular of all.
class QZFriendsBoardLayer final : public QZAlertFrameLayer {
 public:
  static QZFriendsBoardLayer* create() { return make<QZFriendsBoardLayer>(); }
  bool init() override;
  void onEnter() override;

 protected:
  void loadLayerResources() override;

 private:
  void update();
  void tapped(QZFriendListCell* cell, int element);
  void addFriend(Object*);
  void openRanking(Object*);

  Ref<RecordList<QZFriendListCell>> list_;
  Ref<Label> count_;
};
