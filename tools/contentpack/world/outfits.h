#pragma once
#include <optional>
#include <vector>

#include "Classes/lib/outfit_ids.h"
#include "tools/contentpack/world/yardstick.h"

namespace contentpack {

/// A piece of equipment and its entry in the handbook have ids that lie so far apart.
constexpr unsigned kHandbook = 400000;

/// What heroes wear for some levels: a weapon for each of the five, five armours and a charm, which fit all, the
/// manuals to forge them, and a fruit that heals a third of them. Legends are only names: legends.h
struct Outfit {
  std::string file;
  int number = 0, level = 1;  ///< the first has the number 0
  Json::Value row;            ///< names, grade, materials

  unsigned piece(int index) const { return static_cast<unsigned>(OutfitIds::piece(number, index)); }
  unsigned manual(int index) const { return static_cast<unsigned>(OutfitIds::manual(number, index)); }
  bool hasManuals() const { return level > 1; }
  unsigned fruit() const { return 510010 + static_cast<unsigned>(number); }
};

class Outfits {
 public:
  Outfits(const std::string& folder, Problems& problems);
  const Outfit& at(int level) const;  ///< the best that a hero of this level can wear
  /// `origins`: the levels that leave an outfit's pieces, by its number.
  void addRows(const Yardstick& yardstick, const std::map<int, std::vector<int>>& origins, Tables& tables) const;

 private:
  std::vector<Outfit> outfits_;  // the first ones first
  std::optional<Outfit> legends_;
};

}  // namespace contentpack
