#pragma once
#include "Classes/ui/boards/board_protocol.h"
#include "Classes/ui/windows/self_control_resources_layer.h"

class QZSingleButton;

/// The base of boards that fill the screen: a ground, and a close button above all else. What lies below can't be
/// touched until he closes it. A board only lays what is its own:
///   bool RankBoard::init() {
///     if (!FullBoard::init()) return false;
///     lay(*this, {{picture("title_rank.png"), at(kTop, 0, -25)}, {list_, atDesign(35, 15)}});
/// One with tabs is a `QZBoardFrameLayer`.
class FullBoard : public QZSelfControlResourcesLayer, public QZBoardProtocol {
 public:
  bool init() override;
  void closeClicked(Object*) override { removeFromParent(); }

 protected:
  virtual Node* createGround();
  QZSingleButton* getCloseButton() const;

 private:
  Ref<QZSingleButton> closeButton_;
};

/// The same in gold, for all that one wins or buys.
class GoldBoard : public FullBoard {
 protected:
  Node* createGround() override;
};
