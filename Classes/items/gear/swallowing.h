#pragma once

class Gear;
class QZItem;

// Rules for raising degrees: a piece of gear gains experience by swallowing others.

/// Returns the experience that the piece gets from this material.
int getContributeExpAsMatrial(const QZItem* material, const Gear* target);
/// Returns false for materials that are better than the piece. Immortal dust is only for legends.
bool isAbleSwallowed(const QZItem* material, const Gear* target);

struct SwallowPrice {
  int currency, amount;
};
SwallowPrice getDemandOfCurrencyToSwallowItem(const Gear* target);
