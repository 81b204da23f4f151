/*
 * Lets the player pick a fragment kind in a gallery, a level with two arrows and an amount with a
 * slider, and then merges. setLevel rebuilds the gallery for a level; a choice in the gallery
 * leads to showPossible, which sets the slider's limit and the row of owned fragments. compound
 * reads gallery, level and slider together, and after a merge opens the result window and asks the
 * board to update. The gallery's index is also the index into kinds_, so both have to be filled
 * together.
 */
#include "Classes/boards/artifact/compound_page.h"

#include <cmath>

#include "Classes/boards/artifact/artifact_parts.h"
#include "Classes/boards/artifact/split_info_window.h"
#include "Classes/boards/items/open_item_window.h"
#include "Classes/heroes/hero.h"
#include "Classes/items/bag/bag.h"
#include "Classes/ui/boards/show_over.h"
#include "Classes/ui/layout/ask.h"

using namespace ui;

namespace {

using Manager = QZArtifactManager;

constexpr int kLowest = 2;
constexpr std::string_view kKinds[] = {HP, DEF, MP, STR};  // kinds of fragments that can be made by merging
constexpr const char* kLevels[] = {"二阶", "三阶", "四阶", "五阶", "六阶", "七阶", "八阶", "九阶", "十阶"};
// setLevel finds a name at level - kLowest, so there must be one for each level from 2 to
// MAX_LEVEL; nine names fit a maximum of 10.
static_assert(std::size(kLevels) == QZArtifactObj::MAX_LEVEL - kLowest + 1);
constexpr float kMiddle = 314;

constexpr const char* kRules =
    "1、可以选择想要合成碎片的种类，能够合成的种类一共四种，生命碎片，防御碎片，攻击碎片和魔法碎片\n"
    "2、在合成界面可以选择想要合成碎片的阶数，3个低阶碎片可以合成一个高一阶的同种类碎片\n"
    "3、可以拉动选择想要合成碎片的数量，系统会自动核算能够合成的最大数量，并消耗一定数量的低阶碎片\n"
    "4、碎片的合成只会消耗相同种类的低阶碎片";

}  // namespace

bool QZArtifactCompoundLayer::init() {
  constexpr float kCircle = .68f, kSlider = .75f;
  Node* circle = picture("frm_spirit_artifact_com_bg.png");
  circle->setScale(kCircle);
  gallery_ = RecipeGallery::create({150, 92});
  gallery_->onChoice([this](int) { showPossible(); });
  // While the gallery glides the choice is unsettled, so slider, arrows and merge button are
  // locked. Slider and buttons are created further down; the callback looks them up when it runs.
  gallery_->onGlide([this](bool glides) {
    slider_->setEnabled(!glides);
    for (const auto& button : buttons_) button->setEnabled(!glides);
  });
  gallery_->onTap([this](QZItemBallCell* ball) { describeItem(*this, *ball); });

  // Adds the arrow to buttons_ too, so that it is locked during a glide.
  const auto arrow = [this](int way) {
    auto* button = QZSingleButton::createWithScalingSelectedEffect(
        0, picture("btn_artifact_arrow_yellow.png"), nullptr, [this, way](Object*) { setLevel(level_ + way); }, 1.1f);
    button->setScaleX(static_cast<float>(-way));  // the picture points to the left
    return buttons_.emplace_back(button).get();
  };
  Node* plate = patch("frm_spirit_level_bg.png", {80, 30});
  lay(*plate, {{levelName_ = text("", {15, kWhite}), at(kCentre)}});
  slider_ = Slider::create(picture("dbar_amount_bg.png"), picture("dbar_amount.png"), picture("dbtn_amount.png"));
  slider_->setScale(kSlider);
  // amount_ is created in the layout below, so the slider's value must not change before that.
  // Rounding matches compound: a slider at 2.6 shows 3 and merges 3.
  slider_->onChange([this](Object*) {
    amount_->setString(std::to_string(std::lround(slider_->getValue())) + "/" +
                       std::to_string(std::lround(slider_->getMaximumAllowedValue())));
  });
  // Has to be added before the arrows, because the layout finds it with buttons_.front().
  buttons_.emplace_back(
      button(0, "btn_common_green_m_2.png", "tab_text_compound.png", {this, &QZArtifactCompoundLayer::compound}));
  lay(*this, {{circle, at(kMiddle, 164)},
              {gallery_, at(kMiddle, 190).by(kCentre)},
              {plate, at(kMiddle, 126)},
              {arrow(-1), at(kMiddle - 60, 126).by(kCentre)},
              {arrow(1), at(kMiddle + 60, 126).by(kCentre)},
              {text("合成数量:", {13, kBlack}), at(kMiddle - 97, 50).by(kLeft)},
              {amount_ = text("0", {12}), at(kMiddle - 22, 50)},
              {slider_, at(kMiddle + 44, 50).by(kCentre)},
              {buttons_.front(), at(kMiddle, 18)},
              {button(0, "btn_text_aritfact_about_ver2.png", "", {this, &QZArtifactCompoundLayer::explain}),
               at(kMiddle + 55, 18)}});
  return true;
}

void QZArtifactCompoundLayer::onEnter() {
  level_ = 0;  // the artifact's level may have changed
  Page::onEnter();
}

void QZArtifactCompoundLayer::updateContent() {
  // A level of 0, as after onEnter, starts from the artifact's own level. Otherwise the player's
  // level stays and just the amounts are refreshed.
  level_ ? showPossible() : setLevel(artifactHero().getRoleInfoDesc().getArtifact().getArtifactLevel());
}

void QZArtifactCompoundLayer::setLevel(int level) {
  // Level 2 stays selectable even if the artifact is at level 1, which also keeps the clamp's
  // bounds in order.
  const int highest = std::max(kLowest, artifactHero().getRoleInfoDesc().getArtifact().getArtifactLevel());
  // With an artifact of level 5, the right arrow at 5 asks for 6: the tip appears, the clamp gives
  // 5 and nothing is rebuilt. Going below 2 is clamped without a tip.
  if (level > highest) showTip("已经到达当前的最高阶了~");
  level = std::clamp(level, kLowest, highest);
  if (level == level_) return;
  level_ = level;
  levelName_->setString(kLevels[level - kLowest]);
  kinds_.clear();
  std::vector<Ref<QZItem>> splits;
  // A kind without an item at this level is left out of both lists, which keeps their indices
  // equal.
  for (const std::string_view kind : kKinds)
    if (QZItem* split = createItemByID(Bag::getArtifactChipID(kind, level))) {
      kinds_.push_back(kind);
      splits.emplace_back(split);
    }
  // Read before show replaces the cells, and chosen again afterwards, so that a change of level
  // keeps the selected place.
  const int kind = gallery_->getChosen();
  gallery_->show(splits);
  gallery_->choose(kind);
}

/// Shows how many fragments the player owns. Limits the slider to the number that can be made now, and sets it to 0.
void QZArtifactCompoundLayer::showPossible() {
  // Negative means that nothing is chosen, which counts as 0 possible merges.
  const int chosen = gallery_->getChosen();
  const auto most =
      static_cast<float>(chosen < 0 ? 0 : Manager::preCalCompoundNum(kinds_[static_cast<size_t>(chosen)], level_));
  // The scale stays at least 1 long so that its range isn't empty, while the allowed maximum is
  // the true limit. With 0 possible merges the scale runs to 1 but the slider is held at 0.
  slider_->setMaximumValue(std::max(most, 1.f));
  slider_->setMaximumAllowedValue(most);
  slider_->setValue(0);

  constexpr float kApart = 38, kCell = .75f;
  if (exchange_) exchange_->removeFromParent();
  exchange_ = Node::create();
  // The old row is gone by now, and without a choice the new node stays empty and isn't added to
  // the page.
  if (chosen < 0) return;
  exchange_->setScale(kCell);
  Node* arrow = picture("btn_arrow.png");
  arrow->setScaleX(-1);
  // On the left is what a merge uses up, on the right what it yields: at level 2, fragments of
  // level 1 and of level 2.
  lay(*exchange_, {{ownedSplits(kinds_[static_cast<size_t>(chosen)], level_ - 1), at(-kApart, 0)},
                   {arrow, at(0, 0)},
                   {ownedSplits(kinds_[static_cast<size_t>(chosen)], level_), at(kApart, 0)}});
  lay(*this, {{exchange_, at(kMiddle, 87)}});
}

void QZArtifactCompoundLayer::compound(Object*) {
  const int chosen = gallery_->getChosen(), count = static_cast<int>(std::lround(slider_->getValue()));
  if (chosen < 0) return;
  const std::string_view kind = kinds_[static_cast<size_t>(chosen)];
  Manager::Splits used;
  // An amount of 0 isn't filtered here but goes to the manager like any other. If showRefusal
  // returns true, no result window opens and the board isn't updated.
  if (showRefusal(Manager::compoundSplitEx(kind, level_, count, &used))) return;
  // `used` was filled by the merge and tells the window which fragments were spent.
  showOver(*this,
           QZArtifactSplitInfoLayer::create(Bag::getArtifactChipID(kind, level_), static_cast<unsigned>(count), used));
  // The amounts in the bag have changed, so what the board shows is out of date.
  noticeSuperBoardToUpdateContent();
}

void QZArtifactCompoundLayer::explain(Object*) { showArtifactRules(*this, kRules); }
