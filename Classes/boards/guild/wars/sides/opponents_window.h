#pragma once
#include "Classes/boards/guild/wars/sides/sides_window.h"
#include "Classes/features/guild/guild.h"
#include "Classes/features/guild/wars/war.h"
#include "Classes/ui/lists/record_list.h"

/// Somebody in a war: who he is, and whether he has fought.
class QZGuildDeclareWarPKCell final : public RecordCell<Ref<QZGuildSnatchWarMemberInfo>> {
 public:
  static constexpr float kHeight = 49;
  static int idOf(const Record& member) { return member->getRid(); }
  QZ_PROPERTY(bool, getCanBeChosen, setCanBeChosen);

 private:
  void _updateInfo() override;
};

/// A team of the player's guild, and the one that it meets. Whoever belongs to it fights once, against somebody who
/// hasn't fought yet.
class QZGuildDeclareWarPKLayer final : public SidesWindow {
 public:
  /// What is known of both teams has been asked for.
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
