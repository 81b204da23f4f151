#pragma once
#include "Classes/features/guild/wars/fairy_island.h"
#include "Classes/ui/windows/alert_frame_layer.h"

/// An island for which guilds fight each week: what it yields, who holds it, and who wants it. From here a guild
/// applies, and sends a squad.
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
  bool isOurs() const;  ///< one's own guild wants it

  void apply(Object*);
  void showLineup(Object*);
  void turn(Object*);

  Ref<QZGuildFairyIslandInfo> island_;
  Ref<Node> content_;
  bool lastWeek_ = false;
};
