#pragma once
#include <set>

#include "Classes/account/player.h"
#include "Classes/account/role_data.h"
#include "Classes/app/requests/transactions.h"
#include "Classes/features/guild/guild_manager.h"
#include "Classes/heroes/hero.h"
#include "Classes/lib/item_ids.h"
#include "engine/platform/shell.h"
#include "engine/time/clock.h"
#include "tests/account/role_at_play.h"
#include "tests/transactions/transaction_case.h"

/// A player who can use several phones, since the account belongs to the platform of a channel.
struct Traveller : RoleAtPlay, Shell {
  static constexpr long kDice = 2;

  Traveller() {
    setWallClock([] { return 1433120400.; });  // some random numbers depend on the time
    Shell::use(this);
    restartOn("first phone");
  }
  ~Traveller() override {
    Shell::use(nullptr);
    setWallClock(nullptr);
  }
  std::optional<ShellValue> call(const ShellMethod& method, const ShellValues&) override {
    if (method.name == "getCorpUDID") return phone;
    if (method.name == "getSDKUserID") return "traveller";
    return ShellValue();
  }

  /// Ends the game as if the phone had died: nothing is written any more, and replies don't arrive. Then starts it on a
  /// phone, which may be the same one, and signs in with the same role.
  void restartOn(const std::string& other) {
    const int rid = saves().getCurrentNumRid();
    httpClient().close();
    QZSaveLoadManager::purgeSharedManager();
    QZGlobalManager::purgeSharedManager();
    loadTables(), game().observeEvents();
    game().setStateForcely(QZGlobalManager::STATE_LOGIN);
    phone = other;
    files().setWritablePath(folder.folder + phone + "/");
    leave();
    login().signInWithPlatform();
    events().post("QZ_EVENT_PLATFORM_Orwen_LOGIN_SUCCESSFUL");
    runFrames(9);
    if (rid == saves().getCurrentNumRid() || login().getRoles().empty()) return;
    login().enterWithRole(rid);
    runFrames(9);
  }
  void enterTown() {
    srand48(kDice);  // a late reward then equals an immediate one
    pendingTransactions().fetch();
    runFrames(9);
  }

  /// Creates a new role that has all that the transaction needs.
  void prepare(const TransactionCase& transaction) {
    login().createNewRole(1, "青云");
    runFrames(5);
    constexpr int kPoints = 50'000;
    server.give(json(R"({"point": 50000})"));
    player().setPoints(kPoints);
    player().getHero()->setLevel(60);
    bag().setSpirit(3'000'000), bag().setAura(100'000), bag().addExploits(100'000);
    srand48(1);
    for (const auto& [id, amount] : transaction.takes) bag().addItemToBag(id, amount, false, true);
    if (transaction.prepare) transaction.prepare(server);
    saves().setSaveFlag(SavedGame::SAVE_FLAG(-1));
    saves().sendUserDataToServer({});
    runFrames(5);
  }
  std::string act(const TransactionCase& transaction, int frames = 5) {
    srand48(kDice);
    const Ref<Node> board = Node::create();
    director().getRunningScene()->addChild(board);
    std::string why = transaction.act(*board);
    runFrames(frames);
    board->removeFromParent();
    return why;
  }

  /// The player's data, a line for each item and each value.
  using Lines = std::multiset<std::string>;
  static Lines all() {
    Json::Value has;
    RoleData().write(-1, has);
    for (const char* changes : {"deeds", "revision"}) has["savedata"].removeMember(changes);
    has.removeMember("lvdata");  // the game only has its changes
    has["savedata"]["bag"].removeMember("maxglobalitemid");
    has["points"] = Json::Int64(player().getPoints());
    has["contribution"] = Json::Int64(bag().getCurrency(ID_GUILD_CONTRIBUTION_));
    has["name"] = login().getCurrentRoleName();
    for (const GuildBuildingKind& kind : guildBuildingKinds())
      if (const auto* building = guilds().getGuildBuildingInfo(kind.id))
        has["guild"][kind.name] =
            10 * building->getBuildingLevel() + (building->getBuildingState() == QZGuildBuildingInfo::UPGRADING);
    Lines lines;
    write(has, "", lines);
    return lines;
  }
  static void write(const Json::Value& value, const std::string& place, Lines& lines) {
    if (value.isObject() && !value.isMember("A2"))
      for (const std::string& name : value.getMemberNames()) write(value[name], place + "." + name, lines);
    else if (value.isArray())
      for (const Json::Value& one : value) write(one, place, lines);
    else
      lines.insert(place + " " + withoutNumber(value));
  }
  static std::string withoutNumber(Json::Value thing) {
    if (thing.isObject()) thing.removeMember("A5");
    return jsonText(thing);
  }
  static void expect(const Lines& wanted, const char* when) {
    const Lines now = all();
    std::string words;
    const auto add = [&](const char* sign, const Lines& all, const Lines& others) {
      Lines more;
      std::ranges::set_difference(all, others, std::inserter(more, more.end()));
      for (const std::string& line : more) words += "\n" + std::string(sign) + line;
    };
    add("-", wanted, now);
    add("+", now, wanted);
    if (!words.empty()) ADD_FAILURE() << when << words;
  }

  /// Restarts the game, and goes on playing. Then the transaction must have happened once, or the player can do it
  /// again.
  void expectOnceOrNeither(const TransactionCase& transaction, const Lines& before, const Lines& once) {
    enterTown();
    restartOn(phone);
    enterTown();
    if (pendingTransactions().empty() && all() != before) expect(once, "in the next town");
    if (all() != once) EXPECT_EQ(act(transaction), "") << "a second attempt";
    expect(once, "after all");
    game().pause();
    restartOn(phone);
    expect(once, "after the restart");
  }

  std::string phone;
};
