// The time to load the data tables, the overhead of obfuscated numbers (QZCookedNum), and the speed of the cipher.
#include <benchmark/benchmark.h>
#include <openssl/evp.h>
#include <openssl/provider.h>
#include <unistd.h>

#include <chrono>
#include <filesystem>
#include <numeric>

#include "Classes/data/data_manager.h"
#include "Classes/data/data_table.h"
#include "Classes/data/fighters/bullet_data.h"
#include "Classes/data/fighters/pet_data.h"
#include "Classes/data/items/equip_data.h"
#include "Classes/lib/app_config.h"
#include "Classes/lib/ciphers/cipher.h"
#include "Classes/lib/fields.h"
#include "benchmarks/bars.h"
#include "engine/files/files.h"

namespace {

// With an empty third text, main.cpp reads the figure from a counter that has the bar's own name,
// so loadTables must set one. Otherwise the figure is the shortest time of the first benchmark
// divided by that of the second. A figure above the limit misses it.
const Bar kLoading{"seconds to load 45 tables with 20,000 rows", "Data/loadTables", "", 1};
const Bar kReading{"obfuscated numbers against plain ones", "Data/cookedNumbers", "Data/plainNumbers", 3};
// The limit 1 / .8 = 1.25 lets this cipher take a quarter longer than OpenSSL's, which is 80% of
// its speed.
const Bar kCipher{"DES against OpenSSL's", "Data/des", "Data/opensslDes", 1 / .8};

constexpr unsigned kRows = 20000;

/// Returns a row with a value for each field of the record.
template <class T>
Json::Value rowOf() {
  Json::Value row = T::fields().write(T());
  for (const char* text : {"name", "introduction", "type_info", "items_info", "ai_file", "text", "img_path",
                           "skill_name", "skill_introduction"})
    row[text] = "一段说明文字";
  return row;
}

/// A temporary folder with all tables, each with the same number of rows. Deleted with this object.
struct Tables {
  Tables() {
    char name[] = "/tmp/bench.XXXXXX";
    folder = mkdtemp(name);
    const std::map<std::string_view, Json::Value> rows{
        {"equip", rowOf<QZEquipData>()},       {"karma", rowOf<QZEquipData>()}, {"magic", rowOf<QZMagicWeaponData>()},
        {"bullet", rowOf<QZBulletData>()},     {"enemy", rowOf<QZEnemyData>()}, {"pet", rowOf<QZPetData>()},
        {"pet_equip", rowOf<QZPetEquipData>()}};
    // Counts on across the tables, so that no id occurs twice.
    unsigned id = 0;
    for (const DataTable& table : dataTables()) {
      const auto own = rows.find(table.name);
      // A table without a row of its own above gets plain item rows.
      Json::Value row = own == rows.end() ? rowOf<QZItemData>() : own->second, all(Json::objectValue);
      row["type"] = table.type;
      // The rows are shared out evenly: with 45 tables, 20,000 / 45 gives 444, and the loop
      // includes its end, so each table gets 445.
      for (size_t i = 0; i <= kRows / dataTables().size(); ++i) {
        row["id"] = ++id;
        all[std::to_string(id)] = table.type == SUBLEVEL_DATA ? Json::Value(Json::arrayValue) : row;
      }
      engine::Files::write(folder + "/database/" + table.name + ".sdb",
                           *qzDesEncrypt(qzGetSK(), jsonText(all), DES_TEXT));
    }
  }
  ~Tables() { std::filesystem::remove_all(folder); }
  std::string folder;
};

void loadTables(benchmark::State& state) {
  static const Tables tables;
  // Outlives the repetitions, because the reporter keeps only the counter of the last run. That
  // one then holds the shortest time of all.
  static double best = 1e9;
  engine::files().setSearchPaths({tables.folder});
  for (auto _ : state) {
    // Drops what an earlier run loaded, before the clock starts, so that purging isn't part of the
    // time.
    QZDataManager::purgeSharedManager();
    const auto start = std::chrono::steady_clock::now();
    if (!gameData().loadDataBases()) return state.SkipWithError("the tables don't load");
    best = std::min(best, std::chrono::duration<double>(std::chrono::steady_clock::now() - start).count());
  }
  state.counters[kLoading.name] = best;
  QZDataManager::purgeSharedManager();
  // The search paths are global, and other benchmarks need the game's real files.
  engine::files().setSearchPaths({kGameFiles});
}
BENCHMARK(loadTables)->Name("Data/loadTables")->Iterations(1)->Repetitions(5);

// Both instances run the same loop, so their ratio shows what reading a QZCookedNum costs. The sum
// of 0 to 9,999 is 49,995,000, which fits an int.
template <class Number>
void addUp(benchmark::State& state) {
  std::vector<Number> numbers(10000);
  for (size_t i = 0; i < numbers.size(); ++i) numbers[i] = static_cast<int>(i);
  for (auto _ : state) {
    int sum = 0;
    for (const Number& number : numbers) {
      sum += number;
      benchmark::DoNotOptimize(sum);  // prevents vector instructions: a game reads numbers one by one
    }
  }
}
BENCHMARK(addUp<QZCookedNum<int>>)->Name("Data/cookedNumbers");
BENCHMARK(addUp<int>)->Name("Data/plainNumbers");

const std::string& plainText() {
  // 64 KiB are exactly 8,192 DES blocks of 8 bytes; opensslDes relies on this.
  static const std::string text(64 * 1024, 'x');
  return text;
}

void des(benchmark::State& state) {
  for (auto _ : state) benchmark::DoNotOptimize(qzDesEncrypt("12345678", plainText(), 0));
}
BENCHMARK(des)->Name("Data/des");

void opensslDes(benchmark::State& state) {
  // OpenSSL 3 keeps DES in its legacy provider. Loading a provider explicitly stops the automatic
  // loading of the default one, so both are named here.
  static const bool ready = OSSL_PROVIDER_load(nullptr, "legacy") && OSSL_PROVIDER_load(nullptr, "default");
  EVP_CIPHER* cipher = ready ? EVP_CIPHER_fetch(nullptr, "DES-ECB", nullptr) : nullptr;
  if (!cipher) return state.SkipWithError("OpenSSL has no DES here");
  // The casts drop const only to fit one helper to all three buffers: OpenSSL reads the key and
  // the text, and writes only to the result.
  const auto bytes = [](auto& text) { return reinterpret_cast<unsigned char*>(const_cast<char*>(text.data())); };
  const std::string key = "12345678";
  EVP_CIPHER_CTX* context = EVP_CIPHER_CTX_new();
  for (auto _ : state) {
    std::string result(plainText().size(), '\0');
    int length = 0;
    EVP_EncryptInit_ex(context, cipher, nullptr, bytes(key), nullptr);
    // Without padding, whole blocks come out of the update at once, so the result needs no extra
    // block and no final call.
    EVP_CIPHER_CTX_set_padding(context, 0);
    EVP_EncryptUpdate(context, bytes(result), &length, bytes(plainText()), static_cast<int>(plainText().size()));
    benchmark::DoNotOptimize(result);
  }
  EVP_CIPHER_CTX_free(context);
  EVP_CIPHER_free(cipher);
}
BENCHMARK(opensslDes)->Name("Data/opensslDes");

}  // namespace
