#pragma once
#include "Classes/boards/item_window/item_entries.h"
#include "Classes/lib/registry.h"
#include "Classes/ui/boards/page.h"
#include "Classes/ui/buttons/single_button.h"

/// The tabs from left to right.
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
  /// Selects an item, for players who come from its window, and for tutorials. The page may not be on stage yet.
  virtual void showItem(QZItem*) {}
  virtual QZSingleButton* getDeedButton() const { return nullptr; }  ///< target for tutorials
};

/// Registers the page of a tab, in the file of the page. Without a page the tab is hidden, and so is the button of the
/// item window that leads there.
///   const AlchemyEntry registration(ALCHEMY_FORGE, [] { return make<ForgePage>(); });
struct AlchemyEntry {
  AlchemyEntry(AlchemyTab tab, Creator<AlchemyPage>::Create create);
};

/// The board on which the player improves gear, makes new items, and takes old ones apart.
class QZAlchemyBoardLayer : public QZBoardFrameLayer {
 public:
  static QZAlchemyBoardLayer* create() { return make<QZAlchemyBoardLayer>(); }
  bool init() override;

  /// Selects the tab, and an item if there is one. Also works before the board opens.
  void show(AlchemyTab tab, QZItem* item = nullptr);
  void tabClicked(unsigned index) override;
  void onEnter() override;

  // --- For tutorials
  AlchemyPage* getPage(AlchemyTab tab) const;  ///< null if the tab has no page
  void adjustComponentsEnabledByGuideStepID(unsigned step);
  Point getTabPosInWorldSpace(AlchemyTab tab) const;

 protected:
  void loadLayerResources() override;
  std::vector<Tab> tabs() override;

 private:
  void showHelp(Object*);

  std::map<int, Ref<AlchemyPage>> pages_;
  Ref<Node> help_;
};
