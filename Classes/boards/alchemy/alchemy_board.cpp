/*
 * Builds the alchemy window from a table of tabs, whose pages are registered through
 * `AlchemyEntry`. `tabs` creates the pages and keeps them in `pages_`, where `show` and `getPage`
 * find them. An entry may also register an action for the item window, which opens this board and
 * passes the item through `show` to the right page. `tabClicked` adapts the help button to the
 * selected tab and reports a step of the tutorial.
 */
#include "Classes/boards/alchemy/alchemy_board.h"

#include "Classes/account/player.h"
#include "Classes/app/global_manager.h"
#include "Classes/boards/alchemy/alchemy_lessons.h"
#include "Classes/boards/help/guide_button.h"
#include "Classes/boards/help/help_layer.h"
#include "Classes/items/bag/bag_manager.h"
#include "Classes/lib/find.h"
#include "Classes/ui/boards/board.h"
#include "Classes/ui/boards/show_over.h"
#include "Classes/ui/guide/lesson_step.h"
#include "Classes/ui/layout/layout.h"

using namespace ui;

namespace {

const Board registration({.kind = BOARD_ALCHEMY,
                          .create = QZAlchemyBoardLayer::create,
                          .isOpen = [](std::string*) { return player().isAlchemyModuleOpen(); },
                          .kept = true});

// The rows must stand in the order of `AlchemyTab`, because `kTabs` is also indexed by tab. Being
// constexpr, it is ready even if an `AlchemyEntry` in another file is constructed before this
// file's statics.
constexpr struct {
  AlchemyTab tab;
  const char* title;
  // Null: no condition beyond having a page.
  bool (*isOpen)() = nullptr;
  int help = 0;    // topic of its help pages; 0: none
  int button = 0;  // the button of the item window that leads here
} kTabs[] = {
    {ALCHEMY_ENHANCE, "tab_text_enhance", [] { return player().isEnhanceFuncOpen(); }, 1,
     QZItemInfoLayer::BUTTON_ENHANCE},
    {ALCHEMY_COMPOSE, "tab_text_compose", [] { return player().isComposeFuncOpen(); }, 2},
    {ALCHEMY_FORGE, "tab_text_forge", [] { return player().isForgeFuncOpen(); }, 3, QZItemInfoLayer::BUTTON_FORGE},
    {ALCHEMY_DECOMPOSE, "tab_text_decompose"},
    {ALCHEMY_AURA, "tab_text_kailing", nullptr, 7},
    {ALCHEMY_DEGREE, "tab_text_raise_degree", nullptr, 0, QZItemInfoLayer::BUTTON_RAISE_DEGREE},
};

}  // namespace

AlchemyEntry::AlchemyEntry(AlchemyTab tab, Creator<AlchemyPage>::Create create) {
  // This object and `action` below matter only for what their constructors register, so both may
  // be local.
  const Creator<AlchemyPage> page(tab, std::move(create));
  if (const int button = kTabs[tab].button)
    const ItemAction action(static_cast<QZItemInfoLayer::BUTTON_FLAG>(button), [tab](QZItem* item) {
      // The callback holds its own reference, so the item stays alive until the board receives it,
      // even if that happens later.
      const Ref<QZItem> held = item;
      const bool opens = game().switchToBoard(
          BOARD_ALCHEMY, [tab, held](Node* board) { static_cast<QZAlchemyBoardLayer*>(board)->show(tab, held); });
      // The item window closes only if the board really opens.
      return opens ? ItemAction::closes : ItemAction::stays;
    });
}

void QZAlchemyBoardLayer::loadLayerResources() {
  loadResources("interface/layers/layer_alchemy_board/layer_alchemy_board.plist");
}

std::vector<Tab> QZAlchemyBoardLayer::tabs() {
  std::vector<Tab> tabs;
  for (const auto& row : kTabs) {
    Ref<AlchemyPage>& page = pages_[row.tab];
    page = Creator<AlchemyPage>::create(row.tab);
    // A missing page still gets a tab, with an empty node, so that positions keep matching
    // `AlchemyTab`. Its condition is false for good, whatever `isOpen` says.
    const bool exists = page;
    tabs.push_back({row.title, exists ? Ref<Node>(page) : Ref<Node>(Node::create()),
                    [exists, isOpen = row.isOpen] { return exists && (!isOpen || isOpen()); }});
  }
  return tabs;
}

bool QZAlchemyBoardLayer::init() {
  if (!QZBoardFrameLayer::init()) return false;
  auto* guide = guideButton(1, session().getCurrentRoleDataID());
  auto* help = button(0, "btn_help.png", "", {this, &QZAlchemyBoardLayer::showHelp});
  help_ = help;
  lay(*this, {{guide, atDesign(22, 298)}, {help, atDesign(22, 255)}});
  unshieldUIComponent(guide);
  return true;
}

void QZAlchemyBoardLayer::show(AlchemyTab tab, QZItem* item) {
  setCurrentTab(tab);
  tabClicked(tab);
  // Without an item or a page, the call only selects the tab.
  if (item && pages_[tab]) pages_[tab]->showItem(item);
}

void QZAlchemyBoardLayer::onEnter() {
  QZBoardFrameLayer::onEnter();
  // The first tab was selected before the help button existed, so the button's visibility is set
  // here for the current tab.
  tabClicked(static_cast<unsigned>(getCurrentTabIndex()));
}

void QZAlchemyBoardLayer::tabClicked(unsigned index) {
  if (help_) help_->setVisible(kTabs[index].help);  // `init` selects the first tab before `help_` exists
  if (index == ALCHEMY_ENHANCE) finishLessonStep(AlchemyLessons::kOpenEnhancing);
}

void QZAlchemyBoardLayer::showHelp(Object*) {
  auto* help = QZHelpLayer::create();
  // The button is hidden on tabs with topic 0, so a real topic is requested here, such as 7 on the
  // aura tab.
  help->setDataSource(QZBagManager::sharedManager()->requireHelpDataSource(kTabs[getCurrentTabIndex()].help));
  showOver(*this, help);
}

// --- Tutorials

AlchemyPage* QZAlchemyBoardLayer::getPage(AlchemyTab tab) const { return findAt(pages_, tab); }

Point QZAlchemyBoardLayer::getTabPosInWorldSpace(AlchemyTab tab) const {
  return getTabNavigation().getTabPosInWorldSpace(tab);
}

/// Disables the tabs during a step of a tutorial. Unused in this repository.
void QZAlchemyBoardLayer::adjustComponentsEnabledByGuideStepID(unsigned step) {
  // Step 0 enables the tabs again.
  getTabNavigation().setEnabled(step == 0);
}
