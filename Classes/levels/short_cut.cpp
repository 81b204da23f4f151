#include "Classes/levels/short_cut.h"

#include "Classes/account/login_manager.h"
#include "Classes/account/player.h"
#include "Classes/app/application.h"
#include "Classes/app/game_states.h"
#include "Classes/data/data_manager.h"
#include "Classes/data/fighters/game_obj_data.h"
#include "Classes/data/items/equip_data.h"
#include "Classes/data/levels/level_data.h"
#include "Classes/heroes/hero.h"
#include "Classes/heroes/skills/skill_manager.h"
#include "Classes/items/bag/bag.h"
#include "Classes/items/gear/bonuses.h"
#include "Classes/items/gear/equip_item.h"
#include "Classes/levels/level_manager.h"
#include "Classes/levels/spots/spot_kinds.h"
#include "Classes/lib/account_interfaces.h"
#include "Classes/lib/app_config.h"
#include "Classes/lib/game_events.h"
#include "Classes/lib/outfit_ids.h"
#include "engine/stage/director.h"

namespace {

/// For developers: signs in as a guest, creates a hero if there is none, and starts a level.
struct ShortCut : Object {
  ShortCut(int level, int hero) : level(level), hero(hero) {}

  void look(float) {
    const GameStates::GLOBAL_STATE state = gameStates().getState();
    if (state != asked && goOn(state)) asked = state;
    if (state == GameStates::STATE_BATTLE) director().getScheduler()->cancelAll(this);
  }

  /// Does the next step in this state of the game. Returns false if it has to wait.
  bool goOn(GameStates::GLOBAL_STATE state) {
    if (state == GameStates::STATE_LOGIN) {
      if (!login().getServer()) return false;
      login().signInAsGuest();
    } else if (state == GameStates::STATE_CREATE_ROLE) {
      const RoleInfo* last = login().getLastRole();
      last ? login().enterWithRole(last->rid) : login().createNewRole(hero, "小石头");
    } else if (state == GameStates::STATE_TOWN) {
      comeSoFar();
      events().observe(this, kSaved, &ShortCut::enter);
      savedGame().needShowSaveTip(false);
      savedGame().sendUserDataToServer(kSaved);
    }
    return true;
  }

  /// Enters the level. The server has saved the hero by now, so that it can choose suitable opponents.
  void enter(Object*) {
    events().forget(this, kSaved);
    // Resumes the level, unless the setting "floor" names another floor.
    const bool goesOn = SpotKind::find(level) && appConfig().get("floor").empty();
    levels().enterLevel(level, 1, goesOn ? levels().getPreferredLevelEnterMode(level) : ENTER_ANEW);
  }

  /// Gives the hero the progress, level, skills and equipment that the level requires.
  void comeSoFar() const {
    constexpr unsigned kFirstLesson = 900000;
    const auto& data = gameData();
    const auto* goal = data.getData<QZSubLevelData>(static_cast<unsigned>(level));
    const auto* wanted = goal;
    const auto* place = wanted ? data.getData<QZLevelData>(wanted->level_id) : nullptr;
    for (; wanted && wanted->requirelv; wanted = data.getData<QZSubLevelData>(wanted->requirelv))
      levels().passSubLevel(static_cast<int>(wanted->requirelv.raw()), 1);
    // Don't show the places opening.
    levels().resetNextSuperLevelID();
    while (levels().popIDOfAnySuperLevelRequireUnlocking()) {
    }
    const bool begins = !levels().isSubLevelPassed(PassedLevel::kFirstId + 1);
    for (const auto& lesson : data.queryDataListByType(GUIDE_SEQUENCE_DATA))
      if (!begins || lesson->id != kFirstLesson) player().markGuideSequenceComplete(lesson->id);
    Hero& hero = *player().getHero();
    if (!place) return;  // there is no such level
    const bool isFirst = !goal->requirelv && goal->required_role_level <= 1;
    const bool isBeginner = (appConfig().get("foe") + appConfig().get("pet") + appConfig().get("karma")).empty();
    if (isFirst && isBeginner) return;
    const int level = static_cast<int>(goal->required_role_level);
    hero.setLevel(std::max({hero.getLevel(), level, static_cast<int>(place->suggest_role_level)}));
    dress(hero);
    giveKarma(hero);
    teach(hero);
    post(QZ_EVENT_HERO_CAME_SO_FAR);  // lets other modules adjust their data, too
  }

  /// Equips the hero as usual for its level, with typical enhancements.
  static void dress(const Hero& hero) {
    constexpr int kEnhanced = 5;
    const int own = static_cast<int>(hero.getData().id);
    for (const int piece : {OutfitIds::weapon(own), OutfitIds::armour(own), OutfitIds::kCharm})
      for (int outfit = OutfitIds::kOutfits; outfit-- > 0;) {
        const int id = OutfitIds::piece(outfit, piece);
        const auto* record = gameData().getData<QZEquipData>(id);
        if (!record || record->equip_require_level > hero.getLevel()) continue;
        const Ref<QZItem> item = createItemByID(id);
        _enhance_impl(static_cast<Gear*>(item.get()), kEnhanced);
        bag().addItemToBagForcely(item);
        bag().equipItem(item, false);
        break;
      }
  }

  /// Adds six pieces of karma, as usual at that level. GAME_KARMA sets another path; 0: none.
  static void giveKarma(const Hero& hero) {
    constexpr int kMinLevel = 50, kHeaven = 1, kFirstPiece = 512001, kPathsApart = 100, kPieces = 6;
    const std::string wanted = appConfig().get("karma");
    const int path = !wanted.empty() ? std::atoi(wanted.c_str()) : hero.getLevel() < kMinLevel ? 0 : kHeaven;
    for (int i = 0; path && i < kPieces; ++i) {
      const Ref<QZItem> piece = createItemByID(kFirstPiece + path * kPathsApart + i);
      if (!piece) continue;
      bag().addItemToBagForcely(piece);
      bag().equipItem(piece, false);
    }
  }

  /// Learns as many skills as there are slots and players of this level can usually afford, and passive skills up to a
  /// third of the level.
  static void teach(const Hero& hero) {
    constexpr int kSkillBudgetPerLevel = 2000;
    auto* skills = QZSkillManager::sharedManager();
    const auto learn = [&](const QZSkillObj& skill) {
      bag().addSpirit(skill.getNextGradeRequiredSpirit()), bag().addExploits(skill.getNextGradeRequiredExploit());
      return skills->learnSkill(skill.getSkillID());
    };
    const auto most = static_cast<unsigned>(kSkillBudgetPerLevel * hero.getLevel());
    for (const auto& skill : skills->getInitiativeSkills())
      if (skill->getNextGradeRequiredSpirit() <= most) learn(*skill);
    for (const auto& skill : skills->getPassiveSkills())
      while (skill->getGrade() < hero.getLevel() / 3 && learn(*skill)) {
      }
  }

  static constexpr std::string_view kSaved = "SHORT_CUT_SAVED";
  const int level, hero;
  GameStates::GLOBAL_STATE asked = GameStates::STATE_NONE;
};

const bool registration = [] {
  GameApplication::goStraightToLevel = [](int level) {
    const std::string hero = appConfig().get("hero");
    const Ref<ShortCut> way = fresh<ShortCut>(level, hero.empty() ? 1 : std::atoi(hero.c_str()));
    director().getScheduler()->schedule(way.get(), &ShortCut::look, {.interval = .2f});
  };
  return true;
}();

}  // namespace
