/*
 * Builds the plate for one product, with its price and a buy button that passes the product's
 * index to the owner's callback. The small button is shared with the strip for the month card.
 */
#include "Classes/boards/stores/recharge_block.h"

#include "Classes/features/stores/recharge_manager.h"
#include "Classes/ui/layout/layout.h"
#include "engine/text/bitmap_label.h"

using namespace ui;

QZSingleButton* smallButton(int tag, std::string_view frame, std::string_view title, QZSingleButton::Handler onTap,
                            bool isGrey) {
  constexpr float kWords = .75f;
  QZSprite* words = picture(title);
  words->setScale(kWords);
  return button(tag, frame, words, std::move(onTap), {.titleOffset = {0, 1}, .grey = isGrey});
}

bool QZRechargeBlockSprite::init(int product, const Callback<int>& buy) {
  const std::string price = QZRechargeManager::getProuductHumanReadableDescByIdx(product);
  QZSprite* ground = picture("tarn_recharge_price_bg.png");
  // Copies the callback, since `buy` is a reference that may not outlive this call, while the tap
  // comes later.
  const auto tapped = [buy, product](Object*) { buy(product); };
  // Set before the layout, because the places at the top and bottom are reckoned from this size.
  setContentSize(ground->getContentSize());
  setCascadeOpacityEnabled(true);  // lets the plate fade together with its board
  lay(*this, {{ground, at(kCentre)},
              {BitmapLabel::create(price, "fonts/font_6_golden.fnt"), at(kTop, 0, -20).by(kCentre)},
              {smallButton(product, "btn_common_green_s_3.png", "btn_text_buy.png", tapped), at(kBottom, 0, 15)}});
  return true;
}
