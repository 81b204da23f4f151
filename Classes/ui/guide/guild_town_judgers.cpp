/*
 * Decides when two lessons in the guild's town may start, and when the first one is dropped.
 * Constants at the end tie each judger to its sequence's number. The judgers keep no state: they
 * ask the town through its Provider each time, so the answer can change between two calls.
 */
#include "Classes/ui/guide/guild_town_judgers.h"

#include "Classes/lib/account_interfaces.h"
#include "Classes/ui/guide/guide_manager.h"

namespace {

constexpr unsigned kWarehouse = 601004;
constexpr int kBuildWarehouse = 900031, kDonate = 900032, kDefend = 900034;

const GuildTown& town() { return Provider<GuildTown>::getOrNobody(); }

class QZGuideSeqBootableJudger900031 : public QZGuideSeqBootableJudger {
  bool isSeqBootable() const override {
    return !town().isVisitingOthersGuildTown() && town().isBuildingNeverBeenConstructed(kWarehouse) &&
           town().isAllowedToConstructBuilding();
  }
};

// While the player visits another guild's town, this judger and the bootable one both say false,
// so the lesson stays pending.
class QZGuideSeqNeedSkippedJudger900031 : public QZGuideSeqNeedSkippedJudger {
  bool isSeqNeedToBeSkipped() const override {
    return !town().isVisitingOthersGuildTown() &&
           (playerRecord().isGuideSequenceComplete(kDonate) || !town().isBuildingNeverBeenConstructed(kWarehouse));
  }
};

class QZGuideSeqBootableJudger900034 : public QZGuideSeqBootableJudger {
  bool isSeqBootable() const override {
    return !town().isVisitingOthersGuildTown() && town().hasAnyBuildingBeingAttacked();
  }
};

const QZGuideSeqBootableJudgerFactory toBuild(kBuildWarehouse, fresh<QZGuideSeqBootableJudger900031>);
const QZGuideSeqNeedSkippedFactory built(kBuildWarehouse, fresh<QZGuideSeqNeedSkippedJudger900031>);
const QZGuideSeqBootableJudgerFactory toDefend(kDefend, fresh<QZGuideSeqBootableJudger900034>);

}  // namespace
