#pragma once
#include <optional>

#include "tools/contentpack/art/brushes/drawing.h"
#include "tools/contentpack/art/picture_entry.h"

namespace art {

using contentpack::PictureEntry;

/// Draws a picture according to its name.
engine::Image paint(const PictureEntry& wanted);

// One function for each kind of picture; paint.cpp assigns names to them.
using Painter = void (*)(Drawing&, const PictureEntry&);

// buttons.cpp
void paintButton(Drawing&, const PictureEntry&);  ///< background for a text; with a caption, it includes the text
void paintListItem(Drawing&, const PictureEntry&);
void paintMedal(Drawing&, const PictureEntry&);  ///< round, with a symbol, and the caption below
void paintTab(Drawing&, const PictureEntry&);
void paintSignButton(Drawing&, const PictureEntry&);  ///< a symbol without a text: arrow, plus, magnifier

// words.cpp
void paintWords(Drawing&, const PictureEntry&);
void paintTabWords(Drawing&, const PictureEntry&);
void paintTitle(Drawing&, const PictureEntry&);
void paintLogo(Drawing&, const PictureEntry&);
void paintStamp(Drawing&, const PictureEntry&);  ///< red ink, slightly rotated

// panels.cpp, boards.cpp, ribbons.cpp
void paintPaper(Drawing&, const PictureEntry&);       ///< background for texts
void paintBoard(Drawing&, const PictureEntry&);       ///< background of a window with its frame
void paintBoardPiece(Drawing&, const PictureEntry&);  ///< a part of a nine-patch frame
void paintWoodPiece(Drawing&, const PictureEntry&);
void paintCard(Drawing&, const PictureEntry&);       ///< a raised card: goods, rooms, rewards
void paintHighlight(Drawing&, const PictureEntry&);  ///< a glow around a selected item
void paintTag(Drawing&, const PictureEntry&);        ///< a strip of cloth, with or without a text
void paintBubble(Drawing&, const PictureEntry&);
void paintHelpPage(Drawing&, const PictureEntry&);
void paintCornerOrnament(Drawing&, const PictureEntry&);
void paintGoldBorder(Drawing&, const PictureEntry&);
void paintScrollEnd(Drawing&, const PictureEntry&);  ///< the roller at the end of a scroll
void paintGoldCorner(Drawing&, const PictureEntry&);
void paintLabel(Drawing&, const PictureEntry&);  ///< a dark background for light text
void paintRibbon(Drawing&, const PictureEntry&);
void paintSash(Drawing&, const PictureEntry&);  ///< a ribbon across a corner, in one piece
void paintBelt(Drawing&, const PictureEntry&);  ///< a ribbon across a corner, in three pieces
void paintLine(Drawing&, const PictureEntry&);

// icons.cpp
void paintSlot(Drawing&, const PictureEntry&);  ///< a cell for an item
/// Draws an item, skill or face as a single character, in a coloured frame.
void paintItem(Drawing&, const PictureEntry&);
void paintIcon(Drawing&, const PictureEntry&);  ///< a symbol, or a coin with a character
void paintFairyChest(Drawing&, const PictureEntry&);
void paintPointer(Drawing&, const PictureEntry&);  ///< the hand that shows where to tap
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
void paintThicket(Drawing&, const PictureEntry&);  ///< a barrier; one with a seal can be opened
void paintBrook(Drawing&, const PictureEntry&);
void paintCloudRaft(Drawing&, const PictureEntry&);
void paintStep(Drawing&, const PictureEntry&);        ///< a stone plate, triggered by the hero standing on it
void paintPortalDoor(Drawing&, const PictureEntry&);  ///< a door frame; the game shows a whirl in it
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
void paintBasalt(Drawing&, const PictureEntry&);  ///< floats on lava
void paintCrack(Drawing&, const PictureEntry&);   ///< the source of a flame jet
void paintJet(Drawing&, const PictureEntry&);
void paintRockFace(Drawing&, const PictureEntry&);
void paintYellowSpring(Drawing&, const PictureEntry&);
void paintThunderSign(Drawing&, const PictureEntry&);
void paintLightning(Drawing&, const PictureEntry&);

// corridor.cpp
void paintChasingWall(Drawing&, const PictureEntry&);
void paintHangingPlate(Drawing&, const PictureEntry&);

// lands/: objects of single lands
void paintBlade(Drawing&, const PictureEntry&);  ///< rises out of a slit
void paintBladeSlit(Drawing&, const PictureEntry&);
void paintWallOfBlades(Drawing&, const PictureEntry&);
void paintQuicksand(Drawing&, const PictureEntry&);
void paintJadeGate(Drawing&, const PictureEntry&);
void paintShrine(Drawing&, const PictureEntry&);  ///< a closed shrine, whose content is visible
void paintHeavenPlate(Drawing&, const PictureEntry&);
void paintFrozenGate(Drawing&, const PictureEntry&);
void paintCasketOfIce(Drawing&, const PictureEntry&);
void paintPestle(Drawing&, const PictureEntry&);
void paintBoilingOil(Drawing&, const PictureEntry&);

// things.cpp
void paintThing(Drawing&, const PictureEntry&);       ///< an item; the first character of its name if it has no drawing
void paintLyingThing(Drawing&, const PictureEntry&);  ///< an item without a frame, such as one on the ground

// skill_signs/skills.cpp
void paintSkill(Drawing&, const PictureEntry&);

// heroes.cpp
void paintFace(Drawing&, const PictureEntry&);
void paintHero(Drawing&, const PictureEntry&);      ///< from head to foot
void paintPortrait(Drawing&, const PictureEntry&);  ///< head and shoulders

// creatures/faces.cpp
void paintCreature(Drawing&, const PictureEntry&);  ///< the creature's head in a frame

// fight.cpp
void paintControl(Drawing&, const PictureEntry&);  ///< buttons and joystick of the fight
void paintGoArrow(Drawing&, const PictureEntry&);
void paintGreenArrow(Drawing&, const PictureEntry&);
void paintRay(Drawing&, const PictureEntry&);  ///< a line that moves in the background

// blows.cpp
void paintBlow(Drawing&, const PictureEntry&);  ///< a hero's bullet or effect

// graves.cpp
void paintTomb(Drawing&, const PictureEntry&);
void paintGhost(Drawing&, const PictureEntry&);

// ghost_town.cpp
void paintGhostTown(Drawing&, const PictureEntry&);

// scenery.cpp
void paintLandscape(Drawing&, const PictureEntry&);
void paintTitleScene(Drawing&, const PictureEntry&);  ///< the background of the title screen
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
void paintFoundation(Drawing&, const PictureEntry&);  ///< foundation of an unbuilt house
void paintScaffold(Drawing&, const PictureEntry&);
void paintHouseShield(Drawing&, const PictureEntry&);
void paintHouseFire(Drawing&, const PictureEntry&);
void paintHouseBurst(Drawing&, const PictureEntry&);
void paintInvasionSign(Drawing&, const PictureEntry&);
void paintBillboard(Drawing&, const PictureEntry&);
void paintHallOffer(Drawing&, const PictureEntry&);     ///< a way to contribute to the guild
void paintDungeonOffer(Drawing&, const PictureEntry&);  ///< one of the guild's levels

// lands/guild_town.cpp
void paintGuildMountain(Drawing&, const PictureEntry&);  ///< the mountain of a guild's town

// places.cpp
void paintPlace(Drawing&, const PictureEntry&);  ///< a place on the world map
void paintIsland(Drawing&, const PictureEntry&);
void paintPurgatory(Drawing&, const PictureEntry&);  ///< the map of purgatory

// valley.cpp
void paintValley(Drawing&, const PictureEntry&);  ///< the background of the first levels, in spring
void paintValleyAtDusk(Drawing&, const PictureEntry&);
void paintBambooForest(Drawing&, const PictureEntry&);
void paintBambooByNight(Drawing&, const PictureEntry&);

// effects.cpp
void paintRays(Drawing&, const PictureEntry&);
void paintSpark(Drawing&, const PictureEntry&);
void paintGroundShadow(Drawing&, const PictureEntry&);
void paintEmber(Drawing&, const PictureEntry&);  ///< white, since particles have their own colours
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
