#include <unistd.h>

#include <cstdio>
#include <filesystem>
#include <stdexcept>
#include <string>
#include <string_view>

#include "tools/contentpack/creatures/creatures.h"
#include "tools/contentpack/pack.h"

constexpr const char* kHelp =
    "Makes the files that the game reads, in build/assets, out of the readable ones in content/.\n"
    "  contentpack             all of them\n"
    "  contentpack tables      the data tables and settings\n"
    "  contentpack pictures    pictures, fonts and sounds\n"
    "  contentpack --check     none that stays; says only whether the content is right\n"
    "  contentpack --contact FILE.png    draws all pictures on one, to judge their style\n"
    "  contentpack --strips NUMBER FILE.png    draws all motions of an enemy, to judge the weight of its blows\n";
constexpr const char* kFrom = "content";
constexpr const char* kTo = "build/assets/images/hd";

/// Says what is wrong; false when something is.
bool isRight(const contentpack::Problems& problems) {
  for (const auto& problem : problems) std::fprintf(stderr, "%s\n", problem.c_str());
  return problems.empty();
}

bool packsWell(const std::string& to) {
  contentpack::packPictures(kFrom, to);
  return isRight(contentpack::checkPacked(kFrom, to));
}

/// Leaves nothing behind.
bool wouldPackWell() {
  const auto to = std::filesystem::temp_directory_path() / ("contentpack." + std::to_string(getpid()));
  const bool well = packsWell(to);
  std::filesystem::remove_all(to);
  return well;
}

int main(int count, char** words) try {
  const std::string_view what = count > 1 ? words[1] : "all";
  const bool all = what == "all";
  const bool contact = what == "--contact" && count > 2;
  const bool strips = what == "--strips" && count > 3;
  if (!all && !contact && !strips && what != "tables" && what != "pictures" && what != "--check") {
    std::fputs(kHelp, stdout);
    return what != "-h" && what != "--help";
  }
  if (!isRight(contentpack::check(kFrom))) return 1;
  if (what == "--check") return !wouldPackWell();
  if (contact) contentpack::drawContactSheet(kFrom, words[2]);
  if (strips) contentpack::drawStrips(kFrom + std::string("/creatures"), std::stoul(words[2]), words[3]);
  if (all || what == "tables") contentpack::packTables(kFrom, kTo);
  return (all || what == "pictures") && !packsWell(kTo);
} catch (const std::exception& problem) {
  std::fprintf(stderr, "%s\n", problem.what());
  return 1;
}
