/*
 * Draws an announcement on a scroll and lets members with the right to do so edit it in place. One
 * table row per kind supplies the title, the current text, the required right and the request, so
 * the methods contain no branches on the kind. When editing ends, the box hands its text to
 * typed(), which either sends it or puts the current announcement back. updateContent() is the one
 * place that fills the box from the guild's data.
 */
#include "Classes/boards/guild/office/announcement.h"

#include "Classes/features/guild/guild_manager.h"
#include "Classes/features/guild/office.h"
#include "Classes/ui/layout/ask.h"
#include "Classes/ui/layout/layout.h"
#include "Classes/ui/texts/prompt_box.h"

using namespace ui;

namespace {

constexpr size_t kSigns = GuildOffice::kAnnouncementSigns;

// The rows are indexed by GuildAnnouncement::Kind, so their order must match that enum: EXTERNAL
// is 0 and INTERNAL is 1.
const struct {
  const char* title;
  std::string (*text)();
  GuildRight right;
  bool (GuildOffice::*change)(const std::string& text);
  const char *hint, *hintForOthers;
  const char* textName;  // for the tip that the text is too long
  bool canBeEmpty;
} kKinds[] = {
    {"title_guild_external_announcement.png",
     [] { return guilds().getGuild() ? guilds().getGuild()->getExternalAnnouncement() : ""; },
     guild_rights::EXTERNAL_ANNOUNCEMENT, &GuildOffice::requireToModifyExternalAnnouncement,
     "点击铅笔即可编缉宣言内容...", "", "宣言", false},
    {"img_bulletin.png", &GuildOffice::getInternalAnnouncement, guild_rights::INTERNAL_ANNOUNCEMENT,
     &GuildOffice::requireToModifyInternalAnnouncement, "点击铅笔可以编辑公告哦~", "欢迎来到仙盟~", "公告", true}};

/// An edit box that starts with the current announcement.
class AnnouncementBox final : public PromptBox {
 public:
  using PromptBox::init;
  bool init(Size size, std::function<std::string()> before, Callback<const std::string&> typed) {
    before_ = std::move(before), typed_ = std::move(typed);
    return init(size, {.hint = "", .signs = kSigns, .fontSize = 11});
  }
  void editBoxEditingDidBegin(EditBox* box) override {
    PromptBox::editBoxEditingDidBegin(box);
    // `before_` is called at each start of editing, so the player edits the announcement as it is
    // now, not as it was when the box was made.
    setString(before_());
  }
  void editBoxEditingDidEnd(EditBox* box) override {
    // The base class goes first, because typed_ can lead to updateContent(), which leaves the text
    // alone while the box reports that it is being edited.
    PromptBox::editBoxEditingDidEnd(box);
    typed_(getTyped());
  }

 private:
  std::function<std::string()> before_;
  Callback<const std::string&> typed_;
};

}  // namespace

/// Builds the scroll from two mirrored halves, with a stick at each end.
bool GuildAnnouncement::init(Kind kind) {
  constexpr float kBox = 234, kTitle = 82;
  if (!Node::init()) return false;
  kind_ = kind;
  QZSprite *left = picture("frm_bg_bulletin.png"), *right = picture("frm_bg_bulletin.png");
  right->setFlipX(true);
  // Both halves come from the same picture, so the scroll is twice as wide: a half of 200 gives
  // 400. They meet at the centre, the left one held by its right edge and the right one by its
  // left edge.
  const auto [half, height] = left->getContentSize();
  setContentSize({2 * half, height});
  box_ = make<AnnouncementBox>(Size{kBox, 25}, kKinds[kind].text,
                               Callback<const std::string&>(this, &GuildAnnouncement::typed));
  pencil_ = button(0, "img_pencil.png", "", [this](Object*) { box_->open(); });
  QZSprite* title = picture(kKinds[kind].title);
  shrinkTo(*title, kTitle);
  lay(*this, {{left, at(kCentre).by(kRight)},
              {right, at(kCentre).by(kLeft)},
              {picture("img_scroll.png"), at(kLeft)},
              {picture("img_scroll.png"), at(kRight)},
              {title, at(kLeft, 13).by(kLeft)},
              {box_, at(kLeft, 98).by(kLeft)},
              {pencil_, at(kRight, -16)}});
  return true;
}

void GuildAnnouncement::updateContent() {
  const auto& row = kKinds[kind_];
  const bool mayChange = guilds().isAllowed(row.right);
  pencil_->setVisible(mayChange);
  box_->setEnabled(mayChange);
  // A refresh may arrive while the player types. The text and the hint then stay as they are,
  // though the pencil and the right to edit are already up to date.
  if (box_->isEditing()) return;
  box_->clear();
  box_->setHint(mayChange ? row.hint : row.hintForOthers);
  box_->suggest(row.text());
}

void GuildAnnouncement::typed(const std::string& text) {
  // A Chinese sign takes three bytes in UTF-8, so a limit of 100 signs would allow 300 bytes. Text
  // in one-byte letters may therefore have more signs than the tip says.
  constexpr size_t kMaxBytes = 3 * kSigns;
  const auto& row = kKinds[kind_];
  const bool isTooLong = text.size() > kMaxBytes;
  if (isTooLong) showTip(std::string(row.textName) + "内容不可超过" + std::to_string(kSigns) + "个字");
  // Nothing is sent for a text that is too long, unchanged, or empty where that isn't allowed. The
  // update replaces what was typed with the current announcement.
  if (isTooLong || text == row.text() || (text.empty() && !row.canBeEmpty)) return updateContent();
  // The callback updates the box whether or not there was an error, so a refused text gives way to
  // the announcement that still holds.
  ask(
      *this, [&] { return (guildOffice().*row.change)(text); }, [this](const QZError*) { updateContent(); },
      IfNothingSent::callNow);
}
