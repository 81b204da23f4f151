#pragma once
#include "Classes/heroes/body/intelligent_role_protocol.h"

/// Controls a hero that walks around in a town: it stands still for a while, runs to another place, and sometimes
/// leaves by a gate. Its description has the places and times.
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

  std::vector<Aim> aims_;  // a place that is listed several times is chosen more often
  bool isLeaving_ = false;
  float stands_ = 0;  // remaining seconds
};
