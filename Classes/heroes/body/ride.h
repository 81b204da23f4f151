#pragma once

class QZRoleObj;

/// The artifact that a hero rides as long as the player wants it. He leaves it when he fights or is hurt, and is back
/// on it some seconds after. A strong one carries him through the air: he rises as long as the jump button is held.
class Ride {
 public:
  explicit Ride(QZRoleObj& hero) : hero_(hero) {}

  bool carries() const { return carries_; }
  bool flies() const;                      ///< it carries him through the air, too
  bool floats() const { return floats_; }  ///< slowly up or down, without weight
  int poseFor(int animation) const;        ///< what he shows in place of that one
  void showHowHeMoves();

  void enterMap();
  void refresh();       ///< it is another one, or the player has decided otherwise
  void stateChanged();  ///< the hero's
  void leave();         ///< he must do without it until he has had some peace
  void wait(float seconds);
  void rise() { floats_ = true; }
  void sink();
  void jumpRelease();
  void land() { floats_ = false; }

 private:
  bool ifUseArtifact() const;
  bool isAtPeace() const;
  void mount();

  QZRoleObj& hero_;
  bool carries_ = false, floats_ = false;
  float comesIn_ = 0;  // seconds
};
