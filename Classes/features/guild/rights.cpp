#include "Classes/features/guild/rights.h"

#include "Classes/lib/json.h"

/// Default rights until the server has sent them: only those towards other members.
const GuildRights::Table& GuildRights::usual() {
  static const Table table{{1, {{1, 449}, {2, 489}, {3, 473}, {4, 449}}},
                           {2, {{1, 449}, {2, 449}, {3, 457}, {4, 449}}},
                           {3, {{1, 1}, {2, 1}, {3, 1}, {4, 1}}}};
  return table;
}

void GuildRights::read(const Json::Value& table) {
  if (!table.isObject()) {
    table_ = usual();
    return;
  }
  table_.clear();
  for (const std::string& position : table.getMemberNames()) {
    const int own = getIntValueFromJson(Json::Value(position), 0);
    const Json::Value& targets = table[position];
    if (!own || !targets.isObject()) continue;
    for (const std::string& target : targets.getMemberNames())
      if (const int other = getIntValueFromJson(Json::Value(target), 0))
        table_[own][other] = getIntValueFromJson(targets[target], 0);
  }
}

int GuildRights::getPermission(int position, int target) const {
  const auto own = table_.find(position);
  if (own == table_.end()) return 0;
  const auto bits = own->second.find(target);
  return bits == own->second.end() ? 0 : bits->second;
}
