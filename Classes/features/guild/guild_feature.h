#pragma once
#include <span>

#include "Classes/app/requests/feature.h"
#include "Classes/features/guild/rights.h"

class QZItem;

/// Who may send a request, and what the others read.
struct Need {
  enum Kind { GUILD, MEMBER };
  std::string_view tag;
  Kind kind;
  const char* lack;  ///< without a guild, or while he isn't known as its member
  GuildRight right = {};
  const char* forbidden = "";
};

// What all managers of the guild's share.
namespace guild_feature {

/// Else he reads why not.
bool mayAsk(std::span<const Need> needs, std::string_view tag);
/// Else he reads what he lacks, or may buy points. `forWhat` ends the line: "，无法进行祈福 ".
bool canPay(std::string_view tag, const QZItem* price, const Asker::Body& fields, const char* forWhat);
void addGid(Json::Value& body);
/// What any reply may say besides: his rank, what it lets him do, what he can spend.
void heard(const Json::Value& reply);
/// Who is refused may no longer be what he takes himself for: his guild is asked for anew.
void refused(const QZError& error);

}  // namespace guild_feature

Cost costOf(const QZItem& price, int times = 1);

/// The base of a manager that asks for the guild. Beside `kAsks` it has a table of who may ask:
///   const std::vector<Need> GuildOffice::kNeeds = {{TAG_REQUEST_GUILD_QUIT, Need::GUILD, "您不在仙盟中"}};
///   bool GuildOffice::quitGuild() { return request(TAG_REQUEST_GUILD_QUIT); }
/// Its requests name the player's own guild, unless they say another "gid".
template <class Manager>
class GuildFeature : public Feature<Manager> {
 protected:
  using typename Asker::Body;

  bool mayAsk(std::string_view tag) const { return guild_feature::mayAsk(Manager::kNeeds, tag); }
  bool request(std::string_view tag, const Body& fields = {}, Object* about = nullptr) {
    return mayAsk(tag) && this->ask(tag, fields, about);
  }

  /// The same for a price: an item, as the server names them.
  bool purchase(std::string_view tag, const QZItem* price, const Body& fields = {}, const char* forWhat = "",
                Object* about = nullptr) {
    return mayAsk(tag) && guild_feature::canPay(tag, price, fields, forWhat) &&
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
/// taken after the step.
Outcome dealDone(const Json::Value& reply);
