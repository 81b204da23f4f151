#pragma once
#include "Classes/lib/fields.h"
#include "Classes/lib/reads_well.h"
#include "engine/core/log.h"

/// The records in a list that somebody has sent. One that can't be read is logged and left out:
///   mails_ = readEach<Mail>(reply["mails"]);
template <class Record>
std::vector<Record> readEach(const Json::Value& list) {
  std::vector<Record> records;
  if (!list.isArray()) return records;
  for (const Json::Value& entry : list) {
    Record record{};
    Problems problems;
    if (readsWell([&] { return readValue(entry, record, problems), problems.empty(); }))
      records.push_back(std::move(record));
    else
      engine::logError("an entry" + (problems.empty() ? std::string(" is broken") : problems.front()) +
                       ", and is left out: " + jsonText(entry));
  }
  return records;
}
