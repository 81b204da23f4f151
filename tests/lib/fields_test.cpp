/*
 * Checks the tables that tie JSON keys to members, and the lenient JSON readers. Prize and Mail
 * each offer a table through fields(); the read helper parses a text, lets Mail's table fill a
 * record and returns the problems found. The same table writes a record back to JSON. The tests
 * cover missing keys, converted numbers, the wording of errors and lists with invalid entries.
 */
#include "Classes/lib/fields.h"

#include <gtest/gtest.h>

#include "Classes/lib/read_each.h"

namespace {

struct Prize {
  static const Fields<Prize>& fields();
  int id = 0;
  QZCookedNum<int> amount = 1;
};

struct Mail {
  static const Fields<Mail>& fields();
  unsigned id = 0;
  std::string message;
  QZCookedNum<float> weight = 2;
  QZCookedNum<bool> isUser = true;
  std::vector<Prize> prizes;
  std::map<int, float> chances;
  engine::Point place;
};

const Fields<Prize>& Prize::fields() {
  // With IfPresent a missing "num" leaves the amount at its initial 1, even when the record is
  // read with ReadsZero.
  static const Fields<Prize> rows{{"id", &Prize::id}, {"num", &Prize::amount, IfPresent}};
  return rows;
}

const Fields<Mail>& Mail::fields() {
  static const Fields<Mail> rows{
      {"id", &Mail::id, Required},   {"message", &Mail::message}, {"weight", &Mail::weight}, {"is_user", &Mail::isUser},
      {"attachment", &Mail::prizes}, {"chances", &Mail::chances}, {"place", &Mail::place}};
  return rows;
}

// The text must be valid JSON, because the result of parsing is used unchecked. With unknownKeys,
// a key that the table lacks counts as a problem.
Problems read(Mail& mail, const char* text, Absence absent = ReadsZero, bool unknownKeys = false) {
  Problems problems;
  problems.unknownKeys = unknownKeys;
  Mail::fields().read(*parseJson(text), mail, problems, absent);
  return problems;
}

// A map is a flat list of keys and values: [5, 0.25, 6, 1] means 5 → 0.25 and 6 → 1. The second
// prize has no "num" on purpose.
constexpr const char* kMail = R"({"id": 7, "message": "恭喜", "weight": 0.5, "is_user": true, "place": [3, 4],
    "attachment": [{"id": 1, "num": 30}, {"id": 2}], "chances": [5, 0.25, 6, 1]})";

TEST(Fields, ReadAndWriteARecord) {
  Mail first, mail;
  EXPECT_EQ(read(first, kMail).size(), 0u);
  // Writes the first record and reads the result into another, so the checks below cover both
  // directions.
  EXPECT_EQ(read(mail, jsonText(Mail::fields().write(first)).c_str()).size(), 0u);
  EXPECT_EQ(mail.id, 7u);
  EXPECT_EQ(mail.message, "恭喜");
  EXPECT_EQ(mail.weight, .5f);
  EXPECT_TRUE(mail.isUser);
  ASSERT_EQ(mail.prizes.size(), 2u);
  EXPECT_EQ(mail.prizes[0].amount, 30);
  EXPECT_EQ(mail.prizes[1].amount, 1);
  EXPECT_EQ(mail.chances, (std::map<int, float>{{5, .25f}, {6, 1.f}}));
  EXPECT_EQ(mail.place, (engine::Point{3, 4}));
}

TEST(Fields, MissingKeysReadAsZeroOrKeepTheMember) {
  Mail whole, updated;
  EXPECT_EQ(read(whole, R"({"id": 7, "message": ""})").size(), 0u);
  // The members start as 2 and true, so these zeros come from the missing keys.
  EXPECT_EQ(whole.weight, 0);
  EXPECT_FALSE(whole.isUser);
  EXPECT_EQ(read(updated, kMail).size(), 0u);
  // Here IfPresent holds for the whole record: weight and prizes keep what the read before put
  // there, and the missing message is no problem.
  EXPECT_EQ(read(updated, R"({"id": 8})", IfPresent).size(), 0u);
  EXPECT_EQ(updated.weight, .5f);
  EXPECT_EQ(updated.prizes.size(), 2u);
}

TEST(Fields, NumbersMayHaveOtherTypes) {
  // -1 wraps around to the largest unsigned value, 12.9 loses its fraction, and null counts as a
  // present zero although the id is required.
  const struct {
    const char* text;
    unsigned id;
  } cases[] = {{"-1", UINT_MAX}, {"\"12\"", 12}, {"12.9", 12}, {"true", 1}, {"3000000000", 3000000000}, {"null", 0}};
  for (const auto& [text, id] : cases) {
    Mail mail;
    EXPECT_EQ(read(mail, (R"({"message": "", "id": )" + std::string(text) + "}").c_str()).size(), 0u) << text;
    EXPECT_EQ(mail.id, id) << text;
  }
}

TEST(Fields, ErrorsNameThePositionAndTheReason) {
  const struct {
    const char *text, *problem;
  } cases[] = {{R"({"message": "x"})", ".id: is missing"},
               {R"({"id": 1})", ".message: is missing"},
               {R"({"id": 1, "message": 5})", ".message: must be a text"},
               {R"({"id": "one", "message": ""})", ".id: must be a number"},
               {R"({"id": [1], "message": ""})", ".id: must be a number"},
               {R"({"id": 1, "message": "", "attachment": 3})", ".attachment: must be a list"},
               {R"({"id": 1, "message": "", "attachment": [{"id": 1}, 3]})", ".attachment[1]: must be an object"},
               {R"({"id": 1, "message": "", "attachment": [{"id": "x"}]})", ".attachment[0].id: must be a number"},
               {R"({"id": 1, "message": "", "attachment": [{"nun": 3}]})", ".attachment[0].nun: is no key"},
               {"[]", ": must be an object"}};
  for (const auto& [text, problem] : cases) {
    Mail mail;
    // Unknown keys are reported here for the sake of "nun". Its prize lacks an id too, but that
    // row isn't required, so one problem remains.
    const Problems problems = read(mail, text, ReadsZero, true);
    ASSERT_EQ(problems.size(), 1u) << text;
    // Compares the beginning only, so a message may go on after the reason.
    EXPECT_EQ(problems[0].substr(0, std::strlen(problem)), problem);
  }
}

TEST(Fields, ListsKeepTheirValidEntries) {
  // One problem drops the whole entry: 8 has no message and 9 has a wrong attachment, while null,
  // 5 and [] are no objects. Just 7 and 10 remain.
  const auto mails = readEach<Mail>(*parseJson(R"([{"id": 7, "message": "恭喜"}, null, {"id": 8}, 5, [],
      {"id": 9, "message": "你好", "attachment": 3}, {"id": 10, "message": ""}])"));
  ASSERT_EQ(mails.size(), 2u);
  EXPECT_EQ(mails[0].id, 7u);
  EXPECT_EQ(mails[1].id, 10u);
  for (const char* none : {"null", "{}", "7"}) EXPECT_TRUE(readEach<Mail>(*parseJson(none)).empty());
}

TEST(Json, LenientReaders) {
  const auto value = [](const char* text) { return *parseJson(text); };
  EXPECT_EQ(getIntValueFromJson(value("-3.9")), -3);
  EXPECT_EQ(getIntValueFromJson(value("true")), 1);
  EXPECT_EQ(getIntValueFromJson(value("\"12ab\"")), 12);
  // A text without digits reads as 0; the default is for a missing value, as in the next line.
  EXPECT_EQ(getIntValueFromJson(value("\"ab\""), 5), 0);
  EXPECT_EQ(getIntValueFromJson(value("{}")["none"], 5), 5);
  EXPECT_EQ(getUIntValueFromJson(value("4294967295")), UINT_MAX);
  // This is 2^53 + 1, which a double can't hold, so the text must not take a detour through one.
  EXPECT_EQ(getLongValueFromJson(value("\"9007199254740993\""), 0), 9007199254740993);
  EXPECT_EQ(getLongValueFromJson(value("1e300"), 0), LLONG_MAX);
  // Unlike the int reader above, this one doesn't take true for a number and returns the default.
  EXPECT_EQ(getLongValueFromJson(value("true"), 5), 5);
  EXPECT_EQ(getFloatValueFromJson(value("\"2.5\""), 0), 2.5f);
  EXPECT_EQ(getFloatValueFromJson(value("true"), 5), 5);
  EXPECT_EQ(getStringValueFromJson(value("7"), "none"), "none");
}

TEST(Json, DamagedTextsAreRefused) {
  EXPECT_TRUE(parseJson("{\"a\": 1} // with a comment"));
  // The length 5 keeps the zero byte and what follows it in the text. The 5000 brackets test very
  // deep nesting.
  for (const std::string& damaged :
       {std::string(), std::string("{\"a\": 1"), std::string("{} x"), std::string("{}\0{}", 5), std::string(5000, '[')})
    EXPECT_FALSE(parseJson(damaged)) << damaged.substr(0, 10);
}

}  // namespace
