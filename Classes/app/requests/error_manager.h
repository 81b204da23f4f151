#pragma once
#include <functional>
#include <map>
#include <string>
#include <string_view>
#include <vector>

#include "Classes/lib/failure.h"
#include "Classes/lib/shared_manager.h"
#include "Classes/net/error.h"
#include "Classes/ui/tips/tip_layer.h"

/// Finds the handlers for an error by the tag of its request. Also shows failures after which the current scene can't
/// go on, and then leads the player to another one.
class QZErrorManager final : public Object, public QZTipEndDelegate, public SharedManager<QZErrorManager> {
 public:
  bool init() { return true; }

  /// Registers a handler. Doing so twice has no effect. Destroyed handlers are removed.
  void registerErrorHandler(std::string_view tag, QZErrorHandler* handler);
  void eraseHandler(std::string_view tag);
  void eraseHandler(const QZErrorHandler* handler);
  /// Returns the first handler of the tag, or null.
  QZErrorHandler* getHandlerOf(std::string_view tag) const;

  void throwError(QZError* error);
  void forEachHandler(const std::string& tag, const std::function<void(QZErrorHandler*)>& call);

  /// Shows the text as a tip, and then leads the player to the place `next`. Until then, no other failure is shown.
  void show(std::string_view text, AfterFailure next);
  void tipEnded(QZTipLayer*) override;

  // --- Public API, unused in this repository
  QZErrorHandler* getLastRegistedErrorHandler() const { return last_; }
  void showStringTipAndEndGame(std::string_view text) { show(text, AfterFailure::gameEnded); }
  /// With `stay`, the player stays in the current scene.
  void showStringTipAndReturnMainScene(std::string_view text, bool stay) {
    show(text, stay ? AfterFailure::sameScene : AfterFailure::mainScene);
  }
  void showStringTipAndReturnWorldMap(std::string_view text) { show(text, AfterFailure::worldMap); }
  void showStringTipAndReturnToHomeTown(std::string_view text) { show(text, AfterFailure::homeTown); }

 private:
  std::map<std::string, std::vector<Weak<QZErrorHandler>>, std::less<>> handlers_;
  Weak<QZErrorHandler> last_;
  Weak<Node> tip_;
  AfterFailure next_{};
};
