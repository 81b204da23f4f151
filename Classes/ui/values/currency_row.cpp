/*
 * Polls the held amounts on each update, refreshes the labels that changed and packs the
 * components from right to left.
 */
#include "Classes/ui/values/currency_row.h"

bool CurrencyRow::init(const Currencies& currencies) {
  currencies_ = currencies;
  // -1 stands for nothing shown yet, so the first `update` fills in a label even for an amount of
  // 0.
  shown_.assign(currencies.size(), -1);
  for (const auto& currency : currencies) addChild(currency);
  return true;
}

void CurrencyRow::setEnabled(bool enabled) {
  for (const auto& currency : currencies_) currency->setEnabled(enabled);
}

void CurrencyRow::onEnter() {
  Node::onEnter();
  scheduleUpdate();  // needed each time, since leaving the stage stops the updates
  update(0);
}

void CurrencyRow::update(float) {
  constexpr float kGap = 10;
  float end = 0;
  for (size_t i = 0; i < currencies_.size(); ++i) {
    const long long held = currencies_[i]->getHeld();
    // Must come before the width is read, since a new text resizes the component. Widths of 60 and
    // 50 give the positions -60 and -120.
    if (std::exchange(shown_[i], held) != held) currencies_[i]->updateInfo(held);
    const float width = currencies_[i]->getContentSize().width;
    currencies_[i]->setPosition(end - width, 0);
    end -= width + kGap;
  }
}
