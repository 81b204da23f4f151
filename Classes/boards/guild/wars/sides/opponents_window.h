#pragma once
#include "Classes/boards/guild/wars/sides/sides_window.h"
#include "Classes/features/guild/guild.h"
#include "Classes/features/guild/wars/war.h"
#include "Classes/ui/lists/record_list.h"

/// A member of a team in a war: their name and power, and the result of their fight.
class QZGuildDeclareWarPKCell final : public RecordCell<Ref<QZGuildSnatchWarMemberInfo>> {
 public:
  static constexpr float kHeight = 49;
  static int idOf(const Record& member) { return member->getRid(); }
  QZ_PROPERTY(bool, getCanBeChosen, setCanBeChosen);

 private:
  void _updateInfo() override;
};

/// The window with a team of the player's guild and the team that it meets. Each member fights once, against an
/// opponent who hasn't fought yet.
class QZGuildDeclareWarPKLayer final : public SidesWindow {
 public:
  /// The caller requests the members of both teams first.
  static QZGuildDeclareWarPKLayer* create(QZGuildInfo* other, int team) {
    return make<QZGuildDeclareWarPKLayer>(other, team);
  }
  using SidesWindow::init;
  bool init(QZGuildInfo* other, int team);

 private:
  using List = RecordList<QZGuildDeclareWarPKCell>;
  const QZGuildDeclareWar::QZGuildDeclareWarTeam& getTeam() const;
  bool mayFight() const;
  void update();
  void choose(QZGuildDeclareWarPKCell* cell, int);
  void fight(Object*);

  Ref<QZGuildInfo> other_;
  int team_ = 0;
  Ref<List> ours_, theirs_;
  Ref<Label> victories_;
  Ref<QZSingleButton> fight_;
};
