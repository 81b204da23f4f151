#pragma once
#include "Classes/pictures/stroked_label_ttf.h"
#include "Classes/world/objects/game_spr.h"

class QZRoleInfoDesc;
class QZRoleObj;

/// The picture of a hero, with its name and guild, the level-up effect and the tombstone.
class QZRoleSpr : public QZGameSpr {
 public:
  static QZRoleSpr* create(QZRoleObj* hero);
  bool init(QZMovableObj* hero) override;

  void setRoleName(const std::string& name);
  void setRoleNameColor(Color color) { roleName_->setColor(color); }
  void setRoleNameVisible(bool visible);
  /// An empty name hides it.
  void setGuildName(const std::string& name);
  void setGuildNameColor(Color color) { guildName_->setColor(color); }
  /// Shows the hero's rank in the guild as a picture beside the guild's name; 0: none.
  void setGuildTitle(int title);
  void setGuildNameVisible(bool visible);

  /// Moves the name up while the hero rides.
  void setCarried(bool carried);

  /// Shows the effects of the equipment.
  void refreshGlow(const QZRoleInfoDesc& desc);
  void setGlowVisible(bool visible) {
    if (glow_) glow_->setVisible(visible);
  }
  void showTomb();
  void hideTomb();
  void showLevelUpEffect();
  /// Shows a bar that fills in `seconds`, of which `done` have passed.
  void showChantBar(float seconds, float done = 0);
  void hideChantBar();

  using QZGameSpr::setPosition;
  void setPosition(Point position) override;
  void setScaleX(float scale) override;  ///< names are never mirrored
  void setAnimationOffset(Point offset) override;

 private:
  Node* addPicture(std::string_view name, Point place, int z);
  void placeNames();

  Ref<Node> names_;
  Ref<QZStrokedLabelTTF> roleName_, guildName_;
  Ref<Node> guildTitle_;
  bool showsGuild_ = false, carried_ = false;
  Ref<Node> glow_, tomb_, chant_;
};
