/*
 * Shows the bonuses of a full set of gear as small pages that the player can leaf through. show()
 * throws the old pages away and builds new ones from the pet's suit grade up to the highest
 * degree, so it has to be called again when the pet's gear changes.
 */
#include "Classes/boards/pets/growth/suit_strip.h"

#include "Classes/items/gear/gear.h"
#include "Classes/lib/attributes.h"
#include "Classes/pets/pet.h"
#include "Classes/ui/layout/layout.h"

using namespace ui;

namespace {

constexpr Size kStrip{180, 52}, kPage{144, 50};

constexpr struct {
  std::string_view attribute;
  const char* caption;
} kBenefits[] = {{STR, "攻击"}, {DEF, "防御"}, {HP, "生命"}, {CRITICAL, "暴击"}, {DODGE, "闪避"}};

Node* pageFor(const Pet& pet, int degree) {
  constexpr int kColumns = 3;
  constexpr float kColumn = kPage.width / kColumns, kLine = 13;
  // Only the page of the pet's own suit grade can read as open, and only with a full set. Pages of
  // higher degrees show how many pieces count towards them.
  const bool isOpen = pet.isEquipsMakeUpASuit() && degree == pet.getSuitGrade();
  const std::string title = std::to_string(degree) + "阶套装效果 (" + (isOpen ? "已开启 " : "未开启 ") +
                            std::to_string(pet.countOfGrade(degree)) + "/8)";
  Node* page = Node::create();
  page->setContentSize(kPage);
  lay(*page, {{text(title, {11}), at(kTop, 0, -10)}});
  int nth = 0;
  for (const auto& [attribute, caption] : kBenefits) {
    const std::string rate = std::to_string(Pet::getSuitBenefitRateBySuitGrade(attribute, degree));
    const auto column = static_cast<float>(nth % kColumns), line = static_cast<float>(nth / kColumns);
    lay(*page, {{text(std::string(caption) + ": +" + rate + "%", {8}),
                 at(kTopLeft, kColumn * (column + .5f), -25 - kLine * line)}});
    ++nth;
  }
  return page;
}

}  // namespace

bool QZPetSuitBenefitLayerVer2::init() {
  setContentSize(kStrip);
  lay(*this, {{patch("frm_board_substrate.png", kStrip), at(kCentre)}});
  return true;
}

void QZPetSuitBenefitLayerVer2::show(const Pet* pet) {
  if (pages_) pages_->removeFromParent();
  pages_ = nullptr;
  if (!pet) return;
  Node* all = Node::create();
  float x = 0;
  // x ends up as the width of all pages together: three degrees give 3 * 144 = 432, which becomes
  // the width of the scrolled content.
  for (int degree = pet->getSuitGrade(); degree <= Gear::DEGREE_MAX_LIMIT; ++degree, x += kPage.width)
    lay(*all, {{pageFor(*pet, degree), at(x, 0).by(kBottomLeft)}});
  all->setContentSize({x, kPage.height});
  pages_ = QZPageView::createWithScrollView(ScrollView::create(kPage, all));
  pages_->setPageIndicatorVisible(false);
  pages_->addArrows(10);
  // Centres the pages, which leaves (180 - 144) / 2 = 18 on either side of them.
  lay(*this, {{pages_, at((kStrip.width - kPage.width) / 2, 1)}});
}
