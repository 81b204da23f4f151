#pragma once
#include <map>
#include <string>

#include "tools/contentpack/art/creatures/parts/heads.h"
#include "tools/contentpack/art/creatures/parts/tools.h"

namespace art {

/// What tells a creature from others of its plan: a row of content/creatures/kinds.tsv, which explains the words.
struct Kind {
  unsigned number;
  std::string plan;
  std::map<std::string, std::string> words;  // "head" → "wolf"

  std::string word(const std::string& name, const std::string& usual = "") const;
  float size() const { return std::stof(word("size", "1")); }
  const Head& head(const std::string& usual) const { return headCalled(word("head", usual)); }
  /// As its head usually has it, but for what the row says.
  Dress dress(Dress usual) const;
};

/// "head:wolf hand:axe"
std::map<std::string, std::string> readWords(const std::string& text);

/// Throws when the row asks for what nobody has drawn.
Creature build(const Kind& kind);

// The plans: each gives a body's parts, from back to front. What all of a plan have in common moves alike.
using Pieces = std::vector<Piece>;
Pieces fighter(const Kind& kind);  ///< on two legs, with something in his hands
Pieces robe(const Kind& kind);     ///< in a long dress
Pieces beast(const Kind& kind);    ///< on all fours
Pieces flier(const Kind& kind);    ///< on two wings
Pieces worm(const Kind& kind);     ///< coiled, with a long neck
Pieces hopper(const Kind& kind);   ///< sits on its haunches
Pieces thing(const Kind& kind);    ///< turrets, idols, walls
Pieces shot(const Kind& kind);     ///< what flies, or is only seen for a while

// What they share
Piece headOn(const char* body, Point joint, const Head& head, const Dress& dress, float size, bool onAllFours = false);
void addFace(Pieces& pieces, const char* body, Point joint, const Kind& kind, const Head& head, const Dress& dress,
             float size = 1, bool onAllFours = false);
void addTool(Pieces& pieces, const Kind& kind, const char* word, const char* arm, Point hand, float armTurn,
             const Dress& dress);
/// What their blows leave in the air; the first hits so far ahead, and so high.
void addBlows(Pieces& pieces, float ahead, float high, Color glow);

}  // namespace art
