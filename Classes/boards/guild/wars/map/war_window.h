#pragma once
#include "Classes/features/guild/guild.h"
#include "Classes/ui/windows/alert_frame_layer.h"

/// The war with another guild: how each pair of teams stands. A tap on one shows who fights there. Before it begins,
/// only who meets whom.
class QZGuildDeclareWarMakeLayer final : public QZAlertFrameLayer {
 public:
  /// Null while nothing is known of that war.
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
