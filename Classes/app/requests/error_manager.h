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

/// Knows who handles the errors of which requests, by their tags; and leads the player out of a place that can't
/// go on.
class QZErrorManager final : public Object, public QZTipEndDelegate, public SharedManager<QZErrorManager> {
 public:
  bool init() { return true; }

  /// Once is enough: nobody hears of an error twice. A handler that dies has signed off.
  void registerErrorHandler(std::string_view tag, QZErrorHandler* handler);
  void eraseHandler(std::string_view tag);
  void eraseHandler(const QZErrorHandler* handler);
  /// The first that still lives; null when there is none.
  QZErrorHandler* getHandlerOf(std::string_view tag) const;

  void throwError(QZError* error);
  void forEachHandler(const std::string& tag, const std::function<void(QZErrorHandler*)>& call);

  /// Shows the text as a tip, and acts when that has gone. Meanwhile no other error is shown.
  void show(std::string_view text, AfterFailure next);
  void tipEnded(QZTipLayer*) override;

  // --- Public API, unused in this repository
  QZErrorHandler* getLastRegistedErrorHandler() const { return last_; }
  void showStringTipAndEndGame(std::string_view text) { show(text, AfterFailure::gameEnded); }
  /// `stay`: the tip is all.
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
