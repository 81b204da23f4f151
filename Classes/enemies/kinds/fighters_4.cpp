/*
 * Describes enemy kinds mostly as constant rows that are handed to EnemyClass together with their
 * number. There are two exceptions: turret() builds one description for two kinds that differ only
 * in skill and cooldown, and Decoy is a class of its own, because overriding methods can't be
 * expressed in a row. As elsewhere, a skill finds its poses by its id, and .pose picks one of
 * several, counted from 0: 434030 uses its first pose three times and then its second. Squared
 * distances decide what is in reach, so .to = 3600 means 60.
 */
#include "Classes/enemies/enemy_factory.h"
#include "Classes/enemies/enemy_obj.h"

// Enemies from 366 on. Rows describe them, as in fighters_3.cpp.

namespace {

using namespace rows;
using Kind = const EnemyClass<QZEnemyObj>;

/// Stabs near heroes, and throws bubbles at distant ones.
Kind enemy366{366,
              {.closeRangeSqr = 1600,
               .coreRect = {-16, 4, 30, 45},
               .sprOffset = {0, 31},
               .poses = {{366000}, {366010}},
               .skills = {{.id = 366000, .to = 3600, .cd = 2},
                          {.id = 366010,
                           .to = 36000,
                           .cd = 6,
                           .steps = shot({.from = {.plus = {8, 0}}, .delay = .3f, .hidden = true})}}}};

// Has one skill for each of two distances: the blow reaches to 70 (4900), the shot to 160 (25600).
// Neither sets a .from, so at its close range of 40 (1600) the enemy has both to choose from, with
// cooldowns of 3 and 6. The blow is guarded by ARMOUR and what it fires carries
// .survivesInterrupt; the shot has neither, and its bullet is delayed by .15.
Kind enemy367{
    367,
    {.closeRangeSqr = 1600,
     .coreRect = {-14, 4, 36, 45},
     .sprOffset = {0, 24},
     .poses = {{367000}, {367010}},
     .skills = {{.id = 367000, .to = 4900, .cd = 3, .guard = ARMOUR, .steps = blow({.survivesInterrupt = true})},
                {.id = 367010, .to = 25600, .cd = 6, .steps = shot({.delay = .15f})}}}};

/// Howls, or crouches and leaps at its target.
Kind enemy372{372,
              {.closeRangeSqr = 4900,
               .coreRect = {-14, 4, 28, 40},
               .sprOffset = {0, 24},
               .poses = {{372000}, {372010}, {372010}},
               .skills = {{.id = 372000, .steps = shot({.delay = .3f, .hidden = true})},
                          {.id = 372010,
                           .guard = ARMOUR,
                           .steps = {{},
                                     {.lasts = 1,
                                      .fires = {{.survivesInterrupt = true}},
                                      .dash = {200, 0},
                                      .dashes = 1,
                                      .turnsToTarget = true,
                                      .needsTarget = true}}}}}};

/// An ape boss. When it roars, rocks shoot up in five places: between them the hero is safe. Its shield returns damage.
Kind enemy373{373,
              {.closeRangeSqr = 2500,
               .coreRect = {-17, 4, 34, 40},
               .sprOffset = {0, 34},
               .poses = {{373000}, {373010}, {373020}, {373030}},
               .skills = {{.id = 373030,
                           .guard = ARMOUR,
                           .steps = {{}, {.lasts = kAtOnce, .fires = {{.harmless = true}}, .buffs = {200009, 200012}}}},
                          {.id = 373020,
                           .guard = SAFE,
                           .steps = {{},
                                     {.lasts = 1.5f,
                                      .fires = {{.power = {TARGET_HP, .15f},
                                                 .from = {.plus = {-246, 0}},
                                                 .times = 5,
                                                 .way = {123, 0},
                                                 .survivesInterrupt = true}},
                                      .needsTarget = true}}},
                          {.id = 373010, .guard = ARMOUR, .steps = blow({.survivesInterrupt = true})},
                          {.id = 373000, .steps = thrown()}}}};

// A shooter whose close range and reach are both 16900, that is 130, so it has come near enough as
// soon as its only skill can reach. The two numbers have to move together: with a smaller .to, the
// enemy would count as close while its target is still out of reach. 376 leaves a margin instead,
// with a close range of 12100 (110) and the same reach.
Kind enemy374{374,
              {.closeRangeSqr = 16900,
               .coreRect = {-17, 4, 34, 40},
               .sprOffset = {0, 34},
               .poses = {{374000}},
               .skills = {{.id = 374000, .to = 16900, .cd = 3, .steps = shot()}}}};

/// Beats the ground, which explodes in front of it.
Kind enemy376{
    376,
    {.closeRangeSqr = 12100,
     .coreRect = {-17, 4, 34, 40},
     .sprOffset = {0, 34},
     .poses = {{376000}},
     .skills = {{.id = 376000, .to = 16900, .cd = 3, .onTerra = true, .steps = {{}, {.lasts = .7f, .fires = {{}}}}}}}};

/// Creates whirlwinds at its target's position.
Kind enemy379{
    379,
    {.closeRangeSqr = 19600,
     .coreRect = {-17, 4, 34, 40},
     .sprOffset = {0, 34},
     .poses = {{379000}, {379010}},
     .skills = {{.id = 379000, .to = 7225, .cd = 3, .steps = blow({.survivesInterrupt = true})},
                {.id = 379010, .to = 57600, .cd = 4, .steps = blow({.from = {TARGET}, .survivesInterrupt = true})}}}};

/// A boss that runs back and forth between the edges, invincible until it gets tired. When it stamps, five fires spread
/// from it.
Kind enemy382{
    382,
    {.closeRangeSqr = 2500,
     .coreRect = {-32, 4, 64, 57},
     .sprOffset = {0, 34},
     .poses = {{382000}, {382010}, {382010, .1f, true}, {382020}},
     .skills =
         {{.id = 382000,
           .guard = ARMOUR,
           .steps = shot(
               {.from = {.plus = {90, 20}}, .times = 5, .apart = .35f, .way = {50, 0}, .delay = .42f, .hidden = true})},
          {.id = 382010,
           .steps = {{.guard = SAFE},
                     {.fires = {{.flies = true, .hidden = true, .harmless = true, .holds = true},
                                {.bullet = 2, .survivesInterrupt = true, .endsWithSkill = true}},
                      .guard = SAFE,
                      .runs = 10},
                     {.lasts = 1.2f, .guard = ARMOUR, .runs = 8}}},
          {.id = 382020, .steps = shot({.delay = .28f})}},
     .superArmorBelow = .9f}};

/// Two clay warriors: one keeps heroes at the distance of its spear, the other one strikes with both hands.
Kind enemy421{421,
              {.closeRangeSqr = 10000,
               .coreRect = {-19, 4, 38, 45},
               .sprOffset = {0, 34},
               .poses = {{421000}},
               .skills = {{.id = 421000, .to = 10000, .cd = 2}}}};
// Both bullets belong to a single step and have no delay, so one strike fires them together,
// listed as 2 and then 1. Put into two steps, as the bullets of 434000 are, the second would have
// to wait for a step of its own. Compared with 421, the body and the sprite offset are the same,
// but close range and reach are 60 (3600) instead of 100 (10000).
Kind enemy423{423,
              {.closeRangeSqr = 3600,
               .coreRect = {-19, 4, 38, 45},
               .sprOffset = {0, 34},
               .poses = {{423000}},
               .skills = {{.id = 423000, .to = 3600, .cd = 2, .steps = {{.fires = {{.bullet = 2}, {.bullet = 1}}}}}}}};

/// A boss with two axes that strikes three times in a row, and may throw an axe after that. Its roar hits heroes in
/// front of it.
Kind enemy434{
    434,
    {.closeRangeSqr = 3600,
     .coreRect = {-18, 4, 36, 60},
     .sprOffset = {0, 34},
     .poses = {{434000}, {434000}, {434000}, {434010}, {434020}, {434030}, {434030}},
     .skills = {{.id = 434000,
                 .steps = {{.fires = {{.survivesInterrupt = true}}},
                           {.fires = {{.bullet = 2, .survivesInterrupt = true}}},
                           {.fires = {{.bullet = 3, .survivesInterrupt = true}}}}},
                {.id = 434010, .steps = std::vector<Step>(3, {.fires = {{.survivesInterrupt = true}}, .pose = 0})},
                {.id = 434020, .steps = shot({.power = {RECORD}, .aimed = true, .hidden = true})},
                {.id = 434030,
                 .steps = {{.fires = {{.survivesInterrupt = true}}, .pose = 0},
                           {.fires = {{.survivesInterrupt = true}}, .pose = 0},
                           {.fires = {{.survivesInterrupt = true}}, .pose = 0},
                           {.fires = {{.bullet = 2, .flies = true}}, .pose = 1}}}},
     .superArmorBelow = .9f}};

// .armoured belongs to the whole kind, whereas .guard in other rows belongs to one skill or step,
// and .superArmorBelow in 382 and 434 comes with a threshold of .9. That is why the flag stands
// outside .skills, and why this skill names no guard. The body isn't centred: it starts at -19 and
// is 30 wide, so it ends at 11. 474, 475 and 476 have the same rectangle.
Kind enemy437{437,
              {.closeRangeSqr = 3600,
               .coreRect = {-19, 4, 30, 35},
               .sprOffset = {0, 34},
               .poses = {{437000}},
               .skills = {{.id = 437000, .to = 3600, .cd = 2}},
               .armoured = true}};

/// Throws a homing wheel, and a bony hand grabs its target from behind.
Kind enemy441{441,
              {.closeRangeSqr = 14400,
               .coreRect = {-20, 4, 40, 50},
               .sprOffset = {0, 34},
               .poses = {{441000}, {441010}},
               .skills = {{.id = 441000, .cd = 2, .steps = shot({.aimed = true, .turns = true})},
                          {.id = 441010,
                           .cd = 2,
                           .steps = blow({.power = {RECORD},
                                          .from = {TARGETS_BACK, CENTRE, {30, -15}},
                                          .aimed = true,
                                          .survivesInterrupt = true})}}}};

/// Breathes dust, or lets the ground burst open near it.
Kind enemy443{443,
              {.closeRangeSqr = 14400,
               .coreRect = {-40, 4, 80, 80},
               .sprOffset = {0, 34},
               .poses = {{443000}, {443010}, {443010}},
               .skills = {{.id = 443000, .to = 22500, .cd = 2},
                          {.id = 443010,
                           .to = 22500,
                           .cd = 2,
                           .steps = {{.fires = {{.harmless = true}, {.bullet = 2}, {.bullet = 3, .harmless = true}}},
                                     {.fires = {{.bullet = 4},
                                                {.bullet = 5, .harmless = true},
                                                {.bullet = 6},
                                                {.bullet = 7, .harmless = true}}}}}}}};

/// A light grows in front of its hand; then it shoots two flames, or a skull.
Kind enemy444{
    444,
    {.closeRangeSqr = 14400,
     .coreRect = {-20, 4, 40, 50},
     .sprOffset = {0, 34},
     .poses = {{444000, .1f, true}, {444000}, {444010, .1f, true}, {444010}},
     .skills = {
         {.id = 444000,
          .to = 32400,
          .cd = 2,
          .steps = {{.lasts = .8f,
                     .fires = {{.from = {.plus = {20, -5}}, .harmless = true},
                               {.bullet = 4, .from = {.plus = {34, -2}}, .harmless = true}}},
                    {.lasts = .8f,
                     .fires = {{.bullet = 0, .from = {.plus = {20, -5}}, .harmless = true},
                               {.bullet = 2, .from = {.plus = {40, 0}}, .harmless = true}},
                     .pose = 0},
                    {.fires = {{.bullet = 3,
                                .flies = true,
                                .from = {.plus = {35, 0}},
                                .times = 2,
                                .turn = 30,
                                .delay = .35f,
                                .hidden = true}},
                     .pose = 1}}},
         {.id = 444010,
          .to = 32400,
          .cd = 2,
          .steps = {
              {.lasts = .4f, .fires = {{.from = {.plus = {35, -5}}, .harmless = true}}},
              {.fires = {{.bullet = 3, .from = {.plus = {45, 0}}, .harmless = true},
                         {.bullet = 2, .flies = true, .from = {.plus = {35, -5}}, .delay = .2f, .hidden = true}}}}}}}};

// Machines that other enemies place: they attack whenever they can, wherever their target is.

FighterKind turret(unsigned skill, float cd) {
  // Takes only the two values in which the machines differ. The skill id goes into .poses and into
  // .skills, and passing it once keeps the two equal; if they differed, the skill would have no
  // pose of its own. The skill sets neither .from nor .to, so the row puts no limit on the
  // distance. As the machine stays where it is, the step turns it to its target, and the shot is
  // aimed and starts 46 further out and 5 lower. The description is returned by value, so each
  // kind owns its copy.
  return {.closeRangeSqr = 3600,
          .coreRect = {-15, 0, 25, 15},
          .sprOffset = {0, 10},
          .approach = Approach::STAYS,
          .poses = {{skill}},
          .skills = {{.id = skill,
                      .cd = cd,
                      .steps = {{.fires = {{.flies = true,
                                            .from = {.plus = {46, -5}},
                                            .delay = .15f,
                                            .aimed = true,
                                            .turns = true,
                                            .hidden = true}},
                                 .turnsToTarget = true}}}},
          .rooted = true};
}
// The skill ids follow the pattern of the other rows, the number of the kind times 1000. With
// cooldowns of 2 and 3, the first machine is ready again sooner; everything else is shared, so a
// change in turret() affects both. A machine that needs another body or bullet needs a row of its
// own, or another parameter.
Kind enemy446{446, turret(446000, 2)}, enemy447{447, turret(447000, 3)};

/// Comes near, and hurts everything around it.
Kind enemy450{450,
              {.closeRangeSqr = 3600,
               .coreRect = {-15, 0, 25, 30},
               .sprOffset = {0, 18},
               .poses = {{450000}},
               .skills = {{.id = 450000, .to = 22500, .cd = 2, .steps = blow({.survivesInterrupt = true})}}}};

/// Floats, and shoots lightning.
Kind enemy451{451,
              {.closeRangeSqr = 3600,
               .coreRect = {-15, 0, 30, 45},
               .sprOffset = {0, 28},
               .approach = Approach::STAYS,
               .poses = {{451000}},
               .skills = {{.id = 451000, .cd = 2, .steps = shot({.delay = .2f, .hidden = true})}},
               .rooted = true}};

/// Attacks, and spins during the pause after it.
Kind enemy474{
    474,
    {.closeRangeSqr = 3600,
     .coreRect = {-19, 4, 30, 35},
     .sprOffset = {0, 34},
     .poses = {{474000}, {474010, .1f, true}},
     .skills = {{.id = 474000, .to = 3600, .cd = 2, .steps = blow({.survivesInterrupt = true})},
                {.id = 474010, .to = 6400, .cd = 2, .steps = {{.lasts = 2, .fires = {{.survivesInterrupt = true}}}}}}}};

/// Shoots three arrows in different directions.
Kind enemy476{476,
              {.closeRangeSqr = 10000,
               .coreRect = {-19, 4, 30, 35},
               .sprOffset = {0, 34},
               .poses = {{476000}},
               .skills = {{.id = 476000,
                           .to = 40000,
                           .cd = 4,
                           .steps = {{.fires = {{.flies = true},
                                                {.flies = true, .delay = .1f, .angle = -10, .hidden = true},
                                                {.flies = true, .delay = .2f, .angle = 10, .hidden = true}}}}}}}};

/// Doesn't attack, but its spikes hurt fighters that hit it.
Kind enemy475{
    475, {.closeRangeSqr = 3600, .coreRect = {-19, 4, 30, 35}, .sprOffset = {0, 34}, .buffs = {200035}, .scale = .6f}};

/// A skeleton like 322, but without an attack.
Kind enemy497{497, {.closeRangeSqr = 1600, .coreRect = {-12, 4, 30, 45}, .sprOffset = {0, 37}}};
/// Variants of enemy 301 with other pictures.
Kind enemy498{498, {.sameAs = 301}}, enemy499{499, {.sameAs = 301}};

/// Invisible, can't be hit or targeted, and follows the hero.
class Decoy final : public QZEnemyObj {
  // Depends on no state, so the answer is the same for the whole life of the object, whatever
  // skill or guard is active.
  bool isImpulseAppliable() const override { return false; }
  // Doesn't call the base version, so no frame pictures are loaded through this method. A decoy
  // that is to be seen would need this override removed, or the one for the skeleton path below,
  // depending on how it is drawn.
  void loadFrameStyleImgResource_impl() override {}
  std::string getSkeletonDataFileRelativePath() const override { return {}; }
};
// Names EnemyClass<Decoy> directly, because the alias Kind is fixed to QZEnemyObj and would leave
// out the overrides above. The row has neither poses nor skills, so it gives the decoy nothing to
// attack with, but it still sets a close range, 60 (3600), since the decoy moves. Being ignored
// and armoured are flags of this row and not results of the class, so another kind built on Decoy
// has to set them again.
const EnemyClass<Decoy> enemy453{453,
                                 {.closeRangeSqr = 3600,
                                  .coreRect = {-15, 0, 30, 45},
                                  .sprOffset = {0, 28},
                                  .armoured = true,
                                  .ignored = true,
                                  .scale = 2}};

}  // namespace
