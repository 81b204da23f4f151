// The effects of pills, and that a random effect only counts once the server has saved it.
#include "Classes/pets/pet_manager.h"
#include "tests/account/role_at_play.h"

namespace {

// Enumerators without a value count on from the one before: revival is 504001 and youth 504004.
// The jump to 504008 must be written out.
enum : int { life = 504000, revival, newTalents, newSkills, youth, food = 504005, secondYouth = 504008 };

struct FeedingTest : RoleAtPlay {
  // One of each pill goes into the bag, so a test can feed a given pill successfully just once,
  // unless a failed save brings it back.
  FeedingTest() {
    board->onEnter();
    saves().sendUserDataToServer({});
    runFrames(3);
    for (const int pill : {life, revival, newTalents, newSkills, youth, food, secondYouth})
      EXPECT_TRUE(bag().addItemToBag(static_cast<unsigned>(pill), 1, false, true));
  }
  static bool has(int pill) { return bag().anyItemByDataID(static_cast<unsigned>(pill)); }
  // Clearing heard first lets an empty string mean that the callback hasn't been called: the pill
  // was refused, or the save is still unanswered.
  void feed(int pill) {
    heard.clear();
    pets().feed(*board, pet, pill, [this](bool holds) { heard = holds ? "holds" : "undone"; });
  }

  Ref<Node> board{Node::create()};
  Ref<Pet> pet{pets().getPets().front().get()};
  std::string heard;
};

TEST_F(FeedingTest, PillsWorkOnlyOnPetsThatNeedThem) {
  const struct {
    int pill;
    Pet::TameState state;
    int life;
    const char* why;  // reason why it isn't allowed
    // Rows with a refusal keep this default, since they have no effect to check.
    std::function<bool()> worked = [] { return true; };
  } cases[] = {
      {life, Pet::RESTING, 100, "灵狐幼崽当前寿命全满，不需要延寿哦"},
      {revival, Pet::RESTING, 90, "灵狐幼崽当前没受重伤，不需要治疗哦"},
      {revival, Pet::DEAD, 0, "宠物已死亡，请使用延寿丹增加宠物寿命"},
      {life, Pet::BADLY_HURT, 90, "宠物被重伤，请使用还魂丹治疗宠物"},
      {secondYouth, Pet::RESTING, 90, "该宠物不能进行九转还童哟～ "},
      {503101, Pet::RESTING, 90, "获取宠物道具信息出错"},
      {revival, Pet::BADLY_HURT, 90, "", [this] { return pet->getHP() == pet->getSumHPBase(); }},
      {life, Pet::DEAD, 0, "", [this] { return pet->getLifeTime() == 20 && pet->getTameState() != Pet::DEAD; }},
      {food, Pet::FIGHTING, 90, "", [this] { return pet->getLevel() > 5; }},
  };
  // The rows share one pet and one bag, so their order matters: the refusals come first and use up
  // nothing, then revival, life and food are eaten.
  for (const auto& [pill, state, lifeTime, why, worked] : cases) {
    // Adding the difference sets the life exactly, for example 90 - 100 = -10. The state follows,
    // because a change of life can itself change the state.
    pet->increaseLife(lifeTime - pet->getLifeTime());
    pet->setTameState(state);
    std::string read;
    EXPECT_EQ(pets().isItemCanBeFeedToPet(pet, pill, &read), !*why) << pill;
    EXPECT_EQ(read, why);
    feed(pill);
    EXPECT_EQ(heard, *why ? "" : "holds") << pill;
    EXPECT_TRUE(worked()) << pill;
    if (!*why) EXPECT_FALSE(has(pill));
  }
  feed(life);
  EXPECT_EQ(heard, "") << "the player has no more of them";
}

TEST_F(FeedingTest, RandomEffectIsAppliedOnceTheServerHasSavedIt) {
  pet->setLevel(16);
  const Json::Value before = pet->serializedJsonValue();
  ASSERT_EQ(pet->getPetID(), 211);
  // One failure is enough for both halves of the test: the first save gets status 500, the second
  // goes through.
  server.injectFault("savedata", {.reply = {}, .status = 500, .times = 1});
  feed(youth);
  // The effect shows at once, before the server answers. The failed save must then take it back.
  EXPECT_EQ(pet->getPetID(), 210);
  runFrames(5);
  EXPECT_EQ(heard, "undone");
  EXPECT_TRUE(has(youth));
  // Comparing the whole saved form catches any value that the undo forgets.
  EXPECT_EQ(pet->serializedJsonValue(), before);
  feed(youth);
  runFrames(5);
  EXPECT_EQ(heard, "holds");
  EXPECT_FALSE(has(youth));
  EXPECT_TRUE(pet->getIsElite());
  EXPECT_EQ(pet->getLevel(), 1);
  EXPECT_EQ(server.receivedRequests("savedata").back()["savedata"]["pet"][0]["level"], 1);
}

TEST_F(FeedingTest, SlotIsPaidOnceEvenIfThePetsAreReordered) {
  const Ref<Pet> other(Pet::create(212));
  other->firstInit(false);
  other->beCatched();
  other->setLevel(Pet::LEVEL_OF_LAST_STAGE);
  ASSERT_TRUE(pets().catchPet(other));
  // The request arrives but its answer is lost, so the client can't know whether it has paid.
  server.injectFault("buytriones", {.connectionFault = server::Reply::ConnectionFault::cut, .times = 1});
  pets().requireToOpenTrionesSlot(pet, 2);
  runFrames(3);
  EXPECT_EQ(pet->getTrionesSlotState(2), Pet::CLOSED);
  // This call also moves the pet that can evolve to the front, which shifts ours from index 0 to
  // 1.
  ASSERT_TRUE(pets().anyPetCanSuperEvolution()) << "the other one comes to the front";
  pets().requireToOpenTrionesSlot(pet, 2);
  runFrames(3);
  EXPECT_EQ(pet->getTrionesSlotState(2), Pet::OPEN);
  const auto asked = server.receivedRequests("buytriones");
  ASSERT_EQ(asked.size(), 2u);
  // The same deed marks the second request as a repetition of the first, although petindex
  // differs.
  EXPECT_EQ(asked[0]["deed"], asked[1]["deed"]);
  EXPECT_EQ(asked[0]["petindex"], 0);
  EXPECT_EQ(asked[1]["petindex"], 1);
}

}  // namespace
