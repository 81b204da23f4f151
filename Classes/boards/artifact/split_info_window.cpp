/*
 * Stacks two titled parts in a small alert window, with the used fragments in a centred row that
 * shrinks when it gets too wide.
 */
#include "Classes/boards/artifact/split_info_window.h"

#include "Classes/boards/artifact/artifact_parts.h"

using namespace ui;

bool QZArtifactSplitInfoLayer::init(int made, unsigned count, const QZArtifactManager::Splits& used) {
  if (!QZEasyInfoAlertLayer::init({250, 200})) return false;
  constexpr float kMaxWidth = 200, kStep = 48;
  Node* row = Node::create();
  const auto width = kStep * static_cast<float>(used.size());
  // Five kinds take 5 * 48 = 240 and shrink to 200 / 240, about 0.83. Four take 192 and keep their
  // size.
  row->setScale(std::min(1.f, kMaxWidth / width));
  // Centre of the first cell. For three kinds the cells lie at -48, 0 and 48.
  float x = (kStep - width) / 2;
  for (const auto& [id, amount] : used) {
    lay(*row, {{splitCell(id, amount), at(x, 0)}});
    x += kStep;
  }
  lay(getWindowNode(), {{text("合成的碎片", {13, kBlack}), at(kCentre, 0, 70)},
                        {splitCell(made, count), at(kCentre, 0, 35)},
                        {text("消耗的碎片", {13, kBlack}), at(kCentre, 0, -8)},
                        {row, at(kCentre, 0, -44)}});
  return true;
}
