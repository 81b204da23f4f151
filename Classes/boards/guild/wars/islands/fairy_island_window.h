#pragma once
#include "Classes/features/guild/wars/fairy_island.h"
#include "Classes/ui/windows/alert_frame_layer.h"

/// The window of an island for which guilds fight each week: its rewards, its holder, and the guilds that want it. Here
/// a guild applies for the island, and sends a squad.
class QZGuildFairyIslandInfoLayer final : public QZAlertFrameLayer {
 public:
  static QZGuildFairyIslandInfoLayer* create(QZGuildFairyIslandInfo* island) {
    return make<QZGuildFairyIslandInfoLayer>(island);
  }
  using QZAlertFrameLayer::init;
  bool init(QZGuildFairyIslandInfo* island);
  void onEnter() override;

 private:
  void update();
  Node* createRewards() const;
  Node* createState() const;
  Node* createList() const;
  bool hasApplied() const;  ///< whether the player's guild has applied for the island

  void apply(Object*);
  void showLineup(Object*);
  void toggleWeek(Object*);

  Ref<QZGuildFairyIslandInfo> island_;
  Ref<Node> content_;
  bool lastWeek_ = false;
};
