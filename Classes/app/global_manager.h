#pragma once
#include <optional>

#include "Classes/app/game_result.h"
#include "Classes/app/game_states.h"
#include "Classes/app/notices.h"
#include "Classes/app/pause.h"
#include "Classes/app/requests/kick_out.h"
#include "Classes/app/requests/requests.h"
#include "Classes/app/requests/server_events.h"
#include "Classes/app/start_up.h"
#include "Classes/app/strategy_pages.h"
#include "Classes/lib/game_events.h"

/// The central object of the game. Each base class has one task and its own file. Code that only shows notices or needs
/// the state includes that base's file, and calls `notices()` or `gameStates()`.
class QZGlobalManager final : public Object,
                              public GameStates,
                              public StartUp,
                              public Notices,
                              public Requests,
                              public KickOut,
                              public Pause,
                              public ServerEvents,
                              public StrategyPages {
 public:
  static QZGlobalManager* sharedManager();
  /// Purges all managers and this one. A second call has no effect.
  static void purgeSharedManager();

  /// Creates the managers of a role's data. They are purged before another role is loaded.
  void initGameManagers();
  void purgeGameManagers();
  void clearManagerForKickToInitScene();

  void showGameResult(const GameResultInfo& result);
  void showPKReuslt(const GameResultInfo& result);
  /// Returns the result of the last battle, or null before the first one ends.
  const GameResultInfo* getGameResultInfo() const { return result_ ? &*result_ : nullptr; }

  void update(float seconds);

 private:
  QZGlobalManager() = default;

  std::optional<GameResultInfo> result_;
};

inline QZGlobalManager& game() { return *QZGlobalManager::sharedManager(); }
