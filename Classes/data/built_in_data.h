#pragma once
#include "Classes/data/obj_data.h"

class QZBuffData;
class QZBulletData;
class QZGuideSeqData;

// Records that exist even without tables.

/// Returns a default record for a missing one of this type; null for most types.
const QZObjData* getDefaultDataByType(DATA_TYPE type);

const QZBulletData* bulletDataByID(unsigned id);
const QZBuffData* buffDataByID(unsigned id);
/// Returns a lesson without steps, which counts as completed. Returns null for most ids.
const QZGuideSeqData* seqDataByID(unsigned id);
