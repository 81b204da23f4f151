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

/// The middle of the game: what all rooms ask stands here under one name. Each base does one thing and
/// has its own file. Who only shows a notice, or asks where the player is, includes that: `notices()`, `gameStates()`.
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
  /// May come twice; the second does nothing.
  static void purgeSharedManager();

  /// The feature managers live as long as the player's role is known.
  void initGameManagers();
  void purgeGameManagers();
  void clearManagerForKickToInitScene();

  void showGameResult(const GameResultInfo& result);
  void showPKReuslt(const GameResultInfo& result);
  /// Null before the first battle's end.
  const GameResultInfo* getGameResultInfo() const { return result_ ? &*result_ : nullptr; }

  void update(float seconds);

 private:
  QZGlobalManager() = default;

  std::optional<GameResultInfo> result_;
};

inline QZGlobalManager& game() { return *QZGlobalManager::sharedManager(); }
