// The ranking by popularity. Players can give gifts to those in it, after adding them as friends.
#include "Classes/boards/people/give_popularity.h"
#include "Classes/boards/people/player_info_window.h"
#include "Classes/features/people/friend_manager.h"
#include "Classes/ui/boards/board.h"
#include "Classes/ui/boards/show_over.h"
#include "Classes/ui/values/grade_colors.h"
#include "Classes/ui/windows/answer.h"
#include "Classes/ui/windows/list_window.h"

using namespace ui;

namespace {

// A row of the ranking. The numbers of its buttons come back as `element` in tapped().
struct PopularCell : ColumnCell<Ref<Person>> {
  enum Element : int { LOOK = 1, PRAISE = 2 };
  static constexpr float kHeight = 44;

  void build() override {
    ColumnCell::build();
    // The magnifier looks the same in any row, so it is made once here; the gift button depends on
    // the rank and is made in _updateInfo().
    lay(*this, {{element(button(LOOK, "btn_magnifier.png", "", {})), at(kRight, -68)}});
  }
  /// Updates the row. The gift button has pictures of its own for the first three ranks.
  void _updateInfo() override {
    ColumnCell::_updateInfo();
    // Rank 2 gives "btn_praise_rank_2.png", rank 4 gives "btn_praise_rank_normal.png".
    const std::string sign = isFirst() ? std::to_string(getData()->getRank()) : "normal";
    replaceChild(*this, praise_, element(button(PRAISE, "btn_praise_rank_" + sign + ".png", "", {})), at(kRight, -28));
  }
  bool isFirst() const { return 1 <= getData()->getRank() && getData()->getRank() <= 3; }
  Color color() const override { return rankColor(getData()->getRank()); }
  std::string plate() const override {
    // Ranks 1 to 3 have a plate of their own, higher numbers the common one. Zero or less, a
    // player without a place, gets the last plate.
    if (isFirst()) return "bg_bar_rank_" + std::to_string(getData()->getRank()) + ".png";
    return getData()->getRank() > 0 ? ColumnCell::plate() : "bg_bar_rank_last.png";
  }

  Ref<QZSingleButton> praise_;
};

using Window = RecordWindow<PopularCell>;

// The magnifier opens the player's window. The gift button leads to the gifts for a friend, and
// for anybody else to the question whether to add them first.
void tapped(Window& window, PopularCell& row, int element) {
  Person& who = *row.getData();
  if (element == PopularCell::LOOK) return showOver(window, QZPlayerInfoAlertLayer::create(&who));
  if (friends().isMyFriend(who.getRid())) return givePopularity(window, who);
  // The id is copied, because the row may show another player by the time the question is
  // answered.
  confirm(window, "要加他为好友吗？这样你就能给他赠送人气啦！", [&window, rid = who.getRid()] {
    ask(
        window, [rid] { return friends().addFriend(rid); }, [](const QZError*) {});
  });
}

const ListWindow<PopularCell> kPopularity{
    .title = "title_popularity_rank.png",
    .columns = {{"昵称", 60, [](const Person* who) { return std::to_string(who->getRank()) + "、" + who->getName(); }},
                {"仙盟", 165, [](const Person* who) { return who->getGuildName(); }},
                {"人气", 255, [](const Person* who) { return std::to_string(who->getDesc().getPopularity()); }}},
    .records = [] { return friends().getPopularityRankList(); },
    .asks = [] { return friends().requestMyFriendList() && friends().requestPopularityRankList(); },
    .tapped = tapped,
    .none = "暂无排名",
    .footer = "每一小时更新排行榜",
    .sheet = "interface/layers/layer_friends/layer_friends.plist"};

/// The window with the ranking. It updates itself after each gift.
class QZPopularityRankAlert final : public Window {
 public:
  // Listens for changes of the friend list, and rebuilds the rows from the ranking that friends()
  // holds at that moment, without a new request from here.
  bool init() override {
    if (!Window::init(kPopularity)) return false;
    observe(this, QZ_EVENT_FRIEND_LIST_CHANGED, [this](Object*) { update(); });
    return true;
  }
};

const Board registration({.kind = BOARD_POPULARITY, .create = [] { return make<QZPopularityRankAlert>(); }});

}  // namespace
