// The window of another player's artifact, beside the player's own.
#include "Classes/account/player.h"
#include "Classes/boards/artifact/artifact_parts.h"
#include "Classes/boards/item_window/block_lines.h"
#include "Classes/boards/item_window/item_entries.h"
#include "Classes/boards/items/value_rows.h"
#include "Classes/heroes/hero.h"
#include "Classes/items/artifact/artifact_item.h"

namespace {

// The cast is unchecked: the item must be a QZArtifactItem, as it is for the window registered
// below.
const QZArtifactObj& artifactOf(const QZItem& item) { return static_cast<const QZArtifactItem&>(item).getArtifact(); }

// The heading tells the columns apart. Without a second artifact there is one general heading;
// otherwise the item's address decides whether the column is the one being shown or the player's
// own.
Node* nameBlock(const QZBlockParam& param) {
  BlockLines lines(param);
  lines.add("", [&](QZItem& item) {
    return infoText(!param.compareItem ? "所晒神器" : &item == param.item ? "所晒灵物" : "我的灵物");
  });
  lines.add("名称", [](QZItem& item) { return infoName(item.getName(), item.getGrade()); });
  lines.add("品阶", [](QZItem& item) { return infoText(artifactOf(item).getLevelName()); });
  return lines.block();
}

Node* attributeBlock(const QZBlockParam& param) {
  BlockLines lines(param);
  for (const char* key : {HP, MP, STR, DEF, CRITICAL, MAG_DEF, HP_RECOVER, MP_RECOVER, IMMUNITY, GODPOWER})
    lines.add(getReadableAttributeNameInStr(key), [&](QZItem& item) -> BlockLines::Said {
      // The shown artifact is measured against the player's: own 100 and shown 120 give
      // changeOf(key, 100, 120). The player's own column gets Change::none, and so does a window
      // without comparison, where compareItem is null and must not be read.
      const float value = item.getAttribute(key);
      const bool isCompared = param.compareItem && &item == param.item;
      const Change change = isCompared ? changeOf(key, param.compareItem->getAttribute(key), value) : Change::none;
      return {infoText(artifactValueInStr(key, value), colorOf(change, true)), arrowFor(change)};
    });
  return lines.block();
}

Node* descriptionBlock(const QZBlockParam& param) {
  const std::string words = param.item->getIntroduction();
  // An item without an introduction yields no block instead of an empty one.
  if (words.empty()) return nullptr;
  BlockLines lines(param);
  lines.add(lines.paragraph(words));
  return lines.block();
}

const ItemWindow<QZArtifactItem> registration([](Point origin, QZItem* item) {
  QZArtifactObj& own = player().getHero()->getRoleInfoDesc().getArtifact();
  // Artifacts are compared by address, not by value. If the shown one is the player's own, or the
  // player's artifact isn't open yet, nullptr is passed and the blocks have nothing to compare
  // with.
  const bool comparable = player().isArtifactOpen() && &artifactOf(*item) != &own;
  auto* window = QZItemInfoLayer::create(origin, item, comparable ? QZArtifactItem::create(&own) : nullptr);
  window->addBlock(0, {{}, nameBlock});
  window->addBlock(1, {{}, attributeBlock, true});
  window->addBlock(2, {{}, descriptionBlock, true});
  return window;
});

}  // namespace
