#pragma once
#include <string>
#include <string_view>

// Boards, scenes and animations load the sprite sheets that they show, and release them when they end. Several may use
// the same sheet: its frames stay until the last user has released it.

/// `counted`: registers a user. Otherwise its frames are only loaded, and stay until the last registered user releases
/// the sheet.
void qz_preload_plist_img_res(std::string_view plist, bool counted);
void qz_remove_plist_img_res(std::string_view plist);
unsigned qz_get_plist_img_res_retain_cnt(std::string_view plist);
/// Resets the number of users of all sheets. The frames stay.
void qz_releaseGlobalResStateDict();

/// Reads the frames from the file again and replaces the old ones.
bool qz_reload_plist_frames(std::string_view plist);

/// Returns the file of the sheet's texture.
std::string qz_plist_img_name(std::string_view plist);
void qz_remove_plist_img_texture(std::string_view plist);

bool isFileExist(std::string_view path);
/// Returns the file name: "x.png" for "a/b/x.png". A path that ends with "/" is returned unchanged.
std::string_view _file_name_from_path(std::string_view path);
