#pragma once
#include "Classes/boards/help/help_pages.h"
#include "Classes/lib/event.h"

inline constexpr Event<> QZ_EVENT_GAME_HELP_DID_SHOWED{"GAME_HELP_DID_SHOWED"};  ///< carries the closed QZHelpLayer

/// A board with help of its own. The board must disable itself when it opens the help. `setEnable(true)` is called when
/// the help closes.
class QZHelpLayerDelegate : public virtual Watchable {
 public:
  virtual void showHelpLayer() = 0;
  virtual void setEnable(bool enabled) = 0;
};

/// A window that explains something on pages of pictures:
///   QZHelpLayer* help = QZHelpLayer::create();
///   help->setDataSource(QZBagManager::sharedManager()->requireHelpDataSource(1));
class QZHelpLayer : public Layer, public QZPageViewDelegate {
 public:
  enum TAG : int { TAG_BACKGROUND = 0, TAG_PAGES = 2, TAG_CLOSE = 3, TAG_PREVIOUS = 4, TAG_NEXT = 5, TAG_TITLE = 6 };

  static QZHelpLayer* create() { return make<QZHelpLayer>(); }
  bool init() override;
  /// Sets the pages. Only the first call has an effect.
  void setDataSource(QZHelpTableDataSource* source);
  void pageDidPresented(QZPageView*, int, Node*) override { updateIndicator(); }

 private:
  void addArrow(TAG tag, float x);
  void updateIndicator();
  void buttonClicked(Object* sender);
  void close();

  Ref<QZHelpTable> pages_;
};
