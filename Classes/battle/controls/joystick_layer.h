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

/// The layout of the controls, which the player chooses.
enum DIRECTION_CONTROL_TYPE : int {
  SKILLS_AROUND_ATTACK = 0,
  SKILLS_IN_A_ROW = 1,
};

/// The controls of a fight: direction pad and buttons, or a keyboard.
class QZJoystickLayer : public Layer {
 public:
  static constexpr unsigned kSkillSlots = 4;

  /// `openSlots`: number of unlocked skill slots; the others show a lock.
  static QZJoystickLayer* create(DIRECTION_CONTROL_TYPE type, unsigned openSlots, QZJoystickUnitDelegate* delegate) {
    return make<QZJoystickLayer>(type, openSlots, delegate);
  }
  QZJoystickLayer();
  ~QZJoystickLayer() override;
  using Layer::init;
  bool init(DIRECTION_CONTROL_TYPE type, unsigned openSlots, QZJoystickUnitDelegate* delegate);

  /// Enables the controls, or disables them and releases everything. Joystick and attack button continue if they are
  /// still held when the controls are enabled again.
  void setEnabled(bool enabled);
  void setUnitVisible(int unit, bool visible);  ///< the hyper button is hidden at first
  /// Swaps left and right, also for a direction that is being held.
  void setDisturbed(bool disturbed) {
    disturbed_ = disturbed;
    turned(held_);
  }

  /// Call this once a frame. Controls that cover a fighter become transparent. `isSomebodyIn` gets rectangles in the
  /// window.
  void showWhoIsBehind(const std::function<bool(const Rect&)>& isSomebodyIn);

  /// Returns the hero's direction, a JOYSTICK_EVENT; JOYSTICK_LET_GO: none. Left and right may be swapped.
  int getDirection() const { return direction_; }
  bool isHeld(int unit) const;
  Rect getBoxOf(int unit) const;  ///< on the stage; empty if it is hidden

  // --- Skills, by slot from 1 on
  void setSkill(unsigned slot, unsigned skillId);  ///< 0: none
  void updateSkillJoystickEnable(unsigned slot, bool usable);
  void updateSkillCDDisplayByID(unsigned skillId, float shareLeft);

  // --- The magic weapon
  void refreshMagic(std::string_view icon);  ///< "": none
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
  std::set<std::string> keys_;  // pressed keys
  // the unit that sets the direction, the pressed direction, and the resulting one: left and right may be swapped
  int padUnit_ = UNIT_PAD, held_ = JOYSTICK_LET_GO, direction_ = JOYSTICK_LET_GO;
  bool enabled_ = true, disturbed_ = false;
};
