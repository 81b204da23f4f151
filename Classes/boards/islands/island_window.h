#pragma once
#include "Classes/features/islands/fairy_island.h"
#include "Classes/ui/windows/alert_frame_layer.h"

class QZError;

/// An island among the stars: what it yields, who holds it, and how to take it from him; or, if it is the player's own,
/// how to give it up.
class QZFairyIslandInfoLayer final : public QZAlertFrameLayer {
 public:
  static QZFairyIslandInfoLayer* create(QZFairyIslandInfo* island) { return make<QZFairyIslandInfoLayer>(island); }
  /// The one that somebody holds who has attacked him.
  static QZFairyIslandInfoLayer* create(int occupantId, const std::string& name) {
    return make<QZFairyIslandInfoLayer>(occupantId, name);
  }
  using QZAlertFrameLayer::init;
  bool init(QZFairyIslandInfo* island);
  bool init(int occupantId, const std::string& name);
  void onEnter() override;

 private:
  void loadLayerResources() override;
  void search();
  void searched(const QZError* error);
  void refresh(float = 0);
  void update(const QZError* error);
  Node* createYield() const;
  Node* createHolder() const;
  void addButtons();
  void countHours();
  void snatch(Object*);
  void askToGiveUp(Object*);
  void giveUp();

  Ref<QZFairyIslandInfo> island_;
  int occupantId_ = 0;
  std::string occupantName_;
  Ref<Label> loading_;
  Ref<Node> content_;
};
