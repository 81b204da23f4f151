#pragma once
#include "Classes/boards/missions/mission_content.h"
#include "Classes/features/missions/mission_manager.h"
#include "Classes/ui/boards/page.h"
#include "Classes/ui/lists/title_list.h"

/// What the pages of the mission board share: at the right stands a mission, and the player does there what its buttons
/// say.
class MissionPage : public Page {
 public:
  QZMissionItem* getMissionData() const { return mission_; }

 protected:
  bool init() override;
  /// Null: there is none to look at.
  void show(QZMissionItem* mission);

 private:
  void act(int deed);
  void askToUpgrade();
  void askToFinish();
  /// Asks the manager for something about this mission, and shows what has come of it.
  void send(bool (QZMissionManager::*request)(QZMissionItem* mission), const Callback<>& done = {});
  void fetch();
  void showStars();

  Ref<RecordList<QZMissionContentLayer>> content_;
  Ref<QZMissionItem> mission_;
  bool isGuilds_ = false;  // still known when his last mission is done
};

/// All missions of a kind, or of several, by their titles.
class QZMissionListLayer final : public MissionPage {
 public:
  using Types = std::vector<MissionKind::Type>;
  static QZMissionListLayer* create(Types types) { return make<QZMissionListLayer>(std::move(types)); }
  using MissionPage::init;
  bool init(Types types);
  void updateContent() override;

 private:
  Types types_;
  QZMissionManager::Missions missions_;
  Ref<TitleList> titles_;
};

/// The bounty: whom the player has to beat, or how long it takes until there is another one.
class QZWantedMissionLayer final : public MissionPage {
 public:
  static QZWantedMissionLayer* create() { return make<QZWantedMissionLayer>(); }
  bool init() override;
  void updateContent() override;

 private:
  void waitForNext(const QZWantedMissionItem& mission);
  void refresh();

  Ref<Node> boss_;
};
