#pragma once
#include "Classes/boards/missions/mission_content.h"
#include "Classes/features/missions/mission_manager.h"
#include "Classes/ui/boards/page.h"
#include "Classes/ui/lists/title_list.h"

/// The base of all pages with missions, also those of the guild. The right half of such a page shows a mission, and its
/// buttons act on that mission.
class MissionPage : public Page {
 public:
  QZMissionItem* getMissionData() const { return mission_; }

 protected:
  bool init() override;
  /// Shows a mission, or an empty page for null.
  void show(QZMissionItem* mission);

 private:
  void act(int action);
  void askToUpgrade();
  void askToFinish();
  /// Sends a request about this mission and updates the page. Calls `done` if there was no error.
  void send(bool (QZMissionManager::*request)(QZMissionItem* mission), const Callback<>& done = {});
  void fetch();
  void showStars();

  Ref<RecordList<QZMissionContentLayer>> content_;
  Ref<QZMissionItem> mission_;
  bool isGuilds_ = false;  // kept after the last mission is gone, since `fetch` needs it
};

/// A page with a list of all missions of certain kinds.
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

/// The page of the bounty. It shows the boss to beat, or the time until the next bounty.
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
