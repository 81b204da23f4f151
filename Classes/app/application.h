#pragma once
#include <string>
#include <string_view>
#include <vector>

#include "engine/core/geometry.h"
#include "engine/stage/director.h"

/// The game as an application of the engine: starts it when the window is open, and pauses it in the background. The
/// host creates it.
class GameApplication final : public engine::Application {
 public:
  ~GameApplication() override;
  bool launched() override;
  void enteredBackground() override;
  void enteredForeground() override;
  int getGlobalState() const override;

  /// Returns the side of the 480 x 320 design that fills the window exactly.
  static engine::Director::Keep keptSide(engine::Size frame);
  /// Returns the folders in which the game looks for files. `external`, a folder that the app provides, comes first
  /// unless it is empty.
  static std::vector<std::string> searchPaths(const std::string& external);
  /// Starts a level at once, for developers who set GAME_LEVEL. `levels/short_cut.cpp` sets this function.
  static inline void (*goStraightToLevel)(int level) = nullptr;
  /// Runs the referee of a lobby's team fight, without a player, if GAME_REFEREE names that lobby. `battle/teams/` sets
  /// this function.
  static inline void (*refereeFor)(const std::string& lobby) = nullptr;
};

bool isTabletDevice();  ///< false before the launch

/// Saves the player's progress, purges all managers and ends the game.
void qzExitApplication();

// Functions for the app store of another platform. Here they do nothing.
inline void qzAppInit() {}
inline void qzAppRequestProductData() {}
inline void qzAppRequestPayment(int, const char*, int) {}
inline bool qzAppIsProductsEmpty() { return false; }
inline bool qzAppProductsContainsID(int) { return false; }
