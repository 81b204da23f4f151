#pragma once
#include "Classes/features/guild/guild.h"
#include "Classes/ui/windows/alert_frame_layer.h"

/// The war with another guild: the score of each pair of teams. A tap on a pair opens its members. Before and after the
/// fights, the window only shows the two guilds, and which of them has won.
class QZGuildDeclareWarMakeLayer final : public QZAlertFrameLayer {
 public:
  /// The caller requests the state of the war first. Returns null if the teams fight, but have no scores.
  static QZGuildDeclareWarMakeLayer* create(QZGuildInfo* other) { return make<QZGuildDeclareWarMakeLayer>(other); }
  using QZAlertFrameLayer::init;
  bool init(QZGuildInfo* other);

 private:
  Node* createFrameNodeWithFrameSize(Size size) override;
  void doLayout() override;
  void loadLayerResources() override;
  void showGuilds();
  void showTeams();
  void choose(Object* team);

  Ref<QZGuildInfo> other_;
};
