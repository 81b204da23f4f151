#pragma once
#include "Classes/ui/windows/paper_window.h"

class QZScrollView;

/// The board with the server's announcement. `Notices::showCallBoard` opens it over a scene.
class QZCallBoard : public PaperWindow {
 public:
  static QZCallBoard* create() {
    return makeWith<QZCallBoard>([](QZCallBoard& board) { return board.initWithPaper(); });
  }

  /// Shows a new text, beginning at its first line.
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
