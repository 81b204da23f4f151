/*
 * Overwrites attributes of a few kinds of pets. The enemy and boss variants share one lookup,
 * which finds a table row by kind, rank and running level; the tower variant computes its values
 * from the floor. Both edit a local copy of the pet's own attributes and store it at the end, so a
 * pet without a match stays as it is.
 */
#include "Classes/pets/wild/strengths.h"

#include <algorithm>

#include "Classes/pets/body/pet_object.h"
#include "Classes/world/field/game_scene_protocol.h"

namespace {

enum Rank { ENEMY, BOSS };
constexpr unsigned kTrial = 700135, kAnywhere = 0;

/// Other attributes of a pet that is an enemy or a boss; 0: unchanged.
struct Strength {
  unsigned kind;
  Rank rank;
  unsigned level;
  float moreHP, hp, str, def, magDefRate;
  float luck = 0;  ///< probability of evading and of critical hits
};
constexpr Strength kStrengths[] = {
    {221, ENEMY, kTrial, 0, 3'300'000, 1000, 2000, .48f},   {221, BOSS, kTrial, 0, 2'200'000, 700, 2000, .48f},
    {225, ENEMY, kTrial, 0, 3'700'000, 1000, 3000, .48f},   {225, BOSS, kTrial, 0, 2'400'000, 500, 2500, .48f},
    {229, ENEMY, kTrial, 0, 3'000'000, 1100, 2000, .48f},   {229, BOSS, kTrial, 0, 2'000'000, 400, 2000, .48f},
    {229, BOSS, kAnywhere, 600'000, 0, 1000, 0, .5f, .05f}, {233, ENEMY, kTrial, 0, 3'300'000, 1200, 2000, .48f},
    {233, BOSS, kTrial, 0, 1'500'000, 550, 2000, .48f},     {247, BOSS, kAnywhere, 1'000'000, 0, 1500, 0, .5f, .05f}};

void prepare(QZPetObject& pet, Rank rank) {
  const auto* fight = QZGameSceneProtocol::running();
  const unsigned level = fight ? fight->getLevelId() : 0;
  // The first match wins, so a kind's row for one level must precede its row for all levels: kind
  // 229 as a boss gets 2,000,000 HP in level 700135, but 600,000 extra HP elsewhere.
  const auto row = std::find_if(std::begin(kStrengths), std::end(kStrengths), [&](const Strength& one) {
    return one.kind == pet.getPetData().id && one.rank == rank && (one.level == kAnywhere || one.level == level);
  });
  if (row == std::end(kStrengths)) return;
  Attributes own = pet.getOwnAttributes();
  own.hp = row->hp ? row->hp : own.hp + row->moreHP;
  // Taken from the row without a check for 0, unlike def and luck, so each row must give it.
  own.str = row->str;
  if (row->def) own.def = row->def;
  own.magDefRate = row->magDefRate;
  if (row->luck) own.dodge = own.critical = row->luck;
  pet.setOwnAttributes(own);
}

}  // namespace

void prepareAsEnemy(QZPetObject& pet) { prepare(pet, ENEMY); }
void prepareAsBoss(QZPetObject& pet) { prepare(pet, BOSS); }

void growInTower(QZPetObject& pet, unsigned floor) {
  constexpr unsigned kClimbs = 233;
  if (pet.getPetData().id != kClimbs) return;
  // On floor 10, HP is 100,000 + 5,000 * 10 = 150,000, str 160 and def 70.
  const auto grown = [floor](unsigned first, unsigned more) { return static_cast<float>(first + more * floor); };
  Attributes own = pet.getOwnAttributes();
  own.hp = grown(100'000, 5'000), own.str = grown(80, 8), own.def = grown(20, 5);
  own.magDefRate = .4f, own.dodge = .1f;
  pet.setOwnAttributes(own);
}
