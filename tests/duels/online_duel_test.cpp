// A duel between two processes, each with its own hero and a copy of the other's. Messages arrive late, several at
// once, twice or not at all. Each copy must be where its hero was, and both must report the same winner.
//   ./test OnlineDuel                                                       some duels
//   TEST_WORD=soak build/checked/duels_tests --gtest_filter='OnlineDuel*'   more of them
#include "Classes/features/duels/online/online_duel.h"

#include <sys/socket.h>
#include <sys/wait.h>
#include <unistd.h>

#include <random>

#include "Classes/ai_heroes/auto_player.h"
#include "Classes/heroes/body/order.h"
#include "Classes/heroes/body/role_factory.h"
#include "Classes/heroes/skills/skill_manager.h"
#include "engine/sound/audio.h"
#include "engine/time/steady_clock.h"
#include "server/fights/saved_hp.h"
#include "server/fights/verdict.h"
#include "tests/duels/peer_field.h"
#include "tests/soak.h"

namespace {

using duel::DEPUTY, duel::HOST, duel::Side;

/// Faults of the network.
struct Weather {
  int lag = 0;  ///< in frames
  // Shares from 0 to 1. `clumped` is drawn once per frame, `lost` and `doubled` once per message
  // of the fight.
  float clumped = 0, lost = 0, doubled = 0;
};

/// The state of a device's own hero, sent to the other process in each frame.
struct Truth {
  // Travels as raw bytes, which works because both processes are forks of one program. An empty
  // Truth has hp 0, which compare() takes as "not fighting yet".
  float x, y, hp;
  int winner;  ///< -1: not decided yet
  int state;
  unsigned skill;
};

/// The connection to the other process: both write their data, then read.
class Wire {
 public:
  explicit Wire(int socket) : socket_(socket) {}
  ~Wire() { close(socket_); }
  void write(const std::string& bytes) const {
    // The socket is a stream without message borders, so the size goes first and tells read()
    // where the message ends.
    const auto size = static_cast<uint32_t>(bytes.size());
    EXPECT_EQ(::write(socket_, &size, sizeof size), static_cast<ssize_t>(sizeof size));
    EXPECT_EQ(::write(socket_, bytes.data(), size), static_cast<ssize_t>(size));
  }
  // Returns an empty string if the other process has closed its end, so the caller finds no Truth
  // in it.
  std::string read() const {
    uint32_t size = 0;
    if (!fill(&size, sizeof size)) return {};
    std::string bytes(size, '\0');
    return fill(bytes.data(), size) ? bytes : std::string();
  }

 private:
  // One read may return fewer bytes than requested, so this repeats until all have come. Zero
  // means the end of the stream and a negative number an error; both give up.
  bool fill(void* into, size_t size) const {
    for (size_t got = 0; got < size;) {
      const ssize_t more = ::read(socket_, static_cast<char*>(into) + got, size - got);
      if (more <= 0) return false;
      got += static_cast<size_t>(more);
    }
    return true;
  }
  int socket_;
};

// `off` counts those of the compared `frames` in which the copy was too far away. The child
// returns this struct as raw bytes, so it must not hold pointers or strings.
struct Result {
  int winner = -1, frames = 0, off = 0;
  bool unfair = false;
  std::optional<Side> verdict;
};

/// One of the two devices, from exchanging the heroes to the end.
class Device {
 public:
  /// Changes a message before it is sent, as a modified game would.
  using Cheat = void (Device::*)(duel::HP& told) const;
  void claimToBeUnhurt(duel::HP& told) const { told.hp = full_; }
  // With 1000 HP at first, a message of 400 becomes 1400. Even a defeat is told as 1000, so the
  // other device never hears of it.
  void claimTwiceTheHP(duel::HP& told) const { told.hp += full_; }

  Device(Side side, int number, const Weather& weather, const Wire& wire, Cheat cheat = nullptr)
      : side_(side), cheat_(cheat), weather_(weather), wire_(wire), dice_(static_cast<unsigned>(number * 2 + side)) {
    // Time comes from the frame counter, so both devices agree on it and a slow machine doesn't
    // change the duel.
    setSteadyClock([this] { return 1000 + frame_ * double{Ring::kFrame}; });
    const int lag = weather.lag;
    // The latency is the way there and back in milliseconds: a lag of 3 frames gives 198.
    online_ = make<OnlineDuel>(OnlineDuel::Line{.isHost = side == HOST,
                                                .send = [this](std::string frame) { out_.push_back(std::move(frame)); },
                                                .latency = [lag] { return lag * 2 * 33; }});
    // This generator belongs to the whole process. As each device runs in its own, neither
    // overwrites the other's seed.
    srand48(number + side);
  }
  // The clock's function holds `this`, so it has to go before the device does.
  ~Device() { setSteadyClock(nullptr); }

  // Goes through the whole duel: exchange of the heroes, entry, countdown, fight, and the time in
  // which the last messages arrive. All waiting is done with exchange(), since each process blocks
  // until the other has written its part of the frame.
  Result fight(int number) {
    Ring ring;
    PeerField field;
    field.setGameLayer(QZGameLayer::createFlat(800));
    // Both heroes' HP come from the saved roles and not from messages, so a false claim can't
    // change what the verdict starts with.
    verdict_ = server::Verdict({server::kHPInDuels * server::savedHP(roleOf(HOST, number)),
                                server::kHPInDuels * server::savedHP(roleOf(DEPUTY, number))});
    const Rival who = Rival::read(server::profileValue(roleOf(side_, number), "rival"));
    QZSkillManager::computeSkillPropPlusFromRoleInfoDesc(*who.desc);
    const Ref<QZRoleObj> own =
        createRoleByRoleInfoDesc(who.desc, field.getFightScheduler(), field.getFightActionManager());
    // Only the own hero gets a mind. The copy of the rival acts on messages.
    own->setMind(fresh<AutoPlayer>());
    online_->tellRole(own->getHero());
    while (!online_->getRival().desc) exchange({});
    if (side_ == DEPUTY) online_->deputySendDidEnterOLPKScene();
    while (!online_->hasDeputyEntered() && side_ == HOST) exchange({});
    // The host waits for the deputy's entry first, because a deputy that hasn't entered ignores
    // the seed and would miss the countdown.
    if (side_ == HOST) online_->hostSendSyncTime();
    while (!online_->isSyncDone()) exchange({});
    // Rounded, as a quotient just below a whole number would otherwise lose a frame.
    for (int i = 0; i < static_cast<int>(std::lround(online_->getStartDelay() / Ring::kFrame)); ++i) exchange({});

    const Ref<QZRoleObj> rival =
        createFollower(online_->getRival().desc, field.getFightScheduler(), field.getFightActionManager());
    const Point places[] = {{320, 8}, {480, 8}};
    // Both devices must put the same hero in the same place. Side 1 puts its own at 320 and the
    // rival at 480; side 2 puts its own at 480 and the rival at 320.
    field.setRole(own, places[side_ - 1]);
    field.placeEnemy(rival, places[2 - side_]);
    for (QZRoleObj* hero : {own.get(), rival.get()}) hero->setLimitationRegion({160, 0, 480, 460});
    Duel duel(*own, *rival, 0, {.balanced = false, .tie = Duel::DRAW});
    PeerFrames& frames = online_->getFrames();
    frames.begin(*own, *rival);
    // Set only after begin(). Without `frames`, PeerField allows every change to the heroes; from
    // here on PeerFrames decides.
    field.frames = &frames;

    Result result;
    // Stays at -1 while the fight is open. Its end sets this to the seconds until the winner is
    // read.
    float settles = -1;
    // Having a winner isn't enough to leave, as the other process still waits for this one's
    // messages. Both send their winner in each frame, so both leave after the same exchange.
    while (result.winner < 0 || !heIsDone_) {
      field.advance(Ring::kFrame);
      // If this device's clock had to catch up, `ahead` is the additional time. The duel must get
      // it too, or its time would fall behind that of the frames.
      const float ahead = frames.advance(Ring::kFrame);
      // The end on this device isn't the result yet, because messages of the rival may still be on
      // their way. The hero stops acting, and the winner is read when the settling time is over.
      if (settles < 0 && duel.advance(Ring::kFrame + ahead) != Duel::OPEN) {
        settles = frames.getSettlingTime();
        own->setInvincibleEnabled(true, 1);
        own->getMind()->enableBehaviorTree(false);
        frames.finish();
      } else if (settles < 0 && frames.isRivalUnfair()) {
        // An unfair rival ends the duel without a winner, and there is nothing to wait for.
        settles = 0;
        end(result, duel::NOBODY);
      } else if (settles >= 0 && (settles -= Ring::kFrame) <= 0 && result.winner < 0) {
        end(result, frames.getWinner());
      }
      exchange({own->getPosition().x, own->getPosition().y, own->getHP(), result.winner, own->getState(),
                own->getCurrSkillID()});
      // Compared only while the fight is open, since the two heroes needn't match afterwards.
      if (settles < 0) compare(*rival, result);
      result.unfair |= frames.isRivalUnfair();
      endFrame();
    }
    // Detached before clear(), so that nothing that happens to the heroes there reaches PeerFrames
    // as part of the fight.
    field.frames = nullptr;
    field.clear();
    return result;
  }

 private:
  /// Returns the saved role of one side's hero.
  static Json::Value roleOf(Side side, int number) {
    constexpr int kPeople = 15;
    // The deputy's hero is four places further in the list, which wraps around: duel 0 has persons
    // 0 and 4, duel 12 has 12 and 1.
    const auto person = static_cast<Json::ArrayIndex>((number + (side == HOST ? 0 : 4)) % kPeople);
    Json::Value role = server::people()[person];
    role["savedata"]["role"]["roleskill"] = server::profileValue(role, "roleskill");
    // In the duels 2, 5, 8 and so on the host is at level 90 against 43, so one-sided fights are
    // tested as well.
    const bool isFarAbove = number % 3 == 2 && side == HOST;
    role["savedata"]["role"]["rolelv"] = isFarAbove ? 90 : 43;
    return role;
  }
  /// Records the winner as shown to the player, and as decided by the server from both reports.
  void end(Result& result, Side winner) {
    result.winner = winner;
    // A report says only whether the duel was a draw. Who has won must follow from the HP at the
    // start and the frames that the verdict has heard.
    for (const int seat : {0, 1}) verdict_.reported(seat, winner == duel::NOBODY);
    result.verdict = verdict_.decided();
  }
  /// Compares the copy with the hero's position at the time of the message.
  void compare(const QZRoleObj& copy, Result& result) const {
    const auto lag = static_cast<size_t>(weather_.lag);
    // Also keeps the unsigned subtraction below from wrapping around. With a lag of 3 and ten
    // entries, the copy is compared with entry 6.
    if (his_.size() <= lag) return;
    const Truth& then = his_[his_.size() - 1 - lag];
    if (then.hp == 0) return;  // the fight hadn't begun
    const double off = copy.getPosition().distance({then.x, then.y});
    ++result.frames, result.off += off > 30;
    if (getenv("TRACE") && off > 30)
      std::printf("%d side %d state %d skill %u: %.0f %.0f / %.0f %.0f state %d skill %u\n", frame_, side_,
                  copy.getState(), copy.getCurrSkillID(), copy.getPosition().x, copy.getPosition().y, then.x, then.y,
                  then.state, then.skill);
  }

  /// Ends the frame on both devices, and exchanges their messages.
  void exchange(const Truth& own) {
    // The message is a Truth, followed by the size and bytes of each frame.
    std::string message;
    put(message, own);
    for (std::string& frame : out_) {
      // Changed before the verdict hears it, so the server and the other device get the same
      // claim.
      if (cheat_) cheat(frame);
      put(message, static_cast<uint32_t>(frame.size()));
      message += frame;
      EXPECT_TRUE(verdict_.heard(side_ - 1, frame, now(), latency()));
    }
    out_.clear();
    wire_.write(message);
    const std::string heard = wire_.read();
    std::string_view rest = heard;
    const auto truth = take<Truth>(rest);
    ++frame_;
    // The other process has ended, so waiting for its winner would never finish.
    if (!truth) return void(heIsDone_ = true);
    heIsDone_ = truth->winner >= 0;
    his_.push_back(*truth);
    // Ends when fewer bytes are left than a size needs.
    while (const auto size = take<uint32_t>(rest)) {
      send(std::string(rest.substr(0, *size)));
      rest.remove_prefix(*size);
    }
    deliver();
  }
  void cheat(std::string& frame) {
    std::string_view rest = frame;
    const auto head = take<duel::Frame>(rest);
    if (head->kind() != duel::HP_LEFT) return;
    auto told = take<duel::HP>(rest);
    // The first HP told are taken as the full ones.
    if (!full_) full_ = told->hp;
    (this->*cheat_)(*told);
    // The frame is built anew from its head and the changed HP.
    frame.clear();
    put(frame, *head), put(frame, *told);
  }
  bool happens(float share) { return std::uniform_real_distribution<float>(0, 1)(dice_) < share; }
  /// The server may change a frame before it forwards it.
  void send(std::string frame) {
    // The verdict hears the frame before it can get lost, because the loss happens on the way from
    // the server to this device.
    EXPECT_TRUE(verdict_.heard(2 - side_, frame, now(), latency()));
    std::string_view bytes = frame;
    // Messages before the fight have a clock of 0 and always arrive once. If one were lost, the
    // loops that wait for it wouldn't end.
    const bool inFight = take<duel::Frame>(bytes)->clock > 0;
    if (inFight && happens(weather_.lost)) return;
    coming_.push_back({frame_ + weather_.lag, frame});
    if (inFight && happens(weather_.doubled)) coming_.push_back({frame_ + weather_.lag + 2, frame});
  }
  void deliver() {
    // Holds everything back for six frames. If this happens in frame 100, nothing arrives until
    // frame 106, and then all that is due comes at once.
    if (happens(weather_.clumped)) heldUntil_ = frame_ + 6;
    if (frame_ < heldUntil_) return;
    // The list is taken out first, since frames that aren't due are put back into `coming_` during
    // the loop. Their order is kept.
    for (const auto& [due, frame] : std::exchange(coming_, {}))
      due <= frame_ ? online_->heard(frame) : coming_.push_back({due, frame});
  }
  // The same way there and back as in the constructor, but in seconds for the verdict: 0.198 for a
  // lag of 3.
  double latency() const { return weather_.lag * 2 * .033; }
  double now() const { return 1000 + frame_ * double{Ring::kFrame}; }

  const Side side_;
  const Cheat cheat_;
  int32_t full_ = 0;
  const Weather weather_;
  const Wire& wire_;
  std::mt19937 dice_;
  Ref<OnlineDuel> online_;
  std::vector<std::string> out_;
  std::vector<std::pair<int, std::string>> coming_;
  // One entry per exchange, including those before the fight, so that an index stands for a frame.
  std::vector<Truth> his_;
  server::Verdict verdict_;
  int frame_ = 0, heldUntil_ = 0;
  bool heIsDone_ = false;
};

/// The guest runs in a process of its own.
std::pair<Result, Result> fight(int number, const Weather& weather, Device::Cheat deputyCheats = nullptr) {
  int sockets[2];
  EXPECT_EQ(socketpair(AF_UNIX, SOCK_STREAM, 0, sockets), 0);
  engine::audio().rest();  // otherwise its thread could hold a lock during the fork, which would block the child
  const pid_t child = fork();
  if (child == 0) {
    // Each process closes the end it doesn't use. Otherwise the connection would stay open after
    // the other process has ended, and read() would wait forever.
    close(sockets[0]);
    const Wire wire(sockets[1]);
    const Result result = Device(DEPUTY, number, weather, wire, deputyCheats).fight(number);
    std::string bytes;
    put(bytes, result);
    wire.write(bytes);
    // Leaves without the exit handlers and static destructors, which belong to the parent's test
    // run.
    _exit(0);
  }
  close(sockets[1]);
  const Wire wire(sockets[0]);
  const Result own = Device(HOST, number, weather, wire).fight(number);
  // Both devices have left their loops after the same exchange, so the next message is the child's
  // result.
  const std::string bytes = wire.read();
  std::string_view rest = bytes;
  waitpid(child, nullptr, 0);
  // If the child has died, its winner is -1, which differs from any winner of the host and fails
  // the test.
  return {own, take<Result>(rest).value_or(Result())};
}

TEST(OnlineDuelTest, CopiesFollowTheirHeroesAndBothReportTheSameWinner) {
  constexpr int kSeldom = 33;  // fewer than one of 33 frames may be far off
  const Weather weathers[] = {{}, {3, .01f, .05f, .05f}, {9, .01f, .05f, .05f}};
  for (const Weather& weather : weathers) {
    int frames = 0, off = 0;
    // Three duels are the fewest that include one with a host far above the deputy, which is
    // number 2.
    for (int number = 0; number < (Soak::isWanted() ? 20 : 3); ++number) {
      SCOPED_TRACE(testing::Message() << "duel " << number << ", lag " << weather.lag);
      const auto [host, deputy] = fight(number, weather);
      EXPECT_EQ(host.winner, deputy.winner);
      EXPECT_EQ(host.verdict, static_cast<Side>(host.winner));
      EXPECT_EQ(deputy.verdict, static_cast<Side>(host.winner));
      EXPECT_FALSE(host.unfair || deputy.unfair);
      // Without enough compared frames, the limit below would prove little.
      EXPECT_GT(host.frames, 200);
      frames += host.frames + deputy.frames, off += host.off + deputy.off;
    }
    std::cout << "lag " << weather.lag << ": " << off << " of " << frames << " frames far off" << std::endl;
    // Of 600 frames, 18 may be far off (18 * 33 = 594), but not 19.
    EXPECT_LT(off * kSeldom, frames);
  }
}

/// Requests each skill again and again.
TEST(OnlineDuelTest, CopiesObeyCooldowns) {
  int all = 0;
  for (int hero = 0; hero < 5; ++hero) {
    Ring ring;
    const Ref<QZRoleObj> copy = createFollower(Rival::read(Ring::person(hero)).desc, ring.field.getFightScheduler(),
                                               ring.field.getFightActionManager());
    ring.field.placeEnemy(copy, {480, 8});
    for (const auto& [id, slot] : copy->getRoleInfoDesc()->getInitiativeSkillList()) {
      const auto skill = static_cast<unsigned>(id);
      SCOPED_TRACE(testing::Message() << "skill " << skill);
      int frames = 0, wait = 0, casts = 0;
      const auto press = [&] {
        // MP are refilled each time, so that only the cooldown can prevent a cast.
        copy->setMP(copy->getSumMPBase());
        if (copy->getCurrSkillID() == 0) casts += copy->follow({.event = JOYSTICK_SKILL, .facing = 1, .skill = skill});
        ring.field.advance(Ring::kFrame), endFrame();
      };
      for (int i = 0; i < 100 && casts == 0; ++i) press();
      // Measures the cooldown in frames, without any requests.
      for (; copy->isSkillOnCD(skill) && wait < 3000; ++wait) ring.field.advance(Ring::kFrame), endFrame();
      const bool isShort = wait < 10;
      // A cooldown of 60 frames is tested for 480 frames and allows 10 casts. Below 10 frames, a
      // single frame matters much more, so the test is longer and allows half as many casts in
      // addition.
      const int waits = isShort ? 100 : 8, early = isShort ? 50 : 2;
      for (casts = 0; frames < waits * wait; ++frames) press();
      all += isShort ? 0 : casts;
      EXPECT_LE(casts, waits + early) << "in " << waits << " times its cooldown of " << wait << " frames";
    }
  }
  // The limits above would also be met by a copy that never casts anything.
  EXPECT_GT(all, 50);
}

TEST(OnlineDuelTest, ClaimingFullHPDoesntWin) {
  // The deputy cheats, so the first result is that of the honest host.
  const auto [honest, cheat] = fight(1, {3}, &Device::claimToBeUnhurt);
  EXPECT_TRUE(honest.unfair);
  EXPECT_EQ(honest.winner, duel::NOBODY);
  EXPECT_EQ(honest.verdict, duel::NOBODY);
}

/// If the server believed the claim, the device that makes it would win the duels 6, 8 and 9.
TEST(OnlineDuelTest, ClaimingTwiceTheHPDoesntChangeTheWinner) {
  for (int number = Soak::isWanted() ? 0 : 6; number < (Soak::isWanted() ? 15 : 9); ++number) {
    SCOPED_TRACE(testing::Message() << "duel " << number);
    // The same number gives the same heroes and seeds, so the two fights differ only in the claim.
    const Result honest = fight(number, {3}).first, cheated = fight(number, {3}, &Device::claimTwiceTheHP).first;
    EXPECT_EQ(cheated.winner, honest.winner);
    EXPECT_EQ(cheated.verdict, honest.verdict);
  }
}

}  // namespace
