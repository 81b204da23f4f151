#pragma once
#include <string>
#include <string_view>
#include <vector>

#include "Classes/lib/game.h"
#include "engine/stage/scene.h"

/// The base of the game's screens: it brings the sprite sheets that it shows, and takes them along when it goes.
class QZCommonScene : public Scene {
 public:
  ~QZCommonScene() override;
  bool init() override;
  void onEnter() override;

 protected:
  /// Overrides name their sheets with `addResFile`.
  virtual void prepareResFiles() {}
  /// It is there when the scene enters the stage.
  void addResFile(std::string_view plist);
  /// It is there at once.
  void preloadAndAddResFile(std::string_view plist);
  /// What alerts, tips and waits are drawn with: they may come over any screen.
  void preloadWindowFiles();

 private:
  struct Sheet {
    std::string plist;
    bool loaded = false;
  };
  static void load(Sheet& sheet);
  std::vector<Sheet> sheets_;
};
