/*
 * Finds the places of visible labels and pictures in the running scene, in stage points.
 * `findText` and `findPicture` each supply a test, and `find` applies it to the node tree through
 * `collect`, which gathers matches in drawing order. The result starts with the best match, and
 * among equals with the one drawn last.
 */
#include "host/find.h"

#include <algorithm>
#include <functional>

#include "engine/draw/clipping_node.h"
#include "engine/draw/nine_patch.h"
#include "engine/draw/sprite.h"
#include "engine/figures/skeleton_node.h"
#include "engine/lists/scroll_view.h"
#include "engine/stage/director.h"
#include "engine/stage/scene.h"
#include "engine/text/bitmap_label.h"
#include "engine/text/label.h"

namespace host {
namespace {

/// The quality of a match: none, with a part of the node's text, or with its whole text.
enum class Fit { none, part, whole };
using Test = std::function<Fit(const engine::Node&)>;

struct Found {
  engine::Point middle;
  Fit fit;
};

Fit compare(std::string_view text, std::string_view wanted) {
  // "12" fits "12" as a whole and "120" in part. Empty words fit any other text in part.
  return text == wanted ? Fit::whole : text.find(wanted) != text.npos ? Fit::part : Fit::none;
}

/// Returns the part of the window in which the node's children are visible.
engine::Rect clip(const engine::Node& node, const engine::Rect& window) {
  // Each clip is intersected with the window handed down, so nested clips can only narrow it.
  if (const auto* view = dynamic_cast<const engine::ScrollView*>(&node); view && view->isClippingToBounds())
    return window.intersection(view->getWorldTransform()(engine::Rect({}, view->getViewSize())));
  if (const auto* clipping = dynamic_cast<const engine::ClippingNode*>(&node); clipping && clipping->getStencil())
    return window.intersection(node.getWorldTransform()(clipping->getStencil()->getBoundingBox()));
  return window;
}

/// Returns the node's centre in stage points. A skeleton has no size of its own: there the pictures count.
engine::Point middleOf(const engine::Node& node) {
  // A figure's bounding box is in its parent's coordinates, so the parent converts it. Without a
  // parent the content size is used.
  if (const auto* figure = dynamic_cast<const engine::SkeletonNode*>(&node); figure && node.getParent())
    return node.getParent()->toWorld(figure->getBoundingBox().center());
  const engine::Size size = node.getContentSize();
  return node.toWorld({size.width / 2, size.height / 2});
}

void collect(const engine::Node& node, const engine::Rect& window, const Test& test, std::vector<Found>& found) {
  // An invisible node hides its whole subtree, whereas an opacity of 0 below leaves out just the
  // node itself.
  if (!node.isVisible()) return;
  const engine::Rect inside = clip(node, window);
  size_t i = 0;
  const auto& children = node.getChildren();
  // Children with a negative z-order come before the node and the rest after it. This relies on
  // the children being sorted by z-order.
  for (; i < children.size() && children[i]->getZOrder() < 0; ++i) collect(*children[i], inside, test, found);
  const engine::Point middle = middleOf(node);
  // The node is tested against the window from its ancestors, since its own clip applies to its
  // children. A match whose centre is clipped away is left out, even if an edge still shows.
  if (node.getDisplayedOpacity() > 0 && window.contains(middle))
    if (const Fit fit = test(node); fit != Fit::none) found.push_back({middle, fit});
  for (; i < children.size(); ++i) collect(*children[i], inside, test, found);
}

std::vector<engine::Point> find(const Test& test) {
  const engine::Scene* scene = engine::director().getRunningScene();
  // During a transition the dispatcher takes no new touches either.
  if (!scene || engine::director().isInTransition()) return {};
  std::vector<Found> found;
  collect(*scene, engine::Rect({}, engine::director().getWinSize()), test, found);
  // Reversing puts the topmost match first, and the stable sort keeps that order among equal fits.
  // If A fits in part and then B and C are drawn as whole fits, the result is C, B, A.
  std::reverse(found.begin(), found.end());
  std::stable_sort(found.begin(), found.end(), [](const Found& a, const Found& b) { return a.fit > b.fit; });
  std::vector<engine::Point> places;
  for (const Found& thing : found) places.push_back(thing.middle);
  return places;
}

}  // namespace

std::vector<engine::Point> findText(std::string_view words) {
  return find([&](const engine::Node& node) {
    if (const auto* label = dynamic_cast<const engine::Label*>(&node)) return compare(label->getString(), words);
    // The other kind of label has a class of its own. Nodes that are neither never match.
    const auto* numbers = dynamic_cast<const engine::BitmapLabel*>(&node);
    return numbers ? compare(numbers->getString(), words) : Fit::none;
  });
}

std::vector<engine::Point> findPicture(std::string_view name) {
  return find([&](const engine::Node& node) {
    const engine::SpriteFrame* frame = nullptr;
    const engine::Texture* alone = nullptr;  // a picture without a sheet, found by its file's name
    if (const auto* sprite = dynamic_cast<const engine::Sprite*>(&node)) frame = sprite->getSpriteFrame();
    if (const auto* patch = dynamic_cast<const engine::NinePatch*>(&node)) frame = patch->getSpriteFrame();
    // A skeleton has no single frame, so it is known by the file of its texture.
    if (const auto* figure = dynamic_cast<const engine::SkeletonNode*>(&node)) alone = figure->getData()->texture;
    // A frame without a name is also looked up by its texture's file.
    if (frame && frame->getName().empty()) alone = frame->getTexture();
    // A file matches by its ending, so "hero.png" finds "pictures/hero.png", while a named frame
    // must match exactly. There are no partial fits here, so the order depends on drawing alone.
    const bool fits = alone ? alone->getFile().ends_with(name) : frame && frame->getName() == name;
    return fits ? Fit::whole : Fit::none;
  });
}

}  // namespace host
