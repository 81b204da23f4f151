/*
 * Assembles one island of the guild map from back to front: an optional rotating shine, a tappable
 * animated island, the plate with name and rank, and the war mark. A tap goes to the caller's
 * callback with the guild, which is null for an empty island. The floating motion and the name
 * plate are free functions, and the map of contested islands uses them as well.
 */
#include "Classes/worldmap/guilds/guild_seat.h"

#include "Classes/features/guild/wars/guild_map.h"
#include "Classes/lib/random.h"
#include "Classes/pictures/skeleton_animation.h"
#include "Classes/ui/layout/layout.h"
#include "engine/motion/actions.h"
#include "engine/text/bitmap_label.h"

using namespace ui;

namespace {

// Without the animation the result is an empty node, so callers needn't check for null. Otherwise
// the box of frame 0 sets the size, and a box starting at (-40, -10) moves the animation by (40,
// 10) to begin at the node's corner.
Node* createSkin(unsigned skin) {
  Node* island = Node::create();
  island->setCascadeColorEnabled(true);
  auto* animation = QZSkeletonAnimation::create("interface/scenes/scene_guild_map/guild_island_skins_sp/gis" +
                                                std::to_string(skin) + ".json");
  if (!animation) return island;
  animation->setAnimation("animation", true);
  const Rect box = animation->getBoundingBoxByFrameIndex(0);
  island->setContentSize(box.size);
  lay(*island, {{animation, at(-box.minX(), -box.minY())}});
  return island;
}

}  // namespace

void letFloat(Node& island) {
  constexpr float kFloats = 5, kRests = 1.5f, kApart = 5;
  const auto move = [](float way) { return act::moveBy(kFloats, {0, way})->ease(ease::sineInOut()); };
  island.runAction(act::sequence(
      {act::wait(qzChance() * kApart), act::call([held = Weak(&island), move] {
         // The moves of -5 and +5 cancel out, so the island doesn't drift over its 13-second
         // cycle. The weak handle avoids a cycle of ownership between the island and its own
         // action.
         held->runAction(act::forever(act::sequence({move(-5), act::wait(kRests), move(5), act::wait(kRests)})));
       })}));
}

Node* createNamePlate(const std::string& guild, bool isFirst) {
  constexpr float kRoom = 74;
  auto* plate = picture(isFirst ? "guild_island_top_name_bg.png" : "guild_island_name_bg.png");
  Label* name = text(guild, {11, {255, 255, 255}});
  shrinkTo(*name, kRoom);
  lay(*plate, {{name, at(kCentre)}});
  return plate;
}

bool QZGuildIslandBtn::init(const QZGuildIslandData* seat, QZGuildInfo* guild, Touched touched) {
  if (!seat) return false;
  guild_ = guild;
  touched_ = std::move(touched);
  setPosition(seat->pos_x, seat->pos_y);
  if (seat->is_shine_visible) {
    auto* shine = picture("guild_island_shine.png");
    shine->setScale(2);
    shine->runAction(act::forever(act::rotateBy(36, 360)));
    lay(*this, {{shine, at(0, 0)}});
  }
  const unsigned skin = guild && guild->getSkinID() ? static_cast<unsigned>(guild->getSkinID()) : seat->default_skin_id;
  auto* button =
      QZSingleButton::createWithDarkenSelectedEffect(0, createSkin(skin), nullptr, {this, &QZGuildIslandBtn::tapped});
  button->swallowTouches(false);
  lay(*this, {{button, at(0, 0)}});
  // Only the button floats; shine, plate and mark are its siblings and stay still.
  letFloat(*button);
  // Must precede addName, which reads this size.
  setContentSize(button->getBtnContentSize());
  if (guild) addName(*seat);
  lay(*this, {{mark_ = picture("frm_mark_declared_island.png"), at(0, 0).by(kBottomLeft)}});
  showMark();
  return true;
}

// The first test matters when both pointers are null: without it, an empty island would be marked
// while there is no enemy.
void QZGuildIslandBtn::showMark() { mark_->setVisible(guild_ && guild_ == guildMap().getEnemy()); }

void QZGuildIslandBtn::addName(const QZGuildIslandData& seat) {
  Node* plate = createNamePlate(guild_->getName(), seat.rank == 1);
  lay(*plate, {{BitmapLabel::create(std::to_string(seat.rank), "fonts/font_8_orange.fnt"), at(kLeft, -3).by(kRight)}});
  const Size size = getContentSize();  // the island's position is its centre
  lay(*this, {{plate, at(seat.name_off_x - size.width / 2, seat.name_off_y - size.height / 2).by(kCentre)}});
}
