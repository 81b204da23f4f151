/*
 * Starts payments by telephone bill. A product's index is turned into the carrier's own codes,
 * which are words in settings, and these are passed to the app. A result of true only means that
 * the app has the method, not that the player has paid.
 */
#include "Classes/lib/shell/carriers.h"

#include <sstream>

#include "Classes/lib/app_config.h"
#include "engine/core/log.h"

namespace {

constexpr AppMethod<void(AppText billingCode, AppText text)> rechargeBrolt{"rechargeBrolt"};
constexpr AppMethod<void(AppText address, AppText productCode, AppText itemCode, AppText, AppText, AppText, AppText)>
    paymentVelmarPlatform{"paymentVelmarPlatform"};

/// Returns a carrier's code for a product, which is a word of this setting. Empty if there is none: then the purchase
/// must fail.
std::string codeOf(int productIndex, std::string_view setting) {
  // For index 2 and the setting "a b c", three reads leave "c". With only two words the third read
  // fails, which leads to the error below. A negative index reads nothing and fails too.
  std::istringstream words(appConfig().get(setting));
  std::string word;
  for (int i = 0; i <= productIndex && words; ++i) words >> word;
  if (productIndex >= 0 && words) return word;
  logError(std::string(setting) + ": no product " + std::to_string(productIndex));
  return "";
}

}  // namespace

bool qzRechargeBrolt(int productIndex, AppText text) {
  const std::string code = codeOf(productIndex, "brolt_codes");
  if (code.empty()) return false;
  const bool begun = rechargeBrolt(code, text);
  if (!begun) logError("Cann't find rechargeBrolt");
  return begun;
}

bool qzVelmarPlatformPayment(int productIndex, AppText a, AppText b, AppText c, AppText d) {
  const std::string product = codeOf(productIndex, "marbex_products"), item = codeOf(productIndex, "marbex_items");
  if (product.empty() || item.empty()) return false;
  return paymentVelmarPlatform(appConfig().get("marbex_orders"), product, item, a, b, c, d);
}
