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

/// Lets a text say each second how long it still takes until then, by the server's clock. Zero is said, too, and then
/// `over` is called once. Said again, it begins anew.
///   countDown(*left_, offer.end, [](time_t left) { return "剩余" + qzConvertSeceondsToStringFormat3(left); });
void countDown(engine::Label& label, time_t until,
               std::function<std::string(time_t left)> format = qzConvertSeceondsToStringFormat3,
               engine::Callback<> over = {});

}  // namespace ui
