#pragma once
#include <string>
#include <string_view>

// Boards, scenes and animations load the sprite sheets that they show and drop them when they go. Several may show
// one sheet: the frames of a counted one stay until its last user has gone.

/// Uncounted, the sheet is only read anew; no removal takes its frames away then.
void qz_preload_plist_img_res(std::string_view plist, bool counted);
void qz_remove_plist_img_res(std::string_view plist);
unsigned qz_get_plist_img_res_retain_cnt(std::string_view plist);
/// Forgets all counts. The frames stay.
void qz_releaseGlobalResStateDict();

/// Reads the frames from the file again, whatever was there.
bool qz_reload_plist_frames(std::string_view plist);

/// The picture that the sheet's frames lie in.
std::string qz_plist_img_name(std::string_view plist);
void qz_remove_plist_img_texture(std::string_view plist);

bool isFileExist(std::string_view path);
/// "a/b/x.png" → "x.png"; a path that ends in "/" stays as it is.
std::string_view _file_name_from_path(std::string_view path);
