/*
 * Provides the parts that windows of places share. init loads the place's record and adds the
 * title and the strategy button; a subclass then adds the introduction and either its own content
 * or the conditions. All texts come from that record, and a chosen level leaves through the
 * delegate.
 */
#include "Classes/worldmap/place_window.h"

#include "Classes/app/global_manager.h"
#include "Classes/data/data_manager.h"
#include "Classes/data/levels/level_data.h"

using namespace ui;

bool PlaceWindow::init(int superLevelId) {
  constexpr int kStrategyTag = 12;
  place_ = gameData().getData<QZLevelData>(superLevelId);
  // The record is checked first, since everything below reads it. After a false result place()
  // must not be used.
  if (!place_ || !QZAlertLayer::init(kWindow, {})) return false;
  auto* strategy = QZSingleButton::createWithDarkenSelectedEffect(kStrategyTag, picture("btn_strategy.png"), nullptr,
                                                                  {this, &PlaceWindow::openStrategy});
  lay(*getBackground(), {{picture("title_lv_" + std::to_string(place_->id) + ".png"), at(kTop, 0, -20)},
                         {strategy, at(kTopLeft, 28, -24), Node::kNoTag, 1}});
  return true;
}

void PlaceWindow::openStrategy(Object*) { game().openStrategyWebView(3, place_->guide_id); }

void PlaceWindow::addIntroduction() {
  const TextLook look{.size = 13, .width = 340};
  lay(*getBackground(),
      {{patch("frm_lv_intro.png", {412, 44}), at(kTop, 0, -56)}, {text(place_->introduction, look), at(kTop, 0, -56)}});
}

void PlaceWindow::enter(int level) {
  // Without a delegate the choice has no effect.
  if (QZWndLayerDelegate* map = getDelegate()) map->onComponentTouchedByTag(this, level);
}

// --- Locked places

std::string PlaceWindow::condition() const {
  // An id of 0 means that no place is required. If the id has no record, that condition is left
  // out of the text.
  const auto* required =
      place_->required_level_id ? gameData().getData<QZLevelData>(place_->required_level_id) : nullptr;
  std::string words;
  if (place_->required_role_level) words = "等级达到" + std::to_string(place_->required_role_level) + "级";
  if (required) words += (words.empty() ? "通关" : "并通关") + required->name;
  // Level 20 and a place X give "等级达到20级并通关X", X alone gives "通关X", and neither gives "默认开启".
  return words.empty() ? "默认开启" : words;
}

void PlaceWindow::addConditions() {
  // The pairs own their strings, because several of them are built from temporaries.
  const std::pair<std::string, std::string> lines[] = {
      {"有概率获得:", place_->items_info},
      {"隐藏关卡:", "无 "},
      {"建议等级:", std::to_string(place_->suggest_role_level) + " 级以上 "},
      {"开启条件:", condition()}};
  Node* view = picture("item_lv_" + std::to_string(place_->id) + ".png");
  view->setScale(1.4f);
  lay(*getBackground(),
      {{patch("frm_board_substrate.png", {390, 170}), at(kBottom, 0, 118)}, {view, at(kBottomRight, -86, 118)}});
  // The four rows are at 175, 137, 99 and 61. Titles end at x = 110 and their texts start at 122.
  float y = 175;
  for (const auto& [title, words] : lines) {
    const TextLook look{.size = 13, .width = 200, .align = HorizontalAlignment::left};
    lay(*getBackground(), {{text(title, {14}), at(110, y).by(kRight)}, {text(words, look), at(122, y).by(kLeft)}});
    y -= 38;
  }
}
