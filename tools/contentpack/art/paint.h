#pragma once
#include <optional>

#include "tools/contentpack/art/brushes/drawing.h"
#include "tools/contentpack/art/picture_entry.h"

namespace art {

using contentpack::PictureEntry;

/// Draws what the picture's name tells.
engine::Image paint(const PictureEntry& wanted);

// A function for each kind; paint.cpp says which names belong to it.
using Painter = void (*)(Drawing&, const PictureEntry&);

// buttons.cpp
void paintButton(Drawing&, const PictureEntry&);  ///< to put words on; those with a caption have them on already
void paintListItem(Drawing&, const PictureEntry&);
void paintMedal(Drawing&, const PictureEntry&);  ///< round, with a sign, and the caption under it
void paintTab(Drawing&, const PictureEntry&);
void paintSignButton(Drawing&, const PictureEntry&);  ///< the sign alone: arrow, plus, magnifier

// words.cpp
void paintWords(Drawing&, const PictureEntry&);
void paintTabWords(Drawing&, const PictureEntry&);
void paintTitle(Drawing&, const PictureEntry&);
void paintLogo(Drawing&, const PictureEntry&);
void paintStamp(Drawing&, const PictureEntry&);  ///< red ink, a little askew

// panels.cpp
void paintPaper(Drawing&, const PictureEntry&);       ///< to write on
void paintBoard(Drawing&, const PictureEntry&);       ///< a window's ground with its frame
void paintBoardPiece(Drawing&, const PictureEntry&);  ///< of a frame put together from nine
void paintWoodPiece(Drawing&, const PictureEntry&);
void paintCard(Drawing&, const PictureEntry&);       ///< a raised sheet: goods, rooms, prizes
void paintHighlight(Drawing&, const PictureEntry&);  ///< shines around what is chosen
void paintTag(Drawing&, const PictureEntry&);        ///< a strip of cloth, written from the top down
void paintBubble(Drawing&, const PictureEntry&);
void paintHelpPage(Drawing&, const PictureEntry&);
void paintCornerOrnament(Drawing&, const PictureEntry&);
void paintGoldBorder(Drawing&, const PictureEntry&);
void paintScrollEnd(Drawing&, const PictureEntry&);  ///< the stick on which a scroll is rolled up
void paintGoldCorner(Drawing&, const PictureEntry&);
void paintLabel(Drawing&, const PictureEntry&);  ///< a dark plate for light words
void paintRibbon(Drawing&, const PictureEntry&);
void paintSash(Drawing&, const PictureEntry&);  ///< a ribbon across a corner, in one piece
void paintBelt(Drawing&, const PictureEntry&);  ///< a ribbon across a corner, in three pieces
void paintLine(Drawing&, const PictureEntry&);

// icons.cpp
void paintSlot(Drawing&, const PictureEntry&);  ///< where an item lies
void paintItem(Drawing&, const PictureEntry&);  ///< an item, skill or face: its character in a frame of its grade
void paintIcon(Drawing&, const PictureEntry&);  ///< a sign or a coin with a character
void paintFairyChest(Drawing&, const PictureEntry&);
void paintPointer(Drawing&, const PictureEntry&);  ///< the hand that shows what to touch
void paintTrigram(Drawing&, const PictureEntry&);
void paintStar(Drawing&, const PictureEntry&);
void paintBar(Drawing&, const PictureEntry&);
void paintBarGround(Drawing&, const PictureEntry&);

// offers.cpp
void paintLotteryCard(Drawing&, const PictureEntry&);
void paintAdvert(Drawing&, const PictureEntry&);

// landscape.cpp
void paintRaft(Drawing&, const PictureEntry&);
void paintSwamp(Drawing&, const PictureEntry&);
void paintThicket(Drawing&, const PictureEntry&);  ///< one with a seal opens
void paintBrook(Drawing&, const PictureEntry&);
void paintCloudRaft(Drawing&, const PictureEntry&);
void paintStep(Drawing&, const PictureEntry&);        ///< a stone that gives way
void paintPortalDoor(Drawing&, const PictureEntry&);  ///< open: something swirls behind it
void paintCrossbow(Drawing&, const PictureEntry&);
void paintBolt(Drawing&, const PictureEntry&);
void paintSpikes(Drawing&, const PictureEntry&);
void paintLooseRock(Drawing&, const PictureEntry&);

// dangers.cpp: ice, fire, darkness, thunder
void paintIcicle(Drawing&, const PictureEntry&);
void paintSnow(Drawing&, const PictureEntry&);
void paintIceWater(Drawing&, const PictureEntry&);
void paintFloe(Drawing&, const PictureEntry&);
void paintLava(Drawing&, const PictureEntry&);
void paintBasalt(Drawing&, const PictureEntry&);  ///< it swims on lava
void paintCrack(Drawing&, const PictureEntry&);   ///< a jet comes out of it
void paintJet(Drawing&, const PictureEntry&);
void paintRockFace(Drawing&, const PictureEntry&);
void paintYellowSpring(Drawing&, const PictureEntry&);
void paintThunderSign(Drawing&, const PictureEntry&);
void paintLightning(Drawing&, const PictureEntry&);
void paintPestle(Drawing&, const PictureEntry&);
void paintBoilingOil(Drawing&, const PictureEntry&);

// corridor.cpp
void paintChasingWall(Drawing&, const PictureEntry&);
void paintHangingPlate(Drawing&, const PictureEntry&);

// lands/: what lies in wait there
void paintBlade(Drawing&, const PictureEntry&);  ///< it rises out of a slit
void paintBladeSlit(Drawing&, const PictureEntry&);
void paintWallOfBlades(Drawing&, const PictureEntry&);
void paintQuicksand(Drawing&, const PictureEntry&);
void paintJadeGate(Drawing&, const PictureEntry&);
void paintShrine(Drawing&, const PictureEntry&);  ///< closed on all sides, but one sees what lies in it
void paintHeavenPlate(Drawing&, const PictureEntry&);
void paintFrozenGate(Drawing&, const PictureEntry&);
void paintCasketOfIce(Drawing&, const PictureEntry&);

// things.cpp
void paintThing(Drawing&,
                const PictureEntry&);  ///< an item as it looks; of those that nobody has drawn, their character
void paintLyingThing(Drawing&, const PictureEntry&);  ///< the same without a frame, as it stands in the world

// skills.cpp
void paintSkill(Drawing&, const PictureEntry&);

// heroes.cpp
void paintFace(Drawing&, const PictureEntry&);
void paintHero(Drawing&, const PictureEntry&);      ///< from head to foot
void paintPortrait(Drawing&, const PictureEntry&);  ///< his head and shoulders, as they fill a screen

// creatures/faces.cpp
void paintCreature(Drawing&, const PictureEntry&);  ///< its head, in a frame

// fight.cpp
void paintControl(Drawing&, const PictureEntry&);  ///< what lies under the thumbs
void paintGoArrow(Drawing&, const PictureEntry&);
void paintGreenArrow(Drawing&, const PictureEntry&);
void paintRay(Drawing&, const PictureEntry&);  ///< passes by in the background

// blows.cpp
void paintBlow(Drawing&, const PictureEntry&);  ///< a hero's attack, as it flies

// graves.cpp
void paintTomb(Drawing&, const PictureEntry&);
void paintGhost(Drawing&, const PictureEntry&);

// ghost_town.cpp
void paintGhostTown(Drawing&, const PictureEntry&);

// scenery.cpp
void paintLandscape(Drawing&, const PictureEntry&);
void paintTitleScene(Drawing&, const PictureEntry&);  ///< what the player sees first
void paintCloud(Drawing&, const PictureEntry&);
void paintPetal(Drawing&, const PictureEntry&);
void paintRoad(Drawing&, const PictureEntry&);
void paintRock(Drawing&, const PictureEntry&);
void paintGate(Drawing&, const PictureEntry&);
void paintStars(Drawing&, const PictureEntry&);  ///< the night sky
void paintConstellation(Drawing&, const PictureEntry&);
void paintGlobe(Drawing&, const PictureEntry&);

// guild_town.cpp
void paintGuildHouse(Drawing&, const PictureEntry&);
void paintHousePortrait(Drawing&, const PictureEntry&);
void paintFoundation(Drawing&, const PictureEntry&);  ///< nobody has built there yet
void paintScaffold(Drawing&, const PictureEntry&);
void paintHouseShield(Drawing&, const PictureEntry&);
void paintHouseFire(Drawing&, const PictureEntry&);
void paintHouseBurst(Drawing&, const PictureEntry&);
void paintInvasionSign(Drawing&, const PictureEntry&);
void paintBillboard(Drawing&, const PictureEntry&);
void paintHallOffer(Drawing&, const PictureEntry&);     ///< a way to build the guild
void paintDungeonOffer(Drawing&, const PictureEntry&);  ///< one of the guild's levels

// lands/guild_town.cpp
void paintGuildMountain(Drawing&, const PictureEntry&);  ///< on it lies a guild's town

// places.cpp
void paintPlace(Drawing&, const PictureEntry&);  ///< on the map of the world
void paintIsland(Drawing&, const PictureEntry&);
void paintPurgatory(Drawing&, const PictureEntry&);  ///< the map of what lies below

// valley.cpp
void paintValley(Drawing&, const PictureEntry&);  ///< where the first levels lie, in spring
void paintValleyAtDusk(Drawing&, const PictureEntry&);
void paintBambooForest(Drawing&, const PictureEntry&);
void paintBambooByNight(Drawing&, const PictureEntry&);

// effects.cpp
void paintRays(Drawing&, const PictureEntry&);
void paintSpark(Drawing&, const PictureEntry&);
void paintGroundShadow(Drawing&, const PictureEntry&);
void paintEmber(Drawing&, const PictureEntry&);  ///< white: particles bring their colours
void paintMagicCircle(Drawing&, const PictureEntry&);
void paintBall(Drawing&, const PictureEntry&);
void paintStreak(Drawing&, const PictureEntry&);
void paintWater(Drawing&, const PictureEntry&);
void paintSwirl(Drawing&, const PictureEntry&);
void paintBeam(Drawing&, const PictureEntry&);
void paintHalo(Drawing&, const PictureEntry&);
void paintDragon(Drawing&, const PictureEntry&);
void paintWaiting(Drawing&, const PictureEntry&);

}  // namespace art
