#pragma once
#include <functional>
#include <map>
#include <set>
#include <string>
#include <string_view>

#include "Classes/battle/controls/joystick_unit.h"
#include "engine/stage/layer.h"

class QZJoystickButton;
class QZJoystickPad;

/// How the controls lie; the player chooses.
enum DIRECTION_CONTROL_TYPE : int {
  SKILLS_AROUND_ATTACK = 0,
  SKILLS_IN_A_ROW = 1,
};

/// What the player steers with: pad and buttons for his thumbs, or a keyboard.
class QZJoystickLayer : public Layer {
 public:
  static constexpr unsigned kSkillSlots = 4;

  /// Of the slots for skills as many are open; the others show a lock.
  static QZJoystickLayer* create(DIRECTION_CONTROL_TYPE type, unsigned openSlots, QZJoystickUnitDelegate* delegate) {
    return make<QZJoystickLayer>(type, openSlots, delegate);
  }
  QZJoystickLayer();
  ~QZJoystickLayer() override;
  using Layer::init;
  bool init(DIRECTION_CONTROL_TYPE type, unsigned openSlots, QZJoystickUnitDelegate* delegate);

  /// Off, it lets go of all that is held. Who still steers or strikes when it is on again goes on.
  void setEnabled(bool enabled);
  void setUnitVisible(int unit, bool visible);  ///< the hyper button is hidden at first
  /// Left is right, and right is left, also for whoever holds them already.
  void setDisturbed(bool disturbed) {
    disturbed_ = disturbed;
    turned(held_);
  }

  /// Once a frame: what somebody fights behind grows pale. `isSomebodyIn` is asked about places in the window.
  void showWhoIsBehind(const std::function<bool(const Rect&)>& isSomebodyIn);

  /// The direction that is held, a JOYSTICK_EVENT; JOYSTICK_LET_GO = none.
  int getDirection() const { return direction_; }
  bool isHeld(int unit) const;
  Rect getBoxOf(int unit) const;  ///< on the stage; nowhere when it is hidden

  // --- Skills, by slot from 1 on
  void setSkill(unsigned slot, unsigned skillId);  ///< 0 = none
  void updateSkillJoystickEnable(unsigned slot, bool usable);
  void updateSkillCDDisplayByID(unsigned skillId, float shareLeft);

  // --- The magic weapon
  void refreshMagic(std::string_view icon);  ///< "" = none
  void updateMagicJoystickEnable(bool usable);
  void updateMagicCD(float elapsed, float total);

  void onEnter() override;
  void onExit() override;

 private:
  QZJoystickButton* getButton(int unit) const;
  void turned(int direction);
  void pressed(int unit, int event, bool down);
  void keyChanged(const std::string& key, bool down);
  void turnByKeys();

  Weak<QZJoystickUnitDelegate> delegate_;
  Ref<QZJoystickPad> pad_;
  std::map<int, Ref<QZJoystickButton>> buttons_;
  unsigned skills_[kSkillSlots] = {};
  std::set<std::string> keys_;                                                     // held
  int padUnit_ = UNIT_PAD, held_ = JOYSTICK_LET_GO, direction_ = JOYSTICK_LET_GO;  // and what that means now
  bool enabled_ = true, disturbed_ = false;
};
