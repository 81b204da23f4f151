/*
 * Takes apart the piece of gear in a single slot, in one of two ways: for spirit with a fixed
 * yield of aura, or for points with a chance of something rare. A change in the slot runs
 * updateContent, which shows the yield and both prices. Each button first goes to a method that
 * may ask for confirmation, and then to decompose or explode, which read the slot again and call
 * QZDecomposeManager. Refusals come from the manager and are shown by these last two methods, so
 * the asking methods pass hopeless cases straight on.
 */
#include "Classes/app/notices.h"
#include "Classes/boards/alchemy/alchemy_board.h"
#include "Classes/boards/items/gift_cell.h"
#include "Classes/boards/slots/cost_line.h"
#include "Classes/boards/slots/item_slots.h"
#include "Classes/items/craft/decompose_manager.h"
#include "Classes/items/gear/decomposing.h"
#include "Classes/items/gear/enhancing.h"
#include "Classes/items/gear/gear.h"
#include "Classes/items/lists/bag_lists.h"
#include "Classes/lib/item_ids.h"
#include "Classes/ui/layout/ask.h"
#include "Classes/ui/layout/layout.h"
#include "Classes/ui/values/currency_row.h"
#include "Classes/ui/windows/answer.h"

using namespace ui;

namespace {

/// The page for taking gear apart: it shows the piece, the resulting aura and the price. For points, the result may
/// contain a rare item.
class QZDecomposeLayer : public AlchemyPage {
 public:
  bool init() override;
  void updateContent() override;

 private:
  void askToDecompose(Object*);
  void decompose();
  void askToExplode(Object*);
  void explode();

  Ref<ItemSlots> slots_;
  Ref<QZGiftCell> aura_;
  Ref<CostLine> cost_, points_;
};

const AlchemyEntry registration(ALCHEMY_DECOMPOSE, [] { return make<QZDecomposeLayer>(); });

constexpr int kPiece = 0;
const ItemSlot kSlot{.tag = kPiece,
                     .place = {134, 145},
                     .hint = "添加装备",
                     .list = LIST_DECOMPOSABLE,
                     .title = "装备",
                     .verb = "选择",
                     .none = "目前没有可分解的装备. "};

}  // namespace

bool QZDecomposeLayer::init() {
  slots_ = ItemSlots::create({kSlot});
  slots_->onChange({this, &QZDecomposeLayer::updateContent});
  aura_ = QZGiftCell::create(createItemByID(ID_REWARD_AURA_));
  aura_->setIsPreview(false);
  cost_ = CostLine::create(ID_REWARD_SPIRIT_);
  points_ = CostLine::create(ID_POINT_);
  Node *left = picture("bg_decompose_1.png"), *right = picture("bg_decompose_2.png"), *arrow = picture("btn_arrow.png");
  // The negative scale mirrors the arrow, so that it points from the piece to the aura.
  arrow->setScale(-1.6f, 1.6f);
  lay(*this,
      {{left, at(kCentre, .1f).by(kRight)},
       {right, at(kCentre, -.1f).by(kLeft)},
       {slots_, at(0, 0)},
       {arrow, at(209, 145).by(kCentre)},
       {aura_, at(284, 145)},
       {text("获得", {13}), at(284, 188)},
       {text("分解: ", {17}), at(30, 62).by(kLeft)},
       {cost_, at(118, 62).by(kLeft)},
       {text("高级分解:  ", {17}), at(30, 34).by(kLeft)},
       {points_, at(118, 34).by(kLeft)},
       {CurrencyRow::create({QZAuraComponent::create(), QZSpiritComponent::create(), QZPointComponent::create()}),
        at(392, 222)},
       {button(0, "btn_common_green_m.png", "btn_text_decompose.png", {this, &QZDecomposeLayer::askToDecompose}),
        at(350, 50)},
       {button(1, "btn_common_green_m.png", "btn_text_xplode.png", {this, &QZDecomposeLayer::askToExplode}),
        at(255, 50)}});
  return true;
}

void QZDecomposeLayer::updateContent() {
  // The piece is null while the slot is empty, and the functions for the aura and the spirit are
  // then called with null.
  const QZItem* piece = slots_->itemAt(kPiece);
  aura_->setGiftNum(getAuraAfterDecompose(piece));
  cost_->setNeeded(getDecomposeDemandSpirit(piece));
  const auto price = piece ? QZDecomposeManager::getXplodePrice(piece) : QZStoreManager::Price{0, 0};
  // An unknown price is shown as 0, just like an empty slot.
  points_->setNeeded(price.isKnown() ? price.now : 0, price.isKnown() ? price.usual : 0);
}

void QZDecomposeLayer::askToDecompose(Object*) {
  // An item that isn't Gear becomes null here and so needs no question.
  auto* piece = dynamic_cast<Gear*>(slots_->itemAt(kPiece));
  const bool needsAnswer = piece && (isImproved(piece) || isLegend(piece));
  // A question makes sense just for a valuable piece that can really be taken apart. In other
  // cases decompose runs at once, and shows the refusal if there is one.
  if (!needsAnswer || QZDecomposeManager::whyNotDecompose(piece)) return decompose();
  // A legend that is also improved gets the question about the improvement.
  confirm(isImproved(piece) ? "该装备已经强化或进阶, 确定要分解吗? " : "该装备是传说装备, 确定要分解吗? ",
          {this, &QZDecomposeLayer::decompose});
}

void QZDecomposeLayer::decompose() {
  // The yield is calculated before the piece is taken apart, because afterwards the piece can no
  // longer be asked for it.
  const int aura = getAuraAfterDecompose(slots_->itemAt(kPiece));
  const std::string refusal = QZDecomposeManager::decompose(slots_->itemAt(kPiece));
  notices().showGameTip(refusal.empty() ? "分解获得" + std::to_string(aura) + "仙气 " : refusal);
}

// --- Taking apart for points

void QZDecomposeLayer::askToExplode(Object*) {
  const QZItem* piece = slots_->itemAt(kPiece);
  const auto price = piece ? QZDecomposeManager::getXplodePrice(piece) : QZStoreManager::Price{0, 0};
  if (!piece || !price.isKnown()) return explode();  // `explode` shows why it isn't possible
  // The usual price is mentioned just when it differs: at 80 instead of 100 the question adds
  // "（原价100点券）", at equal prices nothing.
  const std::string usual = price.usual == price.now ? "" : "（原价" + std::to_string(price.usual) + "点券）";
  confirm("是否花费" + std::to_string(price.now) + "点券" + usual + "进行高级分解?\n有概率获得珍稀道具噢!",
          {this, &QZDecomposeLayer::explode});
}

// The slot may be empty here, since askToExplode passes that case on. The manager's answer then
// tells the player why nothing happens.
void QZDecomposeLayer::explode() {
  showRefusal(QZDecomposeManager::sharedManager()->xplode(*this, slots_->itemAt(kPiece)));
}
