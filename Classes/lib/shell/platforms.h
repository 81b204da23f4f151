#pragma once
#include "Classes/lib/shell/app_method.h"

// The publishers' platforms, which handle login and payment. Each login or payment ends with one of the events
// QZ_EVENT_PLATFORM_… (natives.cpp).

/// Starts a payment. Parameters: a text for the platform, such as the number of the order; the description of the
/// goods, the price, and the server's id.
using PlatformPayment = AppMethod<void(AppText text, AppText productText, int amount, int serverId)>;

// --- Orwen, the game's own publisher
inline constexpr AppMethod<void()> qzOrwenInitPlatform{"initOrwenSDKPlatform"};
inline constexpr AppMethod<bool()> qzOrwenSDKInitEnd{"isOrwenSDKInitEnd"};
inline constexpr AppMethod<void()> qzOrwenLogin{"loginOrwenSDKPlatform"};
inline constexpr AppMethod<void()> qzOrwenShowLoginView{"showOrwenSDKLoginView"};
inline constexpr AppMethod<void()> qzOrwenLogout{"logoutOrwenSDKPlatform"};
inline constexpr AppMethod<bool()> qzOrwenIsLogined{"isOrwenSDKLogined"};
inline constexpr AppMethod<std::string()> qzOrwengetUid{"getSDKUserID"};
inline constexpr AppMethod<std::string()> qzOrwengetUserName{"getSDKUserName"};
inline constexpr AppMethod<std::string()> qzOrwengetAccessToken{"getAccessToken"};
inline constexpr PlatformPayment qzOrwenRecharge{"paymentOrwenSDK"};
inline constexpr PlatformPayment qzOrwenFixedRecharge{"paymentOrwenSDKFixed"};
/// Returns 68 if the player must log in first.
inline constexpr AppMethod<int()> qzOrwenGetRechargeResultCode{"getRechargeResultCode"};
inline constexpr AppMethod<void()> qzOrwenClearRechargeResultCode{"clearRechargeResultCode"};

// --- Orwen: names of the functions in its first SDK
inline constexpr AppMethod<void(AppText id)> qzFirstOrwenSetAppID{"setOrwenPlatformAppID"};
inline constexpr AppMethod<void()> qzFirstOrwenLogin{"loginOrwenPlatform"};
inline constexpr AppMethod<void()> qzFirstOrwenShowLoginView{"showOrwenLoginView"};
inline constexpr AppMethod<void()> qzFirstOrwenLogout{"logoutOrwenPlatform"};
inline constexpr AppMethod<bool()> qzFirstOrwenIsLogined{"isOrwenLogined"};
inline constexpr AppMethod<std::string()> qzFirstOrwenGetUid{"getUserID"};
inline constexpr AppMethod<std::string()> qzFirstOrwenGetUserName{"getUserName"};
inline constexpr PlatformPayment qzFirstOrwenRecharge{"paymentOrwen"};

// --- Tavik
inline constexpr AppMethod<void()> qzTavikInitPlatform{"initTavikSDKPlatform"};
inline constexpr AppMethod<bool()> qzTavikSDKInitEnd{"isTavikSDKInitEnd"};
inline constexpr AppMethod<void()> qzTavikLogin{"loginTavikSDKPlatform"};
inline constexpr AppMethod<void()> qzTavikShowLoginView{"showTavikSDKLoginView"};
inline constexpr AppMethod<void()> qzTavikLogout{"logoutTavikSDKPlatform"};
inline constexpr AppMethod<bool()> qzTavikIsLogined{"isTavikSDKLogined"};
inline constexpr AppMethod<std::string()> qzTavikgetUid{"getSDKUserID"};
inline constexpr AppMethod<std::string()> qzTavikgetUserName{"getSDKUserName"};
inline constexpr AppMethod<std::string()> qzTavikgetAccessToken{"getSDKAccessToken"};
inline constexpr PlatformPayment qzTavikRecharge{"paymentTavikSDK"};
inline constexpr PlatformPayment qzTavikFixedRecharge{"paymentTavikSDKFixed"};
inline constexpr AppMethod<int()> qzTavikGetRechargeResultCode{"getRechargeResultCode"};
inline constexpr AppMethod<void()> qzTavikClearRechargeResultCode{"clearRechargeResultCode"};
