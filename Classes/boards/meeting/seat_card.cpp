/*
 * Builds the card of a seat and refills it from a Seat. init lays out the fixed parts once; show
 * replaces the face and state pictures and rewrites the texts, so it can be called again whenever
 * the seat changes. offerToKick is optional and comes after init. Only show decides whether its
 * button can be seen, so show must run after it.
 */
#include "Classes/boards/meeting/seat_card.h"

#include <algorithm>
#include <cstdio>

using namespace ui;

// Takes the first row whose bound is above the latency, so the rows must stay in rising order. 99
// gives blue, 100 gives green, and 700 or more matches no row and gives red.
static Color latencyColor(int milliseconds) {
  static constexpr struct {
    int below;
    Color color;
  } kColors[] = {{100, {0, 0, 200}}, {350, {0, 100, 0}}, {700, {100, 100, 0}}};
  const auto* color = std::ranges::find_if(kColors, [&](const auto& row) { return milliseconds < row.below; });
  return color == std::end(kColors) ? Color{200, 0, 0} : color->color;
}

// `words` is a printf format with one %d. The result holds at most 63 bytes; longer text is cut.
static std::string print(const char* words, int number) {
  char line[64];
  std::snprintf(line, sizeof line, words, number);
  return line;
}

void showLatency(Label& label, int milliseconds, const char* words) {
  label.setString(print(words, milliseconds));
  label.setColor(latencyColor(milliseconds));
}

bool SeatCard::init(const Words& words) {
  words_ = words;
  setContentSize(kSize);
  face_ = Node::create(), state_ = Node::create();
  crown_ = picture("token_pk_room_master.png");
  name_ = text("", {10, kWhite}), level_ = text("", {12, kWhite}), power_ = text("", {10}), latency_ = text("", {10});
  QZScale9Sprite* plate = patch("lab_common_name_bg.png", {kSize.width - 8, 16});
  lay(*plate, {{name_, at(kCentre)}});
  QZSprite* levelPlate = picture("lab_level_bg.png");
  lay(*levelPlate, {{level_, at(kCentre)}});
  lay(*this, {{patch("frm_board_substrate.png", kSize), at(kCentre)},
              {state_, at(kTop, 0, -14)},
              {picture("item_common_bg.png"), at(kTop, 0, -50)},
              {face_, at(kTop, 0, -50)},
              {crown_, at(kTop, -24, -30)},
              {plate, at(kTop, 0, -84)},
              {levelPlate, at(kTop, 0, -102)},
              {power_, at(kTop, 0, -120)},
              {latency_, at(kTop, 0, -133)}});
  return true;
}

void SeatCard::show(const Seat& seat, bool toHost) {
  // The pictures are added anew below, so the old ones must go first or they would pile up.
  face_->removeAllChildren(), state_->removeAllChildren();
  const bool isThere = seat.roleId > 0;
  if (isThere) {
    lay(*face_, {{picture("avatar_" + std::to_string(seat.roleId) + ".png"), at(0, 0)}});
    lay(*state_, {{picture(words_.states[seat.state]), at(0, 0)}});
  }
  crown_->setVisible(isThere && seat.isHost);
  name_->setString(isThere ? seat.name : "");
  shrinkTo(*name_, kSize.width - 12);
  level_->setString(isThere ? "Lv " + std::to_string(seat.level) : "");
  power_->setString(isThere ? print(words_.power, seat.power) : "");
  latency_->setVisible(isThere);
  showLatency(*latency_, seat.latency, words_.latency);
  // Cards without offerToKick have no button. It is hidden on the host's own card and once the
  // player is loading.
  if (kick_) kick_->setVisible(isThere && toHost && !seat.isHost && seat.state < Seat::LOADING);
}

void SeatCard::offerToKick(QZSingleButton::Handler kick) {
  kick_ = button(0, "btn_common_green_s_3.png", "btn_text_kickout.png", std::move(kick));
  kick_->setScale(.8f);
  lay(*this, {{kick_, at(kBottom, 0, 10).by(kCentre)}});
}
