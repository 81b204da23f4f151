/*
 * Shows a currency's icon with a shortened amount and opens the exact amounts at a tap. A
 * `Currency` supplies the picture, a function that reads the player's amount, and its divisor. New
 * texts pass through `updateCountLabel`, which measures the component again, so that a container
 * can line it up by its content size.
 */
#include "Classes/ui/values/icon_component.h"

#include <algorithm>
#include <array>
#include <cstdio>

#include "Classes/lib/account_interfaces.h"
#include "Classes/ui/layout/layout.h"
#include "Classes/ui/values/currency_info_layer.h"
#include "Classes/ui/values/purse.h"
#include "engine/stage/director.h"
#include "engine/stage/scene.h"

using namespace ui;
using Currency = QZIconComponent::Currency;

namespace {

constexpr float kGap = 6;
constexpr int kInfoZ = 9099;
constexpr long long kTenThousand = 10000, kHundredMillion = 100000000;

long long points() { return playerRecord().getPoints(); }

}  // namespace

// Reads the same points as `kPoints`; `worth` makes 125 points count as 12 ingots.
const Currency kGoldIngots{"icon_gold_ingot.png", points, 10};
const Currency kPoints{"icon_point.png", points};
const Currency kExploits{"icon_exploit.png", [] { return purse().getExploits(); }};
const Currency kAura{"icon_aura.png", [] { return purse().getAura(); }};
const Currency kSpirit{"icon_spirit.png", [] { return purse().getSpirit(); }};

// Cuts off the rest instead of rounding, and each limit itself still belongs to the smaller unit:
// 123456 gives "12万 ", 100000 stays in full, and 100000000 gives "10000万 ".
std::string roundedAmount(long long amount) {
  return amount > kHundredMillion     ? std::to_string(amount / kHundredMillion) + "亿 "
         : amount > 10 * kTenThousand ? std::to_string(amount / kTenThousand) + "万 "
                                      : std::to_string(amount);
}

bool QZIconComponent::init(const Currency& currency) {
  currency_ = currency;
  icon_ = picture(currency.icon);
  count_ = text("0", {.size = 15, .align = HorizontalAlignment::left});
  lay(*this, {{icon_, at(0, 0).by(kLeft), 0}, {count_, rightOf(icon_, kGap), 1}});
  setTouchPriority(-1);
  updateCountLabel("0");
  return true;
}

void QZIconComponent::updateInfo(long long amount) {
  updateCountLabel(roundedAmount(amount == -1 ? getHeld() : amount));
}

void QZIconComponent::updateInfoWithFloatType(float amount) {
  // Divides as floats to keep the fraction that `getHeld` drops: 125 points are 12.5 ingots.
  if (amount == -1) amount = static_cast<float>(currency_.held()) / static_cast<float>(currency_.worth);
  if (amount > 10 * kTenThousand) return updateInfo(static_cast<long long>(amount));
  std::array<char, 32> digits{};
  std::snprintf(digits.data(), digits.size(), "%.1f", static_cast<double>(amount));
  updateCountLabel(digits.data());
}

void QZIconComponent::updateCountLabel(const std::string& text) {
  count_->setString(text);
  const Size icon = icon_->getContentSize(), label = count_->getContentSize();
  setContentSize({icon.width + kGap + label.width, std::max(icon.height, label.height)});
}

// --- Taps

Node* QZIconComponent::partUnder(const Touch& touch) { return touch.isOn(*icon_) ? icon_.get() : nullptr; }

void QZIconComponent::showPressed(Node& part, bool pressed) {
  part.setColor(pressed ? QZSingleButton::kPressed : kWhite);
}

void QZIconComponent::tapped(Node& icon) {
  const Size size = icon.getContentSize();
  // The middle of the icon's top edge, in world coordinates, because the info layer is added to
  // the scene and not to this component.
  const Point place = icon.toWorld({size.width / 2, size.height});
  if (Scene* scene = director().getRunningScene()) scene->addChild(QZCurrencyInfoLayer::create(place), kInfoZ);
}
