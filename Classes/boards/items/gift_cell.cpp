/*
 * Shows an item as a small picture with labels for its amount, level and degree, and explains it
 * when tapped. The parts are children whose tags and drawing order come from one enum, so each can
 * be replaced without touching the others. setGiftItem() exchanges the picture and resets the
 * amount, but leaves the labels for level and degree to showImprovements() or the setters. A tap
 * goes to the cell's own handler if there is one, otherwise to explain().
 */
#include "Classes/boards/items/gift_cell.h"

#include "Classes/boards/item_window/item_info_layer.h"
#include "Classes/boards/items/word_plate.h"
#include "Classes/items/gear/gear.h"
#include "Classes/pets/body/pet_figure.h"
#include "Classes/pictures/skeleton_animation.h"
#include "Classes/ui/boards/show_over.h"

using namespace ui;

namespace {

/// The parts of a cell, from bottom to top.
enum Part : int { GROUND, PICTURE, AMOUNT, LEVEL, STEPS };

const WordPlate kLevel{LEVEL, "frm_corner_mark.png", at(kTopLeft).by(kTopLeft), 12, kWhite, 12};
const WordPlate kSteps{STEPS, "frm_center_mark.png", at(kBottom, 2, 2).by(kBottom), 8, kYellow};

// Here 0 means that a value exists but isn't known yet.
std::string orUnknown(int value) { return value ? std::to_string(value) : "?"; }

/// Creates the picture: an animated pet, or the icon of an item.
Node* pictureOf(const QZItem& item) {
  constexpr float kRoom = 44;
  Node* figure = item.getData()->type == PET_DATA ? createPetFigure(item.getDataID()) : nullptr;
  // Also used for a pet that has no figure.
  if (!figure) return QZSprite::create(item.getItemImgPath());
  shrinkTo(*figure, kRoom, kRoom);
  Node* middle = Node::create();  // a pet's position is at its feet
  // Moves the figure down by half its scaled height, to centre it on the node. One that is 88 high
  // and scaled by 0.5 is placed at -22.
  lay(*middle, {{figure, at(0, -figure->getContentSize().height * figure->getScaleY() / 2)}});
  return middle;
}

}  // namespace

QZGiftCell* QZGiftCell::createByID(int dataId) {
  QZItem* item = createPreviewItemByID(dataId);
  QZGiftCell* cell = item ? create(item) : nullptr;
  // Clears the number that setGiftItem() has just taken from the preview item.
  if (cell) cell->setGiftNum(0);
  return cell;
}

bool QZGiftCell::init(QZItem* item, const Look& look) {
  look_ = look;
  setSwallowsTouches(false);
  setAnchorIgnoredForPosition(false);
  setAnchorPoint(kCentre);
  setCascadeOpacityEnabled(true);
  Node* ground = picture(look.ground);
  setContentSize(ground->getContentSize());
  lay(*this, {{ground, at(kCentre), GROUND, GROUND}});
  setGiftItem(item);
  return true;
}

void QZGiftCell::setGiftItem(QZItem* item) {
  item_ = item;
  // Without this, the old picture would stay under the new one. It also leaves the cell without a
  // picture if the item is null.
  removeChildByTag(PICTURE);
  if (item) lay(*this, {{pictureOf(*item), at(kCentre), PICTURE, PICTURE}});
  // The new picture doesn't have the cell's scale yet. For a pet this scales the node around the
  // figure, so the figure keeps the scale that made it fit.
  setGiftSpriteScaleRate(scale_);
  setGiftNum(item ? static_cast<int>(item->getAmount()) : 0);
}

// --- Labels on the picture

void QZGiftCell::setGiftNumRange(int low, int high) {
  // 2 and 5 give "2~5", 3 and 3 give "x3". Two equal numbers of 0 or less give an empty text.
  const std::string words = low != high ? std::to_string(low) + "~" + std::to_string(high)
                            : low > 0   ? "x" + std::to_string(low)
                                        : "";
  const auto [x, y] = look_.amountInset;
  const WordPlate plate = look_.hasPlate
                              ? WordPlate{AMOUNT, "frm_corner_mark.png", at(kBottomRight).by(kBottomRight), 12, kWhite}
                              : WordPlate{AMOUNT, nullptr, at(kBottomRight, -x, y).by(kBottomRight), 0, kBrown};
  plate.write(*this, words);
}

// A negative number clears the label, 0 gives "?阶" and 3 gives "3阶". The level below follows the
// same rule, with "+?" and "+3".
void QZGiftCell::setGiftDegree(int degree) { kSteps.write(*this, degree < 0 ? "" : orUnknown(degree) + "阶"); }
void QZGiftCell::setGiftEnhanceGrade(int level) { kLevel.write(*this, level < 0 ? "" : "+" + orUnknown(level)); }

void QZGiftCell::showImprovements() {
  const auto* gear = dynamic_cast<const Gear*>(item_.get());
  // Translates an attribute for the two setters: 0 if the gear's value is still open, -1 if the
  // item has none or it is 0, otherwise the value. A plain 0 must not be passed on, since it would
  // appear as "?".
  const auto improved = [&](const char* key) {
    if (gear && gear->isAttributeFloating(key)) return 0;  // shown as "?"
    const int value = item_ ? static_cast<int>(valueOr(item_->getAttribute(key))) : 0;
    return value ? value : -1;
  };
  setGiftDegree(improved(DEGREE));
  setGiftEnhanceGrade(improved(ENHANCEMENT));
}

void QZGiftCell::setGiftSpriteScaleRate(float scale) {
  scale_ = scale;
  if (Node* shown = getChildByTag(PICTURE)) shown->setScale(scale);
}

// --- Touches

void QZGiftCell::showPressed(Node&, bool pressed) {
  // The picture is missing if the cell has no item, so each part is looked up first.
  for (const int part : {GROUND, PICTURE})
    if (Node* there = getChildByTag(part)) there->setColor(pressed ? QZSingleButton::kPressed : kWhite);
}

void QZGiftCell::tapped(Node&) {
  if (const auto& own = getTapped())
    own(this);
  else if (item_)
    explain();
}

void QZGiftCell::explain() {
  const auto [width, height] = getContentSize();
  const Point place = toWorld({width / 2, height / 2});
  // The preview function returns a window that is already rendered. The other one returns it
  // without blocks, so it is filled and rendered below, without buttons.
  QZItemInfoLayer* window = getIsPreview() ? QZItemInfoLayer::autoCreatePreviewItemInfoLayer(item_, place)
                                           : CreateItemInfoLayer(place, item_);
  if (!window) return;
  if (!getIsPreview()) {
    window->setShowMode(QZItemInfoLayer::SHOW_ONLY);
    window->renderBlocks();
  }
  showOver(*this, window);
}
