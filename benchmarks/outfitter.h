#pragma once
#include <string>

#include "Classes/items/craft/recipe.h"
#include "Classes/items/gear/equip_item.h"

class Hero;
class LevelRun;

/// Improves a hero between two fights, as a player would: equips the best gear and uses up the rest. It calls the
/// managers that the boards call, and waits for the server's replies.
class Outfitter {
 public:
  explicit Outfitter(LevelRun& run) : run_(run) {}

  void drawCard(int level);  ///< takes a random reward card of a won level
  void makeTheMost();

 private:
  /// Pieces of the outfits: weapon, armour, charm.
  static constexpr int kTypes = 3;
  static constexpr int kEnhanced = 5;  ///< the level to which gear is enhanced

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
