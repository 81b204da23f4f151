/*
 * Lets an officer set the minimum power for applicants with a slider, and choose whether
 * applications need approval. Both controls write into setting_, a copy of the conditions the
 * window was opened with, so closing the window without saving changes nothing in the guild.
 * save() sends that copy as a whole.
 */
#include "Classes/boards/guild/office/apply_setting_window.h"

#include "Classes/features/guild/office.h"
#include "Classes/ui/layout/ask.h"
#include "engine/controls/slider.h"

using namespace ui;

namespace {

// The slider counts in steps, from which the power follows: 10 steps of 10000 reach up to 100000.
constexpr int kStep = 10'000, kSteps = 10;
// The values serve as tags of the check boxes, by which selectBoxTouched() recognises the choice.
enum Examined : int { YES, NO };

}  // namespace

bool QZGuildApplySettingAlertLayer::init(const QZGuildApplySetting& now) {
  if (!initWithFrameSize({230, 180})) return false;
  setting_ = now;
  slider_ = Slider::create(picture("dbar_amount_bg.png"), picture("dbar_amount.png"), picture("dbtn_amount.png"));
  slider_->setMaximumValue(kSteps);
  // Integer division yields whole steps: 30000 becomes 3.
  slider_->setValue(static_cast<float>(now.minFightPower / kStep));
  slider_->onChange({this, &QZGuildApplySettingAlertLayer::powerChanged});
  auto* examined = QZCheckBoxList::create({{YES, "需要官员审核"}, {NO, "无需官员审核"}},
                                          QZCheckBoxList::CHECKBOX_LIST_TYPE_HORIZONTAL);
  examined->selectCheckBox(now.needAdminVerify ? YES : NO);
  examined->setDelegate(this);
  auto* caption = text("申请限制战斗力设置：", {12});
  lay(getWindowNode(), {{caption, at(kTopLeft, 40, -40).by(kLeft)},
                        {power_ = text("", {12}), rightOf(caption, 4)},
                        {slider_, at(kCentre, 0, 22).by(kCentre)},
                        {examined, at(25, 68)}});
  lay(getWindowNode(), okCancel(*this, &QZGuildApplySettingAlertLayer::save));
  // Called by hand once, since the label is still empty.
  powerChanged();
  return true;
}

void QZGuildApplySettingAlertLayer::powerChanged(Object*) {
  // The slider may stop between two steps. The cast drops the fraction, so 3.7 counts as 3 and
  // gives 30000.
  setting_.minFightPower = static_cast<int>(slider_->getValue()) * kStep;
  power_->setString(std::to_string(setting_.minFightPower));
}

void QZGuildApplySettingAlertLayer::selectBoxTouched(Object* sender) {
  setting_.needAdminVerify = dynamic_cast<Node*>(sender)->getTag() == YES;
}

void QZGuildApplySettingAlertLayer::save(Object*) {
  // The window closes in the callback, not at the tap.
  askThen(
      *this, [this] { return guildOffice().requestToModifyApplySetting(setting_); }, [this] { closeWindow(); });
}
