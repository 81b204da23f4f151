#pragma once
#include <vector>

#include "Classes/ui/boards/tab_navigation_layer.h"

/// The pages behind the tabs: only the chosen one is on stage. It hears of the tabs first, then its own delegate does.
class QZTabContentLayer : public Layer, public QZTabNavigationDelegate {
 public:
  /// On the stone frame of the usual size, or on any other background.
  static QZTabContentLayer* create();
  static QZTabContentLayer* createWithNodeBg(Node* background) { return make<QZTabContentLayer>(background); }
  using Layer::init;
  bool init(Node* background);
  bool hasColor() const override { return true; }

  /// The next tab's page.
  void addLayer(Node* page, Point place);
  void setVisibleLayer(int index);
  Node* getVisibleLayer() const;  ///< null before a tab is chosen

  void tabClicked(unsigned index) override;
  bool tabWillBeClicked(unsigned index) override;
  QZ_PROPERTY(Weak<QZTabNavigationDelegate>, getNavigationDelegate, setNavigationDelegate);

 private:
  std::vector<Ref<Node>> layers_;
};
