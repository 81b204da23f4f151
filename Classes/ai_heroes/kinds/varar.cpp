#include "Classes/ai_heroes/copy_kind.h"
#include "Classes/heroes/body/role_obj.h"

using namespace BehaviorTree;

/// The hero can move to a blade that it has thrown.
static bool hasThrownBlade(const QZRoleObj& hero) { return hero.controllableObjByID(4231); }

static const Branch closeIn = any({cast(4100), cast(4220), strikeNear()});
static const Branch followBlade = dodge(4230), soar = dodge(4210);
static const Branch keepAway = all({keep(150, 600), fail()});  // `fail`, so that the hero also does something else

static const CopyKind varar{
    4,
    {.dodges = {{0, 4210}, {4210, 4210}, {4230, 4230, hasThrownBlade}},
     .onPK = {{4211, .95f}, {4212, .95f}, {4412, .95f}},
     .answers = {{1, {casts(1130), any({cast(4200), cast(4110)})}},
                 {1, {casts(1110), any({cast(4200), soar})}},
                 {1, {casts(1240), cast(4220)}},
                 {1, {casts(1210), any({followBlade, soar})}},

                 {2, {casts(2100), closeIn}},
                 {2, {casts(2120), cast(4110)}},
                 {2, {casts(2140), keep(120, 600), any({closeIn, succeed()})}},
                 {2, {casts(2200), closeIn}},
                 {2, {casts(2210), closeIn}},
                 {2,
                  {casts(2220),
                   any({all({within(80), cast(4200)}), all({beyond(80), cast(4110)}), all({jump(), strikeNear()})})}},
                 {2, {casts(2240), any({followBlade, all({within(100), cast(4240)})})}},
                 {2, {casts(2130), any({cast(4100), cast(4220), cast(4200), all({within(80), cast(4130)})})}},

                 {3, {casts(3130), any({soar, cast(4240)})}},
                 {3, {threatenedBy({3142}), any({followBlade, jump()})}},
                 {3, {casts(3240), keep(200, 600), any({cast(4110), succeed()})}},

                 {4, {lasts(4120), keep(300, 600), any({cast(4120), cast(4240), succeed()})}},
                 {4, {any({casts(4200), casts(4400)}), cast(4220)}},
                 {4, {any({casts(4210), casts(4410)}), soar}},
                 {4, {any({casts(4240), casts(4440)}), cast(4110)}},

                 {5, {threatenedBy({5131, 5132}), jump()}},
                 {5, {lasts(5120), keepAway}},
                 {5, {lasts(5140), keepAway}},
                 {5, {lasts(5240), keepAway}}}}};
