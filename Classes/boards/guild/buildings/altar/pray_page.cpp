/*
 * Builds the page on which the player puts a piece of equipment into a slot and prays for it. A
 * change in the slot calls updateContent(), which builds the rows of values anew and enables the
 * save button only while the piece has an unsaved result. The buttons all lead to tapped(), which
 * sends the request that fits the button and then has the board update its content. The page
 * doesn't store the piece: getPiece() reads it from the slot each time.
 */
#include "Classes/boards/guild/buildings/altar/pray_page.h"

#include "Classes/boards/guild/buildings/altar/altar_button.h"
#include "Classes/boards/items/value_rows.h"
#include "Classes/boards/slots/item_slots.h"
#include "Classes/features/guild/altar.h"
#include "Classes/features/guild/buildings/altar.h"
#include "Classes/items/gear/equip_item.h"
#include "Classes/lib/attributes.h"
#include "Classes/ui/boards/page.h"
#include "Classes/ui/frames/capsule_spr.h"
#include "Classes/ui/layout/layout.h"
#include "engine/motion/actions.h"

using namespace ui;

namespace {

// Serves both as the tag of the slot and as the key with which getPiece() finds its item.
constexpr int kPiece = 0;
const ItemSlot kSlot{.tag = kPiece,
                     .place = {60, 208},
                     .hint = "添加装备",
                     .list = 32,
                     .title = "问仙装备",
                     .verb = "选择",
                     .none = "需要至少1阶的传说装备才可问仙"};

// updateContent() creates one row for each entry. The places are the centres of the rows, in two
// columns with 33 from row to row.
constexpr struct {
  const char* attribute;
  Point place;
} kValues[] = {{HP, {197, 173}},      {MP, {197, 140}},      {STR, {197, 107}},
               {DEF, {197, 74}},      {DODGE, {328, 190}},   {CRITICAL, {328, 157}},
               {MAG_DEF, {328, 124}}, {IMMUNITY, {328, 91}}, {GODPOWER, {328, 58}}};

/// Creates the row of an attribute. It shows the piece's value, and the unsaved change from the last prayer.
Node* createValue(const char* attribute, const QZEquipItem* piece) {
  // Without a piece all numbers are 0, so the row shows a plain zero in the neutral colour and
  // gets no mark.
  const float value = piece ? valueOr(piece->getAttribute(attribute)) : 0;
  const float saved = piece ? valueOr(piece->getAttributeByPray(attribute)) : 0;
  // The unsaved value minus the saved one: 12 after a saved 15 gives -3, and the row takes the
  // colour for worse.
  const float change = piece ? valueOr(piece->getAttributeByPray(attribute, true)) - saved : 0;
  const int degree = piece ? static_cast<int>(valueOr(piece->getAttribute(DEGREE))) : 0;
  // Compares the saved value, not the unsaved one, with the maximum for the piece's degree. At the
  // maximum the row says "(max)" in the colour for better, even if the last prayer has lowered the
  // value.
  const bool isHighest = piece && saved >= QZGuildAltarBuilding::getPrayEquipPropMaxValue(degree, attribute);
  const std::string changed = (change > 0 ? "(+" : "(") + getAttributeValueInStr(attribute, change) + ")";
  const Color color = colorOf(isHighest || change > 0 ? Change::better
                              : change < 0            ? Change::worse
                                                      : Change::none,
                              false);

  Label* name = text(getReadableAttributeNameInStr(attribute), {10, {50, 7, 0}});
  Label* number = text(getAttributeValueInStr(attribute, value), {10, color});
  auto* row = QZCapsuleSpr::createWithDefaultImage({113, 24}, name, number);
  // A value that is neither changed nor at its maximum needs no mark, and so no pulse to draw the
  // eye to it.
  if (!isHighest && change == 0) return row;
  Label* mark = text(isHighest ? "(max)" : changed, {10, color});
  lay(*number, {{mark, at(kRight).by(kLeft)}});
  mark->runAction(act::sequence({act::scaleTo(.2f, 2), act::scaleTo(.2f, 1)}));
  return row;
}

class PrayPage final : public Page {
 public:
  bool init() override {
    constexpr Size kLeftPanel{100, 238}, kRightPanel{282, 238};
    if (!Page::init()) return false;
    slots_ = ItemSlots::create({kSlot});
    slots_->onChange({this, &PrayPage::updateContent});
    // Only this button is kept in a field, since updateContent() switches it on and off. The two
    // for praying stay enabled.
    save_ = prayButton(SAVE, "btn_common_green_s.png", "btn_text_pray_confirm.png");
    const auto price = [](const char* coin, int cost) { return text(coin + std::to_string(cost), {11}); };
    lay(*this, {{patch("frm_board_substrate.png", kLeftPanel), at(12, 12).by(kBottomLeft)},
                {patch("frm_board_substrate.png", kRightPanel), at(121, 12).by(kBottomLeft)},
                {patch("frm_board_substrate.png", {129, 26}), at(260, 228)},
                {text("问仙属性", {16}), at(260, 228)},
                {price("仙气：", QZGuildAltarBuilding::getPrayEquipCostByAura()), at(60, 166)},
                {prayButton(FOR_AURA, "btn_common_green_s.png", "btn_text_pray_type_1.png"), at(60, 143)},
                {price("贡献：", QZGuildAltarBuilding::getPrayEquipCostByContribution()), at(60, 112)},
                {prayButton(FOR_CONTRIBUTION, "btn_common_light_orange_m.png", "btn_text_pray_type_2.png"), at(60, 90)},
                {save_, at(60, 36)},
                {values_ = Node::create(), at(0, 0)},
                {slots_, at(0, 0)}});
    return true;
  }

 private:
  enum Button : int { FOR_AURA, FOR_CONTRIBUTION, SAVE };

  QZSingleButton* prayButton(Button which, std::string_view plate, std::string_view title) {
    return altarButton(plate, {69, 30}, title, [this, which](Object*) { tapped(which); });
  }
  // Gives null for an empty slot and also for an item that isn't equipment, so callers have to
  // test the result.
  QZEquipItem* getPiece() const { return dynamic_cast<QZEquipItem*>(slots_->itemAt(kPiece)); }

  void updateContent() override {
    // The rows have a node of their own, so they can be cleared without touching the panels, the
    // buttons or the slot.
    values_->removeAllChildren();
    for (const auto& [attribute, place] : kValues)
      lay(*values_, {{createValue(attribute, getPiece()), at(place.x, place.y).by(kCentre)}});
    save_->setEnabled(getPiece() && getPiece()->hasUnsavedAttributeByPray());
  }

  void tapped(Button which) {
    // The reference keeps the piece alive during this call, even if the slot lets go of it.
    const Ref<QZEquipItem> piece(getPiece());
    // The buttons for praying can be tapped with an empty slot, so the player is told here what is
    // lacking.
    if (!piece) return showTip("请先选择要问仙的装备");
    // The first function refers to the locals piece and which, so it is valid only while tapped()
    // runs. The second one captures just the page.
    ask(
        *this,
        [&]() -> Sent {
          if (which == SAVE) return guildAltar().requestToConfirmPrayEquip(piece);
          return guildAltar().requestToPrayEquip(
              piece, which == FOR_AURA ? GuildAltar::PRAY_FOR_AURA : GuildAltar::PRAY_FOR_CONTRIBUTION);
        },
        [this](const QZError*) { noticeSuperBoardToUpdateContent(); });
  }

  Ref<ItemSlots> slots_;
  Ref<QZSingleButton> save_;
  Ref<Node> values_;
};

}  // namespace

Page* createPrayPage() { return make<PrayPage>(); }
