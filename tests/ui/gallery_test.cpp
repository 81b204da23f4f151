#include "Classes/ui/frames/backgrounds.h"
#include "Classes/ui/frames/capsule_spr.h"
#include "Classes/ui/frames/frm_board_bg_spr.h"
#include "Classes/ui/layout/layout.h"
#include "Classes/ui/tips/mission_tip.h"
#include "Classes/ui/tips/tip_layer.h"
#include "Classes/ui/windows/alert_frame_layer.h"
#include "Classes/ui/windows/blue_alert_layer.h"
#include "Classes/ui/windows/msg_box.h"
#include "tests/ui/stage.h"

using namespace ui;

namespace {

// Every window, to be looked at:  PICTURES=/tmp ./test gallery
struct GalleryTest : UiTest {
  GalleryTest() { scene->addChild(QZBackgroundSpr::create()), scene->getChildren().front()->setPosition(240, 160); }
};

TEST_F(GalleryTest, Alert) {
  scene->addChild(QZAlertLayer::createWithTextAndOKCancelBtn("确定要放弃当前游戏\n并返回开始界面?", nullptr, false));
  play(1);
}

TEST_F(GalleryTest, MessageBox) {
  scene->addChild(QZMsgBox::createWithTextAndOKBtn("网络连接出错(404),请检查网络链接是否正常 ", nullptr, true));
  play(1);
}

TEST_F(GalleryTest, FrameWindow) {
  scene->addChild(QZAlertFrameLayer::createWithFrameSize({420, 260}));
  play(1);
}

TEST_F(GalleryTest, GoldFrameWindow) {
  scene->addChild(QZGoldAlertFrameLayer::createWithFrameSize({380, 240}));
  play(1);
}

TEST_F(GalleryTest, BlueAlert) {
  scene->addChild(QZBlueAlertLayer::createWithAlertStyle(7, "网络连接出错(404),请检查网络链接是否正常 "));
  play(1);
}

TEST_F(GalleryTest, CountDownAlert) {
  auto* alert = QZCountDownAlertLayer::create("迁移后，此设备上的游客账号将不能再使用，确定要迁移吗？");
  alert->setCountDownTime(5);
  scene->addChild(alert);
  play(1.1f);
}

TEST_F(GalleryTest, Frames) {
  lay(*scene,
      {{QZFrmBoardBgSpr::create({150, 120}), at(100, 220)},
       {QZWoodFrmBoardBgSpr::create({130, 120}), at(250, 220)},
       {QZSimpleWoodFrmBoardBgSpr::create({130, 120}), at(390, 220)},
       {QZWndBgSpr::create({150, 120}), at(100, 80)},
       {QZCapsuleSpr::createWithDefaultImage({140, 20}, text("等级", {13}), text("25", {13, kWhite})), at(250, 80)}});
  play(.1f);
}

TEST_F(GalleryTest, Tips) {
  lay(*scene,
      {{QZTipLayer::createWithString("背包空间不足", kWhite, 0, QZTipLayer::TIP_TYPE_NORMAL, 2), at(0, 60)},
       {QZTipLayer::createWithString("一条很长的提示：背包空间不足，请先整理您的背包，然后再来领取这些奖励吧，祝您好运",
                                     kWhite, 0, QZTipLayer::TIP_TYPE_NORMAL, 2),
        at(0, 0)},
       {QZTipLayer::createWithoutBg("获得仙气", {255, 255, 0}, 0, QZTipLayer::TIP_TYPE_NORMAL, 2), at(0, -60)},
       {QZMissionTip::createWithString("任务完成", {255, 255, 0}, 20), at(240, 20)}});
  play(.8f);
}

}  // namespace
