#pragma once
#include <ctime>
#include <functional>
#include <string>

#include "Classes/lib/game.h"
#include "Classes/lib/server_time.h"
#include "engine/core/callback.h"

namespace engine {
class Label;
}

namespace ui {

/// Shows the remaining time in a label and updates it every second, by the server's clock. At 0, `over` is called once.
/// Another call restarts it.
///   countDown(*left_, offer.end, [](time_t left) { return "剩余" + qzConvertSeceondsToStringFormat3(left); });
void countDown(engine::Label& label, time_t until,
               std::function<std::string(time_t left)> format = qzConvertSeceondsToStringFormat3,
               engine::Callback<> over = {});

}  // namespace ui
