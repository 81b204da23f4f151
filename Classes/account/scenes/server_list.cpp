#include "Classes/account/scenes/server_list.h"

#include "Classes/account/login_manager.h"
#include "engine/lists/scroll_view.h"

using namespace ui;

namespace {

constexpr Size kWindow{360, 240}, kList{320, 170}, kCell{160, 42};

Node* plateOf(const ServerInfo& server) {
  const auto& [words, color] = ServerInfo::kStates[server.state];
  QZScale9Sprite* plate = patch("u_blue_btn.png", {kCell.width - 8, kCell.height - 6});
  Label *name = text(server.name, {14, kWhite}), *state = text(words, {12, color});
  for (Label* label : {name, state}) label->setOutline(TextOutline{{16, 36, 74}});
  lay(*plate, {{name, at(kLeft, 12, 0).by(kLeft)}, {state, at(kRight, -12, 0).by(kRight)}});
  return plate;
}

}  // namespace

bool ServerListLayer::initWithServers() {
  if (!initWithBaseStyle(STYLE_CLOSE_BUTTON | STYLE_FOCUSED_MASK | STYLE_SPRING, kWindow)) return false;
  const auto& servers = QZLoginManager::sharedManager()->getServers();
  const float height = std::max(kList.height, static_cast<float>((servers.size() + 1) / 2) * kCell.height);
  auto* cells = Menu::create();
  cells->setSwallowsTouches(false);  // the list may be dragged
  cells->setContentSize({kList.width, height});
  for (size_t i = 0; i < servers.size(); ++i) {
    MenuItem* cell = MenuItem::create(plateOf(servers[i]), nullptr, {this, &ServerListLayer::chosen});
    cell->setTag(servers[i].service);
    const float column = static_cast<float>(i % 2), row = static_cast<float>(i / 2);
    lay(*cells, {{cell, at((column + .5f) * kCell.width, height - (row + .5f) * kCell.height)}});
  }
  auto* list = ScrollView::create(kList, cells);
  list->setDirection(ScrollView::Direction::vertical);
  list->setContentOffset(list->getMinOffset());
  lay(getContentNode(), {{text("选择服务器", {16, kWhite}), at(0, 95)}, {list, at(-kList.width / 2, -100)}});
  return true;
}

void ServerListLayer::chosen(Object* cell) {
  QZLoginManager::sharedManager()->chooseServer(static_cast<Node*>(cell)->getTag());
  closeClicked(cell);
}
