#pragma once
#include "Classes/lib/shell/app_method.h"

// Payment by telephone bill. `productIndex` is the index of one of the store's prices, 0 to 6. Settings contain the
// carriers' codes for them.

// --- Brolt: ready after the event QZ_EVENT_Brolt_SDK_INIT_SUCCESSFUL
inline constexpr std::string_view QZ_EVENT_Brolt_SDK_INIT_SUCCESSFUL = "EVENT_Brolt_SDK_INIT_SUCCESSFUL";
inline constexpr AppMethod<void()> qzInitBroltSDK{"initBroltSDK"};
/// Starts a payment. It ends with the event "EVENT_BROLTKEST_SDK_RECHARGE_SUCCESS" or "…_FAILED". Returns false if it
/// couldn't start: then no event follows.
bool qzRechargeBrolt(int productIndex, AppText text);

// --- Velmar: a payment ends with one of the events QZVELMAR_EVENT_RECHARGE_…
bool qzVelmarPlatformPayment(int productIndex, AppText a, AppText b, AppText c, AppText d);

// --- Public API, unused in this repository
inline void qzBroltVaneInitSDK() {}
inline void qzBroltVaneRecharge(int, const char*, const char*) {}
inline bool qzBroltVaneIsMusicEnabled() { return true; }
inline bool qzBroltVaneIsTelephoneOn() { return false; }
inline const char* qzBroltVaneGetUserID() { return ""; }
inline void qzBroltVaneSetUserID(const char*) {}
inline bool qzBroltVaneIsLogined() { return false; }
inline void qzBroltVaneLogout() {}
inline void qzBroltVaneViewMoreGame() {}
inline void qzDunmoreGameRecharge(int, const char*) {}
inline void qzDunmoreGameViewMoreGame() {}
