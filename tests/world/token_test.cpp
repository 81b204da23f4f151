/*
 * Checks that the token nodes leave the scene by themselves, and at the right age. Eleven of them
 * are added at once and the scene's children are then counted several times, so each play() goes
 * on from where the previous one stopped.
 */
#include "Classes/lib/sheets.h"
#include "Classes/world/tokens/token_node.h"
#include "engine/files/files.h"
#include "tests/picture.h"

namespace {

struct TokenTest : PictureTest {
  TokenTest() : PictureTest(2) {
    engine::files().setSearchPaths({"build/assets/images/hd"});
    for (const char* sheet : {"battle_element/spark/spark.plist", "battle_element/tip/tip.plist"})
      qz_preload_plist_img_res(sheet, false);
  }
  ~TokenTest() override { engine::files().setSearchPaths({}); }
  void play(float seconds) {
    // Rounds to whole frames, 30 for a second: .25f gives 7.5 and so 8 frames. The counts below
    // are read after 6, 14, 19 and 34 frames.
    for (int i = 0; i < static_cast<int>(seconds * 30 + .5f); ++i) frame();
  }
  size_t shown() const { return scene->getChildren().size(); }
};

TEST_F(TokenTest, TokensDisappearAfterTheirTime) {
  float x = 20;
  for (QZTokenNode* token : {_tokenDamageOnEnemy(120, false), _tokenDamageOnEnemy(1200, true), _tokenDamageOnRole(35),
                             _tokenIncreaseHPOnRole(50), _tokenIncreaseMPOnRole(6), _tokenDecreaseMPOnRole(7),
                             _tokenSpark(1), _tokenSpark(2), _tokenSpark(3), _tokenLevelUp(), _tokenMiss()}) {
    ASSERT_TRUE(token);
    token->setPosition(x += 38, 150);
    scene->addChild(token);
  }
  play(.2f);
  EXPECT_EQ(shown(), 11u);
  EXPECT_NEAR(scene->getChildren()[0]->getChildren()[0]->getPositionY(), 32 * .4f, 2.5f);
  play(.25f);
  EXPECT_EQ(shown(), 8u);  // the sparks are gone
  play(.15f);
  EXPECT_EQ(shown(), 2u);  // the numbers are gone
  play(.5f);
  EXPECT_EQ(shown(), 0u);
}

}  // namespace
