#pragma once
#include <string>
#include <string_view>
#include <vector>

#include "Classes/lib/game.h"
#include "engine/stage/scene.h"

/// Sprite sheets of alerts, tips and the waiting indicator, which can appear over any scene.
inline constexpr std::string_view kCommonSheets[] = {"interface/components/components.plist",
                                                     "interface/window_com/window_com.plist",
                                                     "interface/ui_texts/ui_texts.plist"};

/// Base class of the game's scenes. Loads the sprite sheets that a scene needs, and releases them with the scene.
class QZCommonScene : public Scene {
 public:
  ~QZCommonScene() override;
  bool init() override;
  void onEnter() override;

 protected:
  /// Override this to add the scene's sprite sheets.
  virtual void prepareResFiles() {}
  /// Adds a sprite sheet, which is loaded when the scene enters the stage.
  void addResFile(std::string_view plist);
  /// Adds a sprite sheet and loads it at once.
  void preloadAndAddResFile(std::string_view plist);
  /// Adds `kCommonSheets`, and loads them at once.
  void preloadWindowFiles();

 private:
  struct Sheet {
    std::string plist;
    bool loaded = false;
  };
  static void load(Sheet& sheet);
  std::vector<Sheet> sheets_;
};
