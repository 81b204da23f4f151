#pragma once
#include <string>
#include <string_view>
#include <vector>

#include "engine/core/geometry.h"
#include "engine/stage/director.h"

/// Prepares the stage when the window is there, and tells the global manager when the player comes and
/// goes. The host creates it.
class GameApplication final : public engine::Application {
 public:
  ~GameApplication() override;
  bool launched() override;
  void enteredBackground() override;
  void enteredForeground() override;
  int getGlobalState() const override;

  /// Which side of the 480 x 320 design fills the frame.
  static engine::Director::Keep keptSide(engine::Size frame);
  /// Where files are looked for: the shell's folder first, if there is one.
  static std::vector<std::string> searchPaths(const std::string& external);
  /// The levels' room enters it here: for who works on one and names it in GAME_LEVEL.
  static inline void (*goStraightToLevel)(int level) = nullptr;
  /// And that of team fights, which leads one for the lobby that GAME_REFEREE names: nobody plays here.
  static inline void (*refereeFor)(const std::string& lobby) = nullptr;
};

bool isTabletDevice();  ///< false before the launch

/// Says good-bye to all that the game has made, and ends it.
void qzExitApplication();

// The app store of another platform; here nobody answers.
inline void qzAppInit() {}
inline void qzAppRequestProductData() {}
inline void qzAppRequestPayment(int, const char*, int) {}
inline bool qzAppIsProductsEmpty() { return false; }
inline bool qzAppProductsContainsID(int) { return false; }
