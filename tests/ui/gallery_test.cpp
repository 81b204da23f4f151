/*
 * Puts windows, menus, frames, tips, a ranking and a board with tabs on the scene and plays them
 * for a moment, so that their pictures can be looked at. The tests contain no expectations; the
 * eye has to judge the result. Most of them create one thing, add it and let time pass until it
 * has settled. The ranking and the board are built from small record, cell and page types defined
 * here, which also show how a list is put together: a cell builds its fixed parts once and fills
 * in the record afterwards.
 */
#include "Classes/boards/help/help_layer.h"
#include "Classes/items/bag/bag_manager.h"
#include "Classes/items/item.h"
#include "Classes/ui/boards/page.h"
#include "Classes/ui/boards/show_over.h"
#include "Classes/ui/buttons/check_box.h"
#include "Classes/ui/buttons/check_box_list.h"
#include "Classes/ui/frames/backgrounds.h"
#include "Classes/ui/frames/capsule_spr.h"
#include "Classes/ui/frames/frm_board_bg_spr.h"
#include "Classes/ui/layout/layout.h"
#include "Classes/ui/menus/common_pop_menu_layer.h"
#include "Classes/ui/menus/pop_menu_layer.h"
#include "Classes/ui/shields/waiting_layer.h"
#include "Classes/ui/texts/count_down.h"
#include "Classes/ui/tips/mission_tip.h"
#include "Classes/ui/tips/tip_layer.h"
#include "Classes/ui/values/grade_colors.h"
#include "Classes/ui/windows/about_alert_layer.h"
#include "Classes/ui/windows/alert_frame_layer.h"
#include "Classes/ui/windows/answer.h"
#include "Classes/ui/windows/blue_alert_layer.h"
#include "Classes/ui/windows/easy_info_alert_layer.h"
#include "Classes/ui/windows/glow_alert_layer.h"
#include "Classes/ui/windows/list_window.h"
#include "Classes/ui/windows/msg_box.h"
#include "tests/ui/stage.h"

using namespace ui;

namespace {

// Shows windows, menus and a board, to look at the pictures:  PICTURES=/tmp ./test gallery
struct GalleryTest : UiTest {
  // The background is added in the constructor, so it lies behind whatever a test adds later.
  GalleryTest() { scene->addChild(QZBackgroundSpr::create()), scene->getChildren().front()->setPosition(240, 160); }
};

/// Loads the sprite sheet of the title screen.
struct LoginSheet {
  static constexpr const char* kSheet = "interface/scenes/scene_login/scene_login_7/scene_login_7.plist";
  // The sheet stays loaded as long as this object lives. Give it a name at the top of the test: a
  // temporary would unload the sheet at the end of its own statement, before the window is made.
  LoginSheet() { qz_preload_plist_img_res(kSheet, true); }
  ~LoginSheet() { qz_remove_plist_img_res(kSheet); }
};

TEST_F(GalleryTest, Alert) {
  scene->addChild(QZAlertLayer::createWithTextAndOKCancelBtn("确定要放弃当前游戏\n并返回开始界面?", nullptr, false));
  play(1);
}

TEST_F(GalleryTest, LongQuestion) {
  scene->addChild(QZMsgBox::createWithTextAndOKCancelBtn(
      "您确定要花费500点券获得1个轩辕剑、2个女娲石和30000仙气吗？祈福所得将放入您的背包，背包空间不足时会通过邮件发送，"
      "请在七天之内领取。过期未领取的物品将被系统收回，仙盟的祈福次数不予返还，每日零点重置，盟主与副盟主可以额外祈福一"
      "次。",
      nullptr, true));
  play(1);
}

TEST_F(GalleryTest, MessageBox) {
  scene->addChild(QZMsgBox::createWithTextAndOKBtn("网络连接出错(404),请检查网络链接是否正常 ", nullptr, true));
  play(1);
}

TEST_F(GalleryTest, FrameWindow) {
  scene->addChild(QZAlertFrameLayer::createWithFrameSize({420, 260}));
  play(1);
}

TEST_F(GalleryTest, GoldFrameWindow) {
  scene->addChild(QZGoldAlertFrameLayer::createWithFrameSize({380, 240}));
  play(1);
}

TEST_F(GalleryTest, BlueAlert) {
  scene->addChild(QZBlueAlertLayer::createWithAlertStyle(7, "网络连接出错(404),请检查网络链接是否正常 "));
  play(1);
}

TEST_F(GalleryTest, CountDownAlert) {
  auto* alert = QZCountDownAlertLayer::create("迁移后，此设备上的游客账号将不能再使用，确定要迁移吗？");
  alert->setCountDownTime(5);
  scene->addChild(alert);
  // A little more than a second passes, so the picture shows a count that has already begun to
  // run.
  play(1.1f);
}

TEST_F(GalleryTest, AlertWithCountDownAndRows) {
  auto* alert = QZAlertLayer::createWithTextAndCountDownAndOkCancelBtn("确定要删除角色吗？", nullptr, false);
  // The extra row is added before the alert goes on the scene, below the text and the count that
  // it was created with.
  alert->addLinearSubview(text("（*当前雇佣兵将会离开） ", {14, {230, 0, 0}}));
  scene->addChild(alert);
  play(1);
}

TEST_F(GalleryTest, HelpPages) {
  QZHelpLayer* help = QZHelpLayer::create();
  help->setDataSource(QZBagManager::sharedManager()->requireHelpDataSource(1));
  scene->addChild(help);
  play(1);
  purgeBag();
}

TEST_F(GalleryTest, Help) {
  auto* help = QZHelpAlertLayer::create();
  std::string words = "<style=\"color:\"230,60,0\" size:\"17\"\">仙盟战</style><br>";
  // Each line carries its own number, so a line that is cut off or missing is easy to spot in the
  // picture.
  for (int i = 1; i <= 12; ++i) words += std::to_string(i) + ". 每天晚上八点开始，持续三十分钟。<br>";
  help->setHelpContent(words);
  scene->addChild(help);
  play(1);
}

TEST_F(GalleryTest, About) {
  scene->addChild(QZAboutAlertLayer::create());
  play(1);
}

TEST_F(GalleryTest, GlowAlert) {
  const LoginSheet sheet;
  auto* window = QZGlowAlertLayer::create({240, 160});
  window->addChildToWindow(text("", {14}));
  scene->addChild(window);
  play(1);
}

TEST_F(GalleryTest, Menus) {
  auto* persons = QZCommonPopMenuLayer::create({60, 300});
  // Covers the block types 0 to 7. The blocks are only collected here; renderBlocks() comes once,
  // after the last of them.
  for (int type = 0; type < 8; ++type) persons->addBlock(static_cast<QZCommonPopMenuLayer::BLOCK_TYPE>(type));
  persons->renderBlocks();
  // This marker ends a group of file names. The list below has two groups, one of three buttons
  // and one of two, and each needs its own marker.
  const char* end = QZPopMenuLayer::END_OF_BTN_FILES_NAME;
  auto* menu = QZPopMenuLayer::createWithSpreadStyle(QZPopMenuLayer::POP_LEFT | QZPopMenuLayer::POP_DOWN,
                                                     {"btn_pop_bag.png", "btn_pop_pet.png", "btn_pop_role_info.png",
                                                      end, "btn_pop_guild.png", "btn_pop_option.png", end},
                                                     "btn_pop_menu.png", nullptr);
  lay(*scene,
      {{menu, at(451, 290)},
       {QZCheckBox::create("只看在线好友", kFont, 14, kBrown, [](QZCheckBox*, int) {}), at(300, 60)},
       {QZCheckBoxList::create({{0, "需要官员审核"}, {1, "无需官员审核"}}, QZCheckBoxList::CHECKBOX_LIST_TYPE_VERTICAL),
        at(220, 100)},
       {QZCheckBoxList::create({{0, "全部"}, {1, "武器"}, {2, "防具"}}, QZCheckBoxList::CHECKBOX_LIST_TYPE_HORIZONTAL),
        at(220, 160)},
       {persons}});
  play(.1f);
  // The menu is popped once it is on the scene, and the longer play afterwards gives its buttons
  // time to spread.
  menu->pop();
  play(1.5f);
}

// --- A ranking: its columns are rows, its cell adds a button

struct Praised {
  std::string name, guild;
  int popularity;
};
/// Stands in for a manager.
std::vector<Praised> praisedPlayers() {
  std::vector<Praised> players;
  // size() is read before the new player is added, so the popularity falls by 700 a row: 9800 for
  // the first, 9100 for the second and 4900 for the eighth. The list must come sorted like this,
  // since a rank is just the position of its row.
  for (const char* name : {"云中子", "清风", "明月", "广成子", "赤松", "紫霞仙子", "白鹤", "玄真"})
    players.push_back({name, "蓬莱仙盟", 9800 - 700 * static_cast<int>(players.size())});
  return players;
}

struct PraisedCell : ColumnCell<Praised> {
  enum { PRAISE = 2 };
  static constexpr float kHeight = 40;

  void build() override {
    // The base class lays out the columns first, and the button is then added on top of them.
    ColumnCell::build();
    lay(*this, {{element(button(PRAISE, "btn_praise_rank_normal.png", "", {})), at(kRight, -30)}});
  }
  int rank() const { return getIndex() + 1; }
  Color color() const override { return rankColor(rank()); }
  // The first three ranks have a plate of their own: index 0 is rank 1 and gets bg_bar_rank_1.png,
  // while index 3 is rank 4 and gets the common plate.
  std::string plate() const override {
    return rank() <= 3 ? "bg_bar_rank_" + std::to_string(rank()) + ".png" : ColumnCell::plate();
  }
};

// The whole window is described by data. Each column has a title, a position and a function that
// turns a record into its text, and the records come from a function, not from a stored list. The
// handler ignores which part of the row was tapped, so each tap it gets asks the same question.
const ListWindow<PraisedCell> kPopularity{
    .title = "title_popularity_rank.png",
    .columns = {{"昵称", 60, [](const Praised& player) { return player.name; }},
                {"仙盟", 165, [](const Praised& player) { return player.guild; }},
                {"人气", 270, [](const Praised& player) { return std::to_string(player.popularity); }}},
    .records = praisedPlayers,
    .tapped = [](auto&, PraisedCell& row, int) { confirm("要赞美" + row.getData().name + "吗？", {}); },
    .none = "暂无排名",
    .footer = "每一小时更新排行榜",
    .sheet = "interface/layers/layer_friends/layer_friends.plist"};

TEST_F(GalleryTest, Ranking) {
  showOver(*scene, RecordWindow<PraisedCell>::create(kPopularity));
  play(1);
}

// --- A board with tabs

struct Blessing {
  int type;
  std::string gives;
  int left;
};

struct BlessCell : RecordCell<Blessing> {
  static constexpr float kHeight = 78;

  // Makes what is the same for every record. The labels start out empty and get their words in
  // _updateInfo().
  void build() override {
    gives_ = text("", {.size = 12, .width = 210, .align = HorizontalAlignment::left});
    left_ = text("", {12});
    lay(*this, {{patch("frm_board_substrate.png", {getContentSize().width, kHeight - 6}), at(kCentre)},
                {gives_, at(kTopLeft, 62, -14).by(kTopLeft)},
                {left_, at(kBottomLeft, 62, 14).by(kBottomLeft)}});
  }
  // Fills the cell with its current record. It can run again with another one, so it has to
  // replace whatever depends on the old record.
  void _updateInfo() override {
    const auto& [type, gives, left] = getData();
    const std::string picture = std::to_string(type) + ".png";
    gives_->setString(gives);
    left_->setString("剩余次数：" + std::to_string(left));
    // The pictures of the button and the icon depend on the type, so both are made anew. Without
    // this removal the old ones would stay in the cell under the new ones. Both are set together
    // below, so one check is enough, and on the first call there is nothing to remove.
    if (bless_) bless_->removeFromParent(), icon_->removeFromParent();
    bless_ = element(button(type, "btn_common_green_s_2.png", "btn_text_bless_type_" + picture, {},
                            {.titleOffset = {0, 2}, .grey = true, .asWide = true}));
    // A blessing with no uses left stays visible, but can't be tapped.
    bless_->setEnabled(left > 0);
    // The local string called picture hides the function, so the function needs its namespace
    // here.
    icon_ = ui::picture("icon_bless_type_" + picture);
    lay(*this, {{bless_, at(kBottomRight, -8, 10).by(kBottomRight)}, {icon_, at(kLeft, 32)}});
  }

  Ref<Label> gives_, left_;
  Ref<QZSingleButton> bless_;
  Ref<Node> icon_;
};

/// A window over the board, which asks the player to confirm a blessing.
struct BlessWindow : QZAlertFrameLayer {
  using QZAlertFrameLayer::init;
  // This overload would hide the init functions of the base class, so the using declaration above
  // brings them back.
  bool init(const Blessing& blessing) {
    if (!initWithFrameSize({280, 140})) return false;
    lay(getWindowNode(), {{text("确定要祈福吗？\n" + blessing.gives, {.size = 14, .width = 230}), at(kCentre, 0, 18)}});
    lay(getWindowNode(), okCancel(*this, &BlessWindow::bless));
    return true;
  }
  void bless(Object*) { closeWindow(); }
};

struct BlessPage : Page {
  // Only the layout is made here. The list is empty and the label blank until updateContent()
  // supplies the data.
  bool init() override {
    blessings_ = RecordList<BlessCell>::create({360, 200}, "仙盟还没有祈福台");
    blessings_->onTap({this, &BlessPage::bless});
    ends_ = text("", {12});
    lay(*this, {{blessings_, at(20, 12)}, {ends_, at(kTop, 0, -26)}});
    return true;
  }
  void updateContent() override {
    // One blessing has three uses left and the other none, so the picture shows an enabled button
    // beside a disabled one.
    blessings_->show(std::vector<Blessing>{{1, "为仙盟祈福，获得灵魂与经验加成", 3}, {2, "为仙盟祈福，获得仙气", 0}});
    // The end is a point in time, not a duration: 3725 seconds from the server's present, which is
    // 1 hour, 2 minutes and 5 seconds. The function gets the seconds that are left and returns the
    // text to show.
    countDown(*ends_, qzGetServerNow() + 3725,
              [](time_t left) { return "距离重置：" + qzConvertSeceondsToStringFormat3(left); });
  }
  void bless(BlessCell* cell, int) { showOver(*this, make<BlessWindow>(cell->getData())); }

  Ref<RecordList<BlessCell>> blessings_;
  Ref<Label> ends_;
};

struct BlessBoard : QZBoardFrameLayer {
  // The second tab is closed, as its condition returns false; the last text is the message that
  // goes with it.
  std::vector<Tab> tabs() override {
    return {{"tab_text_bless", make<BlessPage>()}, {"tab_text_help", Layer::create(), [] { return false; }, "未开放"}};
  }
};

TEST_F(GalleryTest, BoardWithTabs) {
  scene->addChild(make<BlessBoard>());
  play(1);
}

TEST_F(GalleryTest, WindowOverItsBoard) {
  const Ref<BlessBoard> board = make<BlessBoard>();
  scene->addChild(board);
  play(1);
  // The tag of a button is the type of its blessing. Type 1 has uses left, so its button is
  // enabled and opens the window; type 2 has none.
  tap(buttonIn(board, 1));
  play(1);
}

TEST_F(GalleryTest, Waiting) {
  scene->addChild(QZWaitingLayer::create("ANY"));
  play(.5f);
}

TEST_F(GalleryTest, Frames) {
  lay(*scene,
      {{QZFrmBoardBgSpr::create({150, 120}), at(100, 220)},
       {QZWoodFrmBoardBgSpr::create({130, 120}), at(250, 220)},
       {QZSimpleWoodFrmBoardBgSpr::create({130, 120}), at(390, 220)},
       {QZWndBgSpr::create({150, 120}), at(100, 80)},
       {QZCapsuleSpr::createWithDefaultImage({140, 20}, text("等级", {13}), text("25", {13, kWhite})), at(250, 80)}});
  play(.1f);
}

TEST_F(GalleryTest, Gold) {
  const LoginSheet sheet;
  lay(*scene, {{QZGoldBackgroundSpr::create(), at(kCentre)}, {QZLogoSpr::create(), at(kCentre)}});
  play(.1f);
}

TEST_F(GalleryTest, Tips) {
  lay(*scene,
      {{QZTipLayer::createWithString("背包空间不足", kWhite, 0, QZTipLayer::TIP_TYPE_NORMAL, 2), at(0, 60)},
       {QZTipLayer::createWithString("一条很长的提示：背包空间不足，请先整理您的背包，然后再来领取这些奖励吧，祝您好运",
                                     kWhite, 0, QZTipLayer::TIP_TYPE_NORMAL, 2),
        at(0, 0)},
       {QZTipLayer::createWithoutBg("获得仙气", kYellow, 0, QZTipLayer::TIP_TYPE_NORMAL, 2), at(0, -60)},
       {QZMissionTip::createWithString("任务完成", kYellow, 20), at(240, 20)}});
  play(.8f);
}

}  // namespace
