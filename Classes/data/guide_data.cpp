/*
 * Ties the tables of lessons and their steps to record types and lists which JSON key fills which
 * member. Two members of a step need a reader of their own: the text, for its line breaks, and
 * target_type, which packs two values. The finish() functions then match each list to the count
 * that came with it.
 */
#include "Classes/data/guide_data.h"

#include <cctype>

#include "Classes/data/data_table.h"

namespace {

const TableOf<QZGuideSeqData> guideSequenceTable(22, "guide_sequence", "guideSequenceDataLoader");
const TableOf<QZGuideStepData> guideStepTable(21, "guide_step", "guideStepDataLoader");

/// Reads a text in which the letter n stands for a line break, except within Latin words.
void readGuideText(const Json::Value& from, std::string& into, Problems& problems) {
  readValue(from, into, problems);
  // For i = 0 the index i - 1 wraps to the largest size_t, so the bounds check also covers the
  // start of the text. The cast is needed because std::isalnum is undefined for negative char
  // values, which bytes of UTF-8 text can give.
  const auto isLetter = [&](size_t i) { return i < into.size() && std::isalnum(static_cast<unsigned char>(into[i])); };
  // Digits count as letters here. The n in "end" or "5n6" stays, and so does a double n, but an n
  // between two spaces becomes a line break.
  for (size_t i = 0; i < into.size(); ++i)
    if (into[i] == 'n' && !isLetter(i - 1) && !isLetter(i + 1)) into[i] = '\n';
}

}  // namespace

const Fields<QZGuideStepData>& QZGuideStepData::fields() {
  using R = QZGuideStepData;
  // A target_type of 33 is 2 * 16 + 1: position 1 and kind 2.
  static const Fields<R> rows{{"text_x", &R::text_x},
                              {"text_y", &R::text_y},
                              {"target_x", &R::target_x},
                              {"target_y", &R::target_y},
                              {"target_w", &R::target_w},
                              {"target_h", &R::target_h},
                              {"touchable_region_x", &R::touchable_region_x},
                              {"touchable_region_y", &R::touchable_region_y},
                              {"touchable_region_w", &R::touchable_region_w},
                              {"touchable_region_h", &R::touchable_region_h},
                              {"finger_action_cnt", &R::finger_action_cnt},
                              {"finger_action_repeat_times", &R::finger_action_repeat_times},
                              {"finger_actions", &R::finger_actions},
                              {"auto_play_secs", &R::auto_play_secs},
                              {"hand_token_type", &R::hand_token_type},
                              {"text", &R::text, readGuideText},
                              {"target_type", &R::target_type, joinedBits}};
  return rows;
}

// Needs both members filled, so it cannot be done while single fields are read.
void QZGuideStepData::finish(const Json::Value&, Problems&) { cutList(finger_actions, finger_action_cnt); }

const Fields<QZGuideSeqData>& QZGuideSeqData::fields() {
  using R = QZGuideSeqData;
  static const Fields<R> rows{{"step_cnt", &R::step_cnt},
                              {"steps", &R::steps},
                              {"required_seq_id", &R::required_seq_id},
                              {"initial_text_x", &R::initial_text_x},
                              {"initial_text_y", &R::initial_text_y},
                              {"is_skippable", &R::is_skippable}};
  return rows;
}

void QZGuideSeqData::finish(const Json::Value&, Problems&) { cutList(steps, step_cnt); }
