#pragma once
#include "Classes/features/islands/fairy_island.h"
#include "Classes/ui/windows/alert_frame_layer.h"

class QZError;

/// An island of the star map: its rewards, its holder, and a button to fight for it. If the player holds the island,
/// the button gives it up.
class QZFairyIslandInfoLayer final : public QZAlertFrameLayer {
 public:
  static QZFairyIslandInfoLayer* create(QZFairyIslandInfo* island) { return make<QZFairyIslandInfoLayer>(island); }
  /// Creates a window about the island that another player holds. For revenge after an attack.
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
