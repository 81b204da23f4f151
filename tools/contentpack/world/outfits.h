#pragma once
#include <optional>
#include <vector>

#include "Classes/lib/outfit_ids.h"
#include "tools/contentpack/world/yardstick.h"

namespace contentpack {

/// Distance between the ids of an item and its handbook entry.
constexpr unsigned kHandbook = 400000;

/// The gear for some levels: a weapon for each of the five heroes, five armours and a charm for all, the manuals for
/// forging them, and a fruit that heals a third of the HP. Legends have only names here: see legends.h
struct Outfit {
  std::string file;
  int number = 0, level = 1;  ///< the first outfit has the number 0
  Json::Value row;            ///< names, grade, materials

  unsigned piece(int index) const { return static_cast<unsigned>(OutfitIds::piece(number, index)); }
  unsigned manual(int index) const { return static_cast<unsigned>(OutfitIds::manual(number, index)); }
  bool hasManuals() const { return level > 1; }
  unsigned fruit() const { return 510010 + static_cast<unsigned>(number); }
};

class Outfits {
 public:
  Outfits(const std::string& folder, Problems& problems);
  const Outfit& at(int level) const;  ///< returns the best outfit for a hero of this level
  void addRows(const Yardstick& yardstick, Tables& tables) const;

 private:
  std::vector<Outfit> outfits_;  // in order
  std::optional<Outfit> legends_;
};

}  // namespace contentpack
