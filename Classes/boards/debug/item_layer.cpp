/*
 * Gives developers a list of the game's things and puts the chosen one into the local bag. A
 * factory set at start-up lets the debug console create the layer. The records of the tables in
 * `kKinds` are paired into rows, and a tap on a row's button leads to `give`, which decides how
 * many pieces to create and with which degree, grade or amount.
 */
#include <utility>

#include "Classes/app/debug/debug_console.h"
#include "Classes/data/data_manager.h"
#include "Classes/data/items/equip_data.h"
#include "Classes/data/items/item_data.h"
#include "Classes/items/bag/bag.h"
#include "Classes/items/gear/bonuses.h"
#include "Classes/items/gear/equip_item.h"
#include "Classes/lib/game.h"
#include "Classes/lib/item_ids.h"
#include "Classes/ui/frames/backgrounds.h"
#include "Classes/ui/layout/layout.h"
#include "Classes/ui/lists/record_list.h"
#include "engine/stage/layer.h"

using namespace ui;

namespace {

/// A list of all items, for developers. The button "需要" adds an item to the bag without asking the server.
class QZDebugLayer : public Layer {
 public:
  static QZDebugLayer* create() { return make<QZDebugLayer>(); }
  bool init() override;
};

// The constant exists for the side effect of its initialiser, which runs before the console can
// ask for the layer.
const bool registration = [] {
  QZDebugConsole::createDebugLayer = []() -> Node* { return QZDebugLayer::create(); };
  return true;
}();

// The order here is the order of the list. `PairCell::show` looks up the colour by table and
// relies on finding it, so the list may only contain things from these tables.
constexpr struct Kind {
  DATA_TYPE table;
  Color color;
} kKinds[] = {{ITEM_DATA, {80, 37, 5}},       {AURA_BALL_DATA, {128, 0, 0}}, {EQUIP_DATA, {0, 0, 128}},
              {STONE_DATA, {0, 128, 0}},      {FORGE_DATA, kBrown},          {PET_PILL_DATA, {128, 128, 0}},
              {PET_EQUIP_DATA, {128, 128, 0}}};

// --- Adding items to the bag

void giveDegrees(const QZObjData* data) {
  // Both ends are included, so the bag gets one separate piece for each degree, starting with an
  // unraised one.
  for (int degree = 0; degree <= Gear::DEGREE_MAX_LIMIT; ++degree) {
    const Ref<QZItem> piece = createItemByData(data);
    raiseDegreeWithoutAnyConditionAndConsume(piece, degree);
    bag().addItemToBag(piece);
  }
}

void giveGrades(const QZObjData* data) {
  constexpr int kGrades = 7;
  for (int grade = 1; grade <= kGrades; ++grade) {
    const Ref<QZItem> piece = createItemByData(data);
    // Only a `QZEquipItem` has a grade to set; for another kind of item the cast gives null and
    // the piece is added unchanged.
    if (auto* karma = dynamic_cast<QZEquipItem*>(piece.get())) karma->setGrade(grade);
    bag().addItemToBag(piece);
  }
}

unsigned amountOf(const QZItem& item) {
  constexpr unsigned kPlenty = 1000000, kSome = 4;
  const int id = item.getIdentify();
  if (id == ID_REWARD_AURA_ || id == ID_EXPLOITS_) return kPlenty;
  const QZItemData* record = item.getItemData();
  // A thing without an item record counts as stackable and comes in fours.
  return !record || record->stackable ? kSome : 1;
}

void give(const QZObjData* data) {
  const auto* equip = dynamic_cast<const QZEquipData*>(data);
  // Things with degrees are finished here. Those with grades go on to the plain piece below, after
  // their seven graded ones.
  if (data->type == PET_EQUIP_DATA || (equip && equip->degree_raisable)) return giveDegrees(data);
  if (equip && equip->grade_changeable) giveGrades(data);
  const Ref<QZItem> item = createItemByData(data);
  if (!item) return;
  // Equipment and pet pills keep the amount they were created with.
  if (!equip && data->type != PET_PILL_DATA) item->setAmount(amountOf(*item));
  bag().addItemToBag(item);
}

// --- The list, with two items in each row

using Pair = std::pair<Ref<const QZObjData>, Ref<const QZObjData>>;

struct PairCell : RecordCell<Pair> {
  static constexpr float kHeight = 40;

  void _updateInfo() override {
    // The cell may have shown another pair before, so its old labels and buttons must go first.
    removeAllChildren();
    // The number becomes the button's tag, and the tap handler in `init` reads it: 0 is the left
    // thing, 1 the right.
    int element = 0;
    float x = 0;
    for (const auto& data : {getData().first, getData().second}) {
      if (data) show(*data, element, x);
      ++element, x += getContentSize().width / 2;
    }
  }
  void show(const QZObjData& data, int tag, float x) {
    const Ref<QZItem> item = createItemByData(&data);
    const auto* kind =
        std::find_if(std::begin(kKinds), std::end(kKinds), [&](auto& one) { return one.table == data.type; });
    const std::string name = item ? item->getName() : "";
    lay(*this, {{text(name.empty() ? "无名" : name, {.size = 12, .color = kind->color}), at(kLeft, x + 10).by(kLeft)},
                {element(button(tag, "btn_common_green_s_2.png", "btn_text_need.png", {}, {.titleOffset = {0, 2}})),
                 at(kLeft, x + 165)}});
  }
};

std::vector<Pair> allThings() {
  std::vector<Ref<const QZObjData>> all;
  for (const Kind& kind : kKinds)
    for (const auto& data : gameData().queryDataListByType(kind.table)) all.push_back(data);
  std::vector<Pair> pairs;
  // With five things, `i` takes the values 0, 2 and 4, and the last pair holds `all[4]` and null.
  // The cell leaves that half empty, without a button.
  for (size_t i = 0; i < all.size(); i += 2) pairs.emplace_back(all[i], i + 1 < all.size() ? all[i + 1] : nullptr);
  return pairs;
}

}  // namespace

bool QZDebugLayer::init() {
  setTouchEnabled(true);
  auto* list = RecordList<PairCell>::create({420, 200});
  list->onTap([](PairCell* cell, int element) { give(element == 0 ? cell->getData().first : cell->getData().second); });
  list->show(allThings());
  QZBackgroundSpr* background = QZBackgroundSpr::create();
  lay(*background, {{closeButton(1, [this](Object*) { removeFromParent(); }), at(kTopRight, -13, -15)}});
  lay(*this, {{background, at(kCentre)}, {list, atDesign(30, 60)}});
  return true;
}
