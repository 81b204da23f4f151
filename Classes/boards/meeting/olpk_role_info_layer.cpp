/*
 * Builds a window with the player's avatar on the left and four lines of figures beside it. The
 * figures are read from the info during init(), so the window doesn't follow later changes.
 */
#include "Classes/boards/meeting/olpk_role_info_layer.h"

using namespace ui;

bool QZOLPKRoleInfoLayer::init(const Info& info) {
  constexpr Size kSize{355, 160};
  if (!QZAlertLayer::init(kSize, {})) return false;
  QZSprite *plate = picture("item_common_bg.png"), *face = picture("avatar_" + std::to_string(info.roleId) + ".png");
  plate->setScale(1.6f), face->setScale(1.4f);
  lay(*getBackground(),
      {{patch("frm_board_substrate.png", {295, 100}), at(kCentre, 0, 5)},
       {plate, at(kCentre, -90, 5)},
       {face, at(kCentre, -90, 5)},
       {text("提示:积分,排行和胜负信息在每轮比赛结束后会置零", {11, {235, 0, 23}}), at(kBottom, 0, 23)}});
  const auto pair = [](const char* first, int one, const char* second, int other) {
    return first + std::to_string(one) + second + std::to_string(other);
  };
  constexpr float kLine = 17;
  // Starting 1.5 lines higher centres the four lines around y = 5: they stand at 30.5, 13.5, -3.5
  // and -20.5.
  float y = 5 + 1.5f * kLine;
  for (const std::string& line :
       {"战斗力:" + std::to_string(info.point), "等级:" + std::to_string(info.level),
        pair("胜:", info.won, "  负:", info.lost), pair("积分:", info.score, "  排行:", info.rank)}) {
    lay(*getBackground(), {{text(line, {13}), at(kCentre, -35, y).by(kLeft)}});
    y -= kLine;
  }
  return true;
}
