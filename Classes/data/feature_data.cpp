/*
 * Registers the tables for guild buildings, advertisements, tips, missions and lotteries, and says
 * which JSON column fills which member of their records. Each fields() builds its list once and
 * returns the same one from then on; TableOf puts the id and the type in front of it. Two columns
 * don't fit their members directly and have readers of their own. Whatever problem a reader
 * reports makes the loading of the tables fail.
 */
#include "Classes/data/feature_data.h"

#include "Classes/data/data_table.h"

namespace {

// Nothing uses these objects by name: their constructors enter the tables before main() gets to
// load them. The number is the place in the order of loading among the tables of all files, so
// moving a line here changes nothing, but changing a number does.
const TableOf<QZGuildBuildingData> guildtownBuildingTable(33, "guildtown_building", "guildBuildingDataLoader");
const TableOf<QZWelfareAdvertiseData> welfareAdvertiseTable(34, "welfare_advertise", "welfareAdvertiseDataLoader");
const TableOf<QZExtraTipData> extraTipTable(35, "extra_tip", "extraTipDataLoader");
const TableOf<QZMissionData> missionTable(39, "mission", "missiondDataLoader");
const TableOf<QZLotteryData> lotteryTable(43, "lottery", "lotteryDataLoader");

/// Reads a text, or a number as a text.
void readLink(const Json::Value& from, std::string& into, Problems&) {
  // A string is taken as it is, without quotes, and anything else as its JSON text, so 5 becomes
  // "5". It accepts whatever it gets and reports no problem.
  into = from.isString() ? from.asString() : jsonText(from);
}

void readHelp(const Json::Value& from, std::map<int, std::string>& into, Problems& problems) {
  // The column is a list of level and content, while the record wants a map by level. So the list
  // is read into a temporary first, and its problems are reported as usual.
  std::vector<QZGuildBuildingData::Help> texts;
  readValue(from, texts, problems);
  // If two texts have the same level, the first one stays.
  for (auto& text : texts) into.emplace(text.level, std::move(text.content));
}

}  // namespace

const Fields<QZMissionContentInfo>& QZMissionContentInfo::fields() {
  using R = QZMissionContentInfo;
  // The first call may come from one of several loading threads. C++ initialises a local static
  // just once even then, so no lock is needed. Only link_value may be left out, and it goes
  // through readLink because it can be a number or a text.
  static const Fields<R> rows{{"content_type", &R::content_type},
                              {"mission_target", &R::mission_target},
                              {"mission_value", &R::mission_value},
                              {"link_type", &R::link_type},
                              {"link_value", &R::link_value, readLink, IfPresent}};
  return rows;
}

const Fields<QZMissionData>& QZMissionData::fields() {
  using R = QZMissionData;
  // A mission can do without name and description, but not without its type and its mission_info.
  static const Fields<R> rows{{"mission_type", &R::mission_type},
                              {"name", &R::name, IfPresent},
                              {"desc", &R::desc, IfPresent},
                              {"mission_info", &R::mission_info}};
  return rows;
}

const Fields<QZLotteryData>& QZLotteryData::fields() {
  using R = QZLotteryData;
  // As these three are optional, a row with just an id and a type is enough.
  static const Fields<R> rows{
      {"one_btn", &R::one_btn, IfPresent}, {"ten_btn", &R::ten_btn, IfPresent}, {"img_path", &R::img_path, IfPresent}};
  return rows;
}

const Fields<QZWelfareAdvertiseData>& QZWelfareAdvertiseData::fields() {
  using R = QZWelfareAdvertiseData;
  // The link and both jump columns are optional, so an advertisement may lead nowhere. Its texts
  // and its picture have to be there.
  static const Fields<R> rows{{"introduction", &R::introduction},
                              {"channel_introductions", &R::channel_introductions},
                              {"url", &R::url, IfPresent},
                              {"img_path", &R::img_path},
                              {"jump_type", &R::jump_type, IfPresent},
                              {"jump_board_tag", &R::jump_board_tag, IfPresent}};
  return rows;
}

const Fields<QZExtraTipData>& QZExtraTipData::fields() {
  using R = QZExtraTipData;
  // Only the text may be missing. The colour is given as three separate columns, and each of them
  // is needed.
  static const Fields<R> rows{{"content", &R::content, IfPresent},
                              {"support_channel", &R::support_channel},
                              {"color_r", &R::color_r},
                              {"color_g", &R::color_g},
                              {"color_b", &R::color_b}};
  return rows;
}

const Fields<QZGuildBuildingData::QZGuildBuildingComponentData>&
QZGuildBuildingData::QZGuildBuildingComponentData::fields() {
  using R = QZGuildBuildingData::QZGuildBuildingComponentData;
  // Picture path, animation name and scale may be left out and then keep the defaults of the
  // class. Position, anchor, order and tags have to be given, and so does the list of actions.
  static const Fields<R> rows{{"img_path_type", &R::img_path_type},
                              {"img_path", &R::img_path, IfPresent},
                              {"ani_name", &R::ani_name, IfPresent},
                              {"ani_repeat_forever", &R::ani_repeat_forever},
                              {"tag", &R::tag},
                              {"group_tag", &R::group_tag},
                              {"pos_x", &R::pos_x},
                              {"pos_y", &R::pos_y},
                              {"anchor_point_x", &R::anchor_point_x},
                              {"anchor_point_y", &R::anchor_point_y},
                              {"scale_x", &R::scale_x, IfPresent},
                              {"scale_y", &R::scale_y, IfPresent},
                              {"zorder", &R::zorder},
                              {"action_repeat_forever", &R::action_repeat_forever},
                              {"actions", &R::actions}};
  return rows;
}

const Fields<QZGuildBuildingData::BuildPrice>& QZGuildBuildingData::BuildPrice::fields() {
  using R = QZGuildBuildingData::BuildPrice;
  // Neither column is marked as optional, so a price needs both its id and its amount.
  static const Fields<R> rows{{"price_id", &R::price_id}, {"amount", &R::amount}};
  return rows;
}

const Fields<QZGuildBuildingData::Help>& QZGuildBuildingData::Help::fields() {
  using R = QZGuildBuildingData::Help;
  // Describes one entry of the list that readHelp() takes apart. The level is required, as it
  // becomes the key in the map.
  static const Fields<R> rows{{"level", &R::level}, {"content", &R::content}};
  return rows;
}

const Fields<QZGuildBuildingData>& QZGuildBuildingData::fields() {
  using R = QZGuildBuildingData;
  // help_list names readHelp because its JSON list has to become a map by level. It isn't marked
  // as optional, unlike the name, `self` and the price.
  static const Fields<R> rows{{"name", &R::name, IfPresent},
                              {"self", &R::self, IfPresent},
                              {"component_list", &R::component_list},
                              {"build_price", &R::build_price, IfPresent},
                              {"help_list", &R::help_list, readHelp}};
  return rows;
}
