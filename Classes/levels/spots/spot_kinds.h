#pragma once
#include <string>

#include "Classes/lib/game.h"

class QZLevelSpotInfo;

/// A kind of level that can be left in the middle and gone on with. Its spot's file enters it, before `main`:
///   const SpotKind registration({.firstLevel = 700136, .create = createSpot<QZLevelRelaySpotInfo>, .reported = true});
class SpotKind {
 public:
  struct Row {
    int firstLevel = 0, lastLevel = firstLevel;  ///< these levels …
    int spotInfoType = 0;                        ///< … or all others whose data says this
    QZLevelSpotInfo* (*create)(int subLevelId);
    bool sentOnEntering = false;                ///< the server wants to know where the player begins
    bool reported = false;                      ///< the report of its end reads it: it goes only with the answer
    bool goesInAtOnce = false;                  ///< nobody asks for a price first
    bool isAlwaysNew = false;                   ///< never gone on with, whatever was saved of it
    std::string (*place)(int floor) = nullptr;  ///< what the question about the price calls it
  };

  explicit SpotKind(const Row& row);
  /// Null for levels that always begin anew.
  static const Row* find(int subLevelId);
};

template <class Spot>
QZLevelSpotInfo* createSpot(int subLevelId) {
  return make<Spot>(subLevelId);
}
