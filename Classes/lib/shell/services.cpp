/*
 * Hands the app's version and the keys kept in its settings to the measuring and advertising
 * functions, looking a key up in the settings whenever it is asked for.
 */
#include "Classes/lib/shell/services.h"

#include "Classes/lib/app_config.h"

void qzAnalyticsInitialization() {
  qzAnalyticsSetAppVersion(getAppVersion().data());
  qzAnalyticsStart(appConfig().get("analytics_key").c_str(), REPORT_USUAL, "androidOrwenBrolt");
}

std::string qzGetOrwenAdAppKeyIphone() { return appConfig().get("ad_key_iphone"); }
std::string getOrwen_AD_1() { return appConfig().get("ad_key_1"); }
std::string getOrwen_AD_2() { return appConfig().get("ad_key_2"); }
std::string getOrwen_AD_3() { return appConfig().get("ad_key_3"); }
