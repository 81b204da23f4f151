#include "Classes/features/people/hire_manager.h"
#include "Classes/lib/json.h"
#include "tests/transactions/transaction_case.h"

namespace {

/// A built-in character. It can be hired even if it isn't in today's list.
constexpr int kSomebody = 900010;

void hasHadTheFreeOne(server::GameServer& server) {
  server.give(*parseJson(R"({"hirings": {"lists": 1}})"));
  hires().requestHireList();
}

const Transactions transactions = {{"a hero to fight in his place",
                                    {},
                                    nullptr,
                                    [](Node&) {
                                      const Ref<Person> hero = Person::create(kSomebody);
                                      hero->setPrice(58);
                                      hires().requstToConfirmHire(*hero);
                                      return std::string();
                                    }},
                                   {"another list of heroes", {}, hasHadTheFreeOne, [](Node&) {
                                      hires().requestToRefreshHireList();
                                      return std::string();
                                    }}};

}  // namespace
