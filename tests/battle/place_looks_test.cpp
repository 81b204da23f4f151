// Pictures of each place of the world on a phone, with all its enemies, for artists and level designers:
//   PICTURES=FOLDER ./test PlaceLooks       all places, on the narrowest and the widest screen
//   PICTURES=FOLDER ./test Screen/100004    one of them
// saves LEVEL-SECTION-WAVE.png; the narrowest screen needs two pictures for a section.
#include <gtest/gtest.h>

#include "Classes/data/data_manager.h"
#include "Classes/data/levels/level_data.h"
#include "Classes/heroes/body/role_obj.h"
#include "tests/battle/level_run.h"
#include "tests/battle/photographer.h"
#include "tests/battle/places.h"
#include "tests/folder.h"

namespace {

/// A hero that is healed in each frame goes from section to section, and waits until all enemies of a wave have come.
class Traveller {
 public:
  Traveller(int level, int width, int height)
      : photographer_(width, height), run_(level, folder_.folder), level_(static_cast<unsigned>(level)) {}

  void travel() {
    constexpr float kPiece = 720, kAllHaveCome = 4;
    const auto& level = *gameData().getData<QZSubLevelData>(level_);
    for (size_t i = 0; i < level.sections.size(); ++i) {
      const QZLevelSectionData& section = *level.sections[i];
      const float start = std::max(0.f, section.w - kPiece);
      for (size_t wave = 1; wave <= std::max<size_t>(1, section.emitters.size()); ++wave) {
        wait(start + kPiece / 2, kAllHaveCome);
        keep(start, kPiece, std::to_string(i + 1) + "-" + std::to_string(wave));
        defeatAll();
      }
    }
  }

 private:
  QZGameLayer& map() const { return *run_.getFight().getCurGameLayer(); }
  void wait(float x, float seconds) {
    for (; seconds > 0; seconds -= LevelRun::kFrame) {
      QZRoleObj& hero = *run_.getFight().getCurRole();
      hero.setHP(hero.getSumHPBase());
      static_cast<QZMovableObj&>(hero).setPosition({x, hero.getPosition().y});
      run_.goOn();
    }
  }
  /// Saves as many pictures as are needed to show the whole width.
  void keep(float start, float width, const std::string& name) {
    const Rect before = map().getCameraLimitationRegion();
    const float view = map().getCameraViewWidth();
    const int count = static_cast<int>(std::lround(width / view));
    for (int i = 0; i < count; ++i) {
      const float part = count > 1 ? static_cast<float>(i) / static_cast<float>(count - 1) : .5f;
      map().setCameraLimitationRegion({start + part * (width - view), before.minY(), view, before.size.height}, 0);
      photographer_.watch(true), run_.goOn(), photographer_.watch(false);
      photographer_.keep(std::to_string(level_) + "-" + name +
                         (count > 1 ? std::string(1, static_cast<char>('a' + i)) : ""));
    }
    map().setCameraLimitationRegion(before, 0);
  }
  void defeatAll() {
    for (const auto pool : {POOL_ENEMIES, POOL_BOSSES})
      run_.getFight().forEachFoe(pool, [](QZGameObj& foe) {
        if (foe.getHP() > 0) foe.setHP(0), foe.setState(QZGameObj::DYING, true);
      });
  }

  const Photographer photographer_;
  const Folder folder_;
  LevelRun run_;
  const unsigned level_;
};

struct PlaceLooks : testing::TestWithParam<int> {
  void show(int width, int height) {
    if (!std::getenv("PICTURES")) GTEST_SKIP() << "nobody wants to see it";
    for (const int level : levelsOf(GetParam())) Traveller(level, width, height).travel();
  }
};

TEST_P(PlaceLooks, DrawsPlacesOnANarrowScreen) { show(480, 320); }
TEST_P(PlaceLooks, DrawsPlacesOnAWideScreen) { show(1200, 540); }

INSTANTIATE_TEST_SUITE_P(Each, PlaceLooks, testing::ValuesIn(kPlaces), testing::PrintToStringParamName());

}  // namespace
