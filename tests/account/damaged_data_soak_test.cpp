// Damaged replies and damaged saves must never crash the game.
#include "Classes/account/local_save.h"
#include "Classes/lib/ciphers/cipher.h"
#include "tests/account/role_at_play.h"
#include "tests/soak.h"

namespace {

struct DamagedDataSoakTest : RoleAtPlay {
  /// Signs in again and uploads all data.
  void playOn() {
    leave();
    comeBack();
    saves().commitUserDataByTag(-1);
    runFrames(3);
  }
};

TEST_F(DamagedDataSoakTest, Replies) {
  for (Soak soak("replies.json", 30); soak.goesOn();) {
    // About half of the replies stay whole, so that the game also gets past the first requests and
    // meets damage later on.
    server.injectFault("", {.spoil = [&](Json::Value& reply) {
                         if (soak.dice() % 2) return;
                         reply = damaged(reply, soak.dice);
                         soak.keep(jsonText(reply));
                       }});
    playOn();
    // Damage may have kept the player out of the town. He then signs in anew while the replies are
    // still being spoiled.
    if (game().getState() != QZGlobalManager::STATE_TO_TOWN) login().signInAsGuest(), runFrames(3);
    server.clearFaults();
  }
}

TEST_F(DamagedDataSoakTest, Saves) {
  saves().keepUnsentUserData();
  leave();
  const std::string file = folder.folder + "savedata.dat";
  LocalSave save;
  ASSERT_TRUE(save.load());
  const std::string whole = *files().read(file);
  const std::string key = "12345678";
  const auto text = qzDesDecrypt(key, whole, DES_TEXT);
  ASSERT_TRUE(text) << whole.substr(0, 80);
  for (Soak soak("savedata.json", 50); soak.goesOn();) {
    // The damage is done to the plain text, which is then encrypted again. So it reaches the code
    // that reads the data instead of failing at the decryption.
    folder.write("savedata.dat", *qzDesEncrypt(key, soak.damaged(*text), DES_TEXT));
    leave();
    comeBack();
  }
}

}  // namespace
