#pragma once
#include <map>
#include <string>

#include "tools/contentpack/art/creatures/parts/heads.h"
#include "tools/contentpack/art/creatures/parts/tools.h"

namespace art {

/// A row of content/creatures/kinds.tsv: a creature's plan, and how it differs from others of that plan. The file
/// explains the words.
struct Kind {
  unsigned number;
  std::string plan;
  std::map<std::string, std::string> words;  // "head" → "wolf"

  std::string word(const std::string& name, const std::string& usual = "") const;
  float size() const { return std::stof(word("size", "1")); }
  const Head& head(const std::string& usual) const { return headCalled(word("head", usual)); }
  /// Returns the creature's colours: those that its row sets, and `usual` for all others.
  Dress dress(Dress usual) const;
};

/// Reads words with their values: "head:wolf hand:axe".
std::map<std::string, std::string> readWords(const std::string& text);

/// Creates the creature. Throws if the row names an unknown part.
Creature build(const Kind& kind);

// The plans: each returns the parts of a body from back to front. Creatures of the same plan share motions.
using Pieces = std::vector<Piece>;
Pieces fighter(const Kind& kind);  ///< on two legs, with something in its hands
Pieces robe(const Kind& kind);     ///< in a long robe
Pieces beast(const Kind& kind);    ///< on four legs
Pieces flier(const Kind& kind);    ///< flying, on two wings
Pieces worm(const Kind& kind);     ///< coiled, with a long neck
Pieces hopper(const Kind& kind);   ///< sitting on its hind legs
Pieces thing(const Kind& kind);    ///< turrets, idols, walls
Pieces shot(const Kind& kind);     ///< bullets, and objects that are visible for a while

// Parts that several plans use
Piece headOn(const char* body, Point joint, const Head& head, const Dress& dress, float size, bool onAllFours = false);
void addFace(Pieces& pieces, const char* body, Point joint, const Kind& kind, const Head& head, const Dress& dress,
             float size = 1, bool onAllFours = false);
void addTool(Pieces& pieces, const Kind& kind, const char* word, const char* arm, Point hand, float armTurn,
             const Dress& dress);
/// Adds the trails of attacks, which only motions show. `ahead` and `high` are the position of a slash.
void addBlows(Pieces& pieces, float ahead, float high, Color glow);

}  // namespace art
