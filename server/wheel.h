#pragma once

namespace server {

struct Visit;

/// Yesterday's place among all who went through the wheel brings him something: by mail, once he looks in again.
void rewardYesterdaysRun(Visit& visit);

}  // namespace server
