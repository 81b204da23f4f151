#pragma once
#include <functional>
#include <map>
#include <string>
#include <string_view>
#include <vector>

#include "Classes/lib/shared_manager.h"
#include "Classes/net/error.h"

/// Knows who handles the errors of which requests, by their tags.
class QZErrorManager final : public Object, public SharedManager<QZErrorManager> {
 public:
  bool init() { return true; }

  /// Once is enough: nobody hears of an error twice. A handler that dies has signed off.
  void registerErrorHandler(std::string_view tag, QZErrorHandler* handler);
  void eraseHandler(std::string_view tag);
  void eraseHandler(const QZErrorHandler* handler);
  QZErrorHandler* getLastRegistedErrorHandler() const { return last_; }

  void throwError(QZError* error);
  void forEachHandler(const std::string& tag, const std::function<void(QZErrorHandler*)>& call);

 private:
  std::map<std::string, std::vector<Weak<QZErrorHandler>>, std::less<>> handlers_;
  Weak<QZErrorHandler> last_;
};
