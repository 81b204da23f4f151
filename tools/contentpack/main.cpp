/*
 * Runs the packer from the command line: without arguments it packs everything and prints the
 * problems, and with an option it draws a single picture instead. An option counts only with its
 * exact number of arguments; anything else prints the help.
 */
#include <cstdio>
#include <exception>
#include <string>
#include <string_view>

#include "tools/contentpack/makers/creatures/strips.h"
#include "tools/contentpack/pack.h"

constexpr const char* kHelp =
    "Makes the files that the game reads, in build/assets, out of the readable ones in content/, and says what is "
    "wrong\n"
    "with them. Only what has changed is made anew.\n"
    "  contentpack\n"
    "  contentpack --contact FILE.png    draws all pictures on one, to judge their style\n"
    "  contentpack --place NUMBER FILE.png     draws the levels of a place, one below the other\n"
    "  contentpack --strips NUMBER FILE.png    draws all motions of a creature, to judge the weight of its blows\n"
    "  contentpack --strips all FILE.png       draws all creatures side by side\n";
// Both paths are relative, so the program must be started in the folder that holds content/.
constexpr const char* kFrom = "content";
constexpr const char* kTo = "build/assets/images/hd";

// The try block spans the whole function, so an exception, such as stoul's for a NUMBER that isn't
// one, ends as a message and exit code 1.
int main(int count, char** words) try {
  const std::string_view what = count > 1 ? words[1] : "";
  if (what == "--strips" && count == 4) {
    contentpack::drawStrips(kFrom + std::string("/creatures"), words[2], words[3]);
    return 0;
  }
  if (what == "--place" && count == 4) {
    contentpack::drawPlace(kFrom, static_cast<unsigned>(std::stoul(words[2])), words[3]);
    return 0;
  }
  if (what == "--contact" && count == 3) {
    contentpack::drawContactSheet(kFrom, words[2]);
    return 0;
  }
  if (count > 1) {
    std::fputs(kHelp, stdout);
    // The result is the exit code: 0 if help was asked for, 1 for a wrong command line.
    return what != "-h" && what != "--help";
  }
  const contentpack::Problems problems = contentpack::pack(kFrom, kTo);
  for (const auto& problem : problems) std::fprintf(stderr, "%s\n", problem.c_str());
  return !problems.empty();
} catch (const std::exception& problem) {
  std::fprintf(stderr, "%s\n", problem.what());
  return 1;
}
