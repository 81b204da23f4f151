/*
 * Describes how the AI plays hero 5 and registers this under that id, where `CopyKind::of` finds
 * it once such a hero enters a map. The rows are shared descriptions: nodes for skills that a hero
 * hasn't learned are left out when its own tree is grown.
 */
#include "Classes/ai_heroes/copy_kind.h"

using namespace BehaviorTree;

// Must stay above `kitty`, which copies it during static initialization. Without skill 5140, only
// the jump remains.
static const Branch hide = any({cast(5140), jump()});

// `dodge(0)` tries 5220 first, then 5140; `dodge(5220)` has only 5220. The order of the answers
// matters too: when rival 1 casts 1240 at a distance of 80, both rows for it match, and the one
// with 5110 comes first. The `fail()` in the first answer keeps its `any` alive if neither 5120
// nor 5140 is learned; otherwise the jump before it would be left out as well.
static const CopyKind kitty{
    5,
    {.dodges = {{0, 5220}, {0, 5140}, {5220, 5220}},
     .answers = {{1, {casts(1130), jump(), any({cast(5120), cast(5140), fail()})}},
                 {1, {casts(1110), within(90), learnt(5220, any({cast(5220), jump()}))}},
                 {1, {casts(1240), within(250), cast(5110)}},
                 {1, {casts(1240), within(100), any({all({jump(), cast(5120)}), cast(5220)})}},
                 {1, {casts(1210), hide}},

                 {2, {casts(2100), keep(200, 600), cast(5130)}},
                 {2, {casts(2120), any({cast(5110), cast(5120)})}},
                 {2, {casts(2140), keep(200, 600), any({cast(5110), cast(5130)})}},
                 {2, {threatenedBy({2201}), jump()}},
                 {2, {casts(2210), any({cast(5110), cast(5130)})}},
                 {2, {casts(2240), any({all({within(100), cast(5140)}), all({beyond(100), cast(5110)})})}},

                 {3, {casts(3110), keep(200, 600), cast(5130)}},
                 {3, {casts(3130), hide}},
                 {3, {threatenedBy({3142}), any({cast(5220), jump()})}},
                 {3, {threatenedBy({3221}), jump()}},
                 {3, {casts(3240), keep(200, 600)}},

                 {4, {any({casts(4210), casts(4410)}), within(150), hide}},
                 {4, {any({casts(4240), casts(4440)}), within(150), hide}},

                 // Moves out of its range, and fails, so that the hero does something else.
                 {5, {casts(5120), keep(200, 600), fail()}},
                 {5, {threatenedBy({5131, 5132}), jump()}},
                 {5, {casts(5140), keep(200, 600), fail()}},
                 {5, {lasts(5240), keep(150, 600), fail()}}},
     // Takes its stance whenever possible, continues with other actions, and attacks out of the stance if the rival is
     // near.
     .initiative = {{ownLasts(5240), within(80), cast(5240)},
                    {any({ownLasts(5240), cast(5240)}), fail()},
                    {within(120), cast(5140)},
                    {beyond(150), cast(5130)},
                    {within(80, ACROSS), inAir(), cast(5120)},
                    {within(150), cast(5110)}},
     .notByThemselves = {5240}}};
