#include "Classes/ui/layout/layout.h"
#include "Classes/ui/tips/mission_tip.h"
#include "Classes/ui/tips/tip_layer.h"
#include "tests/ui/stage.h"

using namespace ui;

namespace {

struct TipTest : UiTest {
  QZTipLayer* show(QZTipLayer::TIP_TYPE type, float delay, float lifeTime) {
    auto* tip = QZTipLayer::createWithString("背包空间不足", kWhite, delay, type, lifeTime);
    tip->setTipEndCall([this](QZTipLayer*) { ++ended; });
    scene->addChild(tip);
    return tip;
  }
  int ended = 0;
};

TEST_F(TipTest, DisappearsAfterItsLifeTime) {
  struct {
    float delay, lifeTime, touchAt;
    QZTipLayer::TIP_TYPE type;
    float gone;
  } const kTips[] = {{0, 2, -1, QZTipLayer::TIP_TYPE_NORMAL, 2},
                     {0, .1f, -1, QZTipLayer::TIP_TYPE_NORMAL, .4f},
                     {.2f, 1, -1, QZTipLayer::TIP_TYPE_UNTOUCHABLE, 1.2f},
                     {0, 2, 1, QZTipLayer::TIP_TYPE_NORMAL, 1.3f},
                     {0, 2, 1, QZTipLayer::TIP_TYPE_UNTOUCHABLE, 2}};
  for (const auto& row : kTips) {
    SCOPED_TRACE(row.gone);
    ended = 0;
    const Ref<QZTipLayer> tip = show(row.type, row.delay, row.lifeTime);
    if (row.touchAt > 0) {
      play(row.touchAt);
      tap({10, 10});
      tap({10, 10});
      play(row.gone - row.touchAt - .1f);
    } else {
      play(row.gone - .1f);
    }
    EXPECT_TRUE(tip->getParent());
    EXPECT_LT(tip->getOpacity(), 255) << "fading";
    play(.2f);
    EXPECT_FALSE(tip->getParent());
    EXPECT_EQ(ended, 1);
  }
}

TEST_F(TipTest, TheClosingTouchMayPassThrough) {
  int taps = 0;
  lay(*scene, {{button(0, "btn_common_green_m.png", "btn_text_confirm.png", [&](Object*) { ++taps; }), at(50, 40)}});
  QZTipLayer* tip = show(QZTipLayer::TIP_TYPE_NORMAL, 0, 2);
  play(.5f);
  tap({50, 40});
  EXPECT_EQ(taps, 0);
  tip->setSwallowTouch(false);
  tap({50, 40});
  EXPECT_EQ(taps, 1);
}

TEST_F(TipTest, OlderTipsMoveUp) {
  QZTipLayer* tip = show(QZTipLayer::TIP_TYPE_NORMAL, .2f, 2);
  tip->tipLineUp();  // the tip isn't visible yet
  play(.3f);
  tip->tipLineUp();  // while it still moves
  play(.6f);
  EXPECT_NEAR(tip->getPositionY(), 70, .1f);
  EXPECT_EQ(tip->getOpacity(), 255);
}

TEST_F(TipTest, MissionTipsRiseAndDisappear) {
  const Ref<Node> tip = QZMissionTip::createWithString("任务完成", kYellow, 20);
  lay(*scene, {{tip, at(kCentre)}});
  play(1);
  EXPECT_GT(tip->getPositionY(), 170);
  EXPECT_EQ(tip->getOpacity(), 255);
  play(1.2f);
  EXPECT_FALSE(tip->getParent());
}

}  // namespace
