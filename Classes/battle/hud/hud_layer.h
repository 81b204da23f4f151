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

/// What the player asks for on the edge of a fight.
class QZHUDDelegate : public virtual Watchable {
 public:
  virtual void hudBoardWanted(int board) = 0;  ///< a BOARD_ENUM; the pause button asks for the options
  virtual void hudBoardDone() {}               ///< the pause key, while one is open
  virtual void hudBuffsTouched(Point /*place*/) {}
};

/// All that a fight tells at the window's edges. It needs the sheets of components, ui_texts and role_avatar, beside
/// its own.
class QZHUDLayer : public Layer, public QZPopMenuDelegate {
 public:
  static QZHUDLayer* create(QZHUDDelegate* delegate) { return make<QZHUDLayer>(delegate); }
  QZHUDLayer();
  ~QZHUDLayer() override;
  using Layer::init;
  virtual bool init(QZHUDDelegate* delegate);

  // --- The hero and his pet
  void createRoleInfoBar(unsigned roleId, unsigned level);
  void updateRoleLevel(unsigned level);
  void updateRoleHp(float now, float full);
  void updateRoleMp(float now, float full);
  void updateRoleHyperEnergy(float share, bool isHyper);
  void createPetInfoBar(std::string_view avatar);  ///< "" = he has none
  void updatePetHp(float now, float full);
  void updatePetMp(float now, float full);
  QZBuffComponent* getBuffs() const { return buffs_; }

  // --- The fight
  void showBoss(std::string_view name, float hp, float full);
  void hideBoss();
  void increaseComboCounts(unsigned hits);
  unsigned getHighestCombo() const;
  void setGoArrowVisible(bool visible);  ///< the way on is free
  void pointAside(int side);             ///< somebody waits to the left (-1) or right (1) of the picture; 0: nobody
  /// Where he is, in a level of many rooms. It catches the eye first.
  void showPlace(std::string_view name);
  void updateCountdownTip(unsigned seconds);
  void setCountdownVisible(bool visible);  ///< it flares up and fades
  /// Until the level is lost, and what happens then. The last seconds are red.
  void showTimeLeft(unsigned seconds, std::string_view threat = "");
  void hideTimeLeft();
  /// Only once, until somebody says that he has seen it.
  void showFullBagTip();
  void setIsShowedFullBagTip(bool shown) { toldFullBag_ = shown; }

  /// Off while the fight rests.
  void setEnabled(bool enabled);
  void functionButtonTouched(QZPopMenuLayer* menu, int board) override;
  void onEnter() override;
  void onExit() override;

 protected:
  /// The boards that open over a fight.
  virtual void addMenu();

 private:
  void want(int board);

  Weak<QZHUDDelegate> delegate_;
  Ref<QZSingleButton> pause_;
  Ref<QZPopMenuLayer> menu_;  // none when there is nothing to open
  Ref<QZRoleInfoBar> role_;
  Ref<Node> pet_;
  Ref<QZFightBar> petHp_, petMp_, bossHp_;
  Ref<Node> boss_;
  Ref<Label> bossName_;
  Ref<QZBuffComponent> buffs_;
  Ref<QZComboCounter> combo_;
  Ref<Node> goArrow_, toLeft_, toRight_;
  Ref<BitmapLabel> countdown_;
  Ref<Label> clock_, place_;  // in levels that have one
  unsigned timeLeft_ = 0;     // as it shows
  bool toldFullBag_ = false;
};
