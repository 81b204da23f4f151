/*
 * Registers the mail board and draws its letters. Entering the board requests the list, and a
 * successful answer fills it through update. A tap on a letter's button comes back to the board as
 * an element number, which selects the request to send; after its success the list is shown
 * afresh, and the board closes if no letter is left. Whether a letter brings something decides its
 * height, its button and its strip alike.
 */
#include "Classes/account/player.h"
#include "Classes/boards/items/gift_cell.h"
#include "Classes/features/gifts/mail_manager.h"
#include "Classes/ui/boards/board.h"
#include "Classes/ui/layout/ask.h"
#include "Classes/ui/lists/record_list.h"
#include "Classes/ui/lists/scroll_view.h"
#include "Classes/ui/windows/alert_frame_layer.h"

using namespace ui;

namespace {

/// A letter in the list, with its attachments.
class QZMailListCell : public RecordCell<QZMailObj> {
 public:
  enum Element : int { CLAIM = 1, CONFIRM = 2 };
  static float heightFor(const QZMailObj& mail);

 protected:
  void _updateInfo() override;
};

/// The player's letters. Attachments can be claimed, and letters without any can be deleted. After the last letter the
/// board closes.
class QZMailBoardLayer final : public QZAlertFrameLayer {
 public:
  static QZMailBoardLayer* create() { return make<QZMailBoardLayer>(); }
  bool init() override;
  void onEnter() override;

 private:
  void tapped(QZMailListCell* cell, int element);
  void update();

  Ref<RecordList<QZMailListCell>> list_;
};

const Board registration({.kind = BOARD_MAIL,
                          .create = QZMailBoardLayer::create,
                          .sign = "btn_mails.png",
                          .isOpen = [](std::string*) { return player().hasAnyMail(); }});

constexpr Size kFrame{313, 214}, kList{273, 179}, kThings{178, 58};
constexpr float kSmall = .77f;

// Used both to measure a letter and to draw it, so that the row's height fits the wrapped text.
Label* messageOf(const QZMailObj& mail) {
  return text(mail.message, {.size = 13, .color = kLightBrown, .width = 234, .align = HorizontalAlignment::left});
}

/// Returns a letter's attachments, side by side. The strip can only be scrolled if it is too wide: a scroll view would
/// keep the touches that scroll the list of letters.
Node* stripOf(const std::vector<Ref<QZItem>>& things) {
  constexpr float kGap = 6, kHeight = 50;
  Node* strip = Node::create();
  float x = 0;
  for (const auto& thing : things) {
    QZGiftCell* cell = QZGiftCell::create(thing);
    cell->setScale(kSmall);
    lay(*strip, {{cell, at(x, 0).by(kBottomLeft)}});
    // The scaled width counts, not the cell's own. Cells 40 wide take 40 * .77 + 6 = 36.8 each:
    // four need 147.2 and fit into 178, five need 184 and become scrollable. The gap after the
    // last cell is included.
    x += cell->getContentSize().width * kSmall + kGap;
  }
  strip->setContentSize({x, kHeight});
  if (x <= kThings.width) return strip;
  QZScrollView* view = QZScrollView::create(kThings, strip);
  view->setDirection(ScrollView::Direction::horizontal);
  view->setBounceableIfNecessary();
  return view;
}

}  // namespace

float QZMailListCell::heightFor(const QZMailObj& mail) {
  constexpr float kMargins = 20, kButton = 29;
  // A message 32 high gives 20 + 58 + 32 = 110 with attachments, and 20 + 29 + 32 = 81 without.
  // The larger part is the height of the strip's view.
  return kMargins + (mail.brings ? kThings.height : kButton) + messageOf(mail)->getContentSize().height;
}

void QZMailListCell::_updateInfo() {
  const QZMailObj& mail = getData();
  const auto [width, height] = getContentSize();
  removeAllChildren();
  Node* plate = patch("frm_board_substrate.png", {width - 22, height - 10});
  // The buttons get no callback of their own. Their element number is what tapped receives and
  // compares.
  QZSingleButton* act = mail.brings ? button(CLAIM, "btn_common_orange_s.png", "btn_text_claim.png", {}, {{0, 2}})
                                    : button(CONFIRM, "btn_common_green_s.png", "btn_text_confirm.png", {}, {{0, 2}});
  act->setScale(kSmall);
  lay(*this, {{plate, at(10, 0).by(kBottomLeft)},
              {messageOf(mail), at(20, height - 15).by(kTopLeft)},
              {element(act), at(kBottomRight, -48, 16).by(kCentre)}});
  if (mail.brings) lay(*this, {{stripOf(mail.attachments), at(16, 2)}});
}

bool QZMailBoardLayer::init() {
  if (!initWithFrameSize(kFrame)) return false;
  list_ = RecordList<QZMailListCell>::create(kList, "暂无邮件");
  list_->onTap({this, &QZMailBoardLayer::tapped});
  QZSprite* belt = picture("title_color_belt.png");
  belt->setScale(kSmall);
  lay(*belt, {{picture("title_mail.png"), at(kCentre)}});
  lay(getWindowNode(), {{patch("frm_board_substrate.png", kList), at(kCentre, 0, -4)},
                        {list_, at(kCentre, 0, -4).by(kCentre)},
                        {belt, at(kTop)}});
  return true;
}

void QZMailBoardLayer::onEnter() {
  QZAlertFrameLayer::onEnter();
  // Keeps the list out of sight until update has filled it. If the request fails, it stays hidden.
  list_->setVisible(false);
  ask(
      *this, [] { return mails().requestMailList(); },
      [this](const QZError* error) {
        // The comma puts both calls under the condition: the list is filled first and then
        // scrolled to its top. After a tap the list is not scrolled, so the player keeps his
        // place.
        if (!error) update(), list_->showTop();
      });
}

void QZMailBoardLayer::update() {
  list_->setVisible(true);
  list_->show(mails().getMails());
}

void QZMailBoardLayer::tapped(QZMailListCell* cell, int element) {
  // Anything but CLAIM means deletion. Both requests need the same signature, since one pointer to
  // member stands for either.
  const auto act = element == QZMailListCell::CLAIM ? &QZMailManager::requestReciveMailAttachments
                                                    : &QZMailManager::requestToDeleteMail;
  // The first lambda refers to this method's locals and must not outlive the call. The second
  // handles the answer, so it captures only the board and not the cell, which may show another
  // letter by then.
  ask(
      *this, [&] { return (mails().*act)(cell->getData()); },
      [this](const QZError* error) {
        if (error) return;
        update();
        // Comes after update because closing ends the use of the window.
        if (!player().hasAnyMail()) closeWindow();
      });
}
