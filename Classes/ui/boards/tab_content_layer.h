#pragma once
#include <vector>

#include "Classes/ui/boards/tab_navigation_layer.h"

/// The pages of a tab navigation. Only the current page is on the stage. It handles a change of tabs first, then its
/// delegate does.
class QZTabContentLayer : public Layer, public QZTabNavigationDelegate {
 public:
  /// Creates the layer with a stone frame.
  static QZTabContentLayer* create();
  static QZTabContentLayer* createWithNodeBg(Node* background) { return make<QZTabContentLayer>(background); }
  using Layer::init;
  bool init(Node* background);
  bool hasColor() const override { return true; }

  /// Adds the page of the next tab.
  void addLayer(Node* page, Point place);
  void setVisibleLayer(int index);
  Node* getVisibleLayer() const;  ///< null before a tab was chosen

  void tabClicked(unsigned index) override;
  bool tabWillBeClicked(unsigned index) override;
  QZ_PROPERTY(Weak<QZTabNavigationDelegate>, getNavigationDelegate, setNavigationDelegate);

 private:
  std::vector<Ref<Node>> layers_;
};
