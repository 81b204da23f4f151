/*
 * Shows a handbook entry as an item window made of blocks, with a preview of the hero beside it if
 * the hero can wear the piece. init creates a sample piece from the entry and decides whether it
 * suits the hero. The name and the origins are drawn from the entry itself, the other blocks from
 * the sample. viewSize and renderBlocks both depend on suitsHero_, so that the room for the
 * preview and the preview itself appear together.
 */
#include "Classes/boards/item_window/block_lines.h"
#include "Classes/boards/item_window/item_blocks.h"
#include "Classes/boards/item_window/item_entries.h"
#include "Classes/boards/item_window/item_info_layer.h"
#include "Classes/data/items/equip_data.h"
#include "Classes/data/items/item_data.h"
#include "Classes/heroes/body/hero_figure.h"
#include "Classes/heroes/hero.h"
#include "Classes/items/gear/equip_item.h"
#include "Classes/items/handbook/illustrated_item.h"
#include "Classes/items/handbook/illustrated_manager.h"
#include "Classes/ui/layout/layout.h"

using namespace ui;

namespace {

/// The handbook's page about a piece of gear: possible attributes, where to find it with buttons that lead there, and a
/// preview of the player's hero wearing it.
class QZItemIllustratedLayer : public QZItemInfoLayer {
 public:
  static QZItemIllustratedLayer* create(Point origin, QZItem* entry) {
    return make<QZItemIllustratedLayer>(origin, entry);
  }
  using QZItemInfoLayer::init;
  bool init(Point origin, QZItem* entry);
  Size viewSize() const override;
  void renderBlocks() override;

 private:
  Node* nameBlock(const QZBlockParam& param) const;
  Node* originBlock(const QZBlockParam& param);
  Node* heroWearingIt(float height) const;

  Ref<QZItem> piece_;  // one of the pieces that the entry describes
  // Set once in init. It also guarantees that piece_ is a QZEquipItem, which heroWearingIt relies
  // on.
  bool suitsHero_ = false;
};

// Makes this the window for QZItemIllustrated entries. init and originBlock cast the entry to that
// type without a check.
const ItemWindow<QZItemIllustrated> registration{QZItemIllustratedLayer::create};

enum Key : int { NAME, TYPE, RANGES, ORIGINS, DESCRIPTION };
// The blocks that are taken over from the common item blocks, each with the key it gets in this
// window.
constexpr struct {
  Key key;
  QZItemInfoLayer::BLOCK_TYPE type;
} kUsualBlocks[] = {{TYPE, QZItemInfoLayer::BLOCK_TYPE_INFO},
                    {RANGES, QZItemInfoLayer::BLOCK_ATTRIBUTE_RANGE},
                    {DESCRIPTION, QZItemInfoLayer::BLOCK_DESCRIPTION}};

constexpr float kHero = 120, kGap = 8;

// A null piece or one that isn't equipment gives false. A restriction of 0 admits every role;
// otherwise it must equal the hero's role id, so a piece restricted to 2 doesn't suit a hero with
// role 3.
bool canWear(const Hero& hero, const QZItem* piece) {
  const auto* equip = dynamic_cast<const QZEquipItem*>(piece);
  const unsigned wearer = equip ? equip->getEquipData()->role_id_restricted : 0;
  return equip && (!wearer || wearer == static_cast<unsigned>(hero.getRoleInfoDesc().getRoleID()));
}

}  // namespace

// Fails only if the base class does. If no sample piece can be created, the window still opens,
// with just the name and the origins.
bool QZItemIllustratedLayer::init(Point origin, QZItem* entry) {
  if (!QZItemInfoLayer::init(origin, entry, nullptr)) return false;
  addBlock(NAME, {{}, [this](const QZBlockParam& param) { return nameBlock(param); }});
  addBlock(ORIGINS, {{}, [this](const QZBlockParam& param) { return originBlock(param); }, true});
  piece_ = createMinAttrItemByData(static_cast<QZItemIllustrated*>(entry)->getIllustratedItem());
  suitsHero_ = canWear(shownHero(), piece_);
  if (!piece_) return true;
  // Looks up how to draw each usual block by its type. A type that isn't among the common blocks
  // is left out.
  for (const auto& [key, type] : kUsualBlocks)
    for (const ItemBlock& block : itemBlocks())
      if (block.type == type) addBlock(key, {{}, block.draw, block.hasSplitLine});
  // The window was opened with the entry, but these blocks describe a real piece, so each of them
  // is given the sample instead.
  for (const auto& usual : kUsualBlocks) setBlockCreatorParamByKey(usual.key, {.item = piece_});
  return true;
}

// --- Blocks

Node* QZItemIllustratedLayer::nameBlock(const QZBlockParam& param) const {
  BlockLines lines(param);
  lines.add(inARow({infoText("图鉴："), infoName(getItem()->getName(), getItem()->getGrade())}));
  return lines.block();
}

/// Each place has a button that leads there.
Node* QZItemIllustratedLayer::originBlock(const QZBlockParam& param) {
  constexpr Size kButton{43, 21};
  constexpr float kLine = 24, kSide = 18;
  const auto& origins = static_cast<QZItemIllustrated*>(getItem())->getIllustratedData()->origins;
  Node* block = Node::create();
  // One line of 24 for each origin: three origins make a block 72 high, with the lines centred at
  // -12, -36 and -60 from the top.
  block->setContentSize({param.infoLayer->getBlockWidth(), kLine * static_cast<float>(origins.size())});
  float y = -kLine / 2;
  for (const auto& origin : origins) {
    // Copies for the button's callback, which runs long after the loop's reference is gone.
    const int type = origin.type, value = origin.value;
    auto* words = text(QZItemIllustratedManager::isOriginLocked(type, value) ? "未解锁" : "前往", {9, kWhite});
    const auto go = [this, type, value](Object*) {
      // The window stays open if the way there fails, so the player can choose another origin.
      if (QZItemIllustratedManager::gotoOrigin(type, value)) close();
    };
    // The button's centre is 18 + 21.5 = 39.5 from the right, which leaves the same margin of 18
    // as the name has on the left.
    lay(*block, {{infoText(QZItemIllustratedManager::getOriginName(type, value)), at(kTopLeft, kSide, y).by(kLeft)},
                 {QZSingleButton::createWithDarkenSelectedEffect(0, patch("btn_red_bg.png", kButton), words, go),
                  at(kTopRight, -kSide - kButton.width / 2, y)}});
    y -= kLine;
  }
  // Without origins there is no block at all, rather than one of height 0.
  return origins.empty() ? nullptr : block;
}

// --- Preview of the hero

Size QZItemIllustratedLayer::viewSize() const {
  const auto [width, height] = QZItemInfoLayer::viewSize();
  // The preview takes 120 and a gap of 8, so the window becomes 128 wider.
  return {width + (suitsHero_ ? kHero + kGap : 0), height};
}

void QZItemIllustratedLayer::renderBlocks() {
  QZItemInfoLayer::renderBlocks();
  if (suitsHero_) lay(*getInfoContainer()->getContainer(), {{heroWearingIt(viewSize().height), at(kRight).by(kRight)}});
}

Node* QZItemIllustratedLayer::heroWearingIt(float height) const {
  constexpr float kScale = 1.8f, kFeet = 10;
  Node *panel = QZInfoContainer::create({kHero, height}), *cloud = picture("img_bg_role_cloud.png");
  const QZRoleInfoDesc& hero = shownHero().getRoleInfoDesc();
  HeroFigure* figure = HeroFigure::create(hero);
  lay(*panel, corners("img_corner_lt.png", 14, 14));
  lay(*panel, {{cloud, at(kCentre, 0, -40)}});
  if (!figure) return panel;
  // The cast holds because renderBlocks calls this method only if canWear has found a QZEquipItem.
  figure->show(hero, static_cast<QZEquipItem*>(piece_.get()));
  figure->setScale(kScale);
  // The figure is placed relative to the cloud, so moving the cloud moves both.
  lay(*panel, {{figure, {kBottom, {0, kFeet}, cloud}}});
  return panel;
}
