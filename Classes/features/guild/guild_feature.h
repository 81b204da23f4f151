#pragma once
#include "Classes/app/requests/feature.h"
#include "Classes/features/guild/rights.h"

class QZItem;

/// Who may send a request: the last column of its row. Without a guild, or while he isn't known as its member, he reads
/// `lack`; without that right, `forbidden`.
enum class Need { GUILD, MEMBER };
std::function<bool()> needs(Need need, const char* lack, GuildRight right = {}, const char* forbidden = "");

// What all managers of the guild's share.
namespace guild_feature {

/// Else he reads what he lacks, or may buy points. `forWhat` ends the line: "，无法进行祈福 ".
bool canPay(std::string_view tag, const QZItem* price, const RequestSender::Body& fields, const char* forWhat);
void addGid(Json::Value& body);
/// What any reply may say besides: his rank, what it lets him do, what he can spend.
void heard(const Json::Value& reply);
/// Who is refused may no longer be what he takes himself for: his guild is asked for anew.
void refused(const QZError& error);

}  // namespace guild_feature

Cost costOf(const QZItem& price, int times = 1);

/// The base of a manager that asks for the guild. Its rows say who may do so:
///   {74, "gquit", TAG_REQUEST_GUILD_QUIT, ErrorTip, &GuildOffice::left, "", needs(Need::GUILD, "您不在仙盟中")}
///   bool GuildOffice::quitGuild() { return sendRequest(TAG_REQUEST_GUILD_QUIT); }
/// Its requests name the player's own guild, unless they say another "gid".
template <class Manager>
class GuildFeature : public Feature<Manager> {
 protected:
  using typename RequestSender::Body;

  /// The same for a price: an item, as the server names them.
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

/// "type" 2: the guild has changed meanwhile, and nothing else has happened. Then the player reads `tip`, and the
/// answer has a `why`: that ends the step.
///   if (const Outcome news = listChanged(reply); *news.why) return news;
Outcome listChanged(const Json::Value& reply, const char* tip = "仙盟建筑信息已刷新");

/// What a deed for the guild brings: the "reward" is his, the prosperity the guild's, and he reads both. The price is
/// taken after the step. An answer that speaks of nothing is none.
Outcome dealDone(const Json::Value& reply);
