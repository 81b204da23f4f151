/*
 * Runs the page on which a piece of gear is enhanced with stones and runes. A change in a slot
 * leads to updateContent, which first fills in the automatic runes, then reads all slots into one
 * Enhancing and redraws the result, cost, stone lists and chances from it. The button goes through
 * enhance, which may stop to offer a rune or to warn of a hopeless attempt, then enhanceNow, which
 * hands the slots' content to the manager. The answer arrives in enhanced. Whether a rune places
 * itself is a setting of the player, not of the page.
 */
#include "Classes/boards/alchemy/enhance_page.h"

#include <algorithm>
#include <cstdio>

#include "Classes/account/player.h"
#include "Classes/boards/alchemy/alchemy_lessons.h"
#include "Classes/boards/alchemy/enhancement_window.h"
#include "Classes/boards/stores/buy_window.h"
#include "Classes/items/bag/bag.h"
#include "Classes/items/gear/enhancing.h"
#include "Classes/items/lists/bag_lists.h"
#include "Classes/lib/item_ids.h"
#include "Classes/ui/boards/show_over.h"
#include "Classes/ui/buttons/check_box.h"
#include "Classes/ui/guide/lesson_step.h"
#include "Classes/ui/layout/ask.h"
#include "Classes/ui/layout/layout.h"
#include "Classes/ui/values/currency_row.h"
#include "Classes/ui/windows/answer.h"

using namespace ui;

namespace {

// The entry holds a function instead of a page, so a page is built only when that function is
// called.
const AlchemyEntry registration(ALCHEMY_ENHANCE, [] { return make<QZEnhanceLayer>(); });

// The order matters: takeOut clears the range from LUCKY (1) through the stones (3 to 5). The
// runes have no ItemSlot, but their tags are valid places on the bench of slots_. OUTCOME is only
// a cell and never holds an item of the player.
enum Slot : int { PIECE, LUCKY, GRACE, FIRST_STONE, LAST_STONE = 5, OUTCOME };

// Positions on the hexagram, relative to its centre.
constexpr Point kMiddle{208.5f, 131.5f};
// For example, onStar(102, 45) is (310.5, 176.5).
constexpr Point onStar(float x, float y) { return {kMiddle.x + x, kMiddle.y + y}; }

float activityFor(const Gear* piece) {
  return QZEnhanceManager::sharedManager()->getEnhanceActicityAddition(getItemEnhanceLevel(piece));
}

/// Returns whether the attempt would certainly fail with these stones, so that the player doesn't pay for it.
bool isHopeless(const Enhancing& what) {
  const auto lies = [](const auto& stone) { return stone != nullptr; };
  // Without a piece or without stones there is nothing to warn about, so enhance goes straight on
  // and the manager gives its own answer.
  if (!what.piece || std::none_of(what.stones.begin(), what.stones.end(), lies)) return false;
  // The three parts are added without the cap of 100 that showChance applies. With 5 + 3 + 2
  // against a threshold of 10 the attempt is hopeless, since the chance has to be above the
  // threshold, not equal to it.
  const float chance = what.calculateEnhancePercent() + what.piece->getRp() + activityFor(what.piece);
  return chance <= getHopelessPercent(what.piece);
}

// These words stand alone on the page and follow "成功率" in the question that enhance asks, so they
// have to read well in both places.
std::string needed(const Gear* piece) {
  return "须高于" + std::to_string(static_cast<int>(getHopelessPercent(piece))) + "%才可能成功";
}

// The list given here is only the initial one: offerStones replaces it, and sets the words for an
// empty list, according to the piece.
ItemSlot stoneSlot(int tag, Point place) {
  return {
      .tag = tag, .place = place, .hint = "添加宝石", .list = LIST_ENHANCE_STONES, .title = "强化石", .verb = "选择"};
}

}  // namespace

/// A slot for one kind of rune. There is nothing to choose from, so it has no item list.
struct QZEnhanceLayer::Rune {
  // `tag` is the place on the bench, the key in cells_ and boxes_, and the node tag of the cell.
  int tag, id;
  Point place;
  bool (QZPlayer::*placesItself)() const;
  void (QZPlayer::*setPlacesItself)(bool on);

  bool isAutomatic() const { return (player().*placesItself)(); }
  // Creates an item just to read its name, so it works even if the player owns no such rune.
  std::string getName() const { return createItemByID(id)->getName(); }
};
// pageCellTouched picks from this array by index: 0 has to be GRACE and 1 LUCKY. The elements are
// static, so callbacks may keep references to them even after the page is gone.
const QZEnhanceLayer::Rune QZEnhanceLayer::kRunes[] = {
    {GRACE, 503000, onStar(102, 45), &QZPlayer::getAutoPlaceGraceWhenEnhance, &QZPlayer::setAutoPlaceGraceWhenEnhance},
    {LUCKY, 503001, onStar(-102, 45), &QZPlayer::getAutoPlaceLuckyWhenEnhance, &QZPlayer::setAutoPlaceLuckyWhenEnhance},
};

bool QZEnhanceLayer::init() {
  slots_ = ItemSlots::create({{.tag = PIECE,
                               .place = onStar(0, 100),
                               .hint = "添加装备",
                               .list = LIST_ENHANCEABLE,
                               .title = "装备",
                               .verb = "选择",
                               .none = "没有装备"},
                              stoneSlot(FIRST_STONE, onStar(102, -45)),
                              stoneSlot(FIRST_STONE + 1, onStar(0, -100)),
                              stoneSlot(LAST_STONE, onStar(-102, -45))});
  slots_->onChange({this, &QZEnhanceLayer::updateContent});
  // The handler reports true only if a purchase was offered. It declines for the piece, which
  // can't be bought here.
  slots_->onNone([this](int slot) { return slot != PIECE && offerStone(); });
  cost_ = CostLine::create(ID_REWARD_SPIRIT_);
  constexpr Color kGreen{0, 128, 0};
  percent_ = text("", {15}), rp_ = text("", {13, kGreen}), activity_ = text("", {13, kRed});
  hopeless_ = text("", {11, kRed});
  button_ = button(0, "btn_common_green_m.png", "btn_text_enhance.png", {this, &QZEnhanceLayer::enhance});
  lay(*this, {{picture("circle_hexagram_bg_center.png"), at(kCentre)},
              {slots_, at(0, 0)},
              {text("需要 ", {17}), at(15, 25).by(kLeft)},
              {cost_, at(58, 25).by(kLeft)},
              {CurrencyRow::create({QZSpiritComponent::create()}), at(100, 232)},
              {percent_, at(400, 242).by(kRight)},
              {rp_, at(400, 222).by(kRight)},
              {activity_, at(400, 202).by(kRight)},
              {hopeless_, at(400, 52).by(kRight)},
              {button_, at(360, 25)}});

  addCell(OUTCOME, kMiddle);
  for (const Rune& rune : kRunes) {
    addCell(rune.tag, rune.place);
    // `rune` refers to an element of kRunes, not to a copy in the loop, so the captured reference
    // stays valid after init.
    const auto ticked = [this, &rune](QZCheckBox*, int event) { placesItself(rune, event); };
    QZCheckBox* box = QZCheckBox::create("自动添加", kFont, 10, kBrown, ticked);
    lay(*this, {{box, at(rune.place.x - 28, rune.place.y - 43)}});
    boxes_[rune.tag] = box;
  }
  return true;
}

// The tag comes back in pageCellTouched, which tells the runes and the result apart by it.
void QZEnhanceLayer::addCell(int tag, Point place) {
  QZItemPageCell* cell = QZItemPageCell::create();
  cell->setTouchEnabled(true);
  cell->setDelegate(this);
  lay(*this, {{cell, at(place.x, place.y).by(kCentre), tag}});
  cells_[tag] = cell;
}

void QZEnhanceLayer::showItem(QZItem* item) { slots_->put(PIECE, item); }

bool QZEnhanceLayer::addStoneToEnhanceSlotManually(int slot, QZItem* stone) {
  return slots_->put(FIRST_STONE + slot, stone);
}

// --- Slots

Enhancing QZEnhanceLayer::whatLiesThere() const {
  // The cast gives null for an empty slot, so callers have to check `piece` before they use it.
  Enhancing what{.piece = dynamic_cast<Gear*>(slots_->itemAt(PIECE)),
                 .luckyRune = slots_->itemAt(LUCKY),
                 .graceRune = slots_->itemAt(GRACE),
                 .isRehearsal = isRehearsal_};
  // Tags 3 to 5 become indices 0 to 2. An empty slot leaves a null entry, so the position of each
  // stone is kept.
  for (int slot = FIRST_STONE; slot <= LAST_STONE; ++slot) what.stones[slot - FIRST_STONE] = slots_->itemAt(slot);
  return what;
}

void QZEnhanceLayer::updateContent() {
  // Has to come before whatLiesThere, or the chance would be worked out without the runes that are
  // placed just now.
  placeRunes();
  const Enhancing what = whatLiesThere();
  // The expected result is a separate item one level higher; the piece in the slot keeps its
  // level. The mask marks it as not yet owned.
  cells_[OUTCOME]->setData(what.piece ? enhanceToNew(what.piece, 1) : nullptr);
  cells_[OUTCOME]->setState(what.piece ? QZItemPageCell::MASKED : QZItemPageCell::NORMAL);
  cost_->setNeeded(what.piece ? getItemEnhanceSpiritCost(what.piece) : 0);
  offerStones(what.piece);
  showChance(what);
}

/// Offers to buy a stone. Its grade is the piece's next level, but 5 at most. Returns false for legends, and without a
/// piece.
bool QZEnhanceLayer::offerStone() {
  constexpr int kFirst = 502122, kBest = 4;
  const Gear* piece = whatLiesThere().piece;
  if (!piece || isLegend(piece)) return false;
  // The ids of the stones are consecutive: a piece of level 0 gets 502122, level 2 gets 502124,
  // and level 4 or higher gets 502126.
  quickBuy(*this, kFirst + std::min(getItemEnhanceLevel(piece), kBest));
  return true;
}

/// Sets the stones that the player can choose, which depend on the piece.
void QZEnhanceLayer::offerStones(const Gear* piece) {
  for (int slot = FIRST_STONE; slot <= LAST_STONE; ++slot) {
    // Without a piece the list is empty on purpose, and its message asks the player to choose the
    // piece first.
    if (!piece)
      slots_->setList(
          slot, [] { return QZItemDataSource::Items(); }, "请先选择装备");
    else if (isLegend(piece))
      slots_->setList(slot, LIST_COLORED_GLAZE, "没有琉璃石");
    else
      slots_->setList(slot, LIST_ENHANCE_STONES, "没有强化石");
  }
}

/// Fills the slots of runes whose "automatic" box is checked.
void QZEnhanceLayer::placeRunes() {
  for (const Rune& rune : kRunes) {
    boxes_[rune.tag]->setChecked(rune.isAutomatic(), false);
    // A rune that already lies there isn't reserved a second time. placeRune is tried only if the
    // box is checked.
    const bool placed = slots_->itemAt(rune.tag) || (rune.isAutomatic() && placeRune(rune));
    // The cell shows the rune in any case. The mask tells the player that none has been placed.
    cells_[rune.tag]->setData(createItemByID(rune.id));
    cells_[rune.tag]->setState(placed ? QZItemPageCell::NORMAL : QZItemPageCell::MASKED);
  }
}

void QZEnhanceLayer::showChance(const Enhancing& what) {
  const auto show = [](Label& label, const char* words, float percent) {
    char number[16];
    // Only the displayed number is capped at 100. With the cap, the longest usual text is
    // "100.00%", which fits well into the buffer.
    snprintf(number, sizeof number, "%.2f%%", static_cast<double>(std::min(percent, 100.f)));
    label.setString(std::string(words) + number);
  };
  // Without a piece all three values are 0: the page shows "0.00%" and hides both bonuses.
  const float percent = what.piece ? what.calculateEnhancePercent() : 0, rp = what.piece ? what.piece->getRp() : 0;
  const float activity = what.piece ? activityFor(what.piece) : 0;
  show(*percent_, "成功率 ", percent);
  show(*rp_, "人品加成 ", rp);
  show(*activity_, "活动加成 ", activity);
  hopeless_->setString(what.piece ? needed(what.piece) : "");
  hopeless_->setVisible(isHopeless(what));
  rp_->setVisible(percent > 0 && rp > 0);
  activity_->setVisible(activity > 0);
}

// --- Runes

bool QZEnhanceLayer::placeRune(const Rune& rune) {
  // Reserves one unit directly on the bench. placesItself and pageCellTouched therefore call
  // updateContent afterwards, and placeRunes is itself a part of it.
  return slots_->getBench().reserve(bag().anyItemByDataID(rune.id), 1, rune.tag);
}

void QZEnhanceLayer::pageCellTouched(QZItemPage*, QZItemPageCell*, int tag) {
  if (tag == OUTCOME) {
    if (Gear* piece = whatLiesThere().piece)
      showOver(*this, QZEnhancementWindow::create(piece, QZEnhancementWindow::preview));
    return;
  }
  // The result was handled above, so the tag is that of a rune: LUCKY gives index 1, GRACE index
  // 0.
  const Rune& rune = kRunes[tag == LUCKY];
  if (slots_->itemAt(tag)) {
    // An automatic rune stays, because updateContent would put it back at once. The player has to
    // uncheck its box first.
    if (!rune.isAutomatic()) slots_->getBench().clear(tag);
  } else if (!placeRune(rune)) {
    quickBuy(*this, rune.id);
  }
  updateContent();
}

// The setting is stored before anything else, because both calls below read it through
// isAutomatic.
void QZEnhanceLayer::placesItself(const Rune& rune, int event) {
  (player().*rune.setPlacesItself)(event == QZCheckBox::CHECKED);
  if (event == QZCheckBox::CHECKED) hasRunesThatPlaceThemselves();
  updateContent();
}

/// Offers to buy a missing rune. If the player declines, its box is unchecked, and the next attempt works without it.
bool QZEnhanceLayer::hasRunesThatPlaceThemselves() {
  for (const Rune& rune : kRunes) {
    // Passes over runes that aren't wanted, already lie there or can be placed now. The first one
    // that is left ends the loop with a question. If both are missing, the grace rune is asked
    // about first and the lucky one at the next attempt.
    if (!rune.isAutomatic() || slots_->itemAt(rune.tag) || placeRune(rune)) continue;
    confirm(
        "当前没有" + rune.getName() + "，是否进行购买？",
        [board = Weak<QZEnhanceLayer>(this), &rune] {
          if (board) quickBuy(*board, rune.id);
        },
        15,
        [board = Weak<QZEnhanceLayer>(this), &rune] {
          (player().*rune.setPlacesItself)(false);
          // The setting belongs to the player and is changed even if the page is gone; only the
          // refresh needs the page.
          if (board) board->updateContent();
        });
    // Stops the current attempt whatever the player answers. After buying, the button has to be
    // pressed again.
    return false;
  }
  return true;
}

// --- Enhancing

/// Empties all slots except that of the piece.
void QZEnhanceLayer::takeOut() {
  // Clears the others on the bench and only the last one through slots_, so that the page is
  // redrawn once, not for each slot.
  for (int slot = LUCKY; slot < LAST_STONE; ++slot) slots_->getBench().clear(slot);
  slots_->clear(LAST_STONE);  // updates the page
}

void QZEnhanceLayer::enhance(Object*) {
  const Enhancing what = whatLiesThere();
  // May place runes after `what` was read. That does no harm to the attempt, since enhanceNow
  // reads the slots again.
  if (what.piece && !hasRunesThatPlaceThemselves()) return;
  // A rehearsal succeeds regardless of the chance, so no warning is shown for it.
  if (what.isRehearsal || !isHopeless(what)) return enhanceNow();
  confirm("成功率" + needed(what.piece) + "。现在强化只会白费灵魂和宝石，装备还可能降级。确定要强化吗？",
          {this, &QZEnhanceLayer::enhanceNow});
}

void QZEnhanceLayer::enhanceNow() {
  // Read before takeOut empties the slots, and read anew because the player may have taken time to
  // confirm.
  const Enhancing what = whatLiesThere();
  showRefusal(QZEnhanceManager::sharedManager()->enhance(*this, what, {this, &QZEnhanceLayer::enhanced}));
  takeOut();
}

void QZEnhanceLayer::enhanced(Enhanced result) {
  // The rehearsal counts for one attempt. The flag is dropped here, not in enhanceNow, so it lasts
  // until an attempt has a result.
  isRehearsal_ = false;
  if (result.succeeded) {
    auto* window = QZEnhancementWindow::create(result.piece, QZEnhancementWindow::result);
    showOver(*this, window);
    return finishLessonStep(AlchemyLessons::kEnhance, *window->getConfirmButton()->getCore());
  }
  // A failure may raise the piece's bonus for later attempts and may also cost it a level; the tip
  // names whichever happened.
  if (result.rpGained > 0)
    showTip(result.demoted ? "强化失败，装备降级！ 人品上涨！ " : "强化失败，人品上涨！ ");
  else
    showTip(result.demoted ? "强化失败，装备降级 ！ " : "强化失败！ ");
}
