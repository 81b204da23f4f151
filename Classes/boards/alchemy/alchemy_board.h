#pragma once
#include "Classes/boards/item_window/item_entries.h"
#include "Classes/lib/registry.h"
#include "Classes/ui/boards/page.h"
#include "Classes/ui/buttons/single_button.h"

/// Its tabs, from the left.
enum AlchemyTab : int {
  ALCHEMY_ENHANCE,
  ALCHEMY_COMPOSE,
  ALCHEMY_FORGE,
  ALCHEMY_DECOMPOSE,
  ALCHEMY_AURA,
  ALCHEMY_DEGREE
};

/// A page of the alchemy board.
class AlchemyPage : public Page {
 public:
  /// Begins with that item: the player comes from its window. The page isn't on stage yet.
  virtual void showItem(QZItem*) {}
  virtual QZSingleButton* getDeedButton() const { return nullptr; }  ///< lessons point to it
};

/// Enters the page behind a tab, in its own file. The tab is hidden until somebody does; so is the button of the item's
/// window that leads there, if the tab has one.
///   const AlchemyEntry registration(ALCHEMY_FORGE, [] { return make<ForgePage>(); });
struct AlchemyEntry {
  AlchemyEntry(AlchemyTab tab, Creator<AlchemyPage>::Create create);
};

/// Where the player improves his equipment, makes new things, and takes old ones apart.
class QZAlchemyBoardLayer : public QZBoardFrameLayer {
 public:
  static QZAlchemyBoardLayer* create() { return make<QZAlchemyBoardLayer>(); }
  bool init() override;

  /// Before it opens: from that tab on, with an item if it is about one.
  void show(AlchemyTab tab, QZItem* item = nullptr);
  void tabClicked(unsigned index) override;
  void onEnter() override;

  // --- For lessons
  AlchemyPage* getPage(AlchemyTab tab) const;  ///< null when there is none
  void adjustComponentsEnabledByGuideStepID(unsigned step);
  Point getTabPosInWorldSpace(AlchemyTab tab) const;

 protected:
  void loadLayerResources() override;
  std::vector<Tab> tabs() override;

 private:
  void showHelp(Object*);
  void openGuide(Object*);

  std::map<int, Ref<AlchemyPage>> pages_;
  Ref<Node> help_;
};
