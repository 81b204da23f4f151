/*
 * Collects descriptions of blocks and a set of button flags, and turns them into nodes only in
 * renderBlocks(). Until then addBlock(), setShowMode() and the setters just fill maps, so their
 * changes appear with the next rendering. Each block is drawn by its creator from the data that
 * paramOf() puts together, and the foot then gets a row of buttons. Taps and closing go to the
 * delegate as numbers. The rows of itemBlocks() and itemButtons() decide what suits an item, so
 * most functions here need an item that isn't null.
 */
#include "Classes/boards/item_window/item_info_layer.h"

#include "Classes/boards/item_window/block_lines.h"
#include "Classes/boards/item_window/item_blocks.h"
#include "Classes/boards/item_window/item_buttons.h"
#include "Classes/boards/item_window/item_entries.h"
#include "Classes/data/data_manager.h"
#include "Classes/data/items/item_data.h"
#include "Classes/items/gear/gear.h"
#include "Classes/lib/find.h"
#include "Classes/ui/layout/layout.h"

using namespace ui;

namespace {

constexpr int kForgeKey = 7;
constexpr int kSellButtons = QZItemInfoLayer::BUTTON_SELL | QZItemInfoLayer::BUTTON_SELL_ELSEWHERE;

constexpr Size kButton{47, 25};
constexpr float kButtonGap = 3, kFootHeight = 34, kFootMiddle = 19;
constexpr float kSharedMargin = 6;  // the footer begins in the margin that other panels have below their blocks

}  // namespace

bool QZItemInfoLayer::init(Point origin, QZItem* item, QZItem* compareItem) {
  item_ = item;
  // An item isn't compared with itself: it is then shown alone, in the narrower window.
  compareItem_ = compareItem == item ? nullptr : compareItem;
  return item && InfoBlocks::init(origin);
}

QZItemInfoLayer* QZItemInfoLayer::autoCreatePreviewItemInfoLayer(QZItem* item, Point origin) {
  auto* gear = dynamic_cast<Gear*>(item);
  // Gear that isn't promised is replaced by a preview made from its data ID, so the window doesn't
  // show the values of this particular piece. If no preview can be made, the item becomes null and
  // the check of the window below ends the function.
  if (gear && !gear->isPromised()) item = gear = static_cast<Gear*>(createPreviewItemByID(item->getDataID()));
  QZItemInfoLayer* window = CreateItemInfoLayer(origin, item);
  if (!window) return nullptr;
  if (AnyItemWindow::find(*item)) {
    // special windows create their own blocks
  } else if (gear) {
    // These are positions in the list below: the name is entry 0 and the degree entry 5. The key
    // is counted up even if a block doesn't suit the gear, so both stay valid when another block
    // is left out. Change them together with the list.
    constexpr int kName = 0, kDegree = 5;
    int key = 0;
    for (BLOCK_TYPE type : {BLOCK_NAME, BLOCK_TYPE_INFO, BLOCK_ATTRIBUTE_RANGE, BLOCK_MAGIC_ATTRIBUTE, BLOCK_AURA_SLOTS,
                            BLOCK_DEGREE, BLOCK_EXPIRE_TIME, BLOCK_DESCRIPTION})
      window->addBlock(key++, type);
    const bool openDegree = gear->isAttributeFloating(DEGREE), openGrade = gear->isAttributeFloating(ITEM_GRADE);
    // The parameters are read only when the blocks are rendered, so they can be set after the
    // blocks were added. The enhancement also counts as unknown if degree and grade are both open.
    window->params_[kName].unknownEnhance = gear->isAttributeFloating(ENHANCEMENT) || (openDegree && openGrade);
    window->params_[kName].unknownGrade = openGrade;
    window->params_[kDegree].unknownEnhance = openDegree;
  } else {
    window->setShowMode(SHOW_BAG_ACTIONS);
  }
  // Has to follow setShowMode(), which switches on the buttons of the bag and the one for the
  // chat.
  window->setVisbleButtonFlag(0);
  window->renderBlocks();
  return window;
}

QZItemInfoLayer* QZItemInfoLayer::autoCreatePreviewItemInfoLayerByID(int dataId, Point origin) {
  return autoCreatePreviewItemInfoLayer(createPreviewItemByID(dataId), origin);
}

// --- Content

void QZItemInfoLayer::setShowMode(int modes) {
  // A row with key 0 is never added by default, only by an explicit addBlock(). A row without a
  // `usual` condition is always tried.
  for (const ItemBlock& block : itemBlocks())
    if (block.key && (!block.usual || block.usual(*item_, compareItem_))) addBlock(block.key, block.type);
  // A forge manual also shows the attributes of the item that it produces.
  if (const auto* manual = dynamic_cast<const QZForgeManualData*>(item_->getData()))
    addAttributeBlockForForge(createItemByID(static_cast<int>(manual->output_id)));
  // This replaces the flags instead of adding to them, so addButton() has an effect only after
  // this call. SHOW_ONLY merely leaves out the chat button here; combined with another mode, that
  // mode's buttons are still added.
  setVisbleButtonFlag(modes & SHOW_ONLY ? 0 : BUTTON_SHOW);
  if (modes & SHOW_EQUIP_ACTIONS)
    for (BUTTON_FLAG button :
         {BUTTON_EQUIP, BUTTON_UNLOAD, BUTTON_ENHANCE, BUTTON_RAISE_DEGREE, BUTTON_CROSS_DISASTER, BUTTON_EXTRACT})
      addButton(button);
  if (modes & SHOW_WORN_ACTIONS) addButton(BUTTON_CHANGE);
  if (modes & SHOW_BAG_ACTIONS)
    for (BUTTON_FLAG button : {BUTTON_FORGE, BUTTON_SELL_ELSEWHERE, BUTTON_USE, BUTTON_OPEN_ALL}) addButton(button);
}

std::string QZItemInfoLayer::getButtonText(BUTTON_FLAG flag) const {
  // A text set for this window takes precedence over the one in the table, even if it is empty.
  if (const auto own = buttonTexts_.find(flag); own != buttonTexts_.end()) return own->second;
  for (const ItemButton& button : itemButtons())
    if (button.flag == flag) return button.text;
  return {};
}

bool QZItemInfoLayer::addBlock(int key, BLOCK_TYPE type) {
  // A type can have several rows, for different kinds of items, and the first suitable one is
  // used. A row without a condition suits every item that has an item record.
  const auto suits = [this](const ItemBlock& block) {
    const bool isForPets = block.suits == isPetItem;  // pets have no item record
    return (isForPets || item_->getItemData()) && (!block.suits || block.suits(*item_, compareItem_));
  };
  for (const ItemBlock& block : itemBlocks())
    if (block.type == type && suits(block)) return addBlock(key, {{}, block.draw, block.hasSplitLine});
  return false;
}

// An existing block is kept: emplace() doesn't overwrite, and the result is then false. To replace
// a block, remove it first.
bool QZItemInfoLayer::addBlock(int key, QZBlockDesc block) { return descs_.emplace(key, std::move(block)).second; }

const QZBlockDesc* QZItemInfoLayer::getBlockDesc(int key) const { return findAt(descs_, key); }

void QZItemInfoLayer::addAttributeBlockForForge(QZItem* item) {
  if (!item) return;
  // With its own item under this key, paramOf() draws the block from the forged item instead of
  // the window's. Whether the block applies is still tested with the window's item.
  params_[kForgeKey].item = item;
  addBlock(kForgeKey, BLOCK_ATTRIBUTE_RANGE);
}

/// Returns the data for a block: its own items if they were set, otherwise those of the window.
QZBlockParam QZItemInfoLayer::paramOf(int key) {
  // Works on a copy, so the defaults filled in below aren't stored and later changes to the
  // window's stones still reach the block.
  QZBlockParam param = params_.contains(key) ? params_[key] : QZBlockParam();
  if (!param.item) param.item = item_;
  if (!param.compareItem) param.compareItem = compareItem_;
  if (param.items.empty()) param.items = stones_;
  param.infoLayer = this;
  return param;
}

// --- Layout

void QZItemInfoLayer::renderBlocks() {
  clearBlocks();
  // Cleared before the creators run, since a sell button created along with a block is entered in
  // this map and has to stay there.
  buttons_.clear();
  footButtons_.clear();
  // The sell buttons are left out of the foot because createSellButton() makes the one beside the
  // price.
  for (const ItemButton& button : itemButtons())
    if (button.flag & getVisbleButtonFlag() & ~kSellButtons && button.isThere(*item_)) footButtons_.push_back(&button);

  constexpr float kAlone = 238, kCompared = 350, kSides = 36;
  // Each button takes 47 + 3 = 50. Four need 4 * 50 + 36 = 236 and fit into 238, while five widen
  // the window to 286. A comparison has room for six.
  width_ = std::max(compareItem_ ? kCompared : kAlone,
                    static_cast<float>(footButtons_.size()) * (kButton.width + kButtonGap) + kSides);
  // The width must be final before the first creator runs, because creators can ask for it through
  // getBlockWidth(). That is why there are two loops.
  for (const auto& [key, desc] : descs_) width_ = std::max(width_, desc.size.width);
  for (const auto& [key, desc] : descs_) {
    Node* block = desc.creator ? desc.creator(paramOf(key)) : nullptr;
    // A creator may return null if it has nothing to show. Without a fixed size the block is then
    // dropped; with one, an empty node keeps the space.
    if (!block && desc.size == Size()) continue;
    if (!block) block = Node::create();
    if (desc.size != Size()) block->setContentSize(desc.size);
    InfoBlocks::addBlock(key, block, desc.hasSplitLine);
  }
  InfoBlocks::renderBlocks();
  renderFoot();
}

Size QZItemInfoLayer::viewSize() const {
  const Size blocks = InfoBlocks::viewSize();
  // The foot adds only 34 - 6 = 28, as it overlaps the margin below the blocks.
  return {std::max(blocks.width, width_), blocks.height + (hasFoot() ? kFootHeight - kSharedMargin : 0)};
}

float QZItemInfoLayer::footHeight() const { return hasFoot() ? kFootHeight : 0; }

bool QZItemInfoLayer::hasFoot() const {
  // Without buttons there is still a foot if buttons were requested but the item is cooling down
  // in a fight; renderFoot() then writes the reason there.
  return !footButtons_.empty() || (getVisbleButtonFlag() && isCoolingDownInFight(*item_));
}

void QZItemInfoLayer::renderFoot() {
  if (!hasFoot()) return;
  Node& foot = *getInfoContainer()->getFoot();
  const bool scrolls = viewSize().height > getContentSize().height;
  // no line is needed if a description separates the blocks from the buttons
  if (scrolls || footButtons_.empty() || item_->getIntroduction().empty()) drawLine(foot, kFootHeight);
  if (footButtons_.empty())
    lay(foot, {{infoText(kWhyNotWhileCoolingDown, kRed), at(kBottom, 0, kFootMiddle).by(kCentre)}});
  const float step = kButton.width + kButtonGap;
  // Places the centres of the buttons evenly around the middle: two are at -25 and 25, three at
  // -50, 0 and 50.
  float x = -step * static_cast<float>(footButtons_.size() - 1) / 2;
  for (const ItemButton* button : footButtons_) {
    const auto flag = static_cast<BUTTON_FLAG>(button->flag);
    lay(foot, {{createButton(button->tag, getButtonText(flag)), at(kBottom, x, kFootMiddle)}});
    x += step;
  }
}

QZSingleButton* QZItemInfoLayer::createButton(int tag, const std::string& words) {
  auto* button = QZSingleButton::createWithDarkenSelectedEffect(
      tag, patch("btn_red_bg.png", kButton), text(words, {12, kWhite}), {this, &QZItemInfoLayer::buttonTouched});
  button->setLabelOffset({0, 2});
  buttons_[tag] = button;
  return button;
}

QZSingleButton* QZItemInfoLayer::createSellButton() {
  int tag = 0;
  for (const ItemButton& button : itemButtons())
    if (button.flag & getVisbleButtonFlag() & kSellButtons && button.isThere(*item_)) tag = button.tag;
  // Tag 0 means that neither sell button applies. If both do, the later row of the table provides
  // the tag. The text is that of BUTTON_SELL in either case.
  return tag ? createButton(tag, getButtonText(BUTTON_SELL)) : nullptr;
}

// --- On stage

Rect QZItemInfoLayer::getViewRegion() const {
  return getInfoContainer() ? getInfoContainer()->getViewRegion() : Rect();
}

void QZItemInfoLayer::moveToScreenCenter() {
  if (!getInfoContainer()) return;
  centred_ = true;
  const Size window = getContentSize(), view = getViewRegion().size;
  // Never negative: a panel of 200 in a window of 320 gets 60, and one taller than the window gets
  // 0.
  const float above = std::max(window.height - view.height, 0.f) / 2;
  getInfoContainer()->setScrollViewPosition({(window.width - view.width) / 2, above});
}

/// Centres the panel again if it was centred before.
void QZItemInfoLayer::onEnter() {
  InfoBlocks::onEnter();
  if (centred_) moveToScreenCenter();
}

void QZItemInfoLayer::setTouchPriority(int priority) {
  if (getInfoContainer()) getInfoContainer()->setTouchPriority(priority);
}

QZSingleButton* QZItemInfoLayer::buttonByTag(int tag) const { return findAt(buttons_, tag); }
void QZItemInfoLayer::setButtonEnabledByTag(int tag, bool enabled) {
  if (QZSingleButton* button = buttonByTag(tag)) button->setEnabled(enabled);
}
Point QZItemInfoLayer::getButtonPosInWorldSpace(int tag) const {
  const QZSingleButton* button = buttonByTag(tag);
  return button ? button->getCore()->toWorld({}) : Point();
}
Size QZItemInfoLayer::getButtonSize(int tag) const {
  const QZSingleButton* button = buttonByTag(tag);
  return button ? button->buttonBox().size : Size();
}

void QZItemInfoLayer::buttonTouched(Object* item) { report(dynamic_cast<Node*>(item)->getTag()); }

void QZItemInfoLayer::close() {
  // The delegate may remove the window while it handles the report, so this reference keeps it
  // alive until removeFromParent() is done.
  const Ref<Node> alive(this);
  report(2);
  removeFromParent();
}
