#pragma once
#include "Classes/heroes/body/intelligent_role_protocol.h"

/// The mind of a passer-by in a town: he stands about, runs somewhere else, and now and then leaves by a gate. Where
/// to, and how long he stands, is in his description.
class Walker final : public QZIntelligentRoleProtocol {
 public:
  void entered(QZRoleObj& hero) override;
  void left(QZRoleObj& hero) override;
  void decide(QZRoleObj& hero, float seconds) override;

 private:
  struct Aim {
    Point place;
    bool isGate = false;
  };
  void addAims(QZRoleObj& hero, int flag);
  static bool isWherePlayerStands(const QZRoleObj& hero, Point place);
  void bringPet(QZRoleObj& hero);
  void setOut(QZRoleObj& hero);
  void leaveTown(QZRoleObj& hero);

  std::vector<Aim> aims_;  // the more often one is there, the more often he goes there
  bool isLeaving_ = false;
  float stands_ = 0;  // for so many seconds more
};
