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

/// Newer data and resources are being loaded.
class QZUpdateScene : public QZCommonScene, public UpdateScreen {
 public:
  static QZUpdateScene* create() { return make<QZUpdateScene>(); }
  bool init() override;

  void reset() override;
  void resetDefaultTip() override;
  void setTip(const std::string& text) override;
  void setTotalProgressSteps(unsigned count) override { packages_ = count; }
  void setCurrentPackageSize(long bytes) override { packageSize_ = bytes; }
  /// What it shows is out of date: the new resources are in place.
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
  std::map<std::string, Ref<MenuItem>> buttons_;  // by what they say
  unsigned packages_ = 0;
  long packageSize_ = 0;
};
