/*
 * Fills a two-column list with the servers that login() knows and passes the tapped one back to
 * it. ServerListLayer is both data source and cell delegate of the table: the table asks it for
 * the count, the size and the cells, and reports taps to onTouchByCellElement. The servers are
 * read from the login manager on each request, so the window keeps no copy of its own.
 */
#include "Classes/account/scenes/server_list.h"

#include "Classes/account/login_manager.h"
#include "Classes/lib/texts.h"
#include "Classes/ui/lists/detachable_list_table.h"

using namespace ui;

namespace {

// Two cells of 159 make 318, which fits into the list's 320.
constexpr Size kWindow{360, 240}, kList{320, 170}, kCell{159, 42};

/// An entry of the list: a server's name, and how busy it is.
class ServerCell : public RecordCell<ServerInfo> {
 public:
  static ServerCell* create() { return make<ServerCell>(); }
  bool init() override {
    setContentSize(kCell);
    // Smaller than the cell, 152 by 36, which leaves a gap between neighbouring plates.
    QZScale9Sprite* plate = patch("u_blue_btn.png", {kCell.width - 7, kCell.height - 6});
    name_ = text("", {14, kWhite}), state_ = text("", {12});
    for (Label* label : {name_, state_}) label->setOutline(TextOutline{{16, 36, 74}});
    lay(*this, {{element(QZSingleButton::createWithDarkenSelectedEffect(0, plate, nullptr)), at(kCentre)},
                {name_, at(kLeft, 16).by(kLeft)},
                {state_, at(kRight, -16).by(kRight)}});
    return true;
  }

 protected:
  // Cells are reused for other servers, so every text and the state's colour must be written anew
  // here.
  void _updateInfo() override {
    const auto& [words, color] = ServerInfo::kStates[getData().state];
    constexpr float kNameRoom = 85;
    constexpr size_t kLongestName = 8;  // a longer one would become too small to read
    // Shortened first and shrunk after, so that the scale is worked out for the words really
    // shown.
    name_->setString(qzShortenText(getData().name, kLongestName));
    shrinkTo(*name_, kNameRoom);
    state_->setString(words);
    state_->setColor(color);
  }

 private:
  Ref<Label> name_, state_;
};

const std::vector<ServerInfo>& servers() { return login().getServers(); }

}  // namespace

bool ServerListLayer::initWithServers() {
  if (!initWithBaseStyle(STYLE_CLOSE_BUTTON | STYLE_FOCUSED_MASK | STYLE_SPRING, kWindow)) return false;
  auto* list = QZDetachableListTable::create(kList);
  list->setFillRule(QZDetachableListTable::FILL_RULE_SIDE_BY_SIDE);
  list->setCellContentSize(kCell);
  // The source and the delegate are set before reset, which makes the list ready for use with
  // them.
  list->setDataSource(this);
  list->setCellDelegate(this);
  list->reset();
  lay(getContentNode(), {{text("选择服务器", {16, kWhite}), at(0, 95)}, {list, at(-kList.width / 2, -100)}});
  return true;
}

int ServerListLayer::numberOfCellsInTableView(TableView*) { return static_cast<int>(servers().size()); }
// The width is the whole list's, not one cell's, since the cells stand side by side.
Size ServerListLayer::cellSizeForTable(TableView*) { return {kList.width, kCell.height}; }

TableViewCell* ServerListLayer::tableCellAtIndex(TableView* list, int index) {
  auto* cell = list->reuseOrCreate<ServerCell>();
  // The index must be below the count reported above; it isn't checked here.
  cell->setData(servers()[static_cast<size_t>(index)]);
  return cell;
}

void ServerListLayer::onTouchByCellElement(QZListTableCell* cell, int) {
  // The choice is passed on before the window closes, while the cell and its data are still there.
  login().chooseServer(static_cast<ServerCell*>(cell)->getData().service);
  closeClicked(nullptr);
}
