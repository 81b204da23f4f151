#pragma once
#include <optional>

#include "tools/contentpack/art/brushes/drawing.h"
#include "tools/contentpack/art/wanted.h"

namespace art {

using contentpack::Wanted;

/// Draws what the picture's name tells.
engine::Image paint(const Wanted& wanted);

// A function for each kind; paint.cpp says which names belong to it.
using Painter = void (*)(Drawing&, const Wanted&);

// buttons.cpp
void paintButton(Drawing&, const Wanted&);  ///< to put words on; those with a caption have them on already
void paintListItem(Drawing&, const Wanted&);
void paintMedal(Drawing&, const Wanted&);  ///< round, with a sign, and the caption under it
void paintTab(Drawing&, const Wanted&);
void paintSignButton(Drawing&, const Wanted&);  ///< the sign alone: arrow, plus, magnifier

// words.cpp
void paintWords(Drawing&, const Wanted&);
void paintTabWords(Drawing&, const Wanted&);
void paintTitle(Drawing&, const Wanted&);
void paintLogo(Drawing&, const Wanted&);
void paintStamp(Drawing&, const Wanted&);  ///< red ink, a little askew

// panels.cpp
void paintPaper(Drawing&, const Wanted&);       ///< to write on
void paintBoard(Drawing&, const Wanted&);       ///< a window's ground with its frame
void paintBoardPiece(Drawing&, const Wanted&);  ///< of a frame put together from nine
void paintWoodPiece(Drawing&, const Wanted&);
void paintCard(Drawing&, const Wanted&);       ///< a raised sheet: goods, rooms, prizes
void paintHighlight(Drawing&, const Wanted&);  ///< shines around what is chosen
void paintTag(Drawing&, const Wanted&);        ///< a strip of cloth, written from the top down
void paintBubble(Drawing&, const Wanted&);
void paintHelpPage(Drawing&, const Wanted&);
void paintCornerOrnament(Drawing&, const Wanted&);
void paintGoldBorder(Drawing&, const Wanted&);
void paintScrollEnd(Drawing&, const Wanted&);  ///< the stick on which a scroll is rolled up
void paintGoldCorner(Drawing&, const Wanted&);
void paintLabel(Drawing&, const Wanted&);  ///< a dark plate for light words
void paintRibbon(Drawing&, const Wanted&);
void paintSash(Drawing&, const Wanted&);  ///< a ribbon across a corner, in one piece
void paintBelt(Drawing&, const Wanted&);  ///< a ribbon across a corner, in three pieces
void paintLine(Drawing&, const Wanted&);

// icons.cpp
void paintSlot(Drawing&, const Wanted&);     ///< where an item lies
void paintItem(Drawing&, const Wanted&);     ///< an item, skill or face: its character in a frame of its grade
void paintIcon(Drawing&, const Wanted&);     ///< a sign or a coin with a character
void paintPointer(Drawing&, const Wanted&);  ///< the hand that shows what to touch
void paintTrigram(Drawing&, const Wanted&);
void paintStar(Drawing&, const Wanted&);
void paintBar(Drawing&, const Wanted&);
void paintBarGround(Drawing&, const Wanted&);

// offers.cpp
void paintLotteryCard(Drawing&, const Wanted&);
void paintAdvert(Drawing&, const Wanted&);

// landscape.cpp
void paintRaft(Drawing&, const Wanted&);
void paintSwamp(Drawing&, const Wanted&);
void paintThicket(Drawing&, const Wanted&);  ///< one with a seal opens
void paintBrook(Drawing&, const Wanted&);
void paintCloudRaft(Drawing&, const Wanted&);
void paintStep(Drawing&, const Wanted&);        ///< a stone that gives way
void paintPortalDoor(Drawing&, const Wanted&);  ///< open: something swirls behind it
void paintCrossbow(Drawing&, const Wanted&);
void paintBolt(Drawing&, const Wanted&);
void paintSpikes(Drawing&, const Wanted&);
void paintLooseRock(Drawing&, const Wanted&);

// dangers.cpp: ice, fire, darkness, thunder
void paintIcicle(Drawing&, const Wanted&);
void paintSnow(Drawing&, const Wanted&);
void paintIceWater(Drawing&, const Wanted&);
void paintFloe(Drawing&, const Wanted&);
void paintLava(Drawing&, const Wanted&);
void paintBasalt(Drawing&, const Wanted&);  ///< it swims on lava
void paintCrack(Drawing&, const Wanted&);   ///< a jet comes out of it
void paintJet(Drawing&, const Wanted&);
void paintRockFace(Drawing&, const Wanted&);
void paintYellowSpring(Drawing&, const Wanted&);
void paintThunderSign(Drawing&, const Wanted&);
void paintLightning(Drawing&, const Wanted&);
void paintPestle(Drawing&, const Wanted&);
void paintBoilingOil(Drawing&, const Wanted&);

// corridor.cpp
void paintChasingWall(Drawing&, const Wanted&);
void paintHangingPlate(Drawing&, const Wanted&);

// lands/: what lies in wait there
void paintBlade(Drawing&, const Wanted&);  ///< it rises out of a slit
void paintBladeSlit(Drawing&, const Wanted&);
void paintWallOfBlades(Drawing&, const Wanted&);
void paintQuicksand(Drawing&, const Wanted&);
void paintJadeGate(Drawing&, const Wanted&);
void paintShrine(Drawing&, const Wanted&);  ///< closed on all sides, but one sees what lies in it
void paintHeavenPlate(Drawing&, const Wanted&);
void paintFrozenGate(Drawing&, const Wanted&);
void paintCasketOfIce(Drawing&, const Wanted&);

// things.cpp
void paintThing(Drawing&, const Wanted&);  ///< an item as it looks; of those that nobody has drawn, their character
void paintLyingThing(Drawing&, const Wanted&);  ///< the same without a frame, as it stands in the world

// skills.cpp
void paintSkill(Drawing&, const Wanted&);

// heroes.cpp
void paintFace(Drawing&, const Wanted&);
void paintHero(Drawing&, const Wanted&);      ///< from head to foot
void paintPortrait(Drawing&, const Wanted&);  ///< his head and shoulders, as they fill a screen

// creatures/faces.cpp
void paintCreature(Drawing&, const Wanted&);  ///< its head, in a frame

// fight.cpp
void paintControl(Drawing&, const Wanted&);  ///< what lies under the thumbs
void paintGoArrow(Drawing&, const Wanted&);
void paintGreenArrow(Drawing&, const Wanted&);
void paintRay(Drawing&, const Wanted&);  ///< passes by in the background

// blows.cpp
void paintBlow(Drawing&, const Wanted&);  ///< a hero's attack, as it flies

// graves.cpp
void paintTomb(Drawing&, const Wanted&);
void paintGhost(Drawing&, const Wanted&);

// ghost_town.cpp
void paintGhostTown(Drawing&, const Wanted&);

// scenery.cpp
void paintLandscape(Drawing&, const Wanted&);
void paintTitleScene(Drawing&, const Wanted&);  ///< what the player sees first
void paintCloud(Drawing&, const Wanted&);
void paintPetal(Drawing&, const Wanted&);
void paintRoad(Drawing&, const Wanted&);
void paintRock(Drawing&, const Wanted&);
void paintGate(Drawing&, const Wanted&);
void paintStars(Drawing&, const Wanted&);  ///< the night sky
void paintConstellation(Drawing&, const Wanted&);
void paintGlobe(Drawing&, const Wanted&);

// guild_town.cpp
void paintGuildHouse(Drawing&, const Wanted&);
void paintHousePortrait(Drawing&, const Wanted&);
void paintFoundation(Drawing&, const Wanted&);  ///< nobody has built there yet
void paintScaffold(Drawing&, const Wanted&);
void paintHouseShield(Drawing&, const Wanted&);
void paintHouseFire(Drawing&, const Wanted&);
void paintHouseBurst(Drawing&, const Wanted&);
void paintInvasionSign(Drawing&, const Wanted&);
void paintBillboard(Drawing&, const Wanted&);
void paintHallOffer(Drawing&, const Wanted&);     ///< a way to build the guild
void paintDungeonOffer(Drawing&, const Wanted&);  ///< one of the guild's levels

// lands/guild_town.cpp
void paintGuildMountain(Drawing&, const Wanted&);  ///< on it lies a guild's town

// places.cpp
void paintPlace(Drawing&, const Wanted&);  ///< on the map of the world
void paintIsland(Drawing&, const Wanted&);
void paintPurgatory(Drawing&, const Wanted&);  ///< the map of what lies below

// valley.cpp
void paintValley(Drawing&, const Wanted&);  ///< where the first levels lie, in spring
void paintValleyAtDusk(Drawing&, const Wanted&);
void paintBambooForest(Drawing&, const Wanted&);
void paintBambooByNight(Drawing&, const Wanted&);

// effects.cpp
void paintRays(Drawing&, const Wanted&);
void paintSpark(Drawing&, const Wanted&);
void paintGroundShadow(Drawing&, const Wanted&);
void paintEmber(Drawing&, const Wanted&);  ///< white: particles bring their colours
void paintMagicCircle(Drawing&, const Wanted&);
void paintBall(Drawing&, const Wanted&);
void paintStreak(Drawing&, const Wanted&);
void paintWater(Drawing&, const Wanted&);
void paintSwirl(Drawing&, const Wanted&);
void paintBeam(Drawing&, const Wanted&);
void paintHalo(Drawing&, const Wanted&);
void paintDragon(Drawing&, const Wanted&);
void paintWaiting(Drawing&, const Wanted&);

}  // namespace art
