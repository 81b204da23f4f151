/*
 * Fills an alert window with a title and up to four lines of text from the app settings.
 */
#include "Classes/ui/windows/about_alert_layer.h"

#include "Classes/lib/app_config.h"

using namespace ui;

void QZAboutAlertLayer::loadLayerResources() {
  loadResources("interface/scenes/scene_login/scene_login_7/scene_login_7.plist");
}

bool QZAboutAlertLayer::init() {
  if (!QZAlertLayer::init({320, 267}, {})) return false;
  QZSprite* title = picture("title_about.png");
  QZScale9Sprite* paper = patch("frm_board_substrate.png", {270, 180});
  lay(*getBackground(), {{paper, at(kCentre, 0, -13)}, {title, at(kTop, 0, -title->getContentSize().height - 3)}});
  float y = -10;
  for (const char* line : {"about_game", "about_company", "about_service", "about_rights"}) {
    const std::string content = appConfig().get(line);
    // Skipping before `y` moves leaves no gap: the lines stand at -10, -32, -54 and -76, and a
    // missing one lets the next move up.
    if (content.ends_with("：")) continue;  // the setting is empty
    Label* words = text(content, {.size = 13, .width = 259, .align = HorizontalAlignment::left});
    // Starting 130 left of the middle, a width of 259 stays inside the paper's 270.
    lay(*paper, {{words, at(kTop, -130, y).by(kTopLeft)}});
    y -= 22;
  }
  return true;
}
