#pragma once
#include "Classes/app/scenes/common_scene.h"
#include "Classes/boards/people/face.h"

/// A scene that consists of one board: a lobby or a room.
template <class Board>
class MeetingScene : public QZCommonScene {
 public:
  using QZCommonScene::init;
  bool init(const typename Board::Kind& kind) {
    if (!QZCommonScene::init()) return false;
    board_ = Board::create(kind);
    if (board_) addChild(board_);
    return board_;
  }
  void prepareResFiles() override {
    preloadWindowFiles();
    preloadAndAddResFile(kFaces);
  }

 protected:
  Ref<Board> board_;
};
