#pragma once
#include "Classes/ui/windows/paper_window.h"

class QZScrollView;

/// What the game's makers have to tell, over the title, a town or the world map: Notices::showCallBoard opens it. The
/// server sends the text when the player signs in.
class QZCallBoard : public PaperWindow {
 public:
  static QZCallBoard* create() {
    return makeWith<QZCallBoard>([](QZCallBoard& board) { return board.initWithPaper(); });
  }

  /// From its first line on.
  void updateAnnouncement(const std::string& words);

  void onEnter() override;

 protected:
  void loadLayerResources() override;
  void windowHasBeenRemoved() override;

 private:
  bool initWithPaper();

  Ref<Label> words_;
  Ref<QZScrollView> view_;
};
