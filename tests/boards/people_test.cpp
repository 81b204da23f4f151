// Other players in lists and windows. PICTURES=/tmp ./test PeopleBoards  saves pictures.
#include "Classes/boards/chat/chat_board.h"
#include "Classes/boards/item_window/item_info_layer.h"
#include "Classes/boards/people/player_info_window.h"
#include "tests/boards/stage.h"

namespace {

struct PeopleBoardsTest : BoardsTest {
  /// Opens the window of a player, for whom the server sends this data.
  QZPlayerInfoAlertLayer* open(int rid, const char* answer) {
    // The reply is prepared before the window exists, so that its first request already gets it.
    server.injectFault("roleinfo", {.reply = json(answer)});
    auto* window = QZPlayerInfoAlertLayer::create(Person::create(rid, "晚钟"));
    scene->addChild(window);
    play(1);
    return window;
  }
  /// Returns the name of the item whose window a tap opens, and closes the window.
  std::string explained(Point place) {
    tap(place);
    play(.5f);
    // A window that opens is added as the last child of the scene. The reference keeps it alive
    // after close(), because its item's name is read afterwards.
    const Ref<QZItemInfoLayer> window = dynamic_cast<QZItemInfoLayer*>(scene->getChildren().back().get());
    if (!window) return {};
    window->close();
    return window->getItem()->getName();
  }
};

// The last two entries of equips are odd on purpose: one has no A5, and the other is a number
// instead of an object. The window must still show the rest.
constexpr const char* kSeer =
    R"({"code": 1000, "role": {"name": "晚钟", "roleid": 2, "rolelv": 76, "power": 5200, "powerrank": -2,
    "popularity": 228, "suitid": 1508, "weaponid": 2308, "equips": [{"A2": 2308, "A5": 5, "A7": 1, "AQ": 5},
    {"A2": 1508, "A5": 6}, {"A2": 512101, "A5": 7}, {"A2": 512102, "A5": 8}, {"A2": 512103, "A5": 9},
    {"A2": 512104, "A5": 10}, {"A2": 512105, "A5": 11}, {"A2": 512106, "A5": 12}, {"A2": 1}, 7]}})";

TEST_F(PeopleBoardsTest, WindowShowsAllDataOfAPlayer) {
  QZPlayerInfoAlertLayer* window = open(900003, kSeer);
  const std::string words = read(*window);
  // The power rank of -2 isn't shown as a number but as "100名外", outside the first hundred.
  for (const char* word : {"晚钟", "Lv 76", "5200", "100名外", "228", "未知"})
    EXPECT_NE(words.find(word), words.npos) << word << " in " << words;
  // The same spot is tapped before and after turning the cards: first it holds the item with A5 =
  // 5, then the one with A5 = 7.
  constexpr Point kFirstCard{152, 158}, kTurn{237, 35};
  EXPECT_EQ(explained(kFirstCard), createItemByID(2308)->getName());
  tap(kTurn);
  play(1);
  EXPECT_EQ(explained(kFirstCard), createItemByID(512101)->getName());
}

/// Returns the position of a text on the stage, or (0, 0) if there is no such text.
Point placeOf(const Node& node, std::string_view words) {
  // Part of a label's text is enough for a match. The tests search for a number between "第" and
  // "句", so "第5句" isn't found in "第15句".
  if (const auto* label = dynamic_cast<const Label*>(&node);
      label && label->getString().find(words) != std::string::npos)
    return label->toWorld({});
  for (const auto& child : node.getChildren())
    if (const Point place = placeOf(*child, words); place != Point()) return place;
  return {};
}

TEST_F(PeopleBoardsTest, ChatKeepsItsScrollPosition) {
  // Counts the messages over all calls of others(), so each text has its own number and the
  // highest is the latest.
  int said = 0;
  const auto others = [&](int more) {
    Json::Value reply = json(R"({"code": 1000})");
    for (const int last = said + more; said < last;) {
      Json::Value message = json(R"({"cc": 1, "frid": 5, "fusername": "多"})");
      message["message"] = "第" + std::to_string(++said) + "句", message["dateline"] = said;
      // Inserting at the front puts the newest message first: after four messages, four more are
      // sent as 8, 7, 6, 5.
      reply["worldmsgs"].insert(0, message);
    }
    server.injectFault("chatreceive", {.reply = reply});
    // Waits long enough for the board to ask for messages again and get this reply.
    play(6);
  };
  // The chat starts empty, so the first messages come from others().
  server.injectFault("chatreceive", {.reply = json(R"({"code": 1000})")});
  auto* chat = QZChatBoardLayer::create();
  scene->addChild(chat);
  // These add up to 50 messages, from a few to far more at once, and the list must follow to the
  // end each time.
  for (const int more : {4, 4, 12, 30}) {
    others(more);
    EXPECT_NE(placeOf(*chat, "第" + std::to_string(said) + "句"), Point()) << "the last message is visible";
  }
  auto* list = find<QZListTable>(*chat);
  // Halfway through 50 messages the 25th is in view. Ten more arrive at the end while ten leave at
  // the start, and the one being read must not move.
  list->setCurrentOffsetByPercent(.5f);
  const Point before = placeOf(*chat, "第25句");
  EXPECT_NE(before, Point());
  others(10);
  EXPECT_EQ(placeOf(*chat, "第25句"), before) << "the first ten have gone";
}

TEST_F(PeopleBoardsTest, UnknownPlayerKeepsTheName) {
  // The reply has no role in it, so the name can only come from the person the window was created
  // with.
  const std::string words = read(*open(5, R"({"code": 1000})"));
  EXPECT_NE(words.find("晚钟"), words.npos) << words;
}

}  // namespace
