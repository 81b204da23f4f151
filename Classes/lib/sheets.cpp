#include "Classes/lib/sheets.h"

#include <map>

#include "engine/draw/sprite_frame.h"
#include "engine/files/files.h"

using namespace engine;

namespace {

std::map<std::string, unsigned, std::less<>>& users() {
  static auto* all = new std::map<std::string, unsigned, std::less<>>;  // who dies last may still count down
  return *all;
}

}  // namespace

void qz_preload_plist_img_res(std::string_view plist, bool counted) {
  if (!counted) {
    qz_reload_plist_frames(plist);
  } else if (auto at = users().find(plist); at != users().end()) {
    ++at->second;
    spriteFrames().addSheet(plist);  // reads the file only if frames have gone meanwhile
  } else {
    qz_reload_plist_frames(plist);
    users().emplace(plist, 1);
  }
}

void qz_remove_plist_img_res(std::string_view plist) {
  auto at = users().find(plist);
  if (at == users().end() || --at->second > 0) return;
  spriteFrames().removeSheet(plist);
  users().erase(at);
}

unsigned qz_get_plist_img_res_retain_cnt(std::string_view plist) {
  auto at = users().find(plist);
  return at == users().end() ? 0 : at->second;
}

void qz_releaseGlobalResStateDict() { users().clear(); }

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
  const std::string_view name = path.substr(path.rfind('/') + 1);  // npos + 1 = 0
  return name.empty() ? path : name;
}
