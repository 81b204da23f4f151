#pragma once
#include "Classes/app/requests/feature.h"
#include "Classes/features/guild/rights.h"

class QZItem;

enum class Need { GUILD, MEMBER };
/// Creates the condition for sending a request, the last column of its row. Shows `lack` if the player has no guild, or
/// isn't known as a member yet, and `forbidden` if the player's rank lacks the right.
std::function<bool()> needs(Need need, const char* lack, GuildRight right = {}, const char* forbidden = "");

// Functions for all guild managers.
namespace guild_feature {

/// Returns whether the player can pay. Otherwise shows what is missing, or offers to buy points. `forWhat` is the end
/// of the message: "，无法进行祈福 ".
bool canPay(std::string_view tag, const QZItem* price, const RequestSender::Body& fields, const char* forWhat);
void addGid(Json::Value& body);
/// Reads fields that any reply may have: rank, rights, contribution and improved skills.
void heard(const Json::Value& reply);
/// Reloads the guild after a refusal, since the player's rank may have changed.
void refused(const QZError& error);

}  // namespace guild_feature

Cost costOf(const QZItem& price, int times = 1);

/// Base class of managers for the guild. Their rows say who may send a request:
///   {74, "gquit", TAG_REQUEST_GUILD_QUIT, ErrorTip, &GuildOffice::left, "", needs(Need::GUILD, "您不在仙盟中")}
///   bool GuildOffice::quitGuild() { return sendRequest(TAG_REQUEST_GUILD_QUIT); }
/// Requests contain the id of the player's own guild, unless they set another "gid".
template <class Manager>
class GuildFeature : public Feature<Manager> {
 protected:
  using typename RequestSender::Body;

  /// Sends a request that costs something. `price` is an item, since the server sends prices as items.
  bool purchase(std::string_view tag, const QZItem* price, const Body& fields = {}, const char* forWhat = "",
                Object* about = nullptr) {
    return this->maySendRequest(tag) && guild_feature::canPay(tag, price, fields, forWhat) &&
           this->buy(tag, costOf(*price), fields, about);
  }

  void addTo(Json::Value& body) override { guild_feature::addGid(body); }
  void taken(const Json::Value& reply) override { guild_feature::heard(reply); }
  bool prophaseHandleAllError(const QZError* error) override {
    guild_feature::refused(*error);
    return Feature<Manager>::prophaseHandleAllError(error);
  }
};

/// Checks whether the server did nothing because the guild has changed meanwhile ("type" 2). Then shows `tip`, and
/// returns a result with a `why`, which the handler must return:
///   if (const Outcome news = listChanged(reply); *news.why) return news;
Outcome listChanged(const Json::Value& reply, const char* tip = "仙盟建筑信息已刷新");

/// Applies the reply to an action for the guild: gives the player the "reward", updates the guild's prosperity, and
/// shows both. Fails if the reply contains no result, or if the reward can't be given. The price is taken after this
/// call.
Outcome dealDone(const Json::Value& reply);
