#include "Classes/account/scenes/server_list.h"

#include "Classes/account/login_manager.h"
#include "engine/lists/scroll_view.h"

using namespace ui;

namespace {

constexpr Size kWindow{360, 230}, kList{320, 160}, kCell{155, 36};

}  // namespace

bool ServerListLayer::init() {
  if (!QZAlertLayer::init(kWindow, {})) return false;
  const auto& servers = QZLoginManager::sharedManager()->getServers();
  const size_t rows = (servers.size() + 1) / 2;
  const float height = std::max(kList.height, static_cast<float>(rows) * kCell.height);
  auto* cells = Menu::create();
  cells->setSwallowsTouches(false);  // the list may be dragged
  cells->setContentSize({kList.width, height});
  for (size_t i = 0; i < servers.size(); ++i) {
    const ServerInfo& server = servers[i];
    QZScale9Sprite* plate = patch("frm_board_substrate.png", {kCell.width - 6, kCell.height - 4}, {10, 10});
    lay(*plate, {{text(server.name, {14}), at(kLeft, 12, 0).by(kLeft)},
                 {text(ServerInfo::kStates[server.state].words, {11, ServerInfo::kStates[server.state].color}),
                  at(kRight, -12, 0).by(kRight)}});
    MenuItem* cell = MenuItem::create(plate, nullptr, {this, &ServerListLayer::chosen});
    cell->setTag(server.service);
    const float column = static_cast<float>(i % 2), row = static_cast<float>(i / 2);
    lay(*cells, {{cell, at((column + .5f) * kCell.width + 5, height - (row + .5f) * kCell.height)}});
  }
  auto* list = ScrollView::create(kList, cells);
  list->setDirection(ScrollView::Direction::vertical);
  list->setContentOffset(list->getMinOffset());
  list->setTouchPriority(getTouchPriority() - 1);
  lay(*getBackground(), {{text("选择服务器", {18}), at(kTop, 0, -26)}, {list, at(kBottom, -kList.width / 2, 18)}});
  return true;
}

void ServerListLayer::chosen(Object* cell) {
  QZLoginManager::sharedManager()->chooseServer(static_cast<Node*>(cell)->getTag());
  close(true);
}
