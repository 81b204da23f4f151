// Messages of the other device in a duel, and what they can't cause.
#include <cmath>

#include "Classes/features/duels/online/peer_hero.h"
#include "Classes/heroes/body/order.h"
#include "Classes/heroes/body/role_factory.h"
#include "Classes/items/artifact/artifact_obj.h"
#include "Classes/items/gear/equip_item.h"
#include "Classes/lib/json.h"
#include "Classes/lib/messages/joystick_event.h"
#include "engine/time/steady_clock.h"
#include "tests/duels/peer_field.h"
#include "tests/soak.h"

namespace {

using duel::DEPUTY, duel::HOST, duel::Side;

/// The host's device, with a copy of the guest's hero.
struct PeerFramesTest : testing::Test {
  // The heroes must be in the field before the duel and PeerFrames start with them. The second at
  // the end sets clock() to about 1, which the limits in the tests include.
  PeerFramesTest() {
    setSteadyClock([this] { return now; });
    field.setGameLayer(QZGameLayer::createFlat(800));
    field.setRole(own, {320, 8});
    field.placeEnemy(rival, {480, 8});
    for (QZRoleObj* hero : {own.get(), rival.get()}) hero->setLimitationRegion({160, 0, 480, 460});
    fight.emplace(*own, *rival, 0, Duel::Rules{.balanced = false, .tie = Duel::DRAW});
    frames->begin(*own, *rival);
    field.frames = frames;
    goOn(1);
  }
  ~PeerFramesTest() override {
    // The duel refers to both heroes, so it goes first. `frames` is detached before the field is
    // cleared, and the clock's function holds `this`.
    fight.reset();
    field.frames = nullptr;
    field.clear();
    setSteadyClock(nullptr);
  }

  // Sends a message as the guest's device would at this moment.
  template <class... Data>
  void say(duel::Kind kind, const Data&... data) {
    sayAs(DEPUTY, clock(), kind, data...);
  }
  // For messages with a false side or time. The frame goes straight to PeerFrames, without a
  // network in between.
  template <class... Data>
  void sayAs(Side side, float when, duel::Kind kind, const Data&... data) {
    std::string frame;
    put(frame, duel::Frame{when, duel::typeOf(kind, side), 0, 0});
    (put(frame, data), ...);
    frames->take(frame);
  }
  void goOn(float seconds) {
    // Rounded, since .1f * 30 could end up just below 3 and lose a frame.
    for (int i = 0; i < static_cast<int>(std::lround(seconds * 30)); ++i) {
      now += Ring::kFrame;
      field.advance(Ring::kFrame);
      // advance() returns the time by which this device has caught up with the rival, so clock()
      // may run faster than `now`.
      clock_ += Ring::kFrame + frames->advance(Ring::kFrame);
      endFrame();
    }
  }
  float clock() const { return clock_; }
  // The skill's number is sent multiplied by ten in 16 bits, so it can't be above 6553.
  static duel::Deed cast(unsigned skill) { return {480, 8, JOYSTICK_SKILL + 1, 0, static_cast<uint16_t>(skill * 10)}; }
  Ref<QZRoleObj> make(int person) const {
    return createFollower(Rival::read(Ring::person(person)).desc, field.getFightScheduler(),
                          field.getFightActionManager());
  }

  double now = 1000;
  int said = 0;       // number of sent frames
  int latency = 100;  // in milliseconds
  float clock_ = 0;
  Ring ring;
  // Declared before the heroes, because their initialisers use its scheduler and action manager.
  PeerField field;
  Ref<QZRoleObj> own = createRoleByRoleInfoDesc(Rival::read(Ring::person(8)).desc, field.getFightScheduler(),
                                                field.getFightActionManager()),
                 rival = make(1);
  // The global function needs its `::` here, as the fixture's own make() hides it.
  const Ref<PeerFrames> frames = ::make<PeerFrames>(
      PeerLine{.isHost = true, .send = [this](const std::string&) { ++said; }, .latency = [this] { return latency; }});
  // Empty until the constructor has placed both heroes, which the duel needs.
  std::optional<Duel> fight;
};

TEST_F(PeerFramesTest, CopyRepeatsTheHerosActions) {
  say(duel::HP_LEFT, duel::HP{static_cast<int>(rival->getHP())});
  say(duel::DEED, duel::Deed{470, 8, JOYSTICK_RUN_LEFT, 0, 0});
  goOn(.5f);
  EXPECT_EQ(rival->getState(), QZRoleObj::RUNNING);
  EXPECT_LT(rival->getPosition().x, 440);
  say(duel::DEED, duel::Deed{duel::kNowhere, duel::kNowhere, JOYSTICK_LET_GO, 0, 0});
  goOn(.1f);
  EXPECT_EQ(rival->getState(), QZRoleObj::IDLE);
  say(duel::DEED, duel::Deed{400, 8, JOYSTICK_JUMP, 0, QZRoleObj::JUMP_UP});
  goOn(.2f);
  // The copy started at a height of 8.
  EXPECT_GT(rival->getPosition().y, 20);
  say(duel::PLACE, duel::Place{500, 8, 0, 0});
  goOn(.1f);
  EXPECT_EQ(rival->getPosition(), (Point{500, 8}));
  say(duel::PAIN);
  goOn(.1f);
  EXPECT_EQ(rival->getState(), QZRoleObj::HURT);
  rival->setHP(0);  // poisoned here; only its own device decides whether it is defeated
  say(duel::HP_LEFT, duel::HP{0});
  goOn(.1f);
  EXPECT_TRUE(rival->isDead());
  // The winner follows from the message with 0 HP, not from the poison on this device.
  EXPECT_EQ(frames->getWinner(), HOST);
}

TEST_F(PeerFramesTest, IgnoresImpossibleValuesAndMessagesAboutTheOwnHero) {
  const float full = own->getHP();
  const unsigned skill = static_cast<unsigned>(rival->getRoleInfoDesc()->getInitiativeSkillList().at(0).first);
  say(duel::HP_LEFT, duel::HP{static_cast<int>(rival->getHP())});
  // The other device speaks for the own hero here, which it has no right to do: neither the HP nor
  // the winner may change.
  sayAs(HOST, clock(), duel::HP_LEFT, duel::HP{0});
  // Dated 60 seconds while the clock here is at about 1. As this device catches up with a rival
  // who is ahead, believing it would make the time leap.
  sayAs(DEPUTY, 60, duel::HP_LEFT, duel::HP{1});
  say(duel::PLACE, duel::Place{NAN, INFINITY, 0, 0});
  say(duel::PUSH, duel::Push{{NAN, 8, 1e30f, 0}, 0, 0, INFINITY, 0, 0, 0, 0, 0, 0, 0});
  goOn(.1f);
  EXPECT_EQ(own->getHP(), full);
  EXPECT_EQ(rival->getPosition(), (Point{480, 8}));
  EXPECT_EQ(frames->getWinner(), duel::NOBODY) << "nobody has lost anything";
  EXPECT_LT(clock(), 2) << "time hasn't leapt";

  // A finite number passes a test for NAN and infinity, so the region has to stop it: it ends at
  // 160 + 480 = 640.
  say(duel::PLACE, duel::Place{1e9f, 8, 0, 0});
  goOn(.1f);
  EXPECT_LE(rival->getPosition().x, 640) << "the copy stays in the arena";

  // Twenty requests in four seconds may lead to four casts at most. The lower limit shows that the
  // requests are obeyed at all.
  int casts = 0;
  for (int i = 0; i < 20; ++i) {
    say(duel::DEED, cast(skill));
    goOn(.1f);
    casts += rival->getCurrSkillID() == skill && rival->getCurrSkillPhase() == 0;
    say(duel::DEED, duel::Deed{480, 8, JOYSTICK_JUMP, 0, QZRoleObj::JUMP_UP});
    goOn(.1f);
  }
  EXPECT_GE(casts, 1);
  EXPECT_LE(casts, 4) << "the skill has a cooldown";
}

TEST_F(PeerFramesTest, HPAreLimitedToWhatTheHeroHas) {
  // The largest possible number, so any addition to it before the limit would overflow.
  say(duel::HP_LEFT, duel::HP{INT32_MAX});
  goOn(.1f);
  EXPECT_LE(rival->getHP(), rival->getSumHPBase());
}

/// This phone stood still during the countdown, so the other one has begun earlier.
TEST_F(PeerFramesTest, LateStartDoesntSilenceTheRival) {
  constexpr float kLate = 1.6f;
  // A lead of 1.6 seconds must be accepted, unlike the 60 seconds in the test of impossible
  // values. The deed has to take effect at once, not when this clock gets there by itself.
  const float others = clock() + kLate;
  sayAs(DEPUTY, others, duel::HP_LEFT, duel::HP{static_cast<int>(rival->getHP())});
  sayAs(DEPUTY, others, duel::DEED, duel::Deed{470, 8, JOYSTICK_RUN_LEFT, 0, 0});
  goOn(.1f);
  EXPECT_EQ(rival->getState(), QZRoleObj::RUNNING);
  EXPECT_NEAR(clock(), others, .2f) << "this device catches up";
}

/// The network is fast again, but the latency hasn't been measured since. The server disconnects a game whose clock
/// runs ahead.
TEST_F(PeerFramesTest, OutdatedLatencyDoesntAdvanceTheClocks) {
  latency = 2000;
  // If each message were taken to be as old as this latency suggests, the rival's clock would seem
  // to be ahead every time, and this one would follow again and again.
  for (int i = 0; i < 20; ++i) {
    say(duel::HP_LEFT, duel::HP{static_cast<int>(rival->getHP())});
    goOn(.1f);
  }
  // One second in the constructor and twenty times 0.1 make three, so one more is left for
  // catching up.
  EXPECT_LT(clock(), 4) << "three seconds have passed";
}

/// A modified game may send each attack several times.
TEST_F(PeerFramesTest, AttacksAreLimitedToTheHerosSpeed) {
  // Returns the HP that the own hero loses in 240 frames, or eight seconds, if the rival reports a
  // blow every `every` frames. `every` must not be 0, as it is a divisor.
  const auto takes = [&](int every, bool feelsPain = false) {
    float lost = 0;
    for (int frame = 0; frame < 240; ++frame) {
      // Goes through the three blows of a series, with the number in the upper byte: 0, 256, 512,
      // then 0 again.
      const auto blow = static_cast<uint16_t>(frame / every % 3 * 256);
      if (frame % every == 0 && feelsPain) say(duel::PAIN);
      if (frame % every == 0) say(duel::DEED, duel::Deed{own->getPosition().x + 30, 8, JOYSTICK_ATTACK, 0, blow});
      goOn(Ring::kFrame);
      // The HP are refilled after each frame, so the hero survives and the losses can be added up.
      lost += own->getSumHPBase() - own->getHP();
      own->setHP(own->getSumHPBase());
    }
    return lost;
  };
  // The length of a blow in frames is the pace of an honest hero.
  const int honest = static_cast<int>(std::lround(rival->getBlowSeconds({}) * 30));
  const float usual = takes(honest);
  EXPECT_GT(usual, 0);
  // A message in each frame, or six times the honest pace, may gain at most a fifth more damage.
  for (const int every : {1, honest / 6}) EXPECT_LT(takes(every), usual * 1.2f) << "each " << every << " frames";
  EXPECT_LT(takes(honest / 6, true), usual * 1.2f) << "a hurt that nobody has caused doesn't end the blow";

  int frames = 0;
  // Asks for it in every frame and counts the frames in which it is active.
  for (int frame = 0; frame < 1000; ++frame) {
    say(duel::DEED, duel::Deed{duel::kNowhere, duel::kNowhere, JOYSTICK_HYPER, 0, 0});
    goOn(Ring::kFrame);
    frames += rival->getHyperEnabled();
  }
  EXPECT_LT(frames, 400) << "the gauge has to fill again";
}

/// A modified game may send again and again that its hero uses the magic weapon.
TEST_F(PeerFramesTest, MagicWeaponRestoresNoMPDuringItsCooldown) {
  constexpr const char* kWeapon = "[500000, 7, 2, 3]";
  // The own hero's description with a magic weapon added makes a valid rival.
  Json::Value told = describeHero(own->getHero());
  told["magweapon"] = *parseJson(kWeapon);
  rival = createFollower(readPeerHero(own->getRoleInfoDesc()->getRoleID(), told).desc, field.getFightScheduler(),
                         field.getFightActionManager());
  field.placeEnemy(rival, {480, 8});
  // PeerFrames has started with the old copy and has to start again, or the messages wouldn't move
  // the new one.
  frames->begin(*own, *rival);
  rival->setMP(0);
  float most = 0;
  for (int frame = 0; frame < 60; ++frame) {
    say(duel::DEED, duel::Deed{480, 8, JOYSTICK_MAGIC, 0, 0});
    goOn(Ring::kFrame);
    // The highest value counts, because MP that were restored and spent again would not show at
    // the end.
    most = std::max(most, rival->getMP());
  }
  EXPECT_LT(most, rival->getSumMPBase() / 5);
}

TEST_F(PeerFramesTest, DetectsAHeroThatNeverLosesHP) {
  const int full = static_cast<int>(rival->getHP());
  // Each blow takes a hundredth of the full HP, so 400 of them would defeat the rival four times
  // over. It must be detected by then.
  for (int blows = 0; blows < 400 && !frames->isRivalUnfair(); ++blows) {
    say(duel::HP_LEFT, duel::HP{full});
    // Next to the own hero, so that its attacks can reach the rival.
    say(duel::PLACE, duel::Place{own->getPosition().x + 30, 8, 0, 0});
    own->attack();
    rival->takeDamageFromAttacker(own, QZGameObj::UNREDUCED, static_cast<float>(full) / 100, false);
    goOn(.1f);
    EXPECT_EQ(rival->getHP(), static_cast<float>(full)) << "the reported HP are used";
  }
  EXPECT_TRUE(frames->isRivalUnfair());
}

/// Even after many misses, a hit without effect isn't suspicious: it may be on its way, or the rival has evaded it.
TEST_F(PeerFramesTest, MissesDontCountAsCheating) {
  const int full = static_cast<int>(rival->getHP());
  // The rival keeps its full HP and stands `apart` from the own hero, and must not be suspected at
  // any time.
  const auto stand = [&](float apart) {
    say(duel::HP_LEFT, duel::HP{full});
    say(duel::PLACE, duel::Place{own->getPosition().x + apart, 8, 0, 0});
    goOn(.1f);
    EXPECT_FALSE(frames->isRivalUnfair());
  };
  own->setOrientation(0);
  // At a distance of 140, these 300 attacks don't reach the rival.
  for (int i = 0; i < 300; ++i) own->attack(), stand(140);
  // Five hits of a third each would be more than the full HP, but they are few and a second apart,
  // so they prove nothing yet.
  for (int blow = 0; blow < 5; ++blow) {
    rival->takeDamageFromAttacker(own, QZGameObj::UNREDUCED, static_cast<float>(full) / 3, false);
    for (int i = 0; i < 10; ++i) stand(140);
  }
  own->setHP(1);
  frames->objHPChanged(own);
  // Nobody is dead: 1 HP against a full rival is enough for the deputy to win. The result would be
  // missing if the rival were thought unfair.
  EXPECT_EQ(frames->getWinner(), DEPUTY);
}

/// The copy has the same bonuses from its gear: legends, prayers and spirit.
TEST_F(PeerFramesTest, CopyIsAsStrongAsItsHero) {
  Json::Value who = Ring::person(8);
  who["roleid"] = 1, who["rolelv"] = 90, who["spiritpourgrade"] = 40;
  who["eqlist"] = *parseJson(R"([{"A2": 511007, "A5": 1, "A7": 289, "A9": 2628, "AF": 12, "AV": 10},
                                 {"A2": 511107, "A5": 2, "A7": 19705, "AA": 895, "AC": 12, "AV": 3},
                                 {"A2": 511206, "A5": 3, "A7": 900, "A8": 700, "AQ": 12, "AV": 10}])");
  for (int id = 512101; id <= 512106; ++id) who["eqlist"].append(*parseJson("{\"A2\": " + std::to_string(id) + "}"));
  who["prayequips"] = *parseJson(R"([{"globalitemid": 1, "saved": {"A9": 990, "A7": 5000}}])");
  const Ref<QZRoleInfoDesc> desc = Rival::read(who).desc;
  // The same steps as between two devices: the hero is described on one and read on the other.
  const Ref<Hero> hero(Hero::create(desc));
  const Rival copy = readPeerHero(1, describeHero(*hero));
  ASSERT_TRUE(copy.desc);
  for (const auto& [code, bonus] : kItemBonuses)
    EXPECT_NEAR(copy.desc->getEquipPropPlus().*bonus, desc->getEquipPropPlus().*bonus, .01) << code;
  // Both item values have to be in the sum. Otherwise the comparison above could pass with two
  // heroes who both lack the bonus.
  EXPECT_GT(desc->getEquipPropPlus().str, 2628 + 990);
}

TEST_F(PeerFramesTest, ImpossibleAttributesAreLimited) {
  Json::Value told = describeHero(own->getHero());
  const Rival honest = readPeerHero(own->getRoleInfoDesc()->getRoleID(), told);
  ASSERT_TRUE(honest.desc);
  // The limits must not take anything from an honest hero.
  EXPECT_EQ(honest.desc->getBonus(&RolePropPlus::str), own->getRoleInfoDesc()->getBonus(&RolePropPlus::str));
  // Goes through all nested values. Only numbers below 1000 are raised, so that large ones such as
  // the items' ids remain and the items are still recognised.
  const std::function<void(Json::Value&)> boast = [&](Json::Value& value) {
    if (value.isObject() || value.isArray())
      for (Json::Value& one : value) boast(one);
    else if (value.isNumeric() && value.asInt64() < 1000)
      value = 1'000'000;
  };
  for (Json::Value& item : told["equiped_items"]) boast(item);
  boast(told["eqplus"]);
  told["rolelevel"] = 4000;
  const Rival boaster = readPeerHero(own->getRoleInfoDesc()->getRoleID(), told);
  ASSERT_TRUE(boaster.desc);
  EXPECT_EQ(boaster.desc->getRoleLevel(), 90);
  // A million was claimed for the small values, so a result below 20,000 shows that they were
  // limited.
  for (const auto bonus : {&RolePropPlus::str, &RolePropPlus::hpBase, &RolePropPlus::def})
    EXPECT_LT(boaster.desc->getBonus(bonus), 20'000);
  told["artifactinfo"] = *parseJson(R"({"dataid": 509100, "level": 99, "core": {"A2": 511106, "A7": 900000}})");
  const Rival core = readPeerHero(own->getRoleInfoDesc()->getRoleID(), told);
  EXPECT_LT(core.desc->getArtifact().getSumAttribute(HP), 4000) << "an armour is no artifact's core";
  // A description with an unknown role is refused as a whole, and so is one that isn't an object,
  // as tested at the end.
  EXPECT_FALSE(readPeerHero(101, told).desc);
  const Rival armed = readPeerHero(1, *parseJson(R"({"magweapon": [500000, 7, 2, 3]})"));
  const QZEquipItem* weapon = armed.desc->getEquipedItem(QZEquipItem::MAGIC_WEAPON);
  ASSERT_TRUE(weapon);
  EXPECT_EQ(weapon->getAttribute(ENHANCEMENT), 7);
  // The list has only four values, so the others must be read as 0.
  EXPECT_EQ(weapon->getAttribute(FIVE_ELEMENT_3), 0) << "who doesn't say has none";
  EXPECT_FALSE(readPeerHero(1, "nobody").desc);
}

/// The server disconnects a player who sends more than 200 frames a second, so the other device can't cause that.
TEST_F(PeerFramesTest, OtherDeviceCantCauseTooManyMessages) {
  constexpr int kASecond = 190, kRequests = 4;
  said = 0;
  for (int i = 0; i < kASecond; ++i) {
    std::string frame;
    // The request is a bit in the type byte, which say() can't set. Every frame asks for an
    // answer, and each has a different place.
    put(frame, duel::Frame{clock(), static_cast<uint8_t>(duel::typeOf(duel::PLACE, DEPUTY) | kRequests), 0, 0});
    put(frame, duel::Place{480 + static_cast<float>(i), 8, 0, 0});
    frames->take(frame);
    // Six messages per frame of the game, so the 190 arrive in about a second of 32 frames.
    if (i % 6 == 0) goOn(Ring::kFrame);
  }
  EXPECT_GT(said, 30) << "this device answers";
  EXPECT_LT(said, 100);

  int answers = 0;
  // No time passes during these messages, so the deputy may answer only a few of the 190.
  const Ref<OnlineDuel> deputy = ::make<OnlineDuel>(
      PeerLine{.isHost = false, .send = [&](const std::string&) { ++answers; }, .latency = [] { return 100; }});
  std::string sync, seed;
  put(sync, duel::Frame{0, duel::SYNC, 0, 0});
  put(seed, duel::Frame{0, duel::SEED, 0, 0}), put(seed, duel::Seed{7});
  for (int i = 0; i < kASecond; ++i) deputy->heard(sync);
  EXPECT_GT(answers, 0);
  EXPECT_LT(answers, 20);
  deputy->heard(seed);
  EXPECT_FALSE(deputy->isSyncDone()) << "the deputy isn't there yet, and would miss the countdown";
  deputy->deputySendDidEnterOLPKScene();
  deputy->heard(seed);
  EXPECT_TRUE(deputy->isSyncDone());
}

/// One wrong value in a description must not make a hero stronger than possible.
TEST_F(PeerFramesTest, DamagedDescriptionsDontCreateStrongHeroes) {
  // The factor by which a damaged description may exceed the honest one.
  constexpr float kBestGear = 10;
  const Json::Value honest = describeHero(own->getHero());
  // Measures the finished hero rather than the description, so a value counts wherever it takes
  // effect.
  const auto strength = [&](const Json::Value& told) {
    const Rival read = readPeerHero(own->getRoleInfoDesc()->getRoleID(), told);
    const Ref<QZRoleObj> copy = createFollower(read.desc, field.getFightScheduler(), field.getFightActionManager());
    return std::pair{copy->getAttackValue(), copy->getSumHPBase()};
  };
  const auto [attack, hp] = strength(honest);
  for (Soak soak("peer_hero", 300); soak.goesOn();) {
    std::minstd_rand dice(soak.seed());
    // Starts from the honest description each time, so the damage doesn't add up over the rounds.
    Json::Value told = honest;
    makeOdd(told, dice);
    const auto [oddAttack, oddHP] = strength(told);
    EXPECT_LT(oddAttack, attack * kBestGear) << jsonText(told);
    EXPECT_LT(oddHP, hp * kBestGear) << jsonText(told);
    endFrame();
  }
}

/// The fight continues with any message.
TEST_F(PeerFramesTest, DamagedFramesDoNoHarm) {
  const std::string texts[] = {std::string(60, '\1'), jsonText(describeHero(own->getHero()))};
  for (Soak soak("peer_frames", 200); soak.goesOn();) {
    std::minstd_rand dice(soak.seed());
    // New in each round, while `frames` keeps its state, so damaged messages are tested on a fresh
    // start and on a long fight.
    const Ref<OnlineDuel> online =
        ::make<OnlineDuel>(PeerLine{.isHost = true, .send = [](const std::string&) {}, .latency = [] { return 100; }});
    // The kind is in the upper four bits of the type, so 16 rounds cover every value they can
    // have.
    for (int kind = 0; kind < 16; ++kind) {
      // Kind 1 gets a hero's description as its text, the others get plain bytes.
      std::string frame, text = texts[kind == 1];
      damageBytes(text, dice);
      put(frame, duel::Frame{clock(), static_cast<uint8_t>(kind * 16 + DEPUTY), 1, static_cast<uint16_t>(text.size())});
      frame += text;
      // One frame in four is cut off, possibly within its head or to nothing, while its size still
      // names the whole text.
      if (dice() % 4 == 0) frame.resize(dice() % frame.size());
      online->heard(frame);
      frames->take(frame);
    }
    goOn(.1f);
    // Values that are no longer finite would spread through all later calculations.
    EXPECT_TRUE(std::isfinite(rival->getPosition().x) && std::isfinite(own->getHP()));
  }
}

}  // namespace
