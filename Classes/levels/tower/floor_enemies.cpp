/*
 * Fills the sections of a tower block with randomly chosen enemies, following the waves and gangs
 * in the level's data. The constructor decides for each gang which lists are open to it: bosses,
 * elites or common enemies. A Crowd made for each section then picks the kind and the number, and
 * remembers both so that the section keeps its limits. The boss and elite members also serve as
 * flags during the loop: once one is set, no other of its kind is offered.
 */
#include "Classes/levels/tower/floor_enemies.h"

#include <algorithm>

#include "Classes/data/data_manager.h"
#include "Classes/data/fighters/game_obj_data.h"
#include "Classes/data/levels/level_data.h"
#include "Classes/levels/level_enemies.h"
#include "Classes/levels/tower/endless_spot_info.h"
#include "Classes/lib/random.h"

namespace {

constexpr int kUsualEnemy = 300;

/// Ids of enemies that may be picked.
struct ENEMY_ID_LIST {
  UNIQUE_ENEMY_TYPE kind;
  std::vector<int> ids;
};

/// Returns the enemies in the level's record, or else the given ones if they exist.
ENEMY_ID_LIST listOf(UNIQUE_ENEMY_TYPE kind, const std::vector<QZCookedNum<int>>& named, std::vector<int> others) {
  // The fallback only replaces an empty list in the record. If the record names ids but none of
  // them exists, the result is empty.
  ENEMY_ID_LIST list{kind, named.empty() ? std::move(others) : std::vector<int>(named.begin(), named.end())};
  std::erase_if(list.ids, [](int id) { return !gameData().findData<QZEnemyData>(id); });
  return list;
}

/// Fills a section gang by gang.
class Crowd {
 public:
  explicit Crowd(int floor) : floor_(floor) {}

  struct Pick {
    UNIQUE_ENEMY_TYPE kind = UNIQUE_ENEMY_ORDINARY;
    // The default is what anyOf returns when its lists are empty, so a gang always gets an enemy
    // id.
    int id = kUsualEnemy, count = 0;
  };
  /// Picks a kind of enemy that the section doesn't have yet from these lists, at random. If the section has enough
  /// kinds already, picks one of its ordinary kinds instead.
  Pick pickEnemy(std::vector<ENEMY_ID_LIST> lists, bool isLastGang) {
    if (kinds_.size() < mostKinds()) {
      // The usual enemy is removed here too, so it joins a section only as the fallback when no
      // other new kind is left.
      for (ENEMY_ID_LIST& list : lists)
        std::erase_if(list.ids, [&](int id) { return id == kUsualEnemy || isHere(id); });
    } else {
      lists = {{UNIQUE_ENEMY_ORDINARY, {}}};
      for (const Pick& pick : kinds_)
        if (pick.kind == UNIQUE_ENEMY_ORDINARY) lists[0].ids.push_back(pick.id);
    }
    Pick pick = anyOf(lists);
    if (!isHere(pick.id)) kinds_.push_back(pick);
    // A boss or elite comes alone. Other gangs get a random number below what is left, possibly 0,
    // and an ordinary last gang takes the whole rest.
    pick.count = pick.kind != UNIQUE_ENEMY_ORDINARY ? 1
                 : isLastGang                       ? left()
                                                    : static_cast<int>(qzRandomIndex(static_cast<size_t>(left())));
    count_ += pick.count;
    return pick;
  }

 private:
  size_t mostKinds() const { return floor_ <= 20 ? 2 : floor_ <= 60 ? 3 : floor_ <= 100 ? 4 : 5; }
  int left() const {
    constexpr int kMax = 20;
    // Floors 1 to 20 allow 12 enemies in a section and floors 41 to 60 allow 15. From floor 121
    // the formula exceeds 20, and kMax applies. Bosses and elites count as well.
    const int most = std::min(kMax, ((floor_ - 1) / 20 + 8) * 3 / 2);
    return std::max(0, most - count_);
  }
  bool isHere(int id) const {
    return std::any_of(kinds_.begin(), kinds_.end(), [id](const Pick& pick) { return pick.id == id; });
  }
  static Pick anyOf(const std::vector<ENEMY_ID_LIST>& lists) {
    size_t all = 0;
    // Every id has the same chance, so longer lists are picked from more often. With 3 elites and
    // 37 common enemies, an elite comes with a chance of 3 in 40.
    for (const ENEMY_ID_LIST& list : lists) all += list.ids.size();
    size_t at = qzRandomIndex(all);
    for (const auto& [kind, ids] : lists) {
      if (at < ids.size()) return {kind, ids[at]};
      at -= ids.size();
    }
    return {};
  }

  const int floor_;
  std::vector<Pick> kinds_;
  int count_ = 0;
};

}  // namespace

FloorEnemies::FloorEnemies(const QZSubLevelData& level, int floor, bool withBoss, bool withElite) {
  const ENEMY_ID_LIST bosses = listOf(UNIQUE_ENEMY_BOSS, level.boss_list,
                                      {303, 304, 305, 306, 310, 311, 312, 318, 319, 321, 324, 327,
                                       330, 334, 338, 342, 346, 364, 372, 373, 399, 400, 401}),
                      elites = listOf(UNIQUE_ENEMY_FLOOR_SPECIAL, level.special_designed_enemy_list, {405, 406, 407}),
                      common = listOf(UNIQUE_ENEMY_ORDINARY, level.normal_enemy_list,
                                      {300, 301, 302, 307, 308, 309, 313, 314, 315, 316, 317, 320, 322,
                                       323, 325, 326, 328, 329, 331, 332, 333, 335, 336, 337, 339, 340,
                                       341, 343, 344, 345, 360, 361, 362, 363, 370, 371, 402, 403});
  // Without candidates the boss or elite must not become due, because its gang would be denied the
  // common list and get the fallback enemy.
  withBoss &= !bosses.ids.empty(), withElite &= !elites.ids.empty();
  for (size_t i = 0; i < level.sections.size(); ++i) {
    const QZLevelSectionData& data = *level.sections[i];
    // The limits follow the section's own floor, not the player's. For floor 15, section 7 is on
    // floor 11 + 7 / 3 = 13.
    Crowd crowd(QZLevelEndlessSpotInfo::sectionIndexToFloor(floor, static_cast<int>(i)));
    auto& waves = sections.emplace_back();
    for (const QZEmitterInfo& gangs : data.emitters) {
      auto& wave = waves.emplace_back();
      for (const QZEnemyGangInfo& gang : gangs) {
        // Compares addresses, so both loops must go by reference; copies would never match.
        const bool isLastGang = &gangs == &data.emitters.back() && &gang == &gangs.back();
        // This holds from the first gang of the final section, while its Crowd is still empty, so
        // the limit on kinds can't keep the boss out.
        const bool bossIsDue = withBoss && !boss && LevelEnemies::isFinalSection(&data);
        const bool eliteMayCome = withElite && !elite && !bossIsDue;
        std::vector<ENEMY_ID_LIST> lists;
        if (bossIsDue) lists.push_back(bosses);
        if (eliteMayCome) lists.push_back(elites);
        // Earlier gangs may get an elite by chance. If none did, the first gang of this section is
        // offered elites only. Adding 2 to i avoids an unsigned underflow when there is a single
        // section.
        const bool eliteIsDue = eliteMayCome && i + 2 == level.sections.size();  // the next section has the boss
        if (!bossIsDue && !eliteIsDue) lists.push_back(common);
        const auto [kind, id, count] = crowd.pickEnemy(std::move(lists), isLastGang);
        if (kind == UNIQUE_ENEMY_BOSS) boss = id;
        if (kind == UNIQUE_ENEMY_FLOOR_SPECIAL) elite = id;
        wave.push_back({id, count});
      }
    }
  }
}
