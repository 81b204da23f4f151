/*
 * Provides what the boards of guild buildings share: a guide button, a contribution display and a
 * help tab. init() creates the display that updateContent_impl() refreshes later, so no update may
 * reach it before init() has finished. A derived board puts the result of help() among its tabs.
 */
#include "Classes/boards/guild/buildings/building_board.h"

#include "Classes/boards/guild/contribution.h"
#include "Classes/boards/help/guide_button.h"
#include "Classes/data/data_manager.h"
#include "Classes/data/feature_data.h"
#include "Classes/features/guild/guild_manager.h"
#include "Classes/ui/lists/scroll_view.h"
#include "Classes/ui/texts/rich_text_format_label.h"

using namespace ui;

namespace {

/// Returns the building's help text for its level. Only some levels have a text of their own.
std::string helpOf(int building) {
  const auto* record = gameData().getData<QZGuildBuildingData>(static_cast<unsigned>(building));
  const QZGuildBuildingInfo* info = guilds().getGuildBuildingInfo(building);
  if (!record || record->help_list.empty()) return {};
  // Finds the first text whose key is at least the level. With keys 3 and 6, level 4 gets the text
  // of 6, and level 9 is past the end and gets the last one. A building without info counts as
  // level 0.
  const auto text = record->help_list.lower_bound(info ? info->getBuildingLevel() : 0);
  return text == record->help_list.end() ? record->help_list.rbegin()->second : text->second;
}

}  // namespace

void BuildingBoard::loadLayerResources() {
  // The first sheet is common to these boards; sheet_ is a view, so its characters must outlive
  // the board.
  for (const std::string_view sheet : {std::string_view("guild_building_show"), sheet_})
    if (!sheet.empty()) loadResources("interface/scenes/scene_guild_town/" + std::string(sheet) + ".plist");
}

bool BuildingBoard::init() {
  constexpr int kBuildingGuide = 5;
  if (!QZBoardFrameLayer::init()) return false;
  auto* guide = guideButton(kBuildingGuide, building_);
  contribution_ = GuildContribution::create();
  lay(*this, {{guide, atDesign(22, 298)}, {contribution_, atDesign(415, 287).by(kBottomRight)}});
  unshieldUIComponent(guide);
  return true;
}

Tab BuildingBoard::help() {
  constexpr Size kView{386, 238};
  Node* page = Node::create();
  page->setContentSize(kUsualPage);
  auto* words = QZRichTextFormatLabel::create(helpOf(building_), kFont, 13, kBrown, kView.width);
  lay(*page, {{QZScrollView::createForReading(kView, words), at(16, 10)}});
  return {"tab_text_help", page};
}

void BuildingBoard::updateContent_impl(const QZError* error) {
  QZBoardFrameLayer::updateContent_impl(error);
  contribution_->update(0);
}
