#pragma once
#include <gtest/gtest.h>

#include "Classes/battle/battle_field.h"
#include "Classes/data/fighters/bullet_data.h"
#include "Classes/data/fighters/game_obj_data.h"
#include "Classes/data/levels/level_data.h"
#include "Classes/heroes/body/role_obj.h"
#include "Classes/lib/fields.h"
#include "engine/stage/director.h"
#include "engine/stage/scene.h"

/// A fighter whose attributes a test can set.
struct Boxer : QZGameObj {
  float getSumDodge() const override { return dodge; }
  float getMP() const override { return mp; }
  void increaseMP(float amount, bool, bool) override { mp += amount; }
  bool mayBeFetched() const override { return !rooted; }
  float dodge = 0, mp = 0;
  bool rooted = false;
};

/// A fight whose settings a test can change. It counts hits and kills.
struct AnyFight : BattleField {
  unsigned getLevelId() const override { return level; }
  bool isOnline() const override { return online; }
  void updateComboCounts(QZGameObj*, int hits) override { combo += hits; }
  void objKilledByAttacker(QZGameObj*, QZGameObj*) override { ++kills; }
  unsigned level = 0;
  bool online = false;
  int combo = 0, kills = 0;
};

/// A fight on a flat floor. The fighters stand at a height of 8. Each is 30 wide and 40 high.
struct Fight : testing::Test {
  Fight() { field.setGameLayer(QZGameLayer::createFlat(1600)); }
  ~Fight() override {
    field.clear();
    if (isOnStage_) director().clear();
    endFrame();
  }
  /// Puts the map into a running scene. Numbers and signs above fighters only appear there.
  void goOnStage() {
    const Ref<Scene> scene(Scene::create());
    scene->addChild(field.getCurGameLayer());
    director().replaceScene(scene);
    director().runFrame(0);
    isOnStage_ = true;
  }

  Boxer* foe(Point place) {
    Boxer* one = fighter(2, 1);
    field.placeEnemy(one, place);
    return one;
  }
  /// Adds a fighter to the player's side.
  Boxer* friendAt(Point place) {
    Boxer* one = fighter(1, 2);
    field.setPet(one);
    one->setDelegate(&field);
    one->setCollisionDelegate(&field);
    one->addSpriteToMap(field.getCurGameLayer(), place);
    one->awake();
    return one;
  }
  void run(float seconds) {
    for (int i = 0; i < static_cast<int>(std::lround(seconds * 30)); ++i) field.advance(1.f / 30), endFrame();
  }

  /// Creates a record from some columns of its row.
  template <class T>
  static Ref<T> record(const char* row, unsigned id = 1) {
    Ref<T> data(new T);
    Problems problems;
    T::fields().read(*parseJson(row), *data, problems, IfPresent);
    data->id = id;
    return data;
  }

  AnyFight field;

 private:
  bool isOnStage_ = false;
  Boxer* fighter(int group, int groupOfTarget) {
    const auto data = record<QZEnemyData>(R"({"base_hp": 100, "base_def": 0, "gravity_effect": -0.6, "pace_len": 2})",
                                          999999);  // no picture has this number
    auto* one = make<Boxer>(data.get(), field.getFightScheduler(), field.getFightActionManager());
    one->setGroupIndex(group);
    one->setGroupIndexOfTarget(groupOfTarget);
    return one;
  }
};
