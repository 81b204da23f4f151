#pragma once
#include <string>

#include "Classes/items/craft/recipe.h"
#include "Classes/items/gear/equip_item.h"

class Hero;
class LevelRun;

/// What a player does between two fights: he wears the best that he has found, and makes something of the rest. He
/// asks the managers that the boards ask, and waits for the server as these do.
class Outfitter {
 public:
  explicit Outfitter(LevelRun& run) : run_(run) {}

  void drawCard(int level);  ///< of those that a won level gives
  void makeTheMost();

 private:
  /// Pieces of the outfits: weapon, armour, charm.
  static constexpr int kTypes = 3;
  static constexpr int kEnhanced = 5;  ///< as far as he goes

  Hero& hero() const;
  void wait(const bool& done);

  bool mayWear(const QZItem& piece, bool nowOnly) const;
  static float promise(const Gear& piece);
  Gear* mostPromising(int type, bool nowOnly) const;

  void forge();
  void enhance(int type);
  bool enhanceOnce(Gear& piece);
  bool findStones(struct Enhancing& what);
  bool composeStones(int highestGrade);
  void raiseDegree();
  void sellTheRest();
  void learn();
  void followPath();
  void feedArtifact();
  void feedPet();

  LevelRun& run_;
};
