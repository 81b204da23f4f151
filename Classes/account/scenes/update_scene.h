#pragma once
#include <map>

#include "Classes/app/scenes/common_scene.h"
#include "Classes/app/start_up.h"

namespace engine {
class Label;
class Menu;
class MenuItem;
}  // namespace engine
class LoadingBar;

/// The scene that shows the progress of an update.
class QZUpdateScene : public QZCommonScene, public UpdateScreen {
 public:
  static QZUpdateScene* create() { return make<QZUpdateScene>(); }
  bool init() override;

  void reset() override;
  void resetDefaultTip() override;
  void setTip(const std::string& text) override;
  void setTotalProgressSteps(unsigned count) override { packages_ = count; }
  void setCurrentPackageSize(long bytes) override { packageSize_ = bytes; }
  /// Resets the usage counts of all sprite sheets, because the update may have replaced them.
  void abandonRes() override;
  void showExtraFuctionButton(const std::string& text, const Callback<>& tapped) override;

  void updateProgressValue(float percent) override;
  void updateProgressValue(float done, float total) override;

 protected:
  void prepareResFiles() override;

 private:
  Ref<LoadingBar> bar_;
  Ref<Label> details_;
  Ref<Menu> menu_;
  std::map<std::string, Ref<MenuItem>> buttons_;  // by their text
  unsigned packages_ = 0;
  long packageSize_ = 0;
};
