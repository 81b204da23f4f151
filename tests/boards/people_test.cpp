// Other players, as lists and windows show them. PICTURES=/tmp ./test PeopleBoards  shows it to you.
#include "Classes/boards/item_window/item_info_layer.h"
#include "Classes/boards/people/player_info_window.h"
#include "tests/boards/stage.h"

namespace {

struct PeopleBoardsTest : BoardsTest {
  /// Whom the server describes so.
  QZPlayerInfoAlertLayer* open(int rid, const char* answer) {
    server.twist("roleinfo", {.reply = json(answer)});
    auto* window = QZPlayerInfoAlertLayer::create(Person::create(rid, "晚钟"));
    scene->addChild(window);
    play(1);
    return window;
  }
  /// What a tap there tells of.
  std::string explained(Point place) {
    tap(place);
    play(.5f);
    const Ref<QZItemInfoLayer> window = dynamic_cast<QZItemInfoLayer*>(scene->getChildren().back().get());
    if (!window) return {};
    window->close();
    return window->getItem()->getName();
  }
};

constexpr const char* kSeer =
    R"({"code": 1000, "role": {"name": "晚钟", "roleid": 2, "rolelv": 76, "power": 5200, "powerrank": -1,
    "popularity": 228, "suitid": 1508, "weaponid": 2308, "equips": [{"A2": 2308, "A5": 5, "A7": 1, "AQ": 5},
    {"A2": 1508, "A5": 6}, {"A2": 512101, "A5": 7}, {"A2": 512102, "A5": 8}, {"A2": 512103, "A5": 9},
    {"A2": 512104, "A5": 10}, {"A2": 512105, "A5": 11}, {"A2": 512106, "A5": 12}, {"A2": 1}, 7]}})";

TEST_F(PeopleBoardsTest, AWindowShowsAllOfSomebody) {
  QZPlayerInfoAlertLayer* window = open(900003, kSeer);
  const std::string words = read(*window);
  for (const char* word : {"晚钟", "Lv 76", "5200", "100名外", "228", "未知"})
    EXPECT_NE(words.find(word), words.npos) << word << " in " << words;
  constexpr Point kFirstCard{152, 158}, kTurn{237, 35};
  EXPECT_EQ(explained(kFirstCard), createItemByID(2308)->getName());
  tap(kTurn);
  play(1);
  EXPECT_EQ(explained(kFirstCard), createItemByID(512101)->getName());
}

TEST_F(PeopleBoardsTest, WhomNobodyKnowsKeepsHisName) {
  const std::string words = read(*open(5, R"({"code": 1000})"));
  EXPECT_NE(words.find("晚钟"), words.npos) << words;
}

}  // namespace
