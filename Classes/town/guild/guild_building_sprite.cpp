#include "Classes/town/guild/guild_building_sprite.h"

#include <algorithm>

#include "Classes/ui/layout/layout.h"

using namespace ui;

namespace {

using S = QZGuildBuildingSprite;

constexpr unsigned bit(S::Group group) { return 1u << group; }

/// The groups that show, by the building's state.
constexpr unsigned kShown[] = {bit(S::GROUND_GROUP) | bit(S::SIGN_GROUP), bit(S::GROUND_GROUP) | bit(S::WORKS_GROUP),
                               bit(S::SIGN_GROUP) | bit(S::HOUSE_GROUP), bit(S::SIGN_GROUP) | bit(S::HOUSE_GROUP),
                               bit(S::HOUSE_GROUP) | bit(S::WORKS_GROUP)};

Node* createPart(const QZGuildBuildingData::QZGuildBuildingComponentData& part) {
  enum { NOTHING, FRAME, FILE };
  Node* node = part.img_path_type == FRAME  ? picture(part.img_path)
               : part.img_path_type == FILE ? QZSprite::create(part.img_path)
                                            : Node::create();
  node->setAnchorPoint({part.anchor_point_x, part.anchor_point_y});
  node->setPosition(part.pos_x, part.pos_y);
  node->setScale(part.scale_x);
  return node;
}

}  // namespace

bool QZGuildBuildingSprite::init(const QZGuildBuildingData* record, QZGuildBuildingInfo* building) {
  if (!record) return false;
  record_ = record;
  building_ = building;
  setPosition(record->self.pos_x, record->self.pos_y);
  setScale(record->self.scale_x);
  for (const auto& part : record->component_list) {
    Node* node = createPart(part);
    addChild(node, static_cast<int>(part.zorder), part.tag);
    parts_.emplace_back(part.group_tag, node);
  }
  updateBuildingInfo();
  observe(
      this, QZ_EVENT_GUILD_BUILDING_INFO_CHANGED, [this](QZGuildBuildingInfo*) { updateBuildingInfo(); }, building);
  return true;
}

void QZGuildBuildingSprite::updateBuildingInfo() {
  const int state = building_ ? std::clamp(building_->getBuildingState(), 0, 4) : 0;
  for (const auto& [group, node] : parts_) node->setVisible(kShown[state] & 1u << group);
  updateBillboardContent();
}

void QZGuildBuildingSprite::updateBillboardContent() {
  Node* holder = getChildByTag(BILLBOARD_CONTENT);
  if (!holder) return;
  holder->removeAllChildren();
  const std::string level = building_ ? "Lv " + std::to_string(building_->getBuildingLevel()) : "";
  lay(*holder, {{text(level, {13, {255, 255, 0}}), at(kCentre)}});
}

Rect QZGuildBuildingSprite::boxOf(Part part) const {
  const Node* node = getChildByTag(part);
  if (!node) return {};
  const Rect box = node->getBoundingBox();
  const float scale = getScale();
  return {getPosition() + box.origin * scale, {box.size.width * scale, box.size.height * scale}};
}
