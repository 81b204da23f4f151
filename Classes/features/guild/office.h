#pragma once
#include "Classes/features/guild/guild.h"
#include "Classes/features/guild/guild_feature.h"

/// Managing a guild: applicants, members and their ranks, and announcements. All changes post
/// QZ_EVENT_OWN_GUILD_CHANGED.
class GuildOffice final : public GuildFeature<GuildOffice> {
 public:
  static const std::vector<RequestType> kRequests;

  // --- Applicants
  bool requestApplyList();
  bool allowApply(int rid) { return verfyApply(rid, true); }
  bool rejectApply(int rid) { return verfyApply(rid, false); }
  bool requestToModifyApplySetting(const QZGuildApplySetting& setting);

  // --- Members. These return false if it isn't possible; the player is told why.
  bool promote(int rid) { return promoteOthers(rid, true); }
  bool demote(int rid) { return promoteOthers(rid, false); }
  bool kickout(int rid);
  bool quitGuild();

  // --- Announcements
  static constexpr size_t kAnnouncementSigns = 20;
  bool requireToModifyExternalAnnouncement(const std::string& text);
  /// An empty text deletes the announcement.
  bool requireToModifyInternalAnnouncement(const std::string& text);
  static std::string getInternalAnnouncement();  ///< empty if there is none
  bool requireGuildTimeline();
  /// Renames the guild. Uses up a renaming card.
  bool changeGuliddName(const std::string& name);

 private:
  bool verfyApply(int rid, bool approve);
  bool promoteOthers(int rid, bool up);

  bool guildChanged(const Json::Value& reply);
  bool applicantsReceived(const Json::Value& reply);
  bool memberGone(const Json::Value& reply);
  bool settingChanged(const Json::Value& reply, const Json::Value& asked);
  void left(const Json::Value& reply);
  void renamed(const Json::Value& reply, const Json::Value& asked);
};

inline GuildOffice& guildOffice() { return *GuildOffice::sharedManager(); }
