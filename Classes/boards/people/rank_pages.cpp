/*
 * Builds the pages of the rank board: one class serves the rankings of players and pets, another
 * the gift packs. Both lay captions over a scrolling list and fill it from ranks() in
 * updateContent(). The kind of ranking selects a set of columns, which supplies the captions and
 * the cells alike. Taps come back from the list to the page, which opens a window about the
 * player, pet, item or gainers.
 */
#include "Classes/boards/people/rank_pages.h"

#include "Classes/boards/item_window/item_info_layer.h"
#include "Classes/boards/people/gainers.h"
#include "Classes/boards/people/player_info_window.h"
#include "Classes/boards/pets/pet_item_info_layer.h"
#include "Classes/data/data_manager.h"
#include "Classes/data/fighters/pet_data.h"
#include "Classes/features/people/rank_manager.h"
#include "Classes/lib/server_time.h"
#include "Classes/lib/texts.h"
#include "Classes/ui/boards/show_over.h"
#include "Classes/ui/lists/column_cell.h"
#include "Classes/ui/lists/record_pages.h"
#include "Classes/ui/values/grade_colors.h"

using namespace ui;

namespace {

// With a rim of 9.5 on both sides, the width adds up to 433, the width of the board's tab
// contents.
constexpr Size kList{414, 178};
constexpr float kLeftRim = 9.5f;
// Five full rows fit into the list: 5 * 35 = 175 of 178.
constexpr float kRow = 35;

/// Adds the background of a row: two mirrored halves, and a cloud at the left.
void layBand(Node& cell) {
  // The same picture serves for both halves. The flipped one ends at the middle of the cell and
  // the other begins there, so they meet without a gap.
  QZSprite *left = picture("rank_info_bg_right.png"), *right = picture("rank_info_bg_right.png");
  left->setFlipX(true);
  lay(cell, {{left, at(kBottom).by(kBottomRight)},
             {right, at(kBottom).by(kBottomLeft)},
             {picture("rank_info_bg_cloud.png"), at(9, 0).by(kBottomLeft)}});
}

/// Adds the captions above the columns.
void layCaptions(Node& page, const std::vector<std::pair<const char*, float>>& captions) {
  // The list starts at 4 and is 178 high, so it ends at 182, just below the captions.
  constexpr float kHeight = 184;
  float x = kLeftRim;
  for (const char* part : {"rank_info_title_bg_1.png", "rank_info_title_bg_2.png", "rank_info_title_bg_1.png"}) {
    QZSprite* ground = picture(part);
    lay(page, {{ground, at(x, kHeight).by(kBottomLeft)}});
    // The next piece starts where this one ends, so the strip stays closed whatever the widths of
    // the pictures.
    x += ground->getContentSize().width;
  }
  // Places count from the left edge of the list, as the columns in the cells do: 49 becomes 58.5
  // on the page. That keeps a caption above its column.
  for (const auto& [caption, place] : captions) lay(page, {{text(caption, {13}), at(kLeftRim + place, kHeight + 13)}});
}

// --- Rankings of players and pets

struct RankCell : ColumnCell<Ranked> {
  static constexpr float kHeight = kRow;

  void build() override {
    ColumnCell::build();
    layBand(*this);
    lay(*this, {{element(button(0, "btn_magnifier.png", "", {})), at(kRight, -20)}});
  }
  Color color() const override { return kLightBrown; }
  std::string plate() const override { return {}; }
};

using Columns = std::vector<Column<Ranked>>;

std::string rank(const Ranked& one) { return std::to_string(one.who->getRank()); }
std::string value(const Ranked& one) { return std::to_string(one.value); }
std::string level(const Ranked& one) { return "Lv " + value(one); }
std::string name(const Ranked& one) { return one.who->getName(); }
std::string pet(const Ranked& one) {
  // A pet that the game data does not know gets a blank name instead of failing.
  const auto* data = gameData().findData<QZPetData>(static_cast<unsigned>(one.pet));
  return data ? data->name : "";
}

/// The columns of each ranking, indexed by RANKING.
const Columns kColumns[RANKINGS] = {
    {{"排名", 49, rank}, {"等级", 186, level}, {"玩家", 330, name}},
    {{"排名", 49, rank}, {"战斗力 ", 186, value}, {"玩家", 330, name}},
    {{"排名", 49, rank}, {"积分", 186, value}, {"玩家", 330, name}},
    {{"排名", 49, rank}, {"积分", 186, value}, {"玩家", 330, name}},
    {{"排名", 49, rank}, {"宠物战斗力 ", 135, value}, {"宠物名字", 236, pet}, {"拥有者 ", 330, name}}};

class RankPage final : public Page {
 public:
  using Page::init;
  bool init(RANKING which) {
    which_ = which;
    // A reference into the constant table, which lives as long as the program. The handler for new
    // cells and the caption pointers below rely on that, since they outlast this call.
    const Columns& columns = kColumns[which];
    std::vector<std::pair<const char*, float>> captions;
    for (const auto& column : columns) captions.emplace_back(column.caption.data(), column.x);
    layCaptions(*this, captions);
    list_ = RecordPages<RankCell>::create(kList);
    list_->onNewCell([&columns](RankCell& cell) { cell.setColumns(columns); });
    list_->onTap({this, &RankPage::tapped});
    lay(*this, {{list_, at(kLeftRim, 4)}});
    return true;
  }
  void updateContent() override { list_->show(ranks().getRanking(which_)); }

 private:
  void tapped(RankCell* cell, int) {
    // Holds the player independently of the cell, which may be given other data.
    const Ref<Person> who = cell->getData().who;
    // Pets are the exception: their details must be requested first, and showPet() runs after
    // that. The player window makes its own request.
    if (which_ != RANKING_PET) return showOver(*this, QZPlayerInfoAlertLayer::create(who));
    askThen(*this, [&] { return ranks().requestPetInfo(who->getRid()); }, {this, &RankPage::showPet});
  }
  void showPet() {
    // Reads the pet requested last, so it belongs after requestPetInfo(). If there is nothing to
    // describe, a message appears instead.
    if (!describePet(*this, ranks().getLastRequestPetItem())) showTip("没有当前宠物的信息 ");
  }

  RANKING which_ = RANKING_LEVEL;
  Ref<RecordPages<RankCell>> list_;
};

// --- Gift packs

struct GiftPackCell : RecordCell<QZRankGiftPackObj> {
  enum Element : int { GIFT_PACK = 2287, REWARD = 2288, GAINERS = 2289, FIRST_GAINER = 2290 };
  static constexpr float kHeight = kRow;

  void build() override {
    layBand(*this);
    // The labels go into a node of their own and can be cleared together, while the band behind
    // them stays.
    content_ = Node::create();
    lay(*this, {{content_, at(0, 0)}});
  }
  void _updateInfo() override {
    constexpr float kName = 110;
    const QZRankGiftPackObj& pack = getData();
    content_->removeAllChildren();
    // The buttons are children of the cell and not of content_, so clearing content_ does not
    // remove them. Without this step, old ones would pile up under the new.
    for (const auto& one : buttons_) one->removeFromParent();
    buttons_.clear();
    // An incomplete pack leaves an empty band without buttons, so tapped() is not reached with a
    // missing item.
    if (!pack.giftPack || !pack.reward) return;
    const TextLook look{.size = 13, .color = kLightBrown};
    const auto& gainers = pack.gainers;
    // No gainers give "none yet", one gives the name, and two or more give the first name with
    // "..." after it.
    const std::string first = gainers.empty() ? "暂无" : gainers[0].name + (gainers.size() > 1 ? "..." : "");
    lay(*content_,
        {{fit(pack.getRewardName(), {.size = 13, .color = onPaper(colorOfReward(pack))}, kName), at(79, 13).by(kLeft)},
         {text(std::to_string(pack.leftCount), look), at(221, 13)},
         {text(qzGetTimeStringFormat7(pack.restTime), look), at(240, 13).by(kLeft)}});
    QZSprite* picture = QZSprite::create(pack.giftPack->getItemImgPath());
    picture->setScale(.7f);
    add(QZSingleButton::createWithDarkenSelectedEffect(GIFT_PACK, picture, nullptr, {}), 49, 20);
    add(button(REWARD, "btn_magnifier.png", "", {}), 200, 13);
    add(QZSingleButton::createWithDarkenSelectedEffect(FIRST_GAINER, text(first, look), nullptr, {}), 340, 13);
    add(button(GAINERS, "btn_magnifier.png", "", {}), kList.width - 20, 13);
  }

 private:
  /// Creates a label with as much of the text as fits into `width`.
  static Label* fit(const std::string& words, const TextLook& look, float width) {
    Label* label = text(words, look);
    // Starts from the number of bytes, which is never less than the number of characters, and cuts
    // from the full text again in each pass. It stops at the first version that fits, or when the
    // count runs out.
    for (size_t signs = words.size(); signs > 0 && label->getContentSize().width > width; --signs)
      label->setString(qzShortenText(words, signs));
    return label;
  }
  void add(QZSingleButton* button, float x, float y) {
    // element() ties the button to the taps of the row; buttons_ remembers it for removal at the
    // next update.
    buttons_.emplace_back(element(button));
    lay(*this, {{button, at(x, y)}});
  }

  Ref<Node> content_;
  std::vector<Ref<QZSingleButton>> buttons_;
};

class GiftPackPage final : public Page {
 public:
  bool init() override {
    layCaptions(*this, {{"来源", 49}, {"宝物", 100}, {"剩余", 216}, {"重置时间", 266}, {"获得者", 330}});
    list_ = RecordPages<GiftPackCell>::create(kList);
    list_->onTap({this, &GiftPackPage::tapped});
    lay(*this, {{list_, at(kLeftRim, 4)}});
    return true;
  }
  void updateContent() override { list_->show(ranks().getGiftPacks()); }

 private:
  void tapped(GiftPackCell* cell, int element) {
    const QZRankGiftPackObj& pack = cell->getData();
    // Turns a place in the row into a point on the screen at half its height, 17.5, so that a
    // window can open beside what was tapped. The x values passed in repeat those in
    // _updateInfo().
    const auto placeAt = [cell](float x) { return cell->toWorld({x, kRow / 2}); };
    const auto preview = [&](QZItem* item, float x) {
      showOver(*this, QZItemInfoLayer::autoCreatePreviewItemInfoLayer(item, placeAt(x)));
    };
    if (element == GiftPackCell::GIFT_PACK) return preview(pack.giftPack, 49);
    if (element == GiftPackCell::REWARD) return preview(pack.reward, 200);
    // Just the two gainer buttons get this far, and neither has anything to show without gainers.
    if (pack.gainers.empty()) return showTip("暂无获得者");
    // The magnifier opens the full window, the name a panel beside it.
    showOver(*this,
             element == GiftPackCell::GAINERS ? createGainersWindow(pack) : createGainersPanel(pack, placeAt(340)));
  }

  Ref<RecordPages<GiftPackCell>> list_;
};

}  // namespace

Page* createRankPage(RANKING which) { return make<RankPage>(which); }
Page* createGiftPackPage() { return make<GiftPackPage>(); }
