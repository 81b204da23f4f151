/*
 * Lists, claims and deletes letters against the test server and checks what stays in the mailbox.
 * Each helper sends a request and runs three frames for its reply. Faults injected into the server
 * stand for refusals, damaged letters and lost requests, and leave() with comeBack() shows what
 * survives a restart.
 */
#include "Classes/account/player.h"
#include "Classes/app/requests/transactions.h"
#include "Classes/features/gifts/mail_manager.h"
#include "tests/account/role_at_play.h"

namespace {

struct MailTest : RoleAtPlay {
  void list() { mails().requestMailList(), runFrames(3); }
  void claim(int letter) { mails().requestReciveMailAttachments({.id = letter}), runFrames(3); }
  void remove(int letter) { mails().requestToDeleteMail({.id = letter}), runFrames(3); }
};

TEST_F(MailTest, ShowsTheMailButtonUntilAllLettersAreGone) {
  list();
  ASSERT_EQ(mails().getMails().size(), 3u);
  EXPECT_EQ(mails().getMails()[1].attachments.size(), 3u);
  // The refusal happens once, so the first attempt to delete letter 3 fails and the second one
  // succeeds.
  server.injectFault("maildelete", {.reply = json(R"({"code": 1001, "errorMsg": "稍后再试"})"), .times = 1});
  remove(3);
  ASSERT_FALSE(stage.tips().empty()) << "a tip tells why the letter stays";
  EXPECT_EQ(stage.labelOf(stage.tips().back())->getString(), "稍后再试");
  remove(3), claim(1);
  EXPECT_TRUE(player().hasAnyMail());
  claim(2);
  EXPECT_FALSE(player().hasAnyMail());
  leave(), comeBack();
  EXPECT_FALSE(player().hasAnyMail());
}

TEST_F(MailTest, SkipsDamagedLetters) {
  // The entry without an id and the bare 7 are dropped. Letter 4 keeps one of its two attachments,
  // letter 5 has just an unknown one, and letter 6 has none.
  server.injectFault("mail", {.reply = json(R"({"code": 1000, "mails": [{"message": "?"}, 7, {"id": 4, "message": 5,
      "attachment": [{"A2": 1}, {"A2": 503101, "A4": 2}]}, {"id": 5, "attachment": [{"A2": 1}]}, {"id": 6}]})")});
  list();
  ASSERT_EQ(mails().getMails().size(), 3u);
  EXPECT_EQ(mails().getMails()[0].attachments.size(), 1u);
  EXPECT_TRUE(mails().getMails()[1].brings) << "only a later version knows this attachment: the letter must stay";
  EXPECT_FALSE(mails().getMails()[2].brings);
}

/// The request was lost the first time. Its late reply mustn't hide the letters that the player hasn't read yet.
TEST_F(MailTest, LateClaimKeepsTheOtherLetters) {
  const auto spirit = bag().getSpirit();
  list();
  const unsigned gift = mails().getMails()[0].attachments.at(0)->getAmount();
  server.injectFault("receivereward", {.reply = json("{}"), .status = 500, .times = 1});
  claim(1);
  leave(), comeBack();
  // After the restart, the claim that failed with status 500 is settled from the pending
  // transactions. It pays out once and takes one of the three letters away.
  pendingTransactions().fetch();
  runFrames(9);
  EXPECT_EQ(bag().getSpirit(), spirit + gift);
  EXPECT_TRUE(player().hasAnyMail());
  EXPECT_EQ(mails().getMails().size(), 2u);
}

}  // namespace
