#include "Classes/ai_heroes/copy_kind.h"
#include "Classes/heroes/body/role_obj.h"

using namespace BehaviorTree;

static bool hasShadowElsewhere(const QZRoleObj& hero) { return hero.isSkillStillTakingEffect(2220); }

static const Branch changePlaces = dodge(2220);
static const Branch fightBack = any({cast(2240), strikeNear(), cast(2220), succeed()});

static const CopyKind tang{
    2,
    {.dodges = {{0, 2220, hasShadowElsewhere}, {2220, 2220, hasShadowElsewhere}},
     .onPK = {{2101, 1.155f}, {2142, 1.1025f}, {2201, 1.05f}, {2211, 1.05f}, {2242, 1.05f}},
     .answers = {{1, {casts(1130), within(150), any({cast(2140), cast(2240)})}},
                 {1, {casts(1110), any({changePlaces, cast(2120), jump()})}},
                 {1, {casts(1240), any({cast(2240), strikeNear(), cast(2220), cast(2100)})}},
                 {1, {casts(1230), any({cast(2110), cast(2130)})}},
                 {1, {casts(1210), any({changePlaces, cast(2120), cast(2130)})}},

                 {2, {casts(2100), keep(200, 600), fightBack}},
                 {2, {casts(2120), cast(2100)}},
                 {2, {casts(2140), keep(200, 600), fightBack}},
                 {2, {casts(2200), keep(200, 600), fightBack}},
                 {2, {casts(2240), changePlaces}},
                 {2, {casts(2130), any({cast(2240), strikeNear(), cast(2220), cast(2100)})}},

                 {3, {lasts(3110), keep(150, 600), any({strikeNear(), cast(2220)})}},
                 {3, {casts(3130), any({cast(2140), cast(2120)})}},
                 {3, {threatenedBy({3142}), any({changePlaces, jump()})}},
                 {3, {casts(3240), keep(200, 600), any({cast(2130), cast(2110), cast(2100), succeed()})}},

                 {4, {lasts(4120), changePlaces, keep(300, 600)}},
                 {4, {casts(4130), keep(100, 300), any({strikeNear(), cast(2240), cast(2140), succeed()})}},
                 {4, {any({casts(4210), casts(4410)}), keep(150, 300), any({cast(2120), cast(2240), succeed()})}},
                 {4, {any({casts(4240), casts(4440)}), any({cast(2120), cast(2240)})}},

                 {5, {casts(5110), face(), cast(2120)}},
                 {5, {lasts(5120), keep(150, 600), fightBack}},
                 {5, {threatenedBy({5131, 5132}), jump()}},
                 {5, {lasts(5140), keep(150, 600), fightBack}},
                 {5, {casts(5220), face(), cast(2120)}},
                 {5, {lasts(5240), keep(150, 600), fightBack}}},
     // Attacks a near rival. Heals itself at 80 % of its HP or less.
     .initiative = {
         {within(90), cast(2140)}, {hp(SELF, AT_MOST, .8f), cast(2110)}, {hp(SELF, AT_MOST, .8f), cast(2130)}}}};
