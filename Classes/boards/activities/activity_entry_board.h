#pragma once
#include "Classes/ui/windows/paper_window.h"

class QZScrollView;

/// What goes on in the game at the moment, as the server tells it when the player signs in, and perhaps a link to a
/// page about it.
class QZActivityEntryBoardLayer final : public PaperWindow {
 public:
  static QZActivityEntryBoardLayer* create() { return make<QZActivityEntryBoardLayer>(); }
  bool init() override;

  /// From its title on.
  void updateContent(const std::string& words);

  void onEnter() override;

 private:
  void loadLayerResources() override;
  void addLink();

  Ref<Node> paper_;
  Ref<QZScrollView> view_;
};
