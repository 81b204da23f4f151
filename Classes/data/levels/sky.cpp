/*
 * Finds the background picture by number and checks that the file exists before using it.
 */
#include "Classes/data/levels/sky.h"

#include "Classes/data/data_manager.h"
#include "Classes/data/levels/level_data.h"
#include "engine/files/files.h"

std::string skyOf(int levelOrPlace) {
  const auto& data = gameData();
  const auto id = static_cast<unsigned>(levelOrPlace);
  // A level's own picture comes first. The id is looked up as a place only if no level has it.
  const auto* level = data.getData<QZSubLevelData>(id);
  const auto* place = level ? nullptr : data.getData<QZLevelData>(id);
  const int sky = level ? level->staticb : place ? static_cast<int>(place->static_bg_id) : 0;
  const std::string folder = "levels/level_static_bg/level_static_", file = folder + std::to_string(sky) + "_bg.png";
  return files().exists(file) ? file : folder + "6_bg.png";
}
