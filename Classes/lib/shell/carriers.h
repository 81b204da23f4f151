#pragma once
#include "Classes/lib/shell/app_method.h"

// Payment by the telephone bill. A product's index counts the prices that the store offers, from 0 to 6; what the
// carriers call each of them are settings.

// --- Brolt: ready with the event QZ_EVENT_Brolt_SDK_INIT_SUCCESSFUL
inline constexpr std::string_view QZ_EVENT_Brolt_SDK_INIT_SUCCESSFUL = "EVENT_Brolt_SDK_INIT_SUCCESSFUL";
inline constexpr AppMethod<void()> qzInitBroltSDK{"initBroltSDK"};
/// The outcome is "EVENT_BROLTKEST_SDK_RECHARGE_SUCCESS" or "…_FAILED". False: nothing has begun, and none will come.
bool qzRechargeBrolt(int productIndex, AppText text);

// --- Velmar: ends in one of the events QZVELMAR_EVENT_RECHARGE_…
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
