#pragma once

class Gear;
class QZItem;

// A piece of equipment gains degrees by swallowing others.

/// What its experience is worth to that piece.
int getContributeExpAsMatrial(const QZItem* material, const Gear* target);
/// Nothing that is better than the piece itself, and only legends take immortal dust.
bool isAbleSwallowed(const QZItem* material, const Gear* target);

struct SwallowPrice {
  int currency, amount;
};
SwallowPrice getDemandOfCurrencyToSwallowItem(const Gear* target);
