#include <algorithm>

#include "Classes/account/scenes/title_view.h"
#include "Classes/app/game_states.h"
#include "Classes/app/scene_interfaces.h"
#include "Classes/app/scenes/common_scene.h"
#include "Classes/app/scenes/loading_bar.h"
#include "Classes/app/start_up.h"
#include "Classes/lib/registry.h"
#include "Classes/lib/shell/app.h"
#include "Classes/lib/shell/natives.h"
#include "Classes/ui/frames/backgrounds.h"
#include "Classes/ui/layout/layout.h"

using namespace ui;

namespace {

/// The first screen of the game, with its title and the progress of the start-up.
class QZInitScene : public QZCommonScene, public QZProgressDelegate, public QZLoadingTarget {
 public:
  static QZInitScene* create() { return make<QZInitScene>(); }
  bool init() override;

  using QZProgressDelegate::updateProgressValue;
  void updateProgressValue(float progress) override;
  void startLoading() override;

 protected:
  void prepareResFiles() override;

 private:
  void fileCopied(Object* file);
  void copyFinished(Object* result);
  void ready(float);

  Ref<LoadingBar> bar_;
  bool failed_ = false;
};

const Creator<Scene> registration(GameStates::SCENE_INIT, QZInitScene::create);

/// Text and percentage of the loading bar until the start-up's progress reaches `below`. The progress itself isn't
/// shown, because most steps have small values.
constexpr struct {
  float below, percent;
  const char* text;
} kStages[] = {{StartUp::kFilesCopied, 10, "正在准备游戏资源…"},
               {StartUp::kPlatformReady, 25, "正在连接平台…"},
               {StartUp::kUpToDate, 45, "正在检查更新…"},
               {StartUp::kTablesLoaded, 70, "正在读取游戏数据…"},
               {StartUp::kPaymentReady, 85, "正在打开仙山商店…"},
               {100, 95, "马上就好…"},
               {1000, 100, "准备完毕！"}};

}  // namespace

void QZInitScene::prepareResFiles() {
  preloadAndAddResFile(kTitleSheet);
  preloadAndAddResFile("interface/components/components.plist");  // for tips
}

bool QZInitScene::init() {
  if (!QZCommonScene::init()) return false;
  bar_ = LoadingBar::create();
  lay(*this, {{TitleView::create(), at(0, 0)}, {QZLogoSpr::create(), at(kCentre, 0, 50)}, {bar_, at(kBottom, 0, 45)}});
  updateProgressValue(0);
  events().observe(this, "QZJNI_EVENT_COPY_FILE_SUCCESSFUL", &QZInitScene::fileCopied);
  events().observe(this, "QZJNI_EVENT_COPY_ASSESTS_FINISHED", &QZInitScene::copyFinished);
  return true;
}

void QZInitScene::updateProgressValue(float progress) {
  if (failed_) return;
  const auto stage = std::find_if(std::begin(kStages), std::end(kStages), [&](auto& s) { return progress < s.below; });
  bar_->setPercentage(stage->percent);
  bar_->setText(stage->text);
}

void QZInitScene::fileCopied(Object* payload) {
  const auto& [name, done, total] = *unbox<CopiedFile>(payload);
  bar_->setText("Copy file " + name + " ... Done!");
  if (done > 0 && total > 0) bar_->setPercentage(100.f * static_cast<float>(done) / static_cast<float>(total));
}

/// If the game's files couldn't be copied, shows the reason until the player has left the game and returned.
void QZInitScene::copyFinished(Object* payload) {
  if (*unbox<std::string>(payload) != "QZJNI_COPY_ASSESTS_RESULT_FAILED") return;
  failed_ = true;
  bar_->setText("游戏资源准备失败：" + qzJNIGetLastErrorMessage());
}

void QZInitScene::startLoading() { getScheduler()->once(.1f, this, &QZInitScene::ready); }
void QZInitScene::ready(float) { getProgressDelegate()->updateProgressValue(100); }
