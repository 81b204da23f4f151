/*
 * Builds one block with icon, name and exact amount per currency, then has them rendered together.
 */
#include "Classes/ui/values/currency_info_layer.h"

#include "Classes/lib/account_interfaces.h"
#include "Classes/ui/layout/layout.h"
#include "Classes/ui/values/icon_component.h"

using namespace ui;

namespace {

const struct {
  const char* name;
  // A reference, since `init` recognises the points by the address of `kPoints`; a copy would
  // never match.
  const QZIconComponent::Currency& currency;
} kCurrencies[] = {{"灵魂：", kSpirit}, {"仙气：", kAura}, {"点券：", kPoints}, {"战功：", kExploits}};

}  // namespace

bool QZCurrencyInfoLayer::init(Point place) {
  constexpr Size kBlock{178, 30};
  if (!InfoBlocks::init(place)) return false;
  int key = 0;
  for (const auto& [name, currency] : kCurrencies) {
    // Counted before the skip, so a left-out currency doesn't shift the keys after it: without
    // points, exploits still get key 4.
    ++key;
    if (&currency == &kPoints && playerRecord().getIsPointOverdue()) continue;  // the current amount isn't known
    Node *block = Node::create(), *icon = picture(currency.icon);
    block->setContentSize(kBlock);
    lay(*block, {{icon, at(kLeft, 18).by(kLeft)},
                 {text(name + std::to_string(currency.held()), {14, kWhite}), rightOf(icon, 5)}});
    addBlock(key, block);
  }
  renderBlocks();
  return true;
}
