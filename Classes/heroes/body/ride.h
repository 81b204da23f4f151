#pragma once

class QZRoleObj;

/// The artifact that a hero rides while the player has this switched on. The hero dismounts when it fights or is hurt,
/// and mounts again some seconds later. On a strong artifact it can fly: it rises while the jump button is held.
class Ride {
 public:
  explicit Ride(QZRoleObj& hero) : hero_(hero) {}

  bool carries() const { return carries_; }
  bool flies() const;                      ///< the artifact can fly
  bool floats() const { return floats_; }  ///< the hero is flying: it slowly rises or sinks
  int poseFor(int animation) const;        ///< returns the riding animation that replaces `animation`
  void showMovement();

  void enterMap();
  void refresh();       ///< call this when the artifact or the player's choice has changed
  void stateChanged();  ///< called when the hero's state has changed
  void leave();         ///< dismounts; the hero mounts again after some seconds without fighting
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
  float comesIn_ = 0;  // seconds until the hero mounts again
};
