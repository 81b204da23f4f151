/*
 * Holds what the artifact pages share: the choice of hero, the format of attribute values, the
 * fragment cells and the rules window. ownedSplits looks up id and amount and leaves the drawing
 * to splitCell.
 */
#include "Classes/boards/artifact/artifact_parts.h"

#include "Classes/account/player.h"
#include "Classes/boards/items/word_plate.h"
#include "Classes/heroes/body/role_obj.h"
#include "Classes/items/bag/stacks.h"
#include "Classes/ui/boards/show_over.h"
#include "Classes/ui/windows/easy_info_alert_layer.h"

using namespace ui;

// Outside a fight there is no fighting body, and the player must have a hero then, because the
// result is a reference.
Hero& artifactHero() {
  const QZRoleObj* body = QZRoleObj::fighting();
  return body ? body->getHero() : *player().getHero();
}

std::string artifactValueInStr(std::string_view key, float value) {
  const bool isRate = isAttributeInPercentage(key);
  char text[32];
  // Rates are fractions and are scaled first: .05 becomes "5.0%", while a plain 5 becomes "5.0".
  std::snprintf(text, sizeof text, isRate ? "%.1f%%" : "%.1f", isRate ? value * 100 : value);
  return text;
}

QZGiftCell* splitCell(int id, unsigned amount) {
  static const WordPlate level{100, "frm_center_mark.png", at(kTop).by(kTop), 8, kYellow},
      owned{101, "item_token_lt_bg.png", at(kBottomRight, 1, -1).by(kBottomRight), 13, kWhite};
  QZGiftCell* cell = QZGiftCell::create(createItemByID(id), {.ground = "item_common_bg.png"});
  cell->setIsPreview(false);
  cell->setGiftNum(0);  // hidden: `owned` shows the amount, also if it is 0
  // The last two digits of the id are the level: an id ending in 03 is labelled 3阶.
  level.write(*cell, std::to_string(id % 100) + "阶");
  owned.write(*cell, std::to_string(amount));
  return cell;
}

QZGiftCell* ownedSplits(std::string_view key, int level) {
  const int id = Bag::getArtifactChipID(key, level);
  return splitCell(id, getAmountInBag(id));
}

void showArtifactRules(Node& part, std::string_view rules) {
  showOver(part, QZEasyInfoAlertLayer::createForRules("title_text_artifact_rule.png", rules, 14));
}
