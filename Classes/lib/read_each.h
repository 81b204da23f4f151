#pragma once
#include <optional>

#include "Classes/lib/fields.h"
#include "Classes/lib/reads_well.h"
#include "engine/core/log.h"
#include "engine/core/make.h"

/// Reads a record from outside. Returns nothing if it has errors, and logs the first one.
template <class Record>
std::optional<Record> readOne(const Json::Value& json) {
  Record record{};
  Problems problems;
  if (readsWell([&] { return readValue(json, record, problems), problems.empty(); })) return record;
  engine::logError("an entry" + (problems.empty() ? std::string(" is broken") : problems.front()) +
                   ", and is left out: " + jsonText(json));
  return {};
}

/// Reads the records in a list from outside. Records with errors are logged and left out:
///   mails_ = readEach<QZMailObj>(reply["mails"]);
template <class Record>
std::vector<Record> readEach(const Json::Value& list) {
  std::vector<Record> records;
  if (!list.isArray()) return records;
  for (const Json::Value& entry : list)
    if (auto record = readOne<Record>(entry)) records.push_back(*std::move(record));
  return records;
}

/// Changes only the members for which the object has a key. Errors are logged. A number or text with an error stays as
/// it was, a list may lose its entries.
template <class Record>
void updateRecord(Record& record, const Json::Value& json) {
  if (!json.isObject()) return;
  Problems problems;
  Record::fields().read(json, record, problems, IfPresent);
  for (const std::string& problem : problems) engine::logError("a reply" + problem);
}

/// Like `readEach`, for records with a reference count.
template <class Record>
std::vector<engine::Ref<Record>> readEachObject(const Json::Value& list) {
  std::vector<engine::Ref<Record>> records;
  if (!list.isArray()) return records;
  for (const Json::Value& entry : list) {
    const engine::Ref<Record> record(engine::fresh<Record>());
    Problems problems;
    Record::fields().read(entry, *record, problems);
    if (problems.empty())
      records.push_back(record);
    else
      engine::logError("an entry" + problems.front() + ", and is left out: " + jsonText(entry));
  }
  return records;
}
