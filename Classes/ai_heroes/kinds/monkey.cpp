#include "Classes/ai_heroes/copy_kind.h"

using namespace BehaviorTree;

static const CopyKind monkey{
    1,
    {.dodges = {{0, 1200}, {0, 1140}, {1200, 1200}},
     .onPK = {{1111, .8f}, {1112, .9f}, {1221, .8f}},
     .answers = {{1, {casts(1130), any({cast(1130), cast(1200)})}},
                 {1, {casts(1110), within(90), jump()}},
                 {1, {casts(1240), within(150), cast(1130)}},
                 {1, {casts(1230), cast(1240)}},
                 {1, {casts(1210), cast(1200)}},

                 {2, {casts(2100), keep(200, 600), cast(1240)}},
                 {2, {casts(2140), keep(200, 600), any({cast(1240), succeed()})}},
                 {2, {casts(2200), beyond(150, ACROSS), cast(1240)}},
                 {2, {casts(2240), any({learnt(1200, behind()), cast(1200)})}},
                 {2, {casts(2130), cast(1130)}},

                 {3, {casts(3100), within(90), jump()}},
                 {3, {lasts(3110), keep(150, 600), cast(1240)}},
                 {3, {casts(3130), any({cast(1110), cast(1130), cast(1200)})}},
                 {3, {threatenedBy({3142}), any({cast(1200), jump()})}},
                 {3, {casts(3240), keep(200, 600)}},

                 {4, {lasts(4120), keep(300, 600), perhaps(any({cast(1200), cast(1210)}))}},
                 {4, {any({casts(4200), casts(4400)}), cast(1130)}},
                 {4, {any({casts(4210), casts(4410)}), any({cast(1230), cast(1200)})}},
                 {4, {lasts(4230), cast(1240)}},
                 {4, {any({casts(4240), casts(4440)}), any({cast(1230), cast(1200)})}},

                 {5, {lasts(5120), keep(150, 600)}},
                 {5, {threatenedBy({5131, 5132}), any({cast(1200), jump()})}},
                 {5, {casts(5140), keep(150, 600), any({cast(1230), cast(1200)})}},
                 {5, {threatenedBy({5211, 5212}), any({learnt(1200, turnBack()), cast(1200)})}},
                 {5, {lasts(5240), keep(150, 600), any({cast(1230), cast(1200)})}}},
     // While there are shadows, they take part in these skills.
     .initiative = {{ownLasts(1130), cast(1110)}, {ownLasts(1130), cast(1220)}}}};
