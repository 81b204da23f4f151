// Every kind of enemy casts each of its skills: left alone, hurt, slain, with its target gone, and while the fight is
// torn down. Who writes a new kind is in it by himself.
//   ./test EachSkill    all of them
//   ./test /321         that kind
#include <set>

#include "Classes/data/data_manager.h"
#include "Classes/enemies/enemy_factory.h"
#include "Classes/enemies/enemy_obj.h"
#include "Classes/heroes/body/role_factory.h"
#include "Classes/lib/sheets.h"
#include "engine/core/log.h"
#include "engine/files/files.h"
#include "tests/world/fight.h"

namespace {

constexpr float kFrame = 1.f / 30, kLongest = 20;

struct Ending {
  const char* what;
  float after;  // seconds
  void (*happen)(Fight& fight, QZEnemyObj& one, QZRoleObj& target);
};
const Ending kEndings[] = {
    {"left alone", kLongest, [](Fight&, QZEnemyObj&, QZRoleObj&) {}},
    {"hurt", .3f, [](Fight&, QZEnemyObj& one, QZRoleObj&) { one.setState(QZGameObj::HURT); }},
    {"hurt", 1.3f, [](Fight&, QZEnemyObj& one, QZRoleObj&) { one.setState(QZGameObj::HURT); }},
    {"slain", .3f, [](Fight&, QZEnemyObj& one, QZRoleObj&) { one.setHP(0), one.setState(QZGameObj::DYING); }},
    {"slain", 1.3f, [](Fight&, QZEnemyObj& one, QZRoleObj&) { one.setHP(0), one.setState(QZGameObj::DYING); }},
    {"without its target", .1f,
     [](Fight&, QZEnemyObj&, QZRoleObj& target) { target.setState(QZGameObj::DYING, true); }},
    {"torn down", .5f, [](Fight& fight, QZEnemyObj&, QZRoleObj&) { fight.field.clear(); }},
};

/// One skill, cast at somebody who bears it all.
struct Case : Fight {
  void TestBody() override {}

  Case(unsigned kind, unsigned skill, const Ending& ending) : skill_(skill), ending_(ending) {
    constexpr Point kPlace{800, 8}, kTarget{860, 8};
    target_ = createRoleByID(1, field.getFightScheduler(), field.getFightActionManager());
    field.setRole(target_, kTarget);
    target_->setInvincibleEnabled(true, 1);
    one_ = QZEnemyFactory::sharedFactory()->createEnemy(kind, field.getFightScheduler(), field.getFightActionManager());
    field.placeEnemy(one_, kPlace);
    one_->setOrientation(1);
    run(kFrame);
    for (const FighterSkill& other : one_->kind().skills) one_->setSkillCD(other.id, 1000);
    for (const int other : one_->getEnemyData()->skills) one_->setSkillCD(static_cast<unsigned>(other), 1000);
    for (float time = 0; one_->getCurrSkillID() && time < kLongest; time += kFrame)
      run(kFrame);  // some must rise first
  }

  void play() {
    const Point from = one_->getPosition();
    wasInvincible_ = one_->getInvincibleEnabled();
    one_->castSkill(skill_, 0);
    ASSERT_EQ(one_->getCurrSkillID(), skill_) << tell("isn't cast at all, or over at once");
    for (float time = 0; time < kLongest && !isOver(); time += kFrame) {
      if (time <= ending_.after && ending_.after < time + kFrame) ending_.happen(*this, *one_, *target_);
      run(kFrame);
      const auto count = [&](GAME_ELEMENT_POOL_TYPE pool) {
        return field.getCurElementPoolCluster().getStagedPoolByType(pool).size();
      };
      acted_ |= count(POOL_BULLETS) || count(POOL_ENEMIES) + count(POOL_BOSSES) > 1 || !one_->getBuffArray().empty() ||
                !target_->getBuffArray().empty() || one_->getPosition().distance(from) > 1;
    }
    check();
  }

 private:
  bool isOver() const { return one_->getSleep() || (one_->getCurrSkillID() == 0 && !one_->isDead()); }
  std::string tell(const std::string& what) const {
    std::ostringstream text;
    text << "skill " << skill_ << ", " << ending_.what;
    if (ending_.after < kLongest) text << " after " << ending_.after << " s";
    text << ": " << what;
    return text.str();
  }
  void check() {
    if (ending_.after == kLongest) {
      EXPECT_TRUE(acted_) << tell("fires nothing, gives no buff, calls nobody, moves nobody");
    }
    if (one_->getSleep() || one_->isDead()) return;
    const FighterSkill* skill = one_->kind().findSkill(skill_);
    const bool neverEnds = skill && std::any_of(skill->steps.begin(), skill->steps.end(),
                                                [](const Step& step) { return step.lasts == kForGood; });
    if (neverEnds) return;
    EXPECT_EQ(one_->getCurrSkillID(), 0u)
        << tell("still in step " + std::to_string(one_->getCurrSkillPhase()) + " after 20 s: what should end it?");
    one_->removeBuff(static_cast<const QZBuffData*>(nullptr), true);  // those end by themselves
    EXPECT_TRUE(one_->getVisible()) << tell("it stays hidden");
    const FighterKind& kind = one_->kind();
    EXPECT_NE(one_->isCollisionEnabled(), kind.ignored) << tell("nobody can touch it any more");
    EXPECT_EQ(one_->getCanNotHatred(), kind.ignored) << tell("nobody can aim at it any more");
    if (one_->getInvincibleEnabled() != wasInvincible_)
      target_->setState(QZGameObj::DYING, true), run(.2f);  // nobody is left to lurk for
    EXPECT_EQ(one_->getInvincibleEnabled(), wasInvincible_) << tell("it stays invincible, or loses its own guard");
    EXPECT_EQ(one_->getSuperArmorEnabled(), kind.armoured) << tell("it stays in armour");
    EXPECT_EQ(one_->isUndragable(), kind.rooted || kind.undragable) << tell("it stands firm for ever");
    EXPECT_EQ(one_->getGravity(), one_->getEnemyData()->gravity_effect) << tell("it hangs in the air");
  }

  unsigned skill_;
  const Ending& ending_;
  Ref<QZRoleObj> target_;
  Ref<QZEnemyObj> one_;
  bool acted_ = false, wasInvincible_ = false;
};

std::set<std::string>& complaints() {
  static std::set<std::string> all;
  return all;
}

struct EachSkillTest : testing::TestWithParam<unsigned> {
  EachSkillTest() {
    srand48(1);
    files().setSearchPaths({"build/assets/images/hd"});
    EXPECT_TRUE(QZDataManager::sharedManager()->loadDataBases());
    qz_preload_plist_img_res("enemies/enemy_common/enemy_common.plist", false);
    complaints().clear();
    setLogSink([](bool, std::string_view text) {
      if (!text.starts_with("not built yet")) complaints().emplace(text);
    });
  }
  ~EachSkillTest() override {
    setLogSink(nullptr);
    QZDataManager::purgeSharedManager();
    files().setSearchPaths({});
  }
};

TEST_P(EachSkillTest, EndsAndLeavesHimAsHeWas) {
  const auto* record = QZDataManager::sharedManager()->getData<QZEnemyData>(GetParam());
  ASSERT_TRUE(record) << "no row in the table enemy";
  std::set<unsigned> skills;
  for (const FighterSkill& skill : QZEnemyFactory::sharedFactory()->getKind(GetParam())->skills)
    skills.insert(skill.id);
  for (const unsigned skill : skills)
    for (const Ending& ending : kEndings) {
      Case fight(GetParam(), skill, ending);
      fight.play();
    }
  for (const std::string& complaint : complaints()) ADD_FAILURE() << "in the log: " << complaint;
}

std::vector<unsigned> kinds() {
  constexpr unsigned kOfTests = 900;  // from there on
  std::vector<unsigned> numbers = QZEnemyFactory::sharedFactory()->getNumbers();
  std::erase_if(numbers, [](unsigned number) { return number >= kOfTests; });
  return numbers;
}

INSTANTIATE_TEST_SUITE_P(Kinds, EachSkillTest, testing::ValuesIn(kinds()),
                         [](const auto& kind) { return std::to_string(kind.param); });

}  // namespace
