#pragma once
#include "Classes/pictures/stroked_label_ttf.h"
#include "Classes/world/objects/game_spr.h"

class QZRoleInfoDesc;
class QZRoleObj;

/// A hero's picture, with what stands around it: his name and guild, the light of a new level, the stone over his
/// grave.
class QZRoleSpr : public QZGameSpr {
 public:
  static QZRoleSpr* create(QZRoleObj* hero);
  bool init(QZMovableObj* hero) override;

  void setRoleName(const std::string& name) { roleName_->setString(name); }
  void setRoleNameColor(Color color) { roleName_->setColor(color); }
  void setRoleNameVisible(bool visible);
  /// Without one nothing shows.
  void setGuildName(const std::string& name);
  void setGuildNameColor(Color color) { guildName_->setColor(color); }
  /// What he is in it, as a picture beside its name: 0 = none.
  void setGuildTitle(int title);
  void setGuildNameVisible(bool visible);

  /// On his artifact he is higher up.
  void setCarried(bool carried);

  /// What some of his equipment does around him.
  void refreshGlow(const QZRoleInfoDesc& desc);
  void setGlowVisible(bool visible) {
    if (glow_) glow_->setVisible(visible);
  }
  void showTomb();
  void hideTomb();
  void showLevelUpEffect();
  /// A bar fills within so many seconds, of which some are over.
  void showChantBar(float seconds, float done = 0);
  void hideChantBar();

  void setScaleX(float scale) override;  ///< words are never mirrored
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
