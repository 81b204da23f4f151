/*
 * Sells points in a small window that can open over the running scene. Other modules reach the
 * controller as a `PointSeller`, and it adds the window to the scene unless one is already up. The
 * window offers four products, and a tap on one goes through `buy` to the recharge manager.
 */
#include "Classes/app/game_states.h"
#include "Classes/boards/stores/recharge_block.h"
#include "Classes/features/stores/recharge_manager.h"
#include "Classes/paying/pay.h"
#include "Classes/pictures/skeleton_data_cache.h"
#include "Classes/ui/windows/alert_frame_layer.h"
#include "engine/draw/clipping_node.h"
#include "engine/figures/skeleton_node.h"
#include "engine/stage/scene.h"

using namespace ui;

namespace {

/// The window that sells points wherever the player has too few. It stays open after a purchase.
class QZQuickRechargeAlertLayer final : public QZAlertFrameLayer {
 public:
  static QZQuickRechargeAlertLayer* create() { return make<QZQuickRechargeAlertLayer>(); }
  bool init() override;

 protected:
  void loadLayerResources() override;

 private:
  void buy(int product);
};

/// Opens the window over any scene, also in a fight. Other modules use it through `PointSeller`.
class QZRechargeController final : public PointSeller {
 public:
  void offerPoints() override { raiseQuickRechargeAlertLayer(); }
  // Both tests are needed: the window may be destroyed, or still exist while it is no longer on
  // the stage.
  bool isOffering() const override { return alert_ && alert_->isRunning(); }
  void raiseQuickRechargeAlertLayer() {
    constexpr int kAboveBoards = 9934;
    Scene* scene = gameStates()._getRunningScene();
    // Nothing happens without a running scene, and repeated offers don't stack windows on each
    // other.
    if (!scene || isOffering()) return;
    alert_ = QZQuickRechargeAlertLayer::create();
    scene->addChild(alert_, kAboveBoards);
  }

 private:
  // Weak because the scene owns the window. When the window goes with its scene, a new offer can
  // open another.
  Weak<Node> alert_;
};

const Provider<PointSeller> provided([]() -> PointSeller* {
  // Built at the first request and then shared, so the check for an open window covers all
  // callers.
  static QZRechargeController controller;
  return &controller;
});

constexpr Size kFrame{410, 215}, kFigure{150, 140};

/// Creates the guide character that looks over the window's upper edge.
Node* guider() {
  constexpr const char* kFile = "interface/layers/layer_guide/icon_guider";
  constexpr float kScale = 1.3f;
  // Cuts the figure off at the edges of a 150 by 140 area.
  ClippingNode* view = ClippingNode::create(ColorLayer::create({0, 0, 0, 255}, kFigure));
  view->setContentSize(kFigure);
  SkeletonData* data =
      QZSkeletonDataCache::sharedCache()->getData(std::string(kFile) + ".json", std::string(kFile) + ".atlas");
  // If the character's data can't be loaded, an empty view is returned and the window still opens.
  if (!data) return view;
  SkeletonNode* figure = SkeletonNode::create(data);
  figure->setAnimation("rest", true);
  // Measured before scaling, so the horizontal place multiplies by the scale itself. A figure
  // measured as 100 wide and 120 high goes to x 100 / 2 * 1.3 + 10 = 75 and y 140 - 120 - 60 =
  // -40.
  const Size size = figure->getBoundingBox().size;
  figure->setScale(kScale);
  lay(*view, {{figure, at(size.width / 2 * kScale + 10, kFigure.height - size.height - 60)}});
  return view;
}

}  // namespace

void QZQuickRechargeAlertLayer::loadLayerResources() {
  loadResources("interface/layers/layer_recharge_board/layer_recharge_board.plist");
}

bool QZQuickRechargeAlertLayer::init() {
  if (!initWithFrameSize(kFrame)) return false;
  constexpr TextLook kWords{.size = 15, .width = 170, .align = HorizontalAlignment::left};
  constexpr int kOffered = 4;
  // Fills two columns and two rows from the top: the remainder picks the column and the quotient
  // the row. Product 3 goes to the right column at x 205 and the lower row at y 10.
  for (int product = 0; product < kOffered; ++product)
    lay(getWindowNode(), {{QZRechargeBlockSprite::create(product, {this, &QZQuickRechargeAlertLayer::buy}),
                           at(product % 2 ? 205 : 25, product / 2 ? 10 : 75).by(kBottomLeft)}});
  QZSprite* bubble = picture("bg_quick_recharge.png");
  lay(*bubble, {{text("上仙！目前点券不足，\n是否立即充值呢？", kWords), at(kLeft, 5).by(kLeft)}});
  lay(getWindowNode(), {{bubble, at(36, 144).by(kBottomLeft)}, {guider(), at(220, 134).by(kBottomLeft)}});
  return true;
}

void QZQuickRechargeAlertLayer::buy(int product) {
  // Any result but `identifyFirst` leaves the window open, so the player can buy again. The
  // recharge board, in contrast, stays open only for `notNow`.
  if (recharge().requestToRecharge(product) == QZRechargeManager::identifyFirst) closeWindow();
}
