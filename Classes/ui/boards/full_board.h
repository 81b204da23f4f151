#pragma once
#include "Classes/ui/boards/board_protocol.h"
#include "Classes/ui/windows/self_control_resources_layer.h"

class QZSingleButton;

/// The base class of boards that fill the screen, with a background and a close button. What lies below gets no touches
/// while the board is open. A board only adds its own content:
///   bool RankBoard::init() {
///     if (!FullBoard::init()) return false;
///     lay(*this, {{picture("rank_title_text.png"), at(kTop, 0, -25)}, {list_, atDesign(35, 15)}});
/// Boards with tabs derive from `QZBoardFrameLayer`.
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

/// A full-screen board with a golden background, for rewards and shops.
class GoldBoard : public FullBoard {
 protected:
  Node* createGround() override;
};
