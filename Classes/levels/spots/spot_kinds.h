#pragma once

class QZLevelSpotInfo;

/// A kind of level that can be left in the middle and gone on with.
struct SpotKind {
  int firstLevel = 0, lastLevel = 0;  ///< these levels …
  int spotInfoType = 0;               ///< … or all whose data says this
  QZLevelSpotInfo* (*create)(int subLevelId);
  bool sentOnEntering = false;  ///< the server wants to know where the player begins
};

/// Null for levels that always begin anew.
const SpotKind* spotKindOf(int subLevelId);
