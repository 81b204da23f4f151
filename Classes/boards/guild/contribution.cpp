/*
 * Shows the player's guild contribution beside an icon, and reads the number anew in each update.
 */
#include "Classes/boards/guild/contribution.h"

#include "Classes/features/guild/guild_manager.h"
#include "Classes/ui/layout/layout.h"

using namespace ui;

bool GuildContribution::init() {
  constexpr Size kSize{70, 20};
  if (!Node::init()) return false;
  setContentSize(kSize);
  QZSprite* icon = picture("icon_guild_contribution.png");
  number_ = text("", {13});
  lay(*this, {{icon, at(0, 0).by(kBottomLeft)}, {number_, rightOf(icon, 2)}});
  // `shown_` starts at -1, so this call writes a text even for 0.
  update(0);
  return true;
}

void GuildContribution::onEnter() {
  Node::onEnter();
  scheduleUpdate();
}

void GuildContribution::update(float) {
  const QZGuildMember* self = guilds().getSelfInGuild();
  const int now = self ? self->getContribution() : 0;
  // Stores the new number and compares the old one, so the label is set only after a change.
  if (std::exchange(shown_, now) != now) number_->setString(std::to_string(now));
}
