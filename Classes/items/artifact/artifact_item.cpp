/*
 * Wraps an artifact in an item, so that code for items can show it. The artifact itself is shared,
 * while its attributes, texts and looks are copied into the item by show.
 */
#include "Classes/items/artifact/artifact_item.h"

namespace {
const ItemKind<QZArtifactItem> registration(ARTIFACT_DATA);
}

QZArtifactItem* QZArtifactItem::create(QZArtifactObj* artifact) {
  // init first makes an artifact of its own from the record; show then replaces it with the given
  // one.
  auto* item = artifact ? make<QZArtifactItem>(&artifact->getData(), 0u, Values::lowest) : nullptr;
  if (item) item->show(artifact);
  return item;
}

bool QZArtifactItem::init(const QZObjData* data, unsigned, Values values) {
  QZItem::init(data, 0, values);  // 0: an artifact isn't in the bag, so it has no item id
  artifact_ = QZArtifactObj::create(data);
  if (artifact_) show(artifact_);
  return artifact_;
}

void QZArtifactItem::show(QZArtifactObj* artifact) {
  artifact_ = artifact;
  for (const auto& [key, name] : kArtifactAttributes)
    if (key != std::string_view(THOUGHT)) setAttribute(key, artifact->getSumAttribute(key));
  setName(artifact->getName());
  setIntroduction(artifact->getDesc());
  if (const QZItem* core = artifact->getCore()) {
    setGrade(core->getGrade());
    setResourcesID(core->getItemImgID());
  }
}

bool QZArtifactItem::deserializeFromJsonValue(const Json::Value& json) {
  if (!artifact_->deserializeFromJsonValue(json)) return false;
  // Copies the values again, since those shown so far were taken before reading.
  show(artifact_);
  return true;
}
