#pragma once
#include "Classes/data/obj_data.h"

class QZBuffData;
class QZBulletData;
class QZGuideSeqData;

// Records that the game has without any table.

/// What serves where a record of that type is needed and none is known; null for most types.
const QZObjData* getDefaultDataByType(DATA_TYPE type);

const QZBulletData* bulletDataByID(unsigned id);
const QZBuffData* buffDataByID(unsigned id);
/// One without steps: there is nothing to show, so it counts as finished.
const QZGuideSeqData* seqDataByID(unsigned id);
