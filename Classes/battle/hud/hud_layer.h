#pragma once
#include <string_view>

#include "Classes/lib/game.h"
#include "Classes/ui/menus/pop_menu_layer.h"

namespace engine {
class BitmapLabel;
}
class QZBuffComponent;
class QZComboCounter;
class QZFightBar;
class QZRoleInfoBar;

/// Receives the buttons at the edge of a fight.
class QZHUDDelegate : public virtual Watchable {
 public:
  virtual void hudBoardWanted(int board) = 0;  ///< a BOARD_ENUM; the pause button asks for the options
  virtual void hudBoardDone() {}               ///< the back key was pressed during a pause; a board may be open
  virtual void hudBuffsTouched(Point /*place*/) {}
};

/// All displays at the edges of a fight. Load the sheets first, as in `FightScene::loadingSteps`.
class QZHUDLayer : public Layer, public QZPopMenuDelegate {
 public:
  static QZHUDLayer* create(QZHUDDelegate* delegate) { return make<QZHUDLayer>(delegate); }
  QZHUDLayer();
  ~QZHUDLayer() override;
  using Layer::init;
  virtual bool init(QZHUDDelegate* delegate);

  // --- Hero and pet
  void createRoleInfoBar(unsigned roleId, unsigned level);
  void updateRoleLevel(unsigned level);
  void updateRoleHp(float now, float full);
  void updateRoleMp(float now, float full);
  void updateRoleHyperEnergy(float share, bool isHyper);
  void createPetInfoBar(std::string_view avatar);  ///< "": no pet
  void updatePetHp(float now, float full);
  void updatePetMp(float now, float full);
  QZBuffComponent* getBuffs() const { return buffs_; }

  // --- State of the fight
  void showBoss(std::string_view name, float hp, float full);
  void hideBoss();
  void increaseComboCounts(unsigned hits);
  unsigned getHighestCombo() const;
  void setGoArrowVisible(bool visible);  ///< shows that the next section or the way out is open
  void pointAside(int side);             ///< shows that an enemy is off screen to the left (-1) or right (1); 0: none
  /// Shows the name of the current part, in levels with many rooms. It appears at double size, and shrinks.
  void showPlace(std::string_view name);
  void updateCountdownTip(unsigned seconds);
  void setCountdownVisible(bool visible);  ///< the number grows and fades
  /// Shows the remaining time, and what happens then. The last seconds are red.
  void showTimeLeft(unsigned seconds, std::string_view threat = "");
  void hideTimeLeft();
  /// Tells the player that the bag is full, but only once until `setIsShowedFullBagTip(false)`.
  void showFullBagTip();
  void setIsShowedFullBagTip(bool shown) { toldFullBag_ = shown; }

  /// Enables the buttons and the combo counter. Disabled while the fight is paused.
  void setEnabled(bool enabled);
  void functionButtonTouched(QZPopMenuLayer* menu, int board) override;
  void onEnter() override;
  void onExit() override;

 protected:
  /// Adds the menu of boards that can be opened during a fight.
  virtual void addMenu();

 private:
  void want(int board);

  Weak<QZHUDDelegate> delegate_;
  Ref<QZSingleButton> pause_;
  Ref<QZPopMenuLayer> menu_;  // null if there is nothing to open
  Ref<QZRoleInfoBar> role_;
  Ref<Node> pet_;
  Ref<QZFightBar> petHp_, petMp_, bossHp_;
  Ref<Node> boss_;
  Ref<Label> bossName_;
  Ref<QZBuffComponent> buffs_;
  Ref<QZComboCounter> combo_;
  Ref<Node> goArrow_, toLeft_, toRight_;
  Ref<BitmapLabel> countdown_;
  Ref<Label> clock_, place_;  // only in levels that use them
  unsigned timeLeft_ = 0;     // displayed seconds
  bool toldFullBag_ = false;
};
