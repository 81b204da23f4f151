#include "Classes/ai_heroes/copy_kind.h"
#include "Classes/heroes/body/role_obj.h"

using namespace BehaviorTree;

static bool hasNoShield(const QZRoleObj& hero) { return hero.getCurrSkillID() != 3240; }

static const Branch raiseShield = dodge(3240);

static const CopyKind vuror{3,
                            {.dodges = {{3240, 3240, hasNoShield}},
                             .onPK = {{3102, 1.155f},
                                      {3142, 1.155f},
                                      {3201, 1.155f},
                                      {3202, 1.155f},
                                      {3211, 1.155f},
                                      {3221, 1.155f},
                                      {3231, 1.155f}},
                             .answers = {{1, {casts(1130), keep(200, 600), any({cast(3240), succeed()})}},
                                         {1, {casts(1110), any({raiseShield, jump()})}},
                                         {1, {casts(1240), beyond(200), cast(3140)}},
                                         {1, {casts(1230), cast(3130)}},
                                         {1, {casts(1210), cast(3130)}},

                                         {2, {casts(2100), beyond(200), cast(3140)}},
                                         {2, {casts(2140), keep(200, 600), any({raiseShield, cast(3140), succeed()})}},
                                         {2, {casts(2240), raiseShield}},

                                         {3, {lasts(3110), cast(3130)}},
                                         {3, {casts(3130), raiseShield}},
                                         {3, {threatenedBy({3142}), any({raiseShield, jump()})}},
                                         {3, {casts(3240, 2), beyond(200), cast(3140)}},
                                         {3, {casts(3240), keep(200, 600)}},

                                         {4, {lasts(4120), raiseShield}},
                                         {4, {any({casts(4200), casts(4400)}), any({cast(3110), raiseShield})}},
                                         {4, {any({casts(4210), casts(4410)}), any({cast(3110), raiseShield})}},
                                         {4, {any({casts(4220), casts(4420)}), any({cast(3110), cast(3140)})}},
                                         {4, {any({casts(4240), casts(4440)}), any({cast(3110), raiseShield})}}},
                             // While the shield is active, casts the ring of stars.
                             .initiative = {{ownLasts(3240, 1), pause(5), cast(3240)}},
                             .notByThemselves = {3240}}};
