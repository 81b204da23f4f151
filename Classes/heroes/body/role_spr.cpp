/*
 * Keeps a hero's names, equipment glow, tombstone and chant bar attached to its sprite. The names,
 * the guild title and the chant bar hang under one node, names_, which follows the animation's
 * offset and cancels mirroring. Changes that affect the layout of the names end in placeNames(),
 * which computes it afresh from the current state, so the setters can be called in any order after
 * init(). The ghost and the halo remove themselves, while the longer-lived pictures are held in
 * members.
 */
#include "Classes/heroes/body/role_spr.h"

#include "Classes/heroes/body/equip_glow.h"
#include "Classes/heroes/body/role_obj.h"
#include "Classes/items/gear/equip_item.h"
#include "Classes/pictures/sprite.h"
#include "Classes/ui/layout/layout.h"
#include "engine/draw/progress_bar.h"
#include "engine/draw/sprite_frame.h"
#include "engine/motion/actions.h"

namespace {

constexpr const char* kSheet = "roles/role_common/role_common.plist";
enum Z { BEHIND = -1, IN_FRONT = 5 };

// Labels start hidden: a name appears only after setRoleNameVisible() or setGuildNameVisible().
QZStrokedLabelTTF* nameLabel(const std::string& text, Color color) {
  constexpr float kSize = 12, kStroke = .75f;  // a thicker line would fill small characters
  auto* label = QZStrokedLabelTTF::create(text, ui::kFont, kSize);
  label->setColor(color);
  label->setOutline(TextOutline{{10, 10, 10}, kStroke});
  label->setVisible(false);
  return label;
}

}  // namespace

QZRoleSpr* QZRoleSpr::create(QZRoleObj* hero) { return make<QZRoleSpr>(hero); }

bool QZRoleSpr::init(QZMovableObj* object) {
  if (!QZGameSpr::init(object)) return false;
  spriteFrames().addSheet(kSheet);  // a revival during a fight then needs no file access
  names_ = Node::create();
  addChild(names_, IN_FRONT);
  roleName_ = nameLabel(static_cast<QZRoleObj*>(object)->getRoleInfoDesc()->getRoleName(), kYellow);
  guildName_ = nameLabel("", {255, 255, 255});
  names_->addChild(roleName_);
  names_->addChild(guildName_);
  placeNames();
  return true;
}

// --- Names

void QZRoleSpr::setRoleName(const std::string& name) {
  roleName_->setString(name);
  placeNames();
}

void QZRoleSpr::setRoleNameVisible(bool visible) {
  roleName_->setVisible(visible);
  placeNames();
}

void QZRoleSpr::setGuildName(const std::string& name) {
  // Only a real name gets brackets. An empty one stays empty, which is how setGuildNameVisible()
  // knows that there is nothing to show.
  guildName_->setString(name.empty() ? "" : "<" + name + ">");
  // Applies the last request again, so that a name that arrives after the request still appears.
  setGuildNameVisible(showsGuild_);
}

void QZRoleSpr::setGuildNameVisible(bool visible) {
  showsGuild_ = visible;
  guildName_->setVisible(visible && !guildName_->getString().empty());
  placeNames();
}

void QZRoleSpr::setGuildTitle(int title) {
  if (guildTitle_) guildTitle_->removeFromParent();
  guildTitle_ = title ? ui::picture("frm_title_guild_" + std::to_string(title) + ".png") : nullptr;
  if (guildTitle_) names_->addChild(guildTitle_);
  placeNames();
}

/// Places the hero's name above the name of its guild. Near the map's left edge, both move to the right, so that none
/// of their characters is cut off.
void QZRoleSpr::placeNames() {
  constexpr float kTop = 26, kLine = 14, kCarried = 15, kGap = 3;
  const float top = carried_ ? kTop + kCarried : kTop;
  // The x of names_ within the sprite's parent. A label 80 wide at x = 30 would begin at -10, so x
  // becomes 40 - 30 = 10 and both labels move by 10.
  const float fromEdge = getTransform()(names_->getPosition()).x;
  float x = 0;
  for (const Node* name : {roleName_.get(), guildName_.get()})
    if (name->isVisible()) x = std::max(x, name->getContentSize().width / 2 - fromEdge);
  guildName_->setPosition(x, top);
  // With a guild name, the rows are at 26 and 40, or at 41 and 55 when carried. Without one, the
  // hero's name takes the lower row.
  roleName_->setPosition(x, guildName_->isVisible() ? top + kLine : top);
  if (!guildTitle_) return;
  guildTitle_->setVisible(guildName_->isVisible());
  // Half of both widths is the distance between the centres of two pictures side by side: a name
  // 60 wide and a title 20 wide are 40 apart, plus the gap of 3.
  const float width = guildName_->getContentSize().width + guildTitle_->getContentSize().width;
  guildTitle_->setPosition(x + width / 2 + kGap, top);
}

void QZRoleSpr::setCarried(bool carried) {
  if (std::exchange(carried_, carried) != carried) placeNames();
}

void QZRoleSpr::setPosition(Point position) {
  QZGameSpr::setPosition(position);
  placeNames();
}

void QZRoleSpr::setScaleX(float scale) {
  QZGameSpr::setScaleX(scale);
  // Mirrors the names a second time, which cancels the mirroring by the sprite.
  names_->setScaleX(scale < 0 ? -1 : 1);
  placeNames();
}

/// Names stay above the head if the centre of the animation moves.
void QZRoleSpr::setAnimationOffset(Point offset) {
  QZGameSpr::setAnimationOffset(offset);
  // placeNames() reads this position, so it has to be set first.
  names_->setPosition(offset);
  placeNames();
}

void QZRoleSpr::refreshGlow(const QZRoleInfoDesc& desc) {
  if (glow_) glow_->removeFromParent();
  glow_ = Node::create();
  glow_->setPosition(getAnimationOffset());
  addChild(glow_, IN_FRONT);
  for (const auto& piece : desc.getEquipedItems())
    if (Node* glow = createEquipGlow(static_cast<const QZEquipItem&>(*piece), desc.getRoleID(), getActionManager()))
      glow_->addChild(glow);
}

// --- Level-up and defeat

Node* QZRoleSpr::addPicture(std::string_view name, Point place, int z) {
  Node* picture = QZSprite::createWithSpriteFrameName(name);
  picture->setActionManager(getActionManager());  // pauses with the fight
  picture->setPosition(place);
  addChild(picture, z);
  return picture;
}

/// Drops a tombstone, from which the hero's ghost rises.
void QZRoleSpr::showTomb() {
  // Comes before the animation is hidden, because hideTomb() shows it again.
  hideTomb();
  setAnimationVisible(false);
  constexpr float kFall = .3f, kRise = .5f;
  const Point ground = getAnimationOffset() + Point{0, -10};
  tomb_ = addPicture("role_common_tomb_0.png", ground + Point{0, 110}, BEHIND);
  tomb_->runAction(act::together({act::moveBy(kFall, {0, -110}), act::fadeIn(kFall)}));
  Node* ghost = addPicture("role_common_ghost_0.png", ground, IN_FRONT);
  ghost->setVisible(false);
  ghost->runAction(
      act::sequence({act::wait(kFall), act::show(), act::together({act::moveBy(kRise, {0, 20}), act::fadeOut(kRise)}),
                     act::removeSelf()}));
}

void QZRoleSpr::hideTomb() {
  setAnimationVisible(true);
  if (tomb_) tomb_->removeFromParent();
  tomb_ = nullptr;
}

void QZRoleSpr::showLevelUpEffect() {
  constexpr float kGrow = .3f, kFade = .5f;
  Node* halo = addPicture("role_common_lv_up_halo_0.png", {0, 18}, IN_FRONT);
  halo->setScale(.3f);
  halo->runAction(act::sequence({act::scaleTo(kGrow, 1), act::fadeOut(kFade), act::removeSelf()}));
}

void QZRoleSpr::showChantBar(float seconds, float done) {
  hideChantBar();
  chant_ = QZSprite::createWithSpriteFrameName("role_common_pbar_chant_frm.png");
  const Size frame = chant_->getContentSize();
  auto* bar = ProgressBar::create(QZSprite::createWithSpriteFrameName("role_common_pbar_chant.png"));
  bar->setActionManager(getActionManager());
  bar->setPosition(frame.width / 2, frame.height / 2);
  // Needs seconds above 0. With 2 s in all and .5 s done, the bar starts at 25 and reaches 100 in
  // the remaining 1.5 s.
  bar->setPercentage(done / seconds * 100);
  bar->runAction(act::progressTo(seconds - done, 100));
  chant_->addChild(bar);
  chant_->setPosition(0, 2 * getAnimationOffset().y);
  // Under names_, the bar isn't mirrored and fills in the same direction whichever way the hero
  // faces.
  names_->addChild(chant_);
}

void QZRoleSpr::hideChantBar() {
  if (chant_) chant_->removeFromParent();
  chant_ = nullptr;
}
