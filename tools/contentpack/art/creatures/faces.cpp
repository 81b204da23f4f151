/*
 * Paints a portrait of a creature: its head and what hangs on it, over the usual item picture.
 * creatureOf() finds or builds the creature, then paintCreature() scales the head's room to the
 * drawing and centres it. A creature without a piece called "head", or a number that matches none,
 * gets the plain item picture with its caption.
 */
#include <algorithm>
#include <string_view>

#include "tools/contentpack/art/creatures/drawn/kinds.h"
#include "tools/contentpack/art/creatures/plans/plans.h"

namespace art {

static Creature creatureOf(const PictureEntry& wanted) {
  const auto number = static_cast<unsigned>(wanted.number());
  // Looks with a space hold a first word and further words from which the creature is built;
  // otherwise the number picks a drawn one.
  if (const size_t end = wanted.looks.find(' '); end != wanted.looks.npos)
    return build({number, wanted.looks.substr(0, end), readWords(wanted.looks.substr(end))});
  for (const Creature& one : drawnCreatures())
    if (one.number == number) return one;
  return {};
}

void paintCreature(Drawing& d, const PictureEntry& wanted) {
  const Creature creature = creatureOf(wanted);
  const auto& pieces = creature.pieces;
  const auto head =
      std::find_if(pieces.begin(), pieces.end(), [](auto& one) { return one.name == std::string_view("head"); });
  if (head == pieces.end()) return paintItem(d, wanted);
  PictureEntry ground = wanted;
  // The caption is cleared in a copy, so the ground under the head carries no text and wanted
  // stays as it was.
  ground.caption.clear();
  paintItem(d, ground);

  constexpr float kRim = 2.6f;
  const Size room = head->room.size;
  // The smaller ratio is taken so that both sides fit: a 30 by 27 room in a 64 by 64 drawing gives
  // min(2.05, 2.27) = 2.05.
  const float unit = std::min((d.size().width - kRim) / room.width, (d.size().height - kRim) / room.height);
  const Point neck = d.centre() - head->room.center() * unit;
  const Shape within = box({kRim, kRim, d.size().width - 2 * kRim, d.size().height - 2 * kRim}, 3);
  // Only pieces hung directly on the head are added. Their joints count from the head's origin,
  // hence the sum with neck.
  for (const Piece& piece : pieces)
    if (&piece == &*head)
      piece.draw({d, neck, unit, within});
    else if (piece.on == std::string_view("head") && !piece.hidden)
      piece.draw({d, neck + piece.joint * unit, unit, within});
}

}  // namespace art
