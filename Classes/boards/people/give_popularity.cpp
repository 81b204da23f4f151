#include "Classes/boards/people/give_popularity.h"

#include "Classes/boards/items/choose_item.h"
#include "Classes/boards/people/person_menu.h"
#include "Classes/boards/stores/buy_window.h"
#include "Classes/features/people/friend_manager.h"
#include "Classes/items/lists/bag_lists.h"

namespace {

const PersonAction registration(QZCommonPopMenuLayer::BLOCK_POPULARITY, givePopularity);

constexpr int kGifts = 60;  // the list of these gifts in bag_lists.cpp

}  // namespace

void givePopularity(Node& board, Person& to) {
  // The callbacks can use `board`: the window is removed together with it.
  const auto buy = [&board](QZItem* gift) { quickBuy(board, gift->getIdentify()); };
  const auto give = [&board, rid = to.getRid()](QZItem* gift) {
    ui::ask(
        board, [&] { return friends().requestToGivePopularity(rid, gift->getIdentify()); }, [](const QZError*) {});
    return false;  // keeps the window open for another gift
  };
  chooseItem(board, QZItemDataSourceCache::sharedCache()->dataSourceForKey(kGifts),
             {.title = "人气道具", .verb = "赠送", .none = "暂无人气道具", .missing = buy}, give);
}
