/*
 * Shows the welfare board: looping adverts above, and below them either the month card or the box
 * for an invitation code. Data comes from welfare(). Requests end in show(), which updates the
 * three parts and creates the advert view the first time. The page view then reports the advert in
 * front, and its type decides which lower panel is visible. Claiming a reward or submitting a code
 * changes nothing here directly; success triggers a forced request, and its answer redraws the
 * board.
 */
#include "Classes/app/game_states.h"
#include "Classes/boards/stores/buy_window.h"
#include "Classes/boards/stores/recharge_block.h"
#include "Classes/data/feature_data.h"
#include "Classes/features/stores/recharge_manager.h"
#include "Classes/features/stores/welfare_manager.h"
#include "Classes/ui/boards/board.h"
#include "Classes/ui/boards/show_over.h"
#include "Classes/ui/layout/ask.h"
#include "Classes/ui/pages/loop_page_view.h"
#include "Classes/ui/pages/loop_table.h"
#include "Classes/ui/pages/page_view.h"
#include "Classes/ui/texts/prompt_box.h"
#include "Classes/ui/texts/rich_text_format_label.h"
#include "Classes/ui/windows/alert_frame_layer.h"

using namespace ui;

namespace {

/// An advert. A tap opens what it advertises.
class QZWelfareAdvertiseCell : public QZLoopTableCell {
 public:
  static constexpr Size kSize{337, 171};
  static QZWelfareAdvertiseCell* create() { return make<QZWelfareAdvertiseCell>(); }
  bool init() override {
    setContentSize(kSize);
    return true;
  }

  void setAdvertiseInfo(const QZWelfareAdvertiseInfo& advert);
  void setEnabled(bool enabled) override;

 private:
  void tapped(Object*);

  Ref<QZSingleButton> picture_;
};

/// The board with gifts for all players. At the top, adverts turn like pages. Below them is the month card, or a box
/// for an invitation code while an advert about invitations is shown.
class QZWelfareBoardLayer final : public QZAlertFrameLayer,
                                  public TableViewDataSource,
                                  public QZLoopPageViewDelegate,
                                  public QZPageViewDelegate {
 public:
  static QZWelfareBoardLayer* create() { return make<QZWelfareBoardLayer>(); }
  bool init() override;
  void onEnter() override;

  void refreshWelfareBoardLayer(bool force);

  int numberOfCellsInTableView(TableView*) override;
  TableViewCell* tableCellAtIndex(TableView* table, int index) override;
  Size cellSizeForTable(TableView*) override { return QZWelfareAdvertiseCell::kSize; }
  void loopPageViewTouched(int index) override;
  void pageDidPresented(QZPageView*, int index, Node*) override;

 protected:
  void loadLayerResources() override;
  void setEnabled_impl() override;

 private:
  Node* createMonthCardPanel();
  Node* createInvitationPanel();
  void show(const QZError* error);
  void _updateMonthCardInfo();
  void _updateAdvertiseView();
  void _updateInvitationCodeInfo();

  // The default argument lets an advert start the purchase without a button.
  void buyMonthCard(Object* = nullptr);
  void claim(Object*);
  void submitCode(Object*);
  void codeEdited(bool isOpen);

  Ref<Node> monthCard_, invitation_;  // only one of them is visible
  Ref<Label> reward_, ownCode_, prompt_;
  Ref<QZSingleButton> buy_, renew_, claim_, claimed_, submit_;
  Ref<PromptBox> code_;
  // Null until the first request succeeds, so code that can run earlier must check it.
  Ref<QZLoopPageView> adverts_;
};

const Board registration({.kind = BOARD_WELFARE, .create = QZWelfareBoardLayer::create, .sign = "btn_welfare.png"});

constexpr Size kFrame{390, 280}, kPanel{340, 50}, kCode{180, 23};

/// The target of an advert: its "jump_type".
enum Way : int { TO_BOARD = 1, TO_MONTH_CARD = 2, TO_GOODS = 3, TO_INVITATION = 5 };

/// The box for an invitation code. It reports when the player begins and ends typing.
class CodeBox final : public PromptBox {
 public:
  static CodeBox* create(const Callback<bool>& edited) {
    return makeWith<CodeBox>([&](CodeBox& box) {
      // Set before init(), so the callback is in place before the box can report any typing.
      box.edited_ = edited;
      return box.init(kCode, {.hint = "请输入邀请码", .signs = 12, .fontSize = 12, .lack = "输入邀请码为空"});
    });
  }
  void editBoxEditingDidBegin(EditBox* box) override {
    PromptBox::editBoxEditingDidBegin(box);
    setString("");  // the player types a new code instead of editing the old one
    edited_(true);
  }
  // The base class finishes its own handling before the board hears that typing has ended.
  void editBoxEditingDidEnd(EditBox* box) override { PromptBox::editBoxEditingDidEnd(box), edited_(false); }

 private:
  Callback<bool> edited_;
};

}  // namespace

// --- The cell of an advert

void QZWelfareAdvertiseCell::setAdvertiseInfo(const QZWelfareAdvertiseInfo& advert) {
  // The table reuses cells, so the picture and words of the previous advert must go first.
  removeAllChildren();
  picture_ = QZSingleButton::createWithDarkenSelectedEffect(0, picture(advert.data->img_path), nullptr,
                                                            {this, &QZWelfareAdvertiseCell::tapped});
  picture_->swallowTouches(false);  // lets a moving finger turn the pages
  Node* words = QZRichTextFormatLabel::create(advert.getIntroduction(), kFont, 10, kBrown);
  lay(*this, {{picture_, at(kCentre)}, {words, at(3, 3).by(kBottomLeft)}});
}

void QZWelfareAdvertiseCell::setEnabled(bool enabled) {
  // A new cell has no picture until setAdvertiseInfo() has run.
  if (picture_) picture_->setEnabled(enabled);
}

void QZWelfareAdvertiseCell::tapped(Object*) {
  // Reports the index of the advert, not of the table cell. The copies at both ends of the loop
  // therefore act like the adverts they repeat.
  if (QZLoopPageViewDelegate* board = getLoopDelegate()) board->loopPageViewTouched(getContentIndex());
}

// --- The board

void QZWelfareBoardLayer::loadLayerResources() {
  loadResources("interface/layers/layer_welfare_board/layer_welfare_board.plist");
}

bool QZWelfareBoardLayer::init() {
  if (!initWithFrameSize(kFrame)) return false;
  QZSprite* belt = picture("title_color_belt.png");
  lay(*belt, {{picture("title_welfare.png"), at(kCentre, 0, 8)}});
  monthCard_ = createMonthCardPanel();
  invitation_ = createInvitationPanel();
  // Both panels lie in the same place. The month card is the default until an advert about
  // invitations comes to the front.
  invitation_->setVisible(false);
  lay(getWindowNode(), {{belt, at(195, 272)}, {monthCard_, at(0, 0)}, {invitation_, at(0, 0)}});
  // The end of a recharge is announced by an event, so the board listens for it and forces a new
  // request. Otherwise it would keep showing the month card as it was before the payment.
  observe(this, QZ_EVENT_MONTH_CARD_RECHARGE_END, [this](Object*) {
    const auto askUnseen = [] { return Sent(welfare().requestWelfareBoardInfo(true), false); };
    ask(*this, askUnseen, [this](const QZError* error) { show(error); });
  });
  return true;
}

Node* QZWelfareBoardLayer::createMonthCardPanel() {
  constexpr const char *kOrange = "btn_common_orange_s_3.png", *kGreen = "btn_common_green_s_3.png";
  // Buying and renewing are the same request, so both buttons share this handler.
  const QZSingleButton::Handler buy(this, &QZWelfareBoardLayer::buyMonthCard);
  buy_ = smallButton(1, kOrange, "btn_text_buy_month_card_orange.png", buy);
  renew_ = smallButton(2, kOrange, "btn_text_renewal_month_card_orange.png", buy, true);
  claim_ = smallButton(3, kGreen, "btn_text_claim_green_s.png", {this, &QZWelfareBoardLayer::claim}, true);
  claimed_ = smallButton(4, kGreen, "btn_text_claim_green_s.png", {}, true);
  // Stands in for the claim button once the reward is received. It has no handler and stays
  // disabled.
  claimed_->setEnabled(false);
  // Which buttons apply is unknown until the card's data arrives; _updateMonthCardInfo() then
  // shows one of each pair.
  for (const auto& one : {buy_, renew_, claim_, claimed_}) one->setVisible(false);
  Node* panel = Node::create();
  lay(*panel, {{patch("frm_board_substrate.png", kPanel), at(195, 40)},
               {picture("item_common_bg.png"), at(55, 40)},
               {picture("icon_month_card.png"), at(55, 40)},
               {text("奖励：300点券", {12}), at(90, 28).by(kLeft)},
               {reward_ = text("购买月卡每日领取300点券", {14}), at(90, 48).by(kLeft)},
               {buy_, at(320, 52)},
               {renew_, at(320, 52)},
               {claim_, at(320, 27)},
               {claimed_, at(320, 27)}});
  return panel;
}

Node* QZWelfareBoardLayer::createInvitationPanel() {
  code_ = CodeBox::create({this, &QZWelfareBoardLayer::codeEdited});
  submit_ = smallButton(5, "btn_common_green_s_3.png", "btn_text_confirm.png", {this, &QZWelfareBoardLayer::submitCode},
                        true);
  Node* panel = Node::create();
  lay(*panel, {{patch("frm_board_substrate.png", kPanel), at(195, 40)},
               {text("你的邀请码:", {12}), at(30, 50).by(kLeft)},
               {ownCode_ = text("xxxx", {12}), at(100, 50).by(kLeft)},
               {prompt_ = text("输入邀请码：", {12}), at(30, 27).by(kLeft)},
               {code_, at(100, 27).by(kLeft)},
               {submit_, at(320, 27)}});
  return panel;
}

void QZWelfareBoardLayer::onEnter() {
  QZAlertFrameLayer::onEnter();
  // Not forced, unlike the requests after a claim or a code, which need fresh data.
  refreshWelfareBoardLayer(false);
}

// Asks for the board's data and shows it. When the manager sends nothing, show() runs at once with
// the data it already has.
void QZWelfareBoardLayer::refreshWelfareBoardLayer(bool force) {
  ask(
      *this, [force] { return welfare().requestWelfareBoardInfo(force); },
      [this](const QZError* error) { show(error); }, IfNothingSent::callNow);
}

void QZWelfareBoardLayer::show(const QZError* error) {
  // After an error the board keeps what it showed before.
  if (error) return;
  _updateMonthCardInfo();
  _updateAdvertiseView();
  _updateInvitationCodeInfo();
}

// --- The month card

void QZWelfareBoardLayer::_updateMonthCardInfo() {
  const QZMonthCardInfo* card = welfare().getMonthCardInfo();
  // Without data the buttons stay as they are, which at first means hidden.
  if (!card) return;
  const int state = card->getMonthCardState(), days = card->getMonthCardLeftTime();
  // A player without a card never counts as having received the reward, so buy_ appears together
  // with a disabled claim_. With an active card, 12 days left and nothing received yet, renew_ is
  // grey, claim_ is enabled and the text gives 12 days. After the claim, claimed_ replaces claim_.
  const bool hasOne = state != QZMonthCardInfo::NONE, received = hasOne && card->getIsWelfareRecevied();
  buy_->setVisible(!hasOne);
  renew_->setVisible(hasOne);
  renew_->setGray(state == QZMonthCardInfo::ACTIVE);  // looks disabled, but a tap explains why
  claim_->setVisible(!received);
  // Includes the state of the whole board, so that an update from the server cannot enable the
  // button while the board is disabled.
  claim_->setEnabled(hasOne && days > 0 && getEnabled());
  claimed_->setVisible(received);
  reward_->setString(days < 1 ? "购买月卡每日领取300点券" : "剩余领取天数：" + std::to_string(days) + "天");
}

void QZWelfareBoardLayer::buyMonthCard(Object*) {
  // The board closes only on this one result; after the others it stays open.
  if (recharge().requestToRecharge(QZRechargeManager::kMonthCard) == QZRechargeManager::identifyFirst) closeWindow();
}

void QZWelfareBoardLayer::claim(Object*) {
  ask(
      *this, [] { return welfare().requestReceiveMonthCardWelfare(); },
      [this](const QZError* error) {
        // The new data is what swaps claim_ for claimed_.
        if (!error) refreshWelfareBoardLayer(true);
      });
}

// --- The adverts

/// Returns the number of cells: the adverts, plus a copy of the last one before the first, and of the first behind the
/// last. So the pages loop.
int QZWelfareBoardLayer::numberOfCellsInTableView(TableView*) {
  const int count = static_cast<int>(welfare().getWelfareAdvertiseList().size());
  // Three adverts give five cells. A single advert needs no copies, and an empty list gives no
  // cells.
  return count > 1 ? count + 2 : count;
}

TableViewCell* QZWelfareBoardLayer::tableCellAtIndex(TableView* table, int index) {
  const auto& adverts = welfare().getWelfareAdvertiseList();
  // Maps a cell to its advert. With three adverts, cell 0 gives (0 + 3 - 1) % 3 = 2, the last one;
  // cell 1 gives 0, and cell 4 gives 0 again. Adding the count first keeps the unsigned value from
  // dropping below zero. The count is not zero here, because an empty list has no cells.
  const size_t count = adverts.size(), shown = (static_cast<size_t>(index) + count - (count > 1)) % count;
  auto* cell = table->reuseOrCreate<QZWelfareAdvertiseCell>();
  cell->setLoopDelegate(this);
  cell->setContentIndex(static_cast<int>(shown));
  cell->setAdvertiseInfo(adverts[shown]);
  return cell;
}

void QZWelfareBoardLayer::_updateAdvertiseView() {
  if (adverts_) {
    adverts_->reloadData();
    if (!adverts_->isVisible()) adverts_->startAutoPlay();  // the list was empty before
    return;
  }
  // Built with the first answer and not in init(), since the table takes its cells from the list
  // of adverts.
  adverts_ = QZLoopPageView::createWithScrollView(QZLoopTable::create(this, QZWelfareAdvertiseCell::kSize));
  adverts_->setPageViewDelegate(this);
  lay(getWindowNode(), {{adverts_, at(26, 82).by(kBottomLeft)}});
}

void QZWelfareBoardLayer::pageDidPresented(QZPageView*, int index, Node*) {
  const auto& adverts = welfare().getWelfareAdvertiseList();
  // The list can change between requests, so the index is checked before use.
  if (index < 0 || index >= std::ssize(adverts)) return;
  const bool invites = adverts[static_cast<size_t>(index)].data->jump_type == TO_INVITATION;
  invitation_->setVisible(invites);
  monthCard_->setVisible(!invites);
}

void QZWelfareBoardLayer::loopPageViewTouched(int index) {
  const auto& adverts = welfare().getWelfareAdvertiseList();
  // Only the advert in front reacts; a tap on a neighbour that is partly visible is ignored. The
  // second check covers a list that has become shorter since the cell was filled.
  if (index != adverts_->getCurrentPageIndexForShow() || index >= std::ssize(adverts)) return;
  const QZWelfareAdvertiseInfo advert = adverts[static_cast<size_t>(index)];
  const auto board = static_cast<BOARD_ENUM>(advert.data->jump_board_tag);
  // Invitations have no case here: their advert works by being in front, which shows the box for
  // the code. Other types without a case do nothing either.
  switch (advert.data->jump_type) {
    case TO_BOARD:
      // Admission is tested first, so a refused board leaves this one open.
      if (Board::admits(board)) closeWindow(), gameStates().switchToBoard(board);
      break;
    case TO_MONTH_CARD:
      buyMonthCard();
      break;
    case TO_GOODS:
      if (!advert.goods) return showTip("商品信息错误！");
      showOver(*this, BuyWindow::create(saleOf(advert.goods)));
  }
}

// --- The invitation code

void QZWelfareBoardLayer::_updateInvitationCodeInfo() {
  ownCode_->setString(std::to_string(welfare().getUserInvitationCode()));
  // Hides everything for entering a code when the manager says so; the player's own code stays
  // visible.
  for (Node* node : std::initializer_list<Node*>{prompt_, code_, submit_}) node->setVisible(welfare().getIsShowFrame());
}

/// Called when the player begins and ends typing a code. The adverts then stop turning by themselves: another one would
/// hide the box.
void QZWelfareBoardLayer::codeEdited(bool isOpen) {
  // The code can be sent only after typing has ended.
  submit_->setEnabled(!isOpen);
  adverts_->setEnabled(!isOpen);
  // Called last in both cases, so the adverts also stay still after typing, while the player goes
  // on to confirm. The view exists by now, because the box becomes visible only when a page is
  // reported.
  adverts_->stopAutoplay();
}

void QZWelfareBoardLayer::submitCode(Object*) {
  const std::string code = code_->ask();
  // Without a code no request is sent.
  if (code.empty()) return;
  ask(
      *this, [&] { return welfare().requestToReceiveRewardByInvitationCode(code); },
      [this](const QZError* error) {
        if (!error) refreshWelfareBoardLayer(true);
      });
}

void QZWelfareBoardLayer::setEnabled_impl() {
  // Runs the full update instead of enabling claim_ directly, which could enable it for a player
  // with no days left.
  _updateMonthCardInfo();
  if (adverts_) adverts_->setEnabled(getEnabled());
}
