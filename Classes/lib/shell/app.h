#pragma once
#include <cstdio>
#include <string_view>

#include "Classes/lib/shell/app_method.h"

// The app around the game, and the device under it. What the app tells of its own accord arrives as
// events: see natives.cpp.

// --- Files
inline constexpr AppMethod<void()> qzJNICopyAssetsToSdCard{"copyAssets"};
inline constexpr AppMethod<bool(AppText path)> qzJNIDeleteFile{"deleteFile"};
bool qzCreateDirectory(const char* path);  ///< true when it is there now
inline std::FILE* qzOpenFile(const char* path, const char* mode) { return std::fopen(path, mode); }

std::string qzJNIGetExternalAssetPath();   ///< where the app has put the game's files; empty: nowhere else
std::string qzJNIGetExternalUpdatePath();  ///< where newer ones go
std::string qzJNIGetLastErrorMessage();    ///< why the last file couldn't be copied

// --- A newer app that was loaded
inline constexpr AppMethod<bool(AppText path, int version)> qzJNICheckDownloadedApk{"onCreateNewApk"};
inline constexpr AppMethod<bool(AppText path, int version)> qzJNIInstallApk{"installApk"};
inline constexpr AppMethod<bool(AppText path, int version)> qzJNIVerifyApk{"verifyApk"};

// --- Web pages. Those over the game end with QZ_EVENT_WEBVIEW_CLOSED, which brings the tag.
/// Whatever the server names: it opens no app and no file by that.
inline bool qzIsWebAddress(std::string_view url) { return url.starts_with("https://") || url.starts_with("http://"); }
inline constexpr AppMethod<void(AppText url)> qzJNIOpenUrl{"openUrl"};
inline constexpr AppMethod<void(AppText url, AppText tag, bool, bool)> qzJNIShowWebView{"openWebView"};
inline void qzJNIOpenWebView(AppText url, AppText tag) { qzJNIShowWebView(url, tag, true, true); }
inline void qzJNIOpenStrategyWebView(AppText url, AppText tag) { qzJNIShowWebView(url, tag, false, true); }

// --- What the device is and knows
inline constexpr AppMethod<bool()> qzJNIIsTabletDevice{"isTabletDevice"};
inline constexpr AppMethod<float()> qzJNIGetCurrentUseableRAM{"getCurrentUsableRAM"};  ///< 0: not known
inline constexpr AppMethod<bool()> qzJNIIsNetStatus2G{"isNetStatus2G"};
inline constexpr AppMethod<bool()> qzJNIIsNetStatus3G{"isNetStatus3G"};
inline constexpr AppMethod<bool()> qzJNIIsNetStatusWifi{"isNetStatusWifi"};
inline constexpr AppMethod<std::string()> qzJNIGetMacAddress{"getMacAddress"};
inline constexpr AppMethod<std::string()> qzJNIGetIPAddress{"getIPAddress"};
inline constexpr AppMethod<std::string()> qzJNIGetIMEI{"getIMEI"};
inline constexpr AppMethod<std::string()> qzJNIGetIMSI{"getIMSI"};
/// Tells this device from all others, in every request. Where the app can't say, the game finds a name itself
/// and keeps it: guests are known by nothing else.
std::string qzFetchUUIDString(int* = nullptr);
void qzSetMultiTouchEnabled(bool enabled);
bool qzIsMultiTouchEnabled();

// --- Coming and going
inline constexpr AppMethod<void()> qzJNIPushLocalNotification{"pushLocalNotification"};
inline constexpr AppMethod<void()> qzJNIClearLocalNotification{"clearLocalNotification"};
inline constexpr AppMethod<void()> qzExitGame{"showAppCloseAlert"};  ///< the app asks the player first

// --- The same under their other names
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
