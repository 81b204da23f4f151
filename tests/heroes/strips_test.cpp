// What each hero's blows and skills look like, and what fashions and suits add to them, ten pictures in a row.
//   PICTURES=/tmp ./test Strips    leaves them there, a file for each hero and one for fashions and suits
#include <fstream>
#include <set>

#include "Classes/battle/battle_field.h"
#include "Classes/data/data_manager.h"
#include "Classes/data/fighters/game_obj_data.h"
#include "Classes/data/fighters/skill_data.h"
#include "Classes/items/gear/equip_item.h"
#include "Classes/pictures/skeleton_data_cache.h"
#include "engine/files/files.h"
#include "engine/stage/layer.h"
#include "tests/heroes/weapons.h"
#include "tests/picture.h"
#include "tests/world/fight.h"

namespace {

using Role = QZRoleObj;
const int kFineness = std::getenv("PICTURES") ? 2 : 1;  // for people's eyes

/// Pictures side by side, row by row.
struct Sheet {
  static constexpr int kColumns = 10;
  Image image;
  int column = 0, row = -1;

  void add(const Image& from, int left, int top, int width, int height) {
    if (column == 0) {
      ++row;
      image.width = width * kColumns, image.height = height * (row + 1);
      image.pixels.resize(static_cast<size_t>(image.width * image.height * 4));
    }
    for (int y = 0; y < height; ++y)
      std::copy_n(&from.pixels[static_cast<size_t>(((top + y) * from.width + left) * 4)], width * 4,
                  &image.pixels[static_cast<size_t>(((row * height + y) * image.width + column * width) * 4)]);
    column = (column + 1) % kColumns;
  }
};

struct Strips : PictureTest {
  Strips() : PictureTest(kFineness) {
    spriteFrames().removeAll();  // tests without a screen have left blank ones
    textures().removeAll();
    removeUnusedSkeletonData();
    files().setSearchPaths({"build/assets/images/hd"});
    EXPECT_TRUE(QZDataManager::sharedManager()->loadDataBases());
    field.setGameLayer(QZGameLayer::createFlat(1600));
    scene->addChild(ColorLayer::create({150, 170, 160, 255}));
    scene->addChild(field.getCurGameLayer());
  }
  ~Strips() override {
    field.clear();
    hero = nullptr;
    endFrame();
    QZDataManager::purgeSharedManager();
    files().setSearchPaths({});
  }

  void run(int frames) {
    while (frames-- > 0) field.advance(1.f / 30), endFrame();
  }
  bool isBusy() const { return hero->getState() != Role::IDLE; }
  void enter(int kind, int weapon) {
    hero = heroWith(weapon, kind, field.getFightScheduler(), field.getFightActionManager());
    field.setRole(hero, {600, 8});
    hero->setOrientation(1);
    run(10);
  }

  /// Answers how many of the pictures differ.
  size_t film(float seconds, Size view = {190, 110}, float ahead = 40) {
    constexpr float kGround = 14;
    std::set<std::vector<uint8_t>> different;
    const float ground = hero->getPosition().y - kGround;
    for (int i = 0; i < Sheet::kColumns; ++i) {
      frame();
      const Image seen = screen().read();
      const Point corner = Point{hero->getPosition().x + hero->forward(ahead) - view.width / 2, ground} -
                           field.getCurGameLayer()->cameraRegionToMapSpace().origin;
      const int left = std::clamp(static_cast<int>(corner.x), 0, 480 - static_cast<int>(view.width));
      const int top = std::max(0, 320 - static_cast<int>(corner.y + view.height));
      sheet.add(seen, left * kFineness, top * kFineness, static_cast<int>(view.width) * kFineness,
                static_cast<int>(view.height) * kFineness);
      different.insert(seen.pixels);
      run(std::max(1, static_cast<int>(std::lround(seconds * 30 / Sheet::kColumns))));
    }
    return different.size();
  }

  void keep(const std::string& name) const {
    if (const char* folder = std::getenv("PICTURES"))
      std::ofstream(folder + ("/" + name + ".png"), std::ios::binary) << sheet.image.toPng();
  }

  BattleField field;
  Ref<Role> hero;
  Sheet sheet;
};
struct StripsTest : Strips, testing::WithParamInterface<int> {
  /// Some skills need somebody to aim at. Nobody has drawn him.
  void placeTarget() {
    const auto data = Fight::record<QZEnemyData>(R"({"base_hp": 100000, "gravity_effect": -0.6})", 999999);
    target = make<QZGameObj>(data.get(), field.getFightScheduler(), field.getFightActionManager());
    field.placeEnemy(target, kTarget);
  }
  void filmBlows() {
    constexpr int kLongestCombo = 5;
    std::set<unsigned> blows;
    for (int i = 0; i < kLongestCombo; ++i) {
      ASSERT_TRUE(hero->attack());
      const unsigned blow = hero->getCurrSkillID();
      if (blows.insert(blow).second) {
        EXPECT_GT(film(.6f), 5u) << blow;
      }
      for (int wait = 0; wait < 30 && isBusy(); ++wait) run(1);
    }
  }
  void filmSkill(unsigned skill) {
    for (int i = 0; i < 300 && (isBusy() || !hero->getControllableObjs().empty()); ++i) run(1);
    hero->setMP(hero->getSumMPBase());
    hero->setPosition({600, 8});
    hero->setOrientation(1);
    target->setPosition(kTarget);
    run(2);
    const unsigned form = hero->formOf(skill);
    if (!hero->castSkill(skill)) {  // only from the air
      hero->jump(Role::JUMP_UP);
      run(8);
      ASSERT_TRUE(hero->castSkill(skill)) << skill;
    }
    EXPECT_GT(film(1.6f), 3u) << skill;
    if (isBusy()) {
      hero->castSkill(skill);  // where it waits for that
      film(1.6f);
    }
    while (isBusy() || hero->isSkillOnCD(skill)) run(1);
    if (hero->formOf(skill) == form) return;  // it has left nothing to be called
    ASSERT_TRUE(hero->castSkill(skill));
    EXPECT_GT(film(1.6f), 3u) << "what comes of " << skill;
  }

  static constexpr Point kTarget{710, 8};
  Ref<QZGameObj> target;
};

TEST_P(StripsTest, EachBlowIsSeen) {
  std::set<unsigned> skills;
  for (const auto& row : QZDataManager::sharedManager()->queryDataListByType(INITIATIVE_SKILL_DATA))
    if (const auto* skill = dynamic_cast<const QZInitiativeSkillData*>(row.get()))
      if (skill->id / 1000 == static_cast<unsigned>(GetParam()) && skill->mp_cost > 0) skills.insert(skill->id);
  if (skills.empty()) GTEST_SKIP() << "nobody can choose him yet";

  placeTarget();
  std::set<unsigned> filmed;  // what he casts with any weapon
  for (const int weapon : weaponsOf(GetParam())) {
    enter(GetParam(), weapon);
    filmBlows();
    for (const unsigned skill : skills)
      if (filmed.insert(hero->formOf(skill)).second) filmSkill(skill);
    hero->cleanup();
  }
  keep("hero_" + std::to_string(GetParam()));
}

TEST_F(Strips, EachFashionAndSuitIsSeen) {
  enter(1, weaponsOf(1)[0]);
  const struct {
    std::vector<int> worn;
    float seconds;
  } rows[] = {{{501000}, .4f},
              {{501020}, 1.2f},
              {{501040}, 1.3f},
              {{501150}, 6},
              {{511003, 511103, 511203}, 2.2f},
              {{511008, 511104, 511204}, 2},
              {{511004, 511105, 511205}, 2},
              {{511006, 511106, 511206}, 4},
              {{511007, 511107, 511207}, 5}};
  for (const auto& [worn, seconds] : rows) {
    const Ref<QZRoleInfoDesc> desc(hero->getRoleInfoDesc());
    desc->clearAllEquipedItem();
    for (const int piece : worn) desc->setEquipedItem(static_cast<QZEquipItem*>(createItemByID(piece)));
    hero->increaseHyperEnergy(Role::getHyperEnergyBase());
    const Ref<QZRoleObj> victim(createRoleByID(3, field.getFightScheduler(), field.getFightActionManager()));
    field.placeEnemy(victim, {680, 8});
    ASSERT_TRUE(hero->enterHyperState());
    EXPECT_GT(film(seconds, {260, 130}, 0), 5u) << worn[0];
    hero->exitHyperStateForcily();
    victim->cleanup();
    run(300);
  }
  keep("fashions");
}

INSTANTIATE_TEST_SUITE_P(Heroes, StripsTest, testing::Range(1, 6),
                         [](const auto& hero) { return std::to_string(hero.param); });

}  // namespace
