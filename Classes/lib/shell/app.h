#pragma once
#include <cstdio>
#include <string_view>

#include "Classes/lib/shell/app_method.h"

// Functions of the Android app around the game, and of the device. Events from the app are defined in natives.cpp.

// --- Files
inline constexpr AppMethod<void()> qzJNICopyAssetsToSdCard{"copyAssets"};
inline constexpr AppMethod<bool(AppText path)> qzJNIDeleteFile{"deleteFile"};
bool qzCreateDirectory(const char* path);  ///< returns true if the folder exists afterwards
inline std::FILE* qzOpenFile(const char* path, const char* mode) { return std::fopen(path, mode); }

/// Returns the folder in which the app has put the game's files; empty if they are in the usual place.
std::string qzJNIGetExternalAssetPath();
std::string qzJNIGetExternalUpdatePath();  ///< the folder for updates
std::string qzJNIGetLastErrorMessage();    ///< why the last file couldn't be copied

// --- Installing a newer app
inline constexpr AppMethod<bool(AppText path, int version)> qzJNICheckDownloadedApk{"onCreateNewApk"};
inline constexpr AppMethod<bool(AppText path, int version)> qzJNIInstallApk{"installApk"};
inline constexpr AppMethod<bool(AppText path, int version)> qzJNIVerifyApk{"verifyApk"};

// --- Web pages. After a page over the game was closed, QZ_EVENT_WEBVIEW_CLOSED is posted with its tag
/// Allows only web addresses, so that a text from the server can't open an app or a file.
inline bool qzIsWebAddress(std::string_view url) { return url.starts_with("https://") || url.starts_with("http://"); }
inline constexpr AppMethod<void(AppText url)> qzJNIOpenUrl{"openUrl"};
inline constexpr AppMethod<void(AppText url, AppText tag, bool, bool)> qzJNIShowWebView{"openWebView"};
inline void qzJNIOpenWebView(AppText url, AppText tag) { qzJNIShowWebView(url, tag, true, true); }
inline void qzJNIOpenStrategyWebView(AppText url, AppText tag) { qzJNIShowWebView(url, tag, false, true); }

// --- The device
inline constexpr AppMethod<bool()> qzJNIIsTabletDevice{"isTabletDevice"};
inline constexpr AppMethod<float()> qzJNIGetCurrentUseableRAM{"getCurrentUsableRAM"};  ///< 0 = unknown
inline constexpr AppMethod<bool()> qzJNIIsNetStatus2G{"isNetStatus2G"};
inline constexpr AppMethod<bool()> qzJNIIsNetStatus3G{"isNetStatus3G"};
inline constexpr AppMethod<bool()> qzJNIIsNetStatusWifi{"isNetStatusWifi"};
inline constexpr AppMethod<std::string()> qzJNIGetMacAddress{"getMacAddress"};
inline constexpr AppMethod<std::string()> qzJNIGetIPAddress{"getIPAddress"};
inline constexpr AppMethod<std::string()> qzJNIGetIMEI{"getIMEI"};
inline constexpr AppMethod<std::string()> qzJNIGetIMSI{"getIMSI"};
/// Returns the id of this device, which every request includes. If the app has none, the game generates one and saves
/// it. Guests are identified only by this id.
std::string qzFetchUUIDString(int* = nullptr);
void qzSetMultiTouchEnabled(bool enabled);
bool qzIsMultiTouchEnabled();

// --- Leaving the game
inline constexpr AppMethod<void()> qzJNIPushLocalNotification{"pushLocalNotification"};
inline constexpr AppMethod<void()> qzJNIClearLocalNotification{"clearLocalNotification"};
inline constexpr AppMethod<void()> qzExitGame{"showAppCloseAlert"};  ///< the app asks the player for a confirmation

// --- Alternative names
inline constexpr auto& qzDeleteFile = qzJNIDeleteFile;
inline constexpr auto& qzOpenURL = qzJNIOpenUrl;
inline constexpr auto& qzOpenWebView = qzJNIOpenWebView;
inline constexpr auto& qzOpenStrategyWebView = qzJNIOpenStrategyWebView;
inline constexpr auto& qzGetCurrentUseableRAM = qzJNIGetCurrentUseableRAM;
inline constexpr auto& qzIsNetStatus2G = qzJNIIsNetStatus2G;
inline constexpr auto& qzIsNetStatus3G = qzJNIIsNetStatus3G;
inline constexpr auto& qzIsNetStatusWifi = qzJNIIsNetStatusWifi;
inline constexpr auto& qzPushLocalNotification = qzJNIPushLocalNotification;
inline constexpr auto& qzClearLocalNotification = qzJNIClearLocalNotification;
