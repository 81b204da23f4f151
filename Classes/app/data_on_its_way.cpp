#include "Classes/app/data_on_its_way.h"

#include <algorithm>

#include "Classes/lib/account_interfaces.h"
#include "Classes/net/http_request.h"

/// Returns the requests in flight. Dropped requests disappear from this list.
static std::vector<Weak<QZHttpRequest>>& out() {
  static std::vector<Weak<QZHttpRequest>> requests;
  std::erase_if(requests, [](const auto& request) { return !request; });
  return requests;
}

unsigned lastingChange() {
  unsigned change = savedGame().getLastChange();
  for (const auto& request : out()) change = std::min(change, request->getLastChange());
  return change;
}

void dataSent(QZHttpRequest* request) { out().emplace_back(request); }
void dataArrived(const QZHttpRequest* request) {
  std::erase_if(out(), [=](const auto& one) { return one.get() == request; });
}
