/*
 * Keeps weak references to open requests, to find the newest change that they all contain.
 */
#include "Classes/app/requests/requests_in_flight.h"

#include <algorithm>

#include "Classes/lib/account_interfaces.h"
#include "Classes/net/http_request.h"

/// Returns the requests in flight. Dropped requests disappear from this list.
static std::vector<Weak<QZHttpRequest>>& inFlight() {
  static std::vector<Weak<QZHttpRequest>> requests;
  std::erase_if(requests, [](const auto& request) { return !request; });
  return requests;
}

// With 9 as the last change and open requests at 5 and 7, the result is 5. With none open, it is
// 9.
unsigned confirmableChange() {
  unsigned change = savedGame().getLastChange();
  for (const auto& request : inFlight()) change = std::min(change, request->getLastChange());
  return change;
}

void requestSent(QZHttpRequest* request) { inFlight().emplace_back(request); }
void requestReturned(const QZHttpRequest* request) {
  std::erase_if(inFlight(), [=](const auto& one) { return one.get() == request; });
}
