#pragma once
#include <string>

// Functions for services that measure how the game is used and show advertisements. This platform has no such service;
// on one that does, these functions call it. The keys are settings.

/// Prepares the measuring of use, when the game starts.
void qzAnalyticsInitialization();

enum ANALYTICS_REPORT_POLICY : int { REPORT_USUAL = 1 };
inline void qzAnalyticsSetAppVersion(const char* /*version*/) {}
inline void qzAnalyticsStart(const char* /*appKey*/, ANALYTICS_REPORT_POLICY, const char* /*channel*/) {}

// --- Public API, unused in this repository
inline void qzAnalyticsSetCrashReportEnabled(bool) {}
inline void qzAnalyticsSetLogEnabled(bool) {}
inline void qzAnalyticsShowAdView() {}

// Advertisements. Kind 0 stands on loading screens, kind 1 beside the options.
std::string qzGetOrwenAdAppKeyIphone();
std::string getOrwen_AD_1();
std::string getOrwen_AD_2();
std::string getOrwen_AD_3();

constexpr float qzGetViewFactor() { return 1; }  ///< the factor between stage points and the unit of the advertisements
inline void qzPreloadOrwenAdvertisement() {}
inline void qzPlaceOrwenAdvertisement(int /*kind*/, const char* /*appKey*/, float /*x*/, float /*y*/, float /*width*/,
                                      float /*height*/, float, bool, float, float, float, float) {}
inline void qzPlaceFullScreenAdvertisement(const char* /*appKey*/, float, float) {}
inline void qzCloseAdvertisement(const char* /*appKey*/) {}
inline void setCloseButtonSize(float, float) {}
inline void clearCacheInMemory() {}
