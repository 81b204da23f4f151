#pragma once
#include "Classes/app/scene_interfaces.h"
#include "Classes/app/scenes/common_scene.h"

class LoadingBar;

/// The first thing a player sees: the game's name, and how far the start has come.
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
