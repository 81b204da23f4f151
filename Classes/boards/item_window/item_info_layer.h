#pragma once
#include <string>
#include <utility>
#include <vector>

#include "Classes/items/item.h"
#include "Classes/ui/menus/info_blocks.h"

class QZItemInfoLayer;
class QZSingleButton;
struct ItemButton;

/// The data that a block is drawn from. The window fills in members that aren't set.
struct QZBlockParam {
  Ref<QZItem> item, compareItem;
  std::vector<Ref<QZItem>> items;   ///< stones chosen for forging
  std::vector<Ref<QZItem>> worn;    ///< all gear of the item's owner; empty: that of the player's hero
  std::vector<std::string> titles;  ///< above the two columns
  bool unknownEnhance = false;      ///< shows "+?", since the enhancement isn't known yet
  bool unknownGrade = false;
  QZItemInfoLayer* infoLayer = nullptr;
};

struct QZBlockDesc {
  using Creator = std::function<Node*(const QZBlockParam&)>;
  Size size;        ///< {}: the size of its content
  Creator creator;  ///< null: a gap
  bool hasSplitLine = false;
};

/// The window that describes an item, beside a second one if they are compared, with buttons. It performs no actions:
/// its delegate gets the tag of the tapped button, and 2 when the window closes. Call the functions in this order:
///   auto* window = CreateItemInfoLayer(place, item, worn);
///   window->setShowMode(QZItemInfoLayer::SHOW_EQUIP_ACTIONS | QZItemInfoLayer::SHOW_BAG_ACTIONS);
///   window->addBlock(10, QZItemInfoLayer::BLOCK_PRICE);
///   window->setWndDelegate(this);
///   window->renderBlocks();
///   addChild(window);
class QZItemInfoLayer : public InfoBlocks {
 public:
  /// Can be combined.
  enum SHOW_MODE : int {
    SHOW_EQUIP_ACTIONS = 1,  ///< put on, take off, improve
    SHOW_BAG_ACTIONS = 2,    ///< use, open, forge, sell
    SHOW_WORN_ACTIONS = 4,   ///< wear another item instead
    SHOW_PET_PREVIEW = 8,
    SHOW_ONLY = 16  ///< no buttons
  };

  /// A bit for each button, and the tag that the button reports. Texts and conditions are rows in item_buttons.cpp.
  enum BUTTON_FLAG : int {
    BUTTON_EQUIP = 1,              ///< tag 7
    BUTTON_UNLOAD = 2,             ///< tag 8
    BUTTON_ENHANCE = 4,            ///< tag 9
    BUTTON_SELL = 8,               ///< tag 10; beside the price
    BUTTON_FORGE = 16,             ///< tag 12
    BUTTON_SELL_ELSEWHERE = 32,    ///< tag 13; beside the price, added by SHOW_BAG_ACTIONS
    BUTTON_USE = 64,               ///< tag 14
    BUTTON_CHANGE = 128,           ///< tag 11; boards can set its text
    BUTTON_SHOW = 256,             ///< tag 15; shows the item in the chat
    BUTTON_RAISE_DEGREE = 512,     ///< tag 16
    BUTTON_CROSS_DISASTER = 1024,  ///< tag 17
    BUTTON_EXTRACT = 2048,         ///< tag 18
    BUTTON_ORIGIN = 4096,          ///< tag 20
    BUTTON_OPEN_ALL = 8192         ///< tag 21
  };

  /// The available blocks; their rows are in item_blocks.cpp.
  enum BLOCK_TYPE : int {
    BLOCK_TITLE_COMPARE = 1,
    BLOCK_NAME = 2,
    BLOCK_TYPE_INFO = 3,
    BLOCK_MAGIC_ATTRIBUTE = 4,
    BLOCK_ATTRIBUTE = 5,
    BLOCK_DEGREE = 6,
    BLOCK_ATTRIBUTE_RANGE = 7,
    BLOCK_AURA_SLOTS = 8,
    BLOCK_SUIT = 9,
    BLOCK_PRICE = 10,
    BLOCK_EXPIRE_TIME = 11,
    BLOCK_AURA_BALL_LIMIT = 12,
    BLOCK_DESCRIPTION = 13,
    BLOCK_TAOISM_INFO = 14,
    BLOCK_TAOISM_SOURCE = 15,
    BLOCK_KARMA = 16,
    BLOCK_GRADE_EXP = 17,
    BLOCK_PET_NAME = 18,
    BLOCK_PET_ATTRIBUTE = 19,
    BLOCK_PET_SKILL = 20
  };

  /// Opens beside `origin`, a position on the stage. Returns null if there is no item.
  static QZItemInfoLayer* create(Point origin, QZItem* item, QZItem* compareItem = nullptr) {
    return make<QZItemInfoLayer>(origin, item, compareItem);
  }
  using InfoBlocks::init;
  virtual bool init(Point origin, QZItem* item, QZItem* compareItem);

  // --- For rewards and goods: a complete window without buttons. Returns null if there is no item.
  static QZItemInfoLayer* autoCreatePreviewItemInfoLayer(QZItem* item, Point origin);

  // --- Content: the blocks that apply to the item, and the buttons of these modes
  void setShowMode(int modes);

  void addButton(BUTTON_FLAG button) { setVisbleButtonFlag(getVisbleButtonFlag() | button); }
  QZ_PROPERTY(int, getVisbleButtonFlag, setVisbleButtonFlag);
  void setButtonText(BUTTON_FLAG button, std::string text) { buttonTexts_[button] = std::move(text); }
  std::string getButtonText(BUTTON_FLAG button) const;

  /// Blocks are sorted by key; the keys of the default ones are in item_blocks.cpp. Returns false if the key is in use,
  /// or the block doesn't apply to this item.
  bool addBlock(int key, BLOCK_TYPE type);
  bool addBlock(int key, QZBlockDesc block);
  bool addBlock(int key, Size size, QZBlockDesc::Creator creator, bool hasSplitLine) {
    return addBlock(key, QZBlockDesc{size, std::move(creator), hasSplitLine});
  }
  void setBlockCreatorParamByKey(int key, QZBlockParam param) { params_[key] = std::move(param); }

  /// Adds the values that the item could have after forging with the added stones.
  void addAttributeBlockForForge(QZItem* item);
  void addStoneForForge(QZItem* stone) { stones_.emplace_back(stone); }

  /// Rebuilds the window from its blocks and buttons.
  void renderBlocks() override;

  // --- On stage
  QZItem* getItem() const { return item_; }
  QZItem* getCompareItem() const { return compareItem_; }
  Rect getViewRegion() const;
  float getBlockWidth() const { return width_; }
  float getRightPosX() const { return width_ - 140; }  ///< left edge of the compared item's column
  void moveToScreenCenter();
  void setTouchPriority(int priority) override;  ///< priority of the panel
  Point getButtonPosInWorldSpace(int tag) const;
  Size getButtonSize(int tag) const;
  void close();
  void wndWillBeRemoved(Layer*) override { close(); }
  void buttonTouched(Object* item);
  /// Creates the button beside the price; null if the item can't be sold.
  QZSingleButton* createSellButton();

  Size viewSize() const override;
  float footHeight() const override;
  void onEnter() override;

  // --- Public API, unused in this repository
  static QZItemInfoLayer* autoCreatePreviewItemInfoLayerByID(int dataId, Point origin);
  void removeButton(BUTTON_FLAG button) { setVisbleButtonFlag(getVisbleButtonFlag() & ~button); }
  void removeBlock(int key) { descs_.erase(key); }
  const QZBlockDesc* getBlockDesc(int key) const;
  void setButtonEnabledByTag(int tag, bool enabled);

 private:
  QZBlockParam paramOf(int key);
  bool hasFoot() const;
  void renderFoot();
  QZSingleButton* createButton(int tag, const std::string& text);
  QZSingleButton* buttonByTag(int tag) const;

  Ref<QZItem> item_, compareItem_;
  std::map<int, QZBlockDesc> descs_;
  std::map<int, QZBlockParam> params_;
  std::map<int, std::string> buttonTexts_;
  std::vector<Ref<QZItem>> stones_;

  float width_ = 0;
  std::vector<const ItemButton*> footButtons_;
  std::map<int, Ref<QZSingleButton>> buttons_;  // by tag, including the one beside the price
  bool centred_ = false;
};

/// Creates the window for this kind of item (item_entries.h). Returns null if there is no item.
QZItemInfoLayer* CreateItemInfoLayer(Point origin, QZItem* item, QZItem* compareItem = nullptr);
