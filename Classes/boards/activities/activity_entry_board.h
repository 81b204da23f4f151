#pragma once
#include "Classes/ui/windows/paper_window.h"

class QZScrollView;

/// The current activity. Its title and text come from the server at sign-in, perhaps with a link to a web page.
class QZActivityEntryBoardLayer final : public PaperWindow {
 public:
  static QZActivityEntryBoardLayer* create() { return make<QZActivityEntryBoardLayer>(); }
  bool init() override;

  /// Shows the activity's title, and `words` below it.
  void updateContent(const std::string& words);

  void onEnter() override;

 private:
  void loadLayerResources() override;
  void addLink();

  Ref<Node> paper_;
  Ref<QZScrollView> view_;
};
