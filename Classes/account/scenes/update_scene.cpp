/*
 * Shows the progress of an update that others drive through the UpdateScreen calls. The bar
 * carries both the tip and the percentage, and a line below it the details of the current package.
 * The number of packages and the package size have to be set before progress is reported, since
 * the details are worked out from them. Extra buttons share one centred row.
 */
#include "Classes/account/scenes/update_scene.h"

#include <cstdio>

#include "Classes/account/scenes/title_view.h"
#include "Classes/app/game_states.h"
#include "Classes/app/scenes/loading_bar.h"
#include "Classes/lib/registry.h"
#include "Classes/lib/sheets.h"
#include "Classes/ui/frames/backgrounds.h"
#include "Classes/ui/layout/layout.h"

using namespace ui;

namespace {

const Creator<Scene> registration(GameStates::SCENE_UPDATE, QZUpdateScene::create);

}  // namespace

void QZUpdateScene::prepareResFiles() {
  preloadAndAddResFile(kTitleSheet);
  preloadAndAddResFile("interface/components/components.plist");  // for tips
}

bool QZUpdateScene::init() {
  if (!QZCommonScene::init()) return false;
  bar_ = LoadingBar::create();
  details_ = text("", {11, kWhite});
  details_->setOutline(TextOutline{{40, 20, 8}});
  menu_ = Menu::create();
  lay(*this, {{TitleView::create(), at(0, 0)},
              {QZLogoSpr::create(), at(kCentre, 0, 50)},
              {bar_, at(kBottom, 0, 50)},
              {details_, at(kBottom, 0, 32)},
              {menu_, at(kBottom, 0, 98)}});
  // Comes last, because reset writes to the bar and the label created above.
  reset();
  return true;
}

void QZUpdateScene::reset() {
  bar_->setPercentage(0);
  details_->setString("");
  resetDefaultTip();
}

void QZUpdateScene::resetDefaultTip() { setTip("正在更新游戏，请稍候…"); }
void QZUpdateScene::setTip(const std::string& text) { bar_->setText(text); }

void QZUpdateScene::updateProgressValue(float percent) { bar_->setPercentage(percent); }

/// Shows how much of the current package has been downloaded.
void QZUpdateScene::updateProgressValue(float done, float total) {
  // Avoids a division by zero while the total is unknown; the display stays as it was.
  if (total <= 0) return;
  bar_->setPercentage(100 * done / total);
  char text[64];
  // The size is in bytes, while done and total serve as a ratio. With 10485760 bytes and 1 of 4
  // done, the text says 2.5/10.0MB and the bar stands at 25.
  const double megabytes = static_cast<double>(packageSize_) / (1 << 20);
  std::snprintf(text, sizeof text, "共%u个更新包，当前%.1f/%.1fMB", packages_, megabytes * done / total, megabytes);
  details_->setString(text);
}

void QZUpdateScene::abandonRes() { qz_releaseGlobalResStateDict(); }

void QZUpdateScene::showExtraFuctionButton(const std::string& text, const Callback<>& tapped) {
  constexpr float kWidth = 120, kGap = 20;
  QZScale9Sprite* plate = patch("u_blue_btn.png", {kWidth, 36});
  lay(*plate, {{ui::text(text, {15, kWhite}), at(kCentre)}});
  // A new text adds an empty entry here, so the size below already counts this button. A known
  // text finds its old button, which is then replaced.
  Ref<MenuItem>& button = buttons_[text];
  replaceChild(*menu_, button, MenuItem::create(plate, nullptr, [tapped](Object*) { tapped(); }), at(0, 0));
  // Centres the row: one button stands at 0, two at -70 and 70, three at -140, 0 and 140.
  float x = -(kWidth + kGap) * static_cast<float>(buttons_.size() - 1) / 2;
  // exchange hands out the current place and moves x on to the next. The order is that of the map,
  // by text, not by when a button was added.
  for (const auto& [words, one] : buttons_) one->setPosition({std::exchange(x, x + kWidth + kGap), 0});
}
