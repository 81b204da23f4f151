#include "Classes/lib/sheets.h"

#include <map>

#include "engine/draw/sprite_frame.h"
#include "engine/files/files.h"

using namespace engine;

namespace {

/// The users of a sheet. `former` counts those from before `qz_releaseGlobalResStateDict`: when they leave, the frames
/// must stay for the current users.
struct Users {
  unsigned now = 0, former = 0;
};

std::map<std::string, Users, std::less<>>& users() {
  // never deleted, since users may leave at the end of the program
  static auto* all = new std::map<std::string, Users, std::less<>>;
  return *all;
}

}  // namespace

void qz_preload_plist_img_res(std::string_view plist, bool counted) {
  if (!counted) {
    qz_reload_plist_frames(plist);
  } else if (Users& all = users()[std::string(plist)]; all.now++ > 0) {
    spriteFrames().addSheet(plist);  // reads the file only if frames are missing
  } else {
    qz_reload_plist_frames(plist);
  }
}

void qz_remove_plist_img_res(std::string_view plist) {
  const auto at = users().find(plist);
  if (at == users().end()) return;
  Users& all = at->second;
  if (all.former > 0) {
    --all.former;
  } else if (all.now > 0 && --all.now == 0) {
    spriteFrames().removeSheet(plist);
  }
}

unsigned qz_get_plist_img_res_retain_cnt(std::string_view plist) {
  const auto at = users().find(plist);
  return at == users().end() ? 0 : at->second.now;
}

void qz_releaseGlobalResStateDict() {
  for (auto& [plist, all] : users()) all.former += std::exchange(all.now, 0);
}

bool qz_reload_plist_frames(std::string_view plist) {
  if (!isFileExist(plist)) return true;
  spriteFrames().removeSheet(plist);
  spriteFrames().addSheet(plist);
  return true;
}

std::string qz_plist_img_name(std::string_view plist) { return SpriteFrames::getPictureName(plist); }

void qz_remove_plist_img_texture(std::string_view plist) { textures().remove(qz_plist_img_name(plist)); }

bool isFileExist(std::string_view path) { return files().exists(path); }

std::string_view _file_name_from_path(std::string_view path) {
  const std::string_view name = path.substr(path.rfind('/') + 1);  // works without a slash, since npos + 1 = 0
  return name.empty() ? path : name;
}
