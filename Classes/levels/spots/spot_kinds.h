#pragma once
#include <string>

#include "Classes/lib/game.h"

class QZLevelSpotInfo;

/// A kind of level that has checkpoints. The file of its spot info registers it before `main`:
///   const SpotKind registration({.firstLevel = 700136, .create = createSpot<QZLevelRelaySpotInfo>, .reported = true});
class SpotKind {
 public:
  struct Row {
    int firstLevel = 0, lastLevel = firstLevel;  ///< ids of the levels …
    int spotInfoType = 0;                        ///< … or the type in the level's table row
    QZLevelSpotInfo* (*create)(int subLevelId);
    bool sentOnEntering = false;  ///< the server needs the starting point when the level is entered
    bool reported = false;        ///< the final report contains the checkpoint, so it is deleted only after the reply
    bool goesInAtOnce = false;    ///< enters without a question about the price
    bool isAlwaysNew = false;     ///< always starts from the beginning, even if there is a checkpoint
    std::string (*place)(int floor) = nullptr;  ///< name of the place in the question about the price
  };

  explicit SpotKind(const Row& row);
  /// Returns null for levels without checkpoints.
  static const Row* find(int subLevelId);
};

template <class Spot>
QZLevelSpotInfo* createSpot(int subLevelId) {
  return make<Spot>(subLevelId);
}
