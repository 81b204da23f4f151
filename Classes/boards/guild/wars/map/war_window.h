#pragma once
#include "Classes/features/guild/guild.h"
#include "Classes/ui/windows/alert_frame_layer.h"

/// The war with another guild: the score of each pair of teams. A tap on a pair opens its members. Before the teams are
/// known, only the two guilds are shown.
class QZGuildDeclareWarMakeLayer final : public QZAlertFrameLayer {
 public:
  /// Returns null while the data of the war is missing.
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
