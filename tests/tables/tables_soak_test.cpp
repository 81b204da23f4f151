/*
 * Damages the JSON of the packed tables in turn and passes what still parses as an object to
 * loadRows(). Nothing is expected of the records or problems: the test is about surviving.
 */
#include "tests/soak.h"
#include "tests/tables/tables.h"

namespace {

struct TablesSoakTest : TablesTest {};

TEST_F(TablesSoakTest, DamagedValuesDontCrash) {
  const std::string kPacked = "build/assets/images/hd";
  std::vector<std::string> whole;
  for (const DataTable& table : dataTables())
    whole.push_back(*qzDesDecrypt(qzGetSK(), *files().read(kPacked + "/database/" + table.name + ".sdb"), DES_TEXT));
  size_t round = 0;
  for (Soak soak("table.json", 300); soak.goesOn(); ++round) {
    // `whole` has the order of dataTables(), so one index picks a table and its own text.
    const DataTable& table = dataTables()[round % whole.size()];
    const auto rows = parseJson(soak.damaged(whole[round % whole.size()]));
    DataTable::Records records;
    Problems problems;
    if (rows && rows->isObject()) table.loadRows(*rows, records, problems);  // other values are no tables
  }
}

}  // namespace
